#include "ui/table/StartGameButton.h"

#include "core/text/Localization.h"
#include "game/DominoesVariants.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(GameIconView)
ENGINE_COMPONENT(StartGameButton)

void GameIconView::SetIconVariant(DominoesGameId game) {
    if (game == DominoesGameId::None) return;
    _buttonVariant = game;
    Invalidate();
}

void GameIconView::Invalidate() { _icon->SetPicture(GetEnvironmentSprite(VariantOf(_buttonVariant).Icon)); }

void StartGameButton::SetModel(const DominoesGameViewModel& game) {
    _gameNameText->SetText(game.Name);
    _gameDescriptionText->SetText(game.Description);
    if (_gamePriceText) _gamePriceText->SetText(ToReadableNumber(game.Cost));
    if (_priceBackground) _priceBackground->SetActive(game.Cost > 0);
    if (_gameIcon) _gameIcon->SetIconVariant(game.Id);
}

}  // namespace Tavrinomek::Common
