#include "ui/table/InteractableDiceView.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(PlayerDiceView)
ENGINE_COMPONENT(BoneyardDiceView)

namespace {

constexpr float LiftDuration = 0.12f;
constexpr float DarkenDuration = 0.15f;
constexpr float DraggedHeight = 40;
constexpr float ArrivalDuration = 0.5f;

}  // namespace

void InteractableDiceView::Invalidate() { Darken(_darkness); }

void InteractableDiceView::SetLocked(bool isLocked) {
    if (std::exchange(_isLocked, isLocked) == isLocked) return;
    const auto* diceView = GetContent<DiceView>();
    const float delay = diceView && diceView->IsTurningOver() ? DiceView::TurnOverDuration : 0;
    _darkening.Stop();
    _darkening = StartOrnament(DarkenDuration, delay, [this, start = _darkness, end = float(isLocked)](float progress) {
        Darken(Lerp(start, end, progress));
    });
}

void InteractableDiceView::Darken(float darkness) {
    _darkness = darkness;
    const Color color = GetEnvironmentColor(EnvironmentPropertyId::DiceDisabledColor);
    _lockedContent->SetColor(color.WithAlpha(color.A * darkness));
    _lockedContent->Object().SetActive(darkness > 0);
}

void InteractableDiceView::Arrive() {
    const Handle<DiceView> diceView = GetContent<DiceView>();
    if (!diceView) return;
    const float height = diceView->Height();  // it may have been dragged
    const auto sink = [this, diceView, height](float progress) {
        if (GetContent<DiceView>() == diceView.Get() && !IsDragging()) diceView->SetHeight(height * (1 - progress));
    };
    _arrival.Stop();
    _arrivingContent->SetHasOwnOrder(true);
    _arrival = StartContinuesAction(ArrivalDuration, 0, sink, [this] { _arrivingContent->SetHasOwnOrder(false); });
}

void InteractableDiceView::SetSelectionState(DiceSelectionState selectionState) {
    _outlineSelected->Object().SetActive(selectionState == DiceSelectionState::Selected);
    _outlineConfirmed->Object().SetActive(selectionState == DiceSelectionState::Confirmed);
    Lift(selectionState == DiceSelectionState::None ? 0 : _selectedHeight);
}

void InteractableDiceView::Lift(float height) {
    UIRect& rect = _liftedContent->Rect();
    const float start = rect.AnchoredPosition().Y;
    _lift.Stop();
    if (start == height) return;
    _lift = StartContinuesAction(LiftDuration, 0, [&rect, start, height](float progress) {
        rect.SetAnchoredPosition({rect.AnchoredPosition().X, Lerp(start, height, progress)});
    });
}

void InteractableDiceView::Refuse() {
    constexpr float duration = 0.25f;
    constexpr float width = 15;  // in the tile's own pixels
    constexpr float swings = 3;
    PlayAudio(AudioId::NoFitSfx);
    _shake.Stop();
    _shake = StartContinuesAction(duration, 0, [&rect = _liftedContent->Rect()](float progress) {
        const float swing = std::sin(progress * swings * 2 * std::numbers::pi_v<float>);
        rect.SetAnchoredPosition({width * swing * (1 - progress), rect.AnchoredPosition().Y});
    });
}

bool InteractableDiceView::IsFree() const {
    return std::ranges::none_of(Object().Parent()->Children(), [this](const auto& neighbour) {
        const auto* tile = neighbour->template Find<InteractableDiceView>();
        return tile && tile != this && tile->IsDragging();
    });
}

void InteractableDiceView::OnDragThresholdPassed(bool passed) {
    DraggableView::OnDragThresholdPassed(passed);
    if (auto* diceView = GetContent<DiceView>()) diceView->SetHeight(passed ? DraggedHeight : 0);
    OnPickListener(passed);
}

void InteractableDiceView::OnContentDragEnd(Vector3 startDragPosition, Vector3 endPosition, bool success) {
    DraggableView::OnContentDragEnd(startDragPosition, endPosition, success);
    Arrive();  // at home, unless it is played now
    if (success) OnPlayListener();
}

void PlayerDiceView::SetDice(const PlayerDiceViewModel& dice) {
    _dice = dice;
    if (auto* diceView = GetContent<DiceView>()) {
        diceView->SetDice(dice.Dice.SideA, dice.Dice.SideB);
        diceView->TurnToOrientation(DiceOrientation::Vertical);
        diceView->TurnToSide(SideOf(dice));
        diceView->SetIsCastsGlobalShadow(false);
    }
    SetLocked(dice.IsLocked);
    SetInteractable(dice.IsInteractable);
    SetSelectionState(dice.SelectionState);
}

// Over the hand it is only moved aside or brought back.
bool PlayerDiceView::IsFarEnough(Vector3 start, Vector3 position) const {
    const float middle = Rect().WorldPosition().Y + position.Y - start.Y;
    const auto isBelowTopOf = [middle](const auto& tile) {
        const UIRect& rect = tile->Rect();
        return middle < rect.ToCanvas().Apply({0, rect.LocalRect().Top()}).Y / UIRect::PixelsPerUnit;
    };
    const bool isOverHand = std::ranges::any_of(Object().Parent()->Children(), isBelowTopOf);
    return !isOverHand && DraggableView::IsFarEnough(start, position);
}

void PlayerDiceView::OnClick() {
    if (!_dice.CanBePlacedOnBoard) Refuse();
    InteractableDiceView::OnClick();
}

void PlayerDiceView::OnRefusedClick() {
    if (_dice.IsLocked) Refuse();
}

void BoneyardDiceView::SetDice(const BoneyardDiceViewModel& boneyardDice) {
    _boneyardDice = boneyardDice;
    SetLocked(boneyardDice.IsLocked && !boneyardDice.IsEmpty());
    SetInteractable(!boneyardDice.IsLocked && !boneyardDice.IsEmpty());
    SetSelectionState(boneyardDice.SelectionState);
    auto* diceView = GetContent<DiceView>();
    if (boneyardDice.IsEmpty() || !diceView) return;
    diceView->SetDice(boneyardDice.Dice.SideA, boneyardDice.Dice.SideB);
    diceView->TurnToOrientation(DiceOrientation::Vertical);
    diceView->SetSide(DiceSide::Background);
    diceView->SetIsCastsGlobalShadow(false);
    ResetContent();
}

}  // namespace Tavrinomek::Common
