#include "ui/views/GameCards.h"

#include "core/text/Localization.h"
#include "core/text/StringIds.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(GameResultCardView)
ENGINE_COMPONENT(MiniGameShopCardView)

namespace {

// The score of the game counts up, the bonus is stamped beside it, the final score counts up.
constexpr float BonusAt = 0.4f;
constexpr float FinalAt = 0.6f;
constexpr float TellingDuration = 1.2f;

}  // namespace

void GameResultCardView::SetScores(const GameScores& scores) {
    _scores = scores;
    const bool hasBonus = scores.Multiplier != 1;
    _bonusContent->SetActive(hasBonus);
    _plainContent->SetActive(!hasBonus);
    _scoreMultiplier->SetText(ToReadableFactor(scores.Multiplier));
    ShowScores(0);
}

void GameResultCardView::TellScores() {
    const float start = _scores.Multiplier == 1 ? FinalAt : 0;
    _telling = StartOrnament(TellingDuration - start, 0,
                             [this, start](float progress) { ShowScores(Lerp(start, TellingDuration, progress)); });
}

void GameResultCardView::EndTelling() {
    _telling.Stop();
    ShowScores(TellingDuration);
}

void GameResultCardView::ShowScores(float time) {
    constexpr float stamped = 0.15f;  // so much larger the bonus comes down
    const auto shown = [](int score, float share) {
        return ToReadableNumber(int(std::lround(float(score) * Clamp01(share))));
    };
    _gameScore->SetText(shown(_scores.Game, time / BonusAt));
    const float size = 1 + stamped * (1 - Clamp01((time - BonusAt) / (FinalAt - BonusAt)));
    _scoreMultiplier->Rect().SetLocalScale(time < BonusAt ? Vector3() : Vector3(size, size, 1));
    for (const auto& label : _finalScore)
        label->SetText(shown(_scores.Final, (time - FinalAt) / (TellingDuration - FinalAt)));
}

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
    if (_waitingText)
        _waitingText->SetLocalizedText(miniGame->IsSoonerAfterGame ? StringId::App_MiniGames_SoonerAfterGame
                                                                   : StringId::App_Label_AvailableIn);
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
