#include "ui/table/PlayerGameView.h"

#include "core/text/Localization.h"
#include "ui/Flight.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(GameScoreMultiplierLabelView)
ENGINE_COMPONENT(PlayerGameView)

void GameScoreMultiplierLabelView::SetMultiplayerValue(float value) {
    _multiplierValue->SetText(ToReadableFactor(value));
    Object().SetActive(value > 1);
}

void PlayerGameView::SetModel(const DominoesPlayerViewModel& player) {
    _avatar->SetImage(player.Avatar);
    _playerName->SetText(player.Name);
    _country->SetImage(player.Country);
}

Vector3 PlayerGameView::ScorePosition() const { return MiddleOf(_score->Rect()); }

}  // namespace Tavrinomek::Common
