#include "ui/views/Winnings.h"

#include "base/Clock.h"
#include "base/Random.h"
#include "platform/canvas/Image.h"
#include "platform/scene/SceneFile.h"
#include "platform/services/Overlay.h"
#include "presentation/mappers/ImagePathMappers.h"
#include "ui/Flight.h"
#include "ui/views/BalanceView.h"

namespace Tavrinomek::Common {

namespace {

// The pieces of one prize in the air. It lies above all scenes, so that it outlives the one that it comes from.
class Winnings : public Component {
public:
    void Launch(const CurrencyAmount& won, const UIRect& from, BalanceView& balance, float delay) {
        _inTheAir = std::make_shared<int64_t>(won.Amount);
        balance.Await(_inTheAir);
        StartRoutine(FlyAll(won, from.Object(), balance, delay));
    }

private:
    // The prize may move until they start, and its scene may close.
    Routine FlyAll(CurrencyAmount won, Handle<SceneObject> prize, Handle<BalanceView> balance, float delay) {
        constexpr int64_t mostPieces = 9;
        constexpr float betweenPieces = 0.05f;
        constexpr float farthestAround = 7;  // in units of the world
        const float around = std::min(prize->Rect().Size().X / 2 / UIRect::PixelsPerUnit, farthestAround);
        Vector3 from = MiddleOf(prize->Rect());
        if (delay > 0) co_await Wait::Seconds(delay);
        if (prize) from = MiddleOf(prize->Rect());
        const int64_t pieces = std::min(won.Amount, mostPieces);
        RoutineHandle last;
        for (int64_t i = 0; i < pieces; ++i) {
            const int64_t amount = won.Amount * (i + 1) / pieces - won.Amount * i / pieces;
            last = StartRoutine(Fly(won.Id, amount, from, around, balance));
            co_await Wait::Seconds(betweenPieces);
        }
        co_await last;
        Object().Destroy();
    }

    Routine Fly(CurrencyId currency, int64_t amount, Vector3 from, float around, Handle<BalanceView> balance) {
        constexpr float flyTime = 0.45f;
        const Handle piece =
            SceneFile::CreateWidget("WonPiece", Object(), {{"picture", CurrencyImagePathMapper::Map(currency)}})
                .Find<Image>();
        const float aside = Random::Instance().Range(-around, around);
        co_await JumpOut(piece->Rect(), from, around);
        if (balance) co_await FlyInArc(piece, balance->PlaceOfCurrency(), flyTime, aside);
        piece->Object().Destroy();
        *_inTheAir -= amount;
        if (balance) balance->Welcome();
    }

    // Out of the middle of the prize, but not beyond its edge: what stands beside it can still be read.
    static Routine JumpOut(UIRect& piece, Vector3 from, float around) {
        constexpr float duration = 0.2f;
        auto& random = Random::Instance();
        const Vector3 to = from + Vector3(random.Range(-around, around), random.Range(-around, around));
        for (float time = 0; time < duration; time += Clock::Instance().DeltaTime()) {
            const float left = 1 - time / duration;
            const float progress = 1 - left * left;
            piece.SetWorldPosition(Lerp(from, to, progress));
            piece.SetLocalScale({progress, progress, 1});
            co_await Wait::Frame();
        }
    }

    std::shared_ptr<int64_t> _inTheAir;
};

}  // namespace

void FlyToBalance(const CurrencyAmount& won, const UIRect& from, float delay) {
    auto* balance = BalanceView::FindSeen(won.Id);
    if (!balance || won.Amount <= 0) return;
    CreateOverlay("Winnings").AddComponent<Winnings>().Launch(won, from, *balance, delay);
}

}  // namespace Tavrinomek::Common
