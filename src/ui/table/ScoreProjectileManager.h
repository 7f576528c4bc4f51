// Points that rise from the tile that has made them, and fly to the player's score.
#pragma once

#include "platform/canvas/Label.h"
#include "ui/HideableView.h"

namespace Tavrinomek::Common {

class ScoreProjectileView : public HideableView {
public:
    void SetScore(int score) { _score->SetText("+" + std::to_string(score)); }
    void Rise();
    void StopRising() { _rise.Stop(); }

private:
    Handle<Label> _score;
    RoutineHandle _rise;

    BOOST_DESCRIBE_CLASS(ScoreProjectileView, (HideableView), (), (), (_score))
};

class ScoreProjectileManager : public Component {
public:
    // They can be read there until they are sent to a score. Places are those of the world.
    Handle<ScoreProjectileView> Raise(int score, Vector3 place);
    Vector2 Room() const;  // that they take up while they rise, in canvas pixels
    void Send(Handle<ScoreProjectileView> projectile, Vector3 end);

private:
    Routine Fly(Handle<ScoreProjectileView> projectile, Vector3 end);

    Handle<SceneObject> _spawnPoint;
    Handle<ScoreProjectileView> _projectileRef;
    float _launchTime = 0;  // before it flies, in seconds
    float _flyTime = 0;
    float _arc = 0;  // how far it swings out on its way, in units of the world

    BOOST_DESCRIBE_CLASS(ScoreProjectileManager, (Component), (), (),
                         (_spawnPoint, _projectileRef, _launchTime, _flyTime, _arc))
};

}  // namespace Tavrinomek::Common
