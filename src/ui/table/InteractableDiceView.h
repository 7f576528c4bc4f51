// A tile that the player may touch, tap and drag: one of their hand, or one of the boneyard.
#pragma once

#include "presentation/models/TableViewModels.h"
#include "ui/DraggableView.h"
#include "ui/table/DiceView.h"

namespace Tavrinomek::Common {

class InteractableDiceView : public Themed<StyleGroupId::DiceView, DraggableView> {
public:
    Listener<bool /*isConfirmed*/> OnPickListener;  // touched, dragged out of its place or back
    Listener<> OnPlayListener;                      // tapped, or dropped far enough from its place

    // The tile comes from somewhere else on the table, above everything that lies there.
    void Arrive();

protected:
    void Invalidate() override;

    // Shows that the tile is picked: it is lifted and framed, in another colour once the player is sure of it.
    void SetSelectionState(DiceSelectionState selectionState);
    void SetLocked(bool isLocked);
    void Refuse();  // shakes it, so that the player sees that it can't be played

    bool IsFree() const override;  // while a finger carries one tile, the others don't hear of any touch
    void OnTouch() override { OnPickListener(true); }
    void OnClick() override { OnPlayListener(); }
    void OnDragThresholdPassed(bool passed) override;
    void OnContentDragEnd(Vector3 startDragPosition, Vector3 endPosition, bool success) override;

private:
    void Lift(float height);
    void Darken(float darkness);

    Handle<Graphic> _lockedContent;  // darkens a tile that can't be played now
    Handle<Graphic> _outlineSelected;
    Handle<Graphic> _outlineConfirmed;
    Handle<SceneObject> _liftedContent;
    Handle<Canvas> _arrivingContent;
    float _selectedHeight = 0;  // in the tile's own pixels

    bool _isLocked = false;
    float _darkness = 0;  // of a locked tile: 1
    RoutineHandle _darkening;
    RoutineHandle _lift;
    RoutineHandle _shake;
    RoutineHandle _arrival;

    BOOST_DESCRIBE_CLASS(InteractableDiceView, (Themed), (), (),
                         (_lockedContent, _outlineSelected, _outlineConfirmed, _liftedContent, _arrivingContent,
                          _selectedHeight))
};

class PlayerDiceView : public InteractableDiceView {
public:
    const PlayerDiceViewModel& Dice() const { return _dice; }
    void SetDice(const PlayerDiceViewModel& dice);
    static DiceSide SideOf(const PlayerDiceViewModel& dice) {
        return dice.IsVisible ? DiceSide::Foreground : DiceSide::Background;
    }

private:
    bool IsFarEnough(Vector3 start, Vector3 position) const override;
    void OnClick() override;
    void OnRefusedClick() override;

    PlayerDiceViewModel _dice;

    BOOST_DESCRIBE_CLASS(PlayerDiceView, (InteractableDiceView), (), (), ())
};

class BoneyardDiceView : public InteractableDiceView {
public:
    const BoneyardDiceViewModel& BoneyardDice() const { return _boneyardDice; }
    void SetDice(const BoneyardDiceViewModel& boneyardDice);

private:
    BoneyardDiceViewModel _boneyardDice;

    BOOST_DESCRIBE_CLASS(BoneyardDiceView, (InteractableDiceView), (), (), ())
};

}  // namespace Tavrinomek::Common
