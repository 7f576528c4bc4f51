/*
 * Runs a Box2D world beneath a scene object and keeps bodies and their objects in line. An update
 * first gives colliders their fixtures, then makes as many equal steps as the time allows, and
 * last draws the bodies between their last two poses. In a step, bodies first take over what
 * others did to their objects, then the world moves, then contacts are told. _shown is what tells
 * a body's own changes to its object from those of others.
 */
#include "platform/physics/PhysicsWorld.h"

#include <array>
#include <vector>

#include <box2d/box2d.h>

#include "base/Clock.h"
#include "platform/scene/Fields.h"

namespace Engine {

ENGINE_COMPONENT(PhysicsWorld)
ENGINE_COMPONENT(Body)
ENGINE_COMPONENT(Collider)

namespace {

constexpr float DegreesPerRadian = 180 / std::numbers::pi_v<float>;

b2Vec2 ToPhysics(Vector2 vector) { return {vector.X, vector.Y}; }

// From coordinates of the object to those of one above it, or to its own.
Affine PlaceWithin(const SceneObject& above, const SceneObject& object) {
    Affine place;
    // The walk ends only at above, which must therefore be the object itself or one of its
    // ancestors.
    for (const auto* inner = &object; inner != &above; inner = inner->Parent())
        place = inner->Rect().ToParent().After(place);
    return place;
}

// How fast the two come closer where they touch.
float MeetingSpeed(b2Contact& contact) {
    if (contact.GetManifold()->pointCount == 0) return 0;  // one of them is a trigger
    b2WorldManifold touch;
    contact.GetWorldManifold(&touch);
    const auto velocity = [&](b2Fixture* fixture) {
        return fixture->GetBody()->GetLinearVelocityFromWorldPoint(touch.points[0]);
    };
    // The normal points from A to B, so closing in is positive: with A at rest and B falling
    // straight onto it at 5, the result is 5. Moving apart gives 0.
    return std::max(b2Dot(velocity(contact.GetFixtureA()) - velocity(contact.GetFixtureB()), touch.normal), 0.0f);
}

Collider& ColliderOf(b2Fixture* fixture) { return *reinterpret_cast<Collider*>(fixture->GetUserData().pointer); }

}  // namespace

class PhysicsWorld::Simulation : b2ContactListener {
public:
    Simulation() {
        World.SetContactListener(this);
        const b2BodyDef ground;
        Ground = World.CreateBody(&ground);
    }

    void Step() {
        for (auto* body : Bodies) {
            // Comes before Push, which notes the pose that drawing starts from; the other way
            // round, an object that was put elsewhere would be seen sliding there.
            body->FollowObject();
            body->Push();
        }
        World.Step(StepTime, 8, 3);
        // Whoever is told may change everything.
        for (const auto& [one, other, speed] : std::exchange(_contacts, {})) {
            Tell(one, other, speed);
            Tell(other, one, speed);
        }
    }

    b2World World{{0, 0}};
    b2Body* Ground;
    std::vector<Body*> Bodies;  // that are on
    std::vector<Collider*> Colliders;
    float Rest = 0;  // of the time that has passed, less than a step

private:
    struct Contact {
        Handle<Collider> One, Other;
        float Speed;
    };

    void BeginContact(b2Contact* contact) override {
        _contacts.push_back(
            {ColliderOf(contact->GetFixtureA()), ColliderOf(contact->GetFixtureB()), MeetingSpeed(*contact)});
    }

    static void Tell(const Handle<Collider>& collider, const Handle<Collider>& other, float speed) {
        // A trigger hears of its visitor, but the visitor does not hear of the trigger, and two
        // triggers tell nothing. The handles are tested at each telling because an earlier handler
        // may have removed a collider.
        if (!collider || !other || other->_isTrigger) return;
        const auto& object = collider->Object();
        Guarded([&] { return collider->Describe() + " meets " + other->Describe(); },
                [&] {
                    if (!collider->_isTrigger) {
                        if (auto* handler = object.FindInParents<CollisionHandler>())
                            handler->OnCollision(*other, speed);
                    } else if (auto* handler = object.FindInParents<TriggerHandler>()) {
                        handler->OnTriggerEnter(*other);
                    }
                });
    }

    std::vector<Contact> _contacts;
};

PhysicsWorld::PhysicsWorld() : _simulation(std::make_unique<Simulation>()) {}
PhysicsWorld::~PhysicsWorld() = default;

void PhysicsWorld::OnUpdate() {
    auto& simulation = *_simulation;
    simulation.Rest += Clock::Instance().DeltaTime();
    for (auto* collider : simulation.Colliders) collider->TakePlace();
    // Starting with nothing left over, 0.05 seconds make two steps and leave about 0.01, so bodies
    // are drawn half way between their last two poses.
    for (; simulation.Rest >= StepTime; simulation.Rest -= StepTime) simulation.Step();
    for (auto* body : simulation.Bodies) body->MoveObject(simulation.Rest / StepTime);
}

void Body::OnEnable() {
    _world = Object().FindInParents<PhysicsWorld>();
    auto& simulation = *_world->_simulation;
    const b2BodyDef definition;
    _body = simulation.World.CreateBody(&definition);
    // No pose equals an empty one, so the next step puts the new body, which starts at the origin,
    // where its object is. Until then MoveObject leaves the object alone.
    _shown.reset();
    simulation.Bodies.push_back(this);
    SetFixed(_isFixed);
}

void Body::OnDisable() {
    if (!_world || !_body) return;
    auto& simulation = *_world->_simulation;
    // DestroyBody also destroys the body's fixtures, so the colliders must forget them first.
    // Those that are still on get a fixture on the ground at the next update.
    for (auto* collider : simulation.Colliders)
        if (collider->_owner == this) collider->_fixture = nullptr;
    std::erase(simulation.Bodies, this);
    simulation.World.DestroyBody(std::exchange(_body, nullptr));
}

void Body::SetFixed(bool isFixed) {
    _isFixed = isFixed;
    if (_body) _body->SetType(isFixed ? b2_staticBody : b2_dynamicBody);
}

void Body::SetVelocity(Vector2 unitsPerSecond) {
    if (_body) _body->SetLinearVelocity(ToPhysics(unitsPerSecond));
}

void Body::SetAngularVelocity(float degreesPerSecond) {
    if (_body) _body->SetAngularVelocity(degreesPerSecond / DegreesPerRadian);
}

void Body::Push() {
    _before = PoseInWorld();
    // Box2D clears forces after a step, so this is repeated in each one. A zero force wakes
    // nothing, which lets a resting body sleep.
    _body->ApplyForceToCenter(ToPhysics(_force), _force != Vector2());
}

void Body::FollowObject() {
    if (PoseOfObject() == _shown) return;
    _shown = PoseOfObject();
    const Vector2 position = PlaceWithin(_world->Object(), *Object().Parent()).Apply(_shown->Position);
    _body->SetTransform(ToPhysics(position / _world->_pixelsPerUnit), _shown->Angle / DegreesPerRadian);
    _body->SetAwake(true);
}

void Body::MoveObject(float progress) {
    const Pose now = PoseInWorld();
    const Pose drawn{Lerp(_before.Position, now.Position, progress), Lerp(_before.Angle, now.Angle, progress)};
    // The object's new place wins: the next step takes the body there.
    const bool isMovedBySomebody = PoseOfObject() != _shown;
    if (isMovedBySomebody || drawn == _drawn) return;
    _drawn = drawn;
    const Affine toObject = PlaceWithin(_world->Object(), *Object().Parent()).Inverse();
    Rect().SetLocalPosition(toObject.Apply(drawn.Position * _world->_pixelsPerUnit));
    Rect().SetLocalRotation({0, 0, drawn.Angle});
    // Read back rather than taken from the values just set, so that rounding on the way is not
    // mistaken for somebody else's move.
    _shown = PoseOfObject();
}

Body::Pose Body::PoseInWorld() const {
    const b2Vec2 position = _body->GetPosition();
    return {{position.x, position.y}, _body->GetAngle() * DegreesPerRadian};
}

Body::Pose Body::PoseOfObject() const { return {Rect().LocalPosition().Flat(), Rect().LocalRotation().Z}; }

void Collider::OnEnable() {
    _world = Object().FindInParents<PhysicsWorld>();
    _owner = Object().FindInParents<Body>();
    _world->_simulation->Colliders.push_back(this);
}

void Collider::OnDisable() {
    if (_world) std::erase(_world->_simulation->Colliders, this);
    Withdraw();
}

void Collider::Withdraw() {
    if (_world && _fixture) _fixture->GetBody()->DestroyFixture(_fixture);
    _fixture = nullptr;
}

void Collider::TakePlace() {
    const bool isMovable = _owner && _owner->_body;
    b2Body& owner = isMovable ? *_owner->_body : *_world->_simulation->Ground;
    // A body that was switched on after its collider makes this fail, and the fixture moves from
    // the ground to the body.
    if (_fixture && _fixture->GetBody() == &owner) return;
    Withdraw();
    // A polygon needs an area. As no fixture is made, this is tried again in each update until the
    // object has a size.
    const bool isFlat = Rect().Size().X <= 0 || Rect().Size().Y <= 0;
    if (isFlat) return;

    const Affine place = PlaceWithin(isMovable ? _owner->Object() : _world->Object(), Object());
    const auto toPhysics = [&](Vector2 point) { return ToPhysics(place.Apply(point) / _world->_pixelsPerUnit); };
    const auto area = Rect().LocalRect();
    b2CircleShape circle;
    circle.m_p = toPhysics(area.Center());
    // Half the width, whatever the height, measured after the mapping so that scaling counts: 40
    // pixels at 100 a unit give 0.2.
    circle.m_radius = (toPhysics({area.X, area.Center().Y}) - circle.m_p).Length();
    const std::array corners{toPhysics({area.X, area.Y}), toPhysics({area.Right(), area.Y}),
                             toPhysics({area.Right(), area.Top()}), toPhysics({area.X, area.Top()})};
    b2PolygonShape box;
    box.Set(corners.data(), int(corners.size()));

    b2FixtureDef surface;
    surface.shape = _isRound ? static_cast<b2Shape*>(&circle) : &box;
    surface.isSensor = _isTrigger;
    surface.restitution = _bounce;
    surface.friction = _friction;
    surface.density = 1;
    // ColliderOf reads this back. OnDisable withdraws the fixture, so that the pointer is not used
    // after the collider is switched off.
    surface.userData.pointer = reinterpret_cast<uintptr_t>(this);
    _fixture = owner.CreateFixture(&surface);
}

}  // namespace Engine
