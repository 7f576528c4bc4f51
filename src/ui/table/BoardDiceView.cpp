#include "ui/table/BoardDiceView.h"

#include "game/rules/Board.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(BoardDiceView)

namespace {

constexpr float LandingDuration = 0.28f;
constexpr float LandingHeight = 40;

// Where two areas overlap, the one whose middle is nearer counts as nearer.
float DistanceToArea(const UIRect& area, Vector3 position) {
    constexpr float weightOfMiddle = 0.01f;
    const Vector2 point = position.Flat() * UIRect::PixelsPerUnit;
    const Vector2 inside = area.ToCanvas().Inverse().Apply(point);
    const Engine::Rect bounds = area.LocalRect();
    const Vector2 nearest{std::clamp(inside.X, bounds.X, bounds.Right()), std::clamp(inside.Y, bounds.Y, bounds.Top())};
    const float outside = (area.ToCanvas().Apply(nearest) - point).Length();
    const float toMiddle = (area.ToCanvas().Apply(bounds.Center()) - point).Length();
    return (outside + toMiddle * weightOfMiddle) / UIRect::PixelsPerUnit;
}

}  // namespace

void BoardDiceView::OnStartView() {
    ContentHolderView::OnStartView();
    Subscriptions().Add(_selfButton->OnClick.Subscribe(Bind(this, &BoardDiceView::OnSelfClick)),
                        _nextPlaceButton->OnClick.Subscribe(Bind(this, &BoardDiceView::OnSelfClick)),
                        _pin->OnClick().Subscribe(Bind(this, &BoardDiceView::OnSelfClick)));
}

void BoardDiceView::SetBoardDice(const BoardDiceViewModel& boardDice) {
    _boardDice = boardDice;
    if (auto* diceView = GetContent<DiceView>()) {
        diceView->SetDice(boardDice.Dice.SideA, boardDice.Dice.SideB);
        diceView->TurnToSide(DiceSide::Foreground);
        if (!_landing.IsRunning()) diceView->SetIsCastsGlobalShadow(true);
    }
    SetSelectionState(boardDice.SelectionState);
    if (boardDice.SelectionState != BoardDiceSelectionState::None) _pin->SetScore(boardDice.Score);
    _pin->SetScoringEnabled(boardDice.IsScoringHintVisible && CalcMoveScore(boardDice.Score) > 0);
    _pin->SetState(GetPinState());
    _spinnerContent->SetActive(boardDice.Dice.IsSpinner && boardDice.IsSpinnerVisible);
}

DicePinView::PinState BoardDiceView::GetPinState() const {
    if (!_boardDice.IsPinVisible) return DicePinView::PinState::None;
    switch (_boardDice.SelectionState) {
        case BoardDiceSelectionState::Rejected: return DicePinView::PinState::Rejected;
        case BoardDiceSelectionState::Question: return DicePinView::PinState::Question;
        case BoardDiceSelectionState::Selected: return DicePinView::PinState::Selected;
        case BoardDiceSelectionState::None: break;
    }
    return DicePinView::PinState::None;
}

void BoardDiceView::SetSelectionState(BoardDiceSelectionState selectionState) {
    _outlineQuestion->Object().SetActive(selectionState == BoardDiceSelectionState::Question);
    _outlineSelected->Object().SetActive(selectionState == BoardDiceSelectionState::Selected);
    _outlineRejected->Object().SetActive(selectionState == BoardDiceSelectionState::Rejected);
    // Only then it takes touches: it reaches beyond its tile, where others may lie.
    _selfButton->Object().SetActive(selectionState != BoardDiceSelectionState::None);
}

void BoardDiceView::SetOrientation(DiceOrientation orientation) {
    if (auto* diceView = GetContent<DiceView>()) diceView->TurnToOrientation(orientation);
    UIRect& frames = _rotatableContent->Rect();
    const Vector3 start = frames.LocalRotation();
    const Vector3 end{0, 0, DegreesOf(orientation)};
    _turn.Stop();
    _turn = StartContinuesAction(DiceView::TurnDuration, 0, [&frames, start, end](float progress) {
        frames.SetLocalRotation(LerpAngles(start, end, progress));
    });
}

void BoardDiceView::PlaceNext(Vector2 distance, DiceOrientation orientation) {
    _nextPlace->SetActive(true);
    _nextPlace->Rect().SetAnchoredPosition(distance);
    _nextPlace->Rect().SetLocalRotation({0, 0, DegreesOf(orientation)});
}

void BoardDiceView::ShowNextPlace(Vector2 distance, DiceOrientation orientation) {
    PlaceNext(distance, orientation);
    _nextPlaceMarks->SetActive(_boardDice.IsPinVisible);
    _nextPlaceButton->Object().SetActive(true);
    _nextPlaceChosen->SetActive(_boardDice.SelectionState == BoardDiceSelectionState::Selected);
    _pin->Rect().SetAnchoredPosition(distance);  // what the move would score
}

// A tile that is dragged beyond the end is meant for it, whether it will lie right there or not.
void BoardDiceView::ShowOpenEnd(Vector2 distance) {
    const Vector2 wayOut = distance / std::max(distance.Length(), 1.0f);
    const bool isBeside = std::abs(distance.X) > std::abs(distance.Y);
    PlaceNext(distance + wayOut * (_nextPlace->Rect().Size().Y / 2),
              isBeside ? DiceOrientation::Horizontal : DiceOrientation::Vertical);
    _nextPlaceMarks->SetActive(false);
    _nextPlaceButton->Object().SetActive(false);
    _pin->Rect().SetAnchoredPosition(distance);
}

float BoardDiceView::DistanceTo(Vector3 position) const {
    if (!_nextPlace->IsActive()) return (Rect().WorldPosition() - position).Flat().Length();
    return std::min(DistanceToArea(_rotatableContent->Rect(), position), DistanceToArea(_nextPlace->Rect(), position));
}

// Its shadow falls on the other tiles until it lies among them. One that turns over on its way gets its frames there.
void BoardDiceView::Land() {
    const Handle<DiceView> diceView = GetContent<DiceView>();
    if (!diceView) return;
    diceView->SetIsCastsGlobalShadow(false);
    _rotatableContent->SetActive(!diceView->IsTurningOver());
    _landing = StartContinuesAction(
        LandingDuration, 0,
        [diceView](float progress) {
            if (diceView) diceView->SetHeight(LandingHeight * (1 - progress));
        },
        [this, diceView] {
            _rotatableContent->SetActive(true);
            if (diceView) diceView->SetIsCastsGlobalShadow(true);
        });
}

void BoardDiceView::OnInvalidateScale(float scale) {
    const float pinScale = 1 / std::max(scale, 0.1f);
    _pin->Rect().SetLocalScale({pinScale, pinScale, 1});
}

}  // namespace Tavrinomek::Common
