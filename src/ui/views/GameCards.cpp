#include "ui/views/GameCards.h"

#include "core/text/Localization.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(GameResultCardView)
ENGINE_COMPONENT(MiniGameShopCardView)

void MiniGameShopCardView::SetModel(const std::optional<MiniGameViewModel>& miniGame) {
    Object().SetActive(miniGame.has_value());
    if (!miniGame) return;
    const auto largest = std::ranges::max_element(miniGame->Prizes, {}, &PrizeViewModel::Amount);
    if (largest != miniGame->Prizes.end()) {
        _prizeIcon->SetImage(largest->IconPath);
        _prizeAmount->SetText(ToReadableNumber(largest->Amount));
    }
    SetAvailable(miniGame->IsAvailable());
    if (miniGame->IsAvailable()) return;
    _timer->SetOnTimerEndsAction([this] { SetAvailable(true); });
    _timer->SetEndDate(miniGame->AvailableAt);
}

void MiniGameShopCardView::SetAvailable(bool isAvailable) {
    _availableState->SetActive(isAvailable);
    _notAvailableState->SetActive(!isAvailable);
    SetInteractable(isAvailable);
}

// A server that answers quickly is no reason to take everything off the card.
void MiniGameShopCardView::SetPlaying(bool isPlaying) {
    constexpr float untilItTakesLong = 0.3f;
    StopContinuesAction(_waiting);
    if (isPlaying)
        _waiting = StartContinuesAction(untilItTakesLong, 0, [](float) {}, [this] { _idleState->SetActive(false); });
    else
        _idleState->SetActive(true);
    _progressBar->SetVisible(isPlaying);
}

}  // namespace Tavrinomek::Common
