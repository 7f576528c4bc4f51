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

    // Glides to another place on the table, as large and as far turned as that is, until it is selected or not anew.
    void GlideTo(const UIRect& place);

private:
    struct Pose {
        Vector2 Place;
        float Turn = 0;  // in degrees
        float Size = 1;
    };
    void OnCreateView() override;
    void Glide(const Pose& end, float seconds);
    Routine TurnOver(bool isFaceUp);

    Handle<SceneObject> _cardContent;
    Handle<SceneObject> _cardFace;
    Handle<SceneObject> _cardBack;
    std::vector<Handle<SceneObject>> _highlighting;  // what only the picked one has
    Handle<Label> _prize;
    bool _isFaceUp = false;
    RoutineHandle _flip;
    Vector2 _home;
    RoutineHandle _motion;

    BOOST_DESCRIBE_CLASS(AdPrizeCardView, (AbstractButton), (), (),
                         (_cardContent, _cardFace, _cardBack, _highlighting, _prize))
};

}  // namespace Tavrinomek::Common
