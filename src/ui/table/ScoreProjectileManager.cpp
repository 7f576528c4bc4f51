#include "ui/table/ScoreProjectileManager.h"

#include "ui/CloneView.h"
#include "ui/Flight.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(ScoreProjectileView)
ENGINE_COMPONENT(ScoreProjectileManager)

void ScoreProjectileManager::Launch(int score, Vector3 startPosition, Vector3 endPosition) {
    ScoreProjectileView& projectile = CloneView(_projectileRef, *_spawnPoint);
    projectile.Rect().SetWorldPosition(startPosition);
    projectile.SetScore(score);
    StartRoutine(Fly(projectile, endPosition));
}

Routine ScoreProjectileManager::Fly(Handle<ScoreProjectileView> projectile, Vector3 end) {
    co_await projectile->Enter();
    co_await Wait::Seconds(_launchTime);
    co_await FlyInArc(projectile, end, _flyTime, _arc);
    co_await projectile->Exit();
    projectile->Object().Destroy();
}

}  // namespace Tavrinomek::Common
