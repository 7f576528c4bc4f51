// A ball that falls past fixed obstacles, seen from the side: it bounces off them, and triggers tell when it comes by.
// Lengths are in a unit of its owner's; y grows upwards.
//
//     FallingBall ball({0, -9}, {.Radius = 0.25f, .Bounce = 0.3f});
//     ball.AddPin({0, 3}, 0.1f);
//     ball.AddTrigger({0, 0}, {1, 1}, [] { … });
//     ball.Drop({0, 5});
//     ball.Advance(Clock::Instance().DeltaTime());   // in every frame
#pragma once

#include <functional>
#include <memory>

#include "base/Math.h"

namespace Engine {

class FallingBall {
public:
    struct Material {
        float Radius = 1;
        float Bounce = 0;  // from 0 to 1
        float Friction = 0;
    };
    FallingBall(Vector2 gravity, Material material);
    ~FallingBall();

    void AddPin(Vector2 middle, float radius);
    void AddBox(Vector2 middle, Vector2 size);
    void AddTrigger(Vector2 middle, Vector2 size, std::function<void()> onEnter);  // the ball falls through it

    std::function<void()> OnHit;

    void Drop(Vector2 from);   // out of rest
    void Hold(Vector2 place);  // until it is dropped
    void Advance(float seconds);

    Vector2 Position() const;
    float Angle() const;  // in degrees, counterclockwise

private:
    class World;
    const std::unique_ptr<World> _world;
};

}  // namespace Engine
