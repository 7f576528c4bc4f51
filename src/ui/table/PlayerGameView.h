// A player at the table: who it is, whose turn it is, the score. A tap on it opens the player's card.
#pragma once

#include "presentation/models/PlayerViewModels.h"
#include "ui/buttons/AbstractButton.h"
#include "ui/table/GameScoreView.h"
#include "ui/table/GameTurnTimerView.h"
#include "ui/views/FriendPlaceView.h"
#include "ui/views/ImageView.h"

namespace Tavrinomek::Common {

// What the points of a won game will be multiplied with. It is only seen where that makes a difference.
class GameScoreMultiplierLabelView : public View {
public:
    void SetMultiplayerValue(float value);

private:
    Handle<Label> _multiplierValue;

    BOOST_DESCRIBE_CLASS(GameScoreMultiplierLabelView, (View), (), (), (_multiplierValue))
};

class PlayerGameView : public AbstractButton {
public:
    void SetModel(const DominoesPlayerViewModel& player);
    void SetPlace(FriendPlace place) { _place->SetPlace(place); }
    void SetReplacedByBot(bool isReplaced) { _botSign->SetActive(isReplaced); }
    void SetScore(int score) { _score->SetScore(score); }
    void SetOnWinScoreMultiplier(float multiplier) { _scoreMultiplierLabel->SetMultiplayerValue(multiplier); }
    void SetTurnTimerActive(bool isActive) { _turnTimer->SetActive(isActive); }
    void SetTurnTimerProgress(float progress) { _turnTimer->SetProgress(progress); }

    Vector3 ScorePosition() const;  // in the world, for points on their way

private:
    Handle<ImageView> _avatar;
    Handle<ImageView> _country;
    Handle<GameScoreView> _score;
    Handle<GameTurnTimerView> _turnTimer;
    Handle<GameScoreMultiplierLabelView> _scoreMultiplierLabel;
    Handle<Label> _playerName;
    Handle<FriendPlaceView> _place;
    Handle<SceneObject> _botSign;

    BOOST_DESCRIBE_CLASS(PlayerGameView, (AbstractButton), (), (),
                         (_avatar, _country, _score, _turnTimer, _scoreMultiplierLabel, _playerName, _place, _botSign))
};

}  // namespace Tavrinomek::Common
