// A handful of bits that fly apart, fall and fade: confetti, sparks, coins.
#pragma once

#include "platform/canvas/Graphic.h"
#include "platform/canvas/Picture.h"

namespace Engine {

class ParticleBurst : public Graphic, public UpdateHandler {
public:
    ParticleBurst() { SetTakesTouches(false); }

    void Play();  // again while it plays: one more burst
    void Stop();
    bool IsPlaying() const { return !_particles.empty(); }

protected:
    void Draw(Mesh& mesh) const override;
    void OnEnable() override;
    void OnDisable() override;
    void OnUpdate() override;

private:
    struct Particle {
        Vector2 Source;    // on the canvas
        Vector2 Position;  // seen from there
        Vector2 Speed;
        Color Tint;
        float Size;
        float Angle;
        float Spin;
        float Age;
        float Lifetime;
    };
    Particle MakeParticle() const;

    Picture _picture;  // none: small squares
    int _count = 40;
    float _lifetime = 1.2f;  // in seconds; some live up to a third shorter
    float _speed = 900;      // in pixels a second, at most
    float _gravity = 1600;
    std::vector<Color> _colors;  // one of them for each bit, times the colour of the graphic
    bool _playsOnEnable = false;
    bool _staysBehind = false;  // what has left a moving source doesn't go along with it
    std::vector<Particle> _particles;

    BOOST_DESCRIBE_CLASS(ParticleBurst, (Graphic), (Play, Stop), (),
                         (_picture, _count, _lifetime, _speed, _gravity, _colors, _playsOnEnable, _staysBehind))
};

}  // namespace Engine
