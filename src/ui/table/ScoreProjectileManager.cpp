#include "ui/table/ScoreProjectileManager.h"

#include "base/Clock.h"
#include "ui/CloneView.h"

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
    UIRect& rect = projectile->Rect();
    co_await projectile->Enter();
    co_await Wait::Seconds(_launchTime);

    const Vector3 start = rect.WorldPosition();
    const Vector3 startScale = rect.LocalScale();
    const Vector3 endScale = startScale * 0.6f;
    float progress = 0;
    for (float time = 0; progress < 1; time += Clock::Instance().DeltaTime()) {
        progress = Clamp01(ShareOf(time, _flyTime));
        const float speedingUp = progress * progress;
        const float aside = _arc * 4 * speedingUp * (1 - speedingUp);
        rect.SetWorldPosition(Lerp(start, end, speedingUp) + Vector3(aside, 0));
        rect.SetLocalScale(Lerp(startScale, endScale, speedingUp));
        if (progress < 1) co_await Wait::Frame();
    }
    co_await projectile->Exit();
    projectile->Object().Destroy();
}

}  // namespace Tavrinomek::Common
