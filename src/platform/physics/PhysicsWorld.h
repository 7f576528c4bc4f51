// Things that fall, bounce and roll, seen from the side. A scene file says what takes part:
//
//     <PhysicsWorld>
//       <Shape size="400, 20"><also><Collider/></also></Shape>                              a floor
//       <Shape size="40, 40"><also><Body/> <Collider isRound="true"/></also></Shape>        a ball
//       <CanvasGroup size="90, 90"><also><Collider isTrigger="true"/></also></CanvasGroup>  tells when it comes by
//
// Bodies move their objects, and whoever else moves such an object takes its body along.
#pragma once

#include <memory>
#include <optional>

#include "platform/scene/SceneObject.h"

class b2Body;
class b2Fixture;

namespace Engine {

class Body;
class Collider;

// Components that are one of these are told what happens to a collider on their object or somewhere below it.
class CollisionHandler {
public:
    virtual ~CollisionHandler() = default;
    virtual void OnCollision(Collider& other, float speed) = 0;  // at which they meet, in units a second
};
class TriggerHandler {
public:
    virtual ~TriggerHandler() = default;
    virtual void OnTriggerEnter(Collider& visitor) = 0;
};

// The place in which everything below its object meets. It runs by the game's clock.
class PhysicsWorld : public Component, public UpdateHandler {
public:
    static constexpr float StepTime = 0.02f;  // in seconds

    PhysicsWorld();
    ~PhysicsWorld() override;

private:
    friend class Body;
    friend class Collider;
    class Simulation;

    void OnUpdate() override;

    float _pixelsPerUnit = UIRect::PixelsPerUnit;  // of all lengths below; a body should measure about one unit
    const std::unique_ptr<Simulation> _simulation;

    BOOST_DESCRIBE_CLASS(PhysicsWorld, (Component), (), (), (_pixelsPerUnit))
};

// Lets its object move. Colliders on the object and below it are its surface, and its weight is their area.
class Body : public Component {
public:
    void SetFixed(bool isFixed);  // it stays where it is, whatever pushes it
    void SetVelocity(Vector2 unitsPerSecond);
    void SetAngularVelocity(float degreesPerSecond);
    void SetForce(Vector2 force) { _force = force; }  // pushes it in every step, as its weight does

private:
    friend class Collider;
    friend class PhysicsWorld;
    struct Pose {
        Vector2 Position;
        float Angle = 0;  // in degrees

        bool operator==(const Pose&) const = default;
    };

    void OnEnable() override;
    void OnDisable() override;
    void FollowObject();
    void Push();
    void MoveObject(float progress);  // from the last step but one to the last
    Pose PoseInWorld() const;
    Pose PoseOfObject() const;

    bool _isFixed = false;
    Vector2 _force;

    Handle<PhysicsWorld> _world;
    b2Body* _body = nullptr;     // while it is on
    Pose _before;                // the last step, in the world
    Pose _drawn;                 // likewise
    std::optional<Pose> _shown;  // the same on the object

    BOOST_DESCRIBE_CLASS(Body, (Component), (), (), (_isFixed, _force))
};

// The rectangle of its object, or the circle in it, as something that bodies bounce off, or as a trigger that they pass
// through. Without a body it stays where its object was when it was switched on.
class Collider : public Component {
private:
    friend class Body;
    friend class PhysicsWorld;

    void OnEnable() override;
    void OnDisable() override;
    void OnSizeChanged() override { Withdraw(); }
    void TakePlace();  // unless it has it already
    void Withdraw();

    bool _isRound = false;
    bool _isTrigger = false;
    float _bounce = 0;  // of the speed; the greater one of two that meet
    float _friction = 0.2f;

    Handle<PhysicsWorld> _world;
    Handle<Body> _owner;
    b2Fixture* _fixture = nullptr;

    BOOST_DESCRIBE_CLASS(Collider, (Component), (), (), (_isRound, _isTrigger, _bounce, _friction))
};

}  // namespace Engine
