// A card of the card game. It lies face down until it is turned over; the one that was picked comes to the front.
#pragma once

#include "core/text/Localization.h"
#include "platform/canvas/Label.h"
#include "ui/buttons/AbstractButton.h"

namespace Tavrinomek::Common {

class AdPrizeCardView : public AbstractButton {
public:
    static constexpr float SecondsToTurn = 0.4f;

    void SetPrize(int amount) { _prize->SetText(ToReadableNumber(amount)); }
    void SetFaceUp(bool isFaceUp);  // turns it over, unless it lies so already
    void SetSelected(bool isSelected);

private:
    Routine TurnOver(bool isFaceUp);

    Handle<SceneObject> _cardContent;
    Handle<SceneObject> _cardFace;
    Handle<SceneObject> _cardBack;
    std::vector<Handle<SceneObject>> _highlighting;  // what only the picked one has
    Handle<Label> _prize;
    bool _isFaceUp = false;
    RoutineHandle _flip;
    RoutineHandle _growth;

    BOOST_DESCRIBE_CLASS(AdPrizeCardView, (AbstractButton), (), (),
                         (_cardContent, _cardFace, _cardBack, _highlighting, _prize))
};

}  // namespace Tavrinomek::Common
