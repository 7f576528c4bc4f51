// Points that fly from the tile that has made them to the player's score.
#pragma once

#include "platform/canvas/Label.h"
#include "ui/HideableView.h"

namespace Tavrinomek::Common {

class ScoreProjectileView : public HideableView {
public:
    void SetScore(int score) { _score->SetText("+" + std::to_string(score)); }

private:
    Handle<Label> _score;

    BOOST_DESCRIBE_CLASS(ScoreProjectileView, (HideableView), (), (), (_score))
};

class ScoreProjectileManager : public Component {
public:
    void Launch(int score, Vector3 startPosition, Vector3 endPosition);  // in the world

private:
    Routine Fly(Handle<ScoreProjectileView> projectile, Vector3 end);

    Handle<SceneObject> _spawnPoint;
    Handle<ScoreProjectileView> _projectileRef;
    float _launchTime = 0;  // in which it can be read, in seconds
    float _flyTime = 0;
    float _arc = 0;  // how far it swings out on its way, in units of the world

    BOOST_DESCRIBE_CLASS(ScoreProjectileManager, (Component), (), (),
                         (_spawnPoint, _projectileRef, _launchTime, _flyTime, _arc))
};

}  // namespace Tavrinomek::Common
