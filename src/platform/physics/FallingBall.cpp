/*
 * Simulates one ball among fixed shapes with Box2D, in steps of equal length whatever the frame
 * rate. Pins, boxes and triggers are fixtures of one static body, and the ball is the only other
 * body, so a contact is between it and one of them. Contacts are noted during a step and passed on
 * to the callbacks once it has ended. The ball stays put until Drop makes it dynamic; Hold makes
 * it static again.
 */
#include "platform/physics/FallingBall.h"

#include <numbers>
#include <vector>

#include <box2d/box2d.h>

namespace Engine {

namespace {

constexpr float Step = 0.02f;

b2Vec2 ToWorld(Vector2 vector) { return {vector.X, vector.Y}; }

}  // namespace

// What happens within a step is told after it, when everything may be changed again.
class FallingBall::World : public b2ContactListener {
public:
    World(Vector2 gravity, const Material& material) : _world(ToWorld(gravity)) {
        _world.SetContactListener(this);
        const b2BodyDef ground;
        _ground = _world.CreateBody(&ground);

        b2BodyDef definition;
        definition.bullet = true;
        _ball = _world.CreateBody(&definition);
        b2CircleShape circle;
        circle.m_radius = material.Radius;
        b2FixtureDef surface;
        surface.shape = &circle;
        surface.density = 1;
        surface.restitution = material.Bounce;
        surface.friction = material.Friction;
        _ball->CreateFixture(&surface);
    }

    void AddPin(Vector2 middle, float radius) {
        b2CircleShape circle;
        circle.m_p = ToWorld(middle);
        circle.m_radius = radius;
        _ground->CreateFixture(&circle, 0);
    }
    void AddBox(Vector2 middle, Vector2 size) {
        b2PolygonShape box;
        box.SetAsBox(size.X / 2, size.Y / 2, ToWorld(middle), 0);
        _ground->CreateFixture(&box, 0);
    }
    void AddTrigger(Vector2 middle, Vector2 size, std::function<void()> onEnter) {
        _triggers.push_back(std::move(onEnter));
        b2PolygonShape box;
        box.SetAsBox(size.X / 2, size.Y / 2, ToWorld(middle), 0);
        b2FixtureDef trigger;
        trigger.shape = &box;
        trigger.isSensor = true;
        // The number is taken after the push, so the first trigger is 1, and 0 stays free for the
        // ball, pins and boxes.
        trigger.userData.pointer = _triggers.size();
        _ground->CreateFixture(&trigger);
    }

    void Place(Vector2 place, b2BodyType type) {
        _rest = 0;
        _ball->SetType(type);
        _ball->SetLinearVelocity({0, 0});
        _ball->SetAngularVelocity(0);
        _ball->SetTransform(ToWorld(place), 0);
        // A ball that is dropped twice keeps its type, and neither a zero velocity nor a new
        // transform wakes a sleeping body; without this it could hang where it was put.
        _ball->SetAwake(true);
    }

    void Advance(float seconds, const std::function<void()>& onHit) {
        // Starting with nothing left over, 0.05 seconds make two steps and leave about 0.01 for
        // the next call; a short frame may make none.
        for (_rest += seconds; _rest >= Step; _rest -= Step) {
            _world.Step(Step, 8, 3);
            // Both notes are emptied before anyone is called. Several hits in one step make a
            // single onHit call, which comes before the triggers.
            const bool wasHit = std::exchange(_wasHit, false);
            const auto entered = std::exchange(_entered, {});
            if (wasHit && onHit) onHit();
            for (const size_t trigger : entered) _triggers[trigger - 1]();
        }
    }

    const b2Body& Ball() const { return *_ball; }

private:
    void BeginContact(b2Contact* contact) override {
        // One of the two is the ball, whose number is 0, so the sum is the other's: 0 + 3 is the
        // third trigger, 0 + 0 a pin or a box.
        const size_t trigger =
            contact->GetFixtureA()->GetUserData().pointer + contact->GetFixtureB()->GetUserData().pointer;
        if (trigger)
            _entered.push_back(trigger);
        else
            _wasHit = true;
    }

    b2World _world;
    b2Body* _ground;
    b2Body* _ball;
    std::vector<std::function<void()>> _triggers;  // fixtures name them from 1 on
    std::vector<size_t> _entered;
    bool _wasHit = false;
    float _rest = 0;  // of the time that has passed, less than a step
};

FallingBall::FallingBall(Vector2 gravity, Material material) : _world(std::make_unique<World>(gravity, material)) {}
FallingBall::~FallingBall() = default;

void FallingBall::AddPin(Vector2 middle, float radius) { _world->AddPin(middle, radius); }
void FallingBall::AddBox(Vector2 middle, Vector2 size) { _world->AddBox(middle, size); }
void FallingBall::AddTrigger(Vector2 middle, Vector2 size, std::function<void()> onEnter) {
    _world->AddTrigger(middle, size, std::move(onEnter));
}

void FallingBall::Drop(Vector2 from) { _world->Place(from, b2_dynamicBody); }
void FallingBall::Hold(Vector2 place) { _world->Place(place, b2_staticBody); }
void FallingBall::Advance(float seconds) { _world->Advance(seconds, OnHit); }

Vector2 FallingBall::Position() const { return {_world->Ball().GetPosition().x, _world->Ball().GetPosition().y}; }
float FallingBall::Angle() const { return _world->Ball().GetAngle() * 180 / std::numbers::pi_v<float>; }

}  // namespace Engine
