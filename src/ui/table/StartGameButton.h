// A variant of the game to choose from: what it is and what it costs.
#pragma once

#include "platform/canvas/Image.h"
#include "platform/canvas/Label.h"
#include "presentation/models/DominoesGameViewModel.h"
#include "ui/buttons/AbstractButton.h"

namespace Tavrinomek::Common {

// The sign of a variant, as the theme draws it.
class GameIconView : public Themed<StyleGroupId::Application> {
public:
    void SetIconVariant(DominoesGameId game);  // none: it stays as it is

private:
    void Invalidate() override;

    Handle<Image> _icon;
    DominoesGameId _buttonVariant = DominoesGameId::AllFives;

    BOOST_DESCRIBE_CLASS(GameIconView, (Themed), (), (), (_icon, _buttonVariant))
};

class StartGameButton : public AbstractButton {
public:
    void SetModel(const DominoesGameViewModel& game);

private:
    Handle<Label> _gameNameText;
    Handle<Label> _gameDescriptionText;
    OptionalHandle<Label> _gamePriceText;
    OptionalHandle<SceneObject> _priceBackground;  // what is free has no price
    OptionalHandle<GameIconView> _gameIcon;

    BOOST_DESCRIBE_CLASS(StartGameButton, (AbstractButton), (), (),
                         (_gameNameText, _gameDescriptionText, _gamePriceText, _priceBackground, _gameIcon))
};

}  // namespace Tavrinomek::Common
