#include "ui/table/ScoreProjectileManager.h"

#include "ui/CloneView.h"
#include "ui/Flight.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(ScoreProjectileView)
ENGINE_COMPONENT(ScoreProjectileManager)

namespace {

constexpr float RiseHeight = 3;  // in units of the world

}  // namespace

void ScoreProjectileView::Rise() {
    constexpr float duration = 1;
    const Vector3 start = Rect().WorldPosition() - Vector3(0, RiseHeight / 2);
    _rise = StartContinuesAction(duration, 0, [this, start](float progress) {
        Rect().SetWorldPosition(start + Vector3(0, RiseHeight * progress * (2 - progress)));
    });
}

Vector2 ScoreProjectileManager::Room() const {
    return _projectileRef->Rect().Size() + Vector2(0, RiseHeight * UIRect::PixelsPerUnit);
}

Handle<ScoreProjectileView> ScoreProjectileManager::Raise(int score, Vector3 place) {
    ScoreProjectileView& projectile = CloneView(_projectileRef, *_spawnPoint);
    projectile.Rect().SetWorldPosition(place);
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
