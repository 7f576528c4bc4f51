// The card of a game that has ended, and those of the small games in the shop.
#pragma once

#include <optional>

#include "core/text/LocalizedText.h"
#include "platform/canvas/Label.h"
#include "presentation/models/MiniGameViewModel.h"
#include "ui/views/ImageView.h"
#include "ui/views/ProgressViews.h"
#include "ui/views/TimerView.h"

namespace Tavrinomek::Common {

// What a game was worth.
struct GameScores {
    int Game = 0;
    float Multiplier = 1;
    int Final = 0;
};

class GameResultCardView : public AbstractButton {
public:
    // Without a bonus the final score stands alone, in place of a multiplication by one.
    void SetScores(const GameScores& scores);
    // They count up, one after another, until somebody has seen enough.
    void TellScores();
    void EndTelling();
    void SetTotalRounds(const std::string& rounds) { _totalRounds->SetText(rounds); }
    void SetWonRounds(const std::string& rounds) { _wonRounds->SetText(rounds); }
    void SetGameDuration(const std::string& duration) { _gameDuration->SetText(duration); }
    // Lets the final score shine.
    void SetLightEnabled(bool isEnabled) {
        for (const auto& light : _light) light->SetActive(isEnabled);
    }

private:
    void ShowScores(float time);  // as they stand after so many seconds

    GameScores _scores;
    RoutineHandle _telling;
    Handle<Label> _gameScore;
    Handle<Label> _scoreMultiplier;
    std::vector<Handle<Label>> _finalScore;  // with and without a bonus, also on the lights
    Handle<Label> _totalRounds;
    Handle<Label> _wonRounds;
    Handle<Label> _gameDuration;
    std::vector<Handle<SceneObject>> _light;
    Handle<SceneObject> _bonusContent;
    Handle<SceneObject> _plainContent;

    BOOST_DESCRIBE_CLASS(GameResultCardView, (AbstractButton), (), (),
                         (_gameScore, _scoreMultiplier, _finalScore, _totalRounds, _wonRounds, _gameDuration, _light,
                          _bonusContent, _plainContent))
};

class MiniGameShopCardView : public AbstractButton {
public:
    void SetModel(const std::optional<MiniGameViewModel>& miniGame);  // hides itself without one
    void SetAction(const std::string& action) { _callToAction->SetText(action); }
    void SetPlaying(bool isPlaying);
    const UIRect& PlaceOfPrize() const { return _prizeIcon->Rect(); }

private:
    void SetAvailable(bool isAvailable);

    Handle<ImageView> _prizeIcon;
    Handle<Label> _prizeAmount;
    Handle<TimerView> _timer;
    OptionalHandle<LocalizedText> _waitingText;
    Handle<Label> _callToAction;
    Handle<SceneObject> _availableState;
    Handle<SceneObject> _notAvailableState;
    Handle<SceneObject> _idleState;
    Handle<IndeterminateProgressBar> _progressBar;
    RoutineHandle _waiting;

    BOOST_DESCRIBE_CLASS(MiniGameShopCardView, (AbstractButton), (), (),
                         (_prizeIcon, _prizeAmount, _timer, _waitingText, _callToAction, _availableState,
                          _notAvailableState, _idleState, _progressBar))
};

}  // namespace Tavrinomek::Common
