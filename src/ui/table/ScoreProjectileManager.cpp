#include "ui/table/ScoreProjectileManager.h"

#include "ui/CloneView.h"
#include "ui/Flight.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(ScoreProjectileView)
ENGINE_COMPONENT(ScoreProjectileManager)

void ScoreProjectileView::Rise() {
    constexpr float duration = 1;
    constexpr float height = 3;  // in units of the world
    const Vector3 start = Rect().WorldPosition();
    _rise = StartContinuesAction(duration, 0, [this, start](float progress) {
        Rect().SetWorldPosition(start + Vector3(0, height * progress * (2 - progress)));
    });
}

Handle<ScoreProjectileView> ScoreProjectileManager::Raise(int score, Vector3 start) {
    ScoreProjectileView& projectile = CloneView(_projectileRef, *_spawnPoint);
    projectile.Rect().SetWorldPosition(start);
    projectile.SetScore(score);
    projectile.Show();
    projectile.Rise();
    return projectile;
}

void ScoreProjectileManager::Send(Handle<ScoreProjectileView> projectile, Vector3 end) {
    StartRoutine(Fly(std::move(projectile), end));
}

Routine ScoreProjectileManager::Fly(Handle<ScoreProjectileView> projectile, Vector3 end) {
    co_await Wait::Seconds(_launchTime);
    if (!projectile) co_return;
    projectile->StopRising();
    co_await FlyInArc(projectile, end, _flyTime, _arc);
    if (!projectile) co_return;
    co_await projectile->Exit();
    projectile->Object().Destroy();
}

}  // namespace Tavrinomek::Common
