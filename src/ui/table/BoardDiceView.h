// The place of a tile on the board, with everything that is shown around the tile: whether the picked tile may go
// there, what that would score, that it is the spinner.
#pragma once

#include "app/animation/AbstractAnimation.h"
#include "platform/input/Button.h"
#include "presentation/models/TableViewModels.h"
#include "ui/ContentHolderView.h"
#include "ui/table/DiceView.h"
#include "ui/views/DicePinView.h"

namespace Tavrinomek::Common {

class BoardDiceView : public ContentHolderView {
public:
    Listener<const BoardDiceViewModel&> OnClickListener;

    const BoardDiceViewModel& BoardDice() const { return _boardDice; }
    void SetBoardDice(const BoardDiceViewModel& boardDice);
    void SetOrientation(DiceOrientation orientation);
    void Land();  // shows the tile as one that comes from above
    void SetIsLatest(bool isLatest) { _latestContent->SetActive(isLatest); }  // the last one that was laid
    void SetOpacity(float opacity) { _group->SetOpacity(opacity); }
    void PlayOnScoreAnimation() { _onScoreAnimation->Restart(); }

    // Marks where the picked tile would lie, so far from this one, or only the end at which it would join this one.
    void ShowNextPlace(Vector2 distance, DiceOrientation orientation);
    void ShowOpenEnd(Vector2 distance);
    void HideNextPlace() { _nextPlace->SetActive(false); }

    // From the tile or from the place that is marked for the next one, whichever is nearer.
    float DistanceTo(Vector3 position) const;

    // The board is shown in this size; the pin keeps its own.
    void OnInvalidateScale(float scale);

private:
    void OnStartView() override;
    void OnSelfClick() { OnClickListener(_boardDice); }
    void SetSelectionState(BoardDiceSelectionState selectionState);
    void PlaceNext(Vector2 distance, DiceOrientation orientation);
    DicePinView::PinState GetPinState() const;

    Handle<CanvasGroup> _group;
    Handle<Graphic> _outlineRejected;
    Handle<Graphic> _outlineSelected;
    Handle<Graphic> _outlineQuestion;
    Handle<DicePinView> _pin;
    Handle<Button> _selfButton;
    Handle<SceneObject> _spinnerContent;
    Handle<SceneObject> _latestContent;
    Handle<SceneObject> _rotatableContent;  // lies as the tile does
    Handle<SceneObject> _nextPlace;
    Handle<SceneObject> _nextPlaceMarks;  // what is seen of it
    Handle<SceneObject> _nextPlaceChosen;
    Handle<Button> _nextPlaceButton;
    Handle<AbstractAnimation> _onScoreAnimation;

    BoardDiceViewModel _boardDice;
    RoutineHandle _turn;
    RoutineHandle _landing;

    BOOST_DESCRIBE_CLASS(BoardDiceView, (ContentHolderView), (), (),
                         (_group, _outlineRejected, _outlineSelected, _outlineQuestion, _pin, _selfButton,
                          _spinnerContent, _latestContent, _rotatableContent, _nextPlace, _nextPlaceMarks,
                          _nextPlaceChosen, _nextPlaceButton, _onScoreAnimation))
};

}  // namespace Tavrinomek::Common
