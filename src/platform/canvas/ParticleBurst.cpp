/*
 * Keeps a list of flying bits and draws them as small quads. Play appends new bits, so bursts
 * overlap, and each frame OnUpdate moves, turns and ages what is there and removes what has
 * outlived its time. Draw only reads that list and derives place, corners and fading from it, so a
 * change to the list is followed by MarkChanged where it has to be seen.
 */
#include "platform/canvas/ParticleBurst.h"

#include <numbers>

#include "base/Clock.h"
#include "base/Random.h"
#include "platform/canvas/Mesh.h"

namespace Engine {

namespace {

constexpr float LargestSize = 22;

}  // namespace

ENGINE_COMPONENT(ParticleBurst)

void ParticleBurst::Play() {
    for (int i = 0; i < _count; ++i) _particles.push_back(MakeParticle());
    MarkChanged();
}

void ParticleBurst::Stop() {
    _particles.clear();
    MarkChanged();
}

ParticleBurst::Particle ParticleBurst::MakeParticle() const {
    auto& random = Random::Instance();
    const float direction = random.Range(0.0f, 2 * std::numbers::pi_v<float>);
    // The root keeps the bits from crowding around the source: they spread evenly over the disc
    // instead. A draw of 0.25 gives half of _speed, the least, 0.05, still about 0.22 of it.
    const float speed = _speed * std::sqrt(random.Range(0.05f, 1.0f));
    Particle particle;
    // Noted at birth, because the source may have moved on by the time the bit is drawn.
    particle.Source = Rect().ToCanvas().Apply({});
    particle.Position = {};
    particle.Speed = Vector2{std::cos(direction), std::sin(direction)} * speed;
    particle.Tint = _colors.empty() ? Color() : _colors[random.Range(0, int(_colors.size()))];
    particle.Size = LargestSize * random.Range(0.6f, 1.0f);
    particle.Angle = random.Range(0.0f, 2 * std::numbers::pi_v<float>);
    particle.Spin = random.Range(-8.0f, 8.0f);
    particle.Age = 0;
    particle.Lifetime = _lifetime * random.Range(0.67f, 1.0f);
    return particle;
}

void ParticleBurst::OnEnable() {
    if (_playsOnEnable) Play();
}

void ParticleBurst::OnDisable() { _particles.clear(); }

void ParticleBurst::OnUpdate() {
    // An idle burst stops here and doesn't have itself redrawn every frame.
    if (_particles.empty()) return;
    const float time = Clock::Instance().DeltaTime();
    for (auto& particle : _particles) {
        particle.Age += time;
        particle.Speed.Y -= _gravity * time;
        particle.Position += particle.Speed * time;
        particle.Angle += particle.Spin * time;
    }
    std::erase_if(_particles, [](const Particle& particle) { return particle.Age >= particle.Lifetime; });
    // Also reached when the last bit has just gone, so that it vanishes from the screen.
    MarkChanged();
}

void ParticleBurst::Draw(Mesh& mesh) const {
    // Asked for at the largest size, so that one scaled picture serves bits of all sizes.
    const Picture picture = _picture.ForDrawing(Vector2{LargestSize, LargestSize} * mesh.CanvasScale(), true);
    // The picture exists but isn't ready yet: without this the burst would show squares in its
    // place for a moment.
    if (picture.IsNone() && !_picture.IsNone()) return mesh.MarkIncomplete();
    mesh.MarkScattered();
    const Affine fromCanvas = _staysBehind ? Rect().ToCanvas().Inverse() : Affine();
    for (const auto& particle : _particles) {
        const float rest = 1 - particle.Age / particle.Lifetime;
        // Opaque for the first two thirds of its life: with a lifetime of 1.2 it starts to fade at
        // 0.8.
        const Color tint = particle.Tint.WithAlpha(particle.Tint.A * std::min(1.0f, rest * 3));
        const Vector2 x = Vector2{std::cos(particle.Angle), std::sin(particle.Angle)} * (particle.Size / 2);
        const Vector2 y{-x.Y, x.X};
        // Takes the old source into the present coordinates: if the graphic has moved 100 to the
        // right, the source now lies 100 to the left.
        const Vector2 middle = particle.Position + (_staysBehind ? fromCanvas.Apply(particle.Source) : Vector2());
        const Engine::Rect square{middle.X - particle.Size / 2, middle.Y - particle.Size / 2, particle.Size,
                                  particle.Size};
        // A picture stays upright, a scrap of paper tumbles.
        if (picture.IsNone())
            mesh.AddCutout({{middle - x + y}, {middle + x + y}, {middle + x - y}, {middle - x - y}}, square, {},
                           {0, 0, 1, 1}, tint);
        else
            mesh.AddRect(square, picture, {0, 0, 1, 1}, tint);
    }
}

}  // namespace Engine
