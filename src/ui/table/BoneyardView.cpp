#include "ui/table/BoneyardView.h"

#include <span>

#include "ui/CloneView.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(BoneyardView)

void BoneyardView::OnCreateView() {
    _boneyardDices = {
        [this](const BoneyardDiceViewModel& dice) { return CreateBoneyardDiceView(dice); },
        [this](const BoneyardDiceViewModel& dice, BoneyardDiceView& view) { RefreshBoneyardDiceView(dice, view); },
        [this](const BoneyardDiceViewModel&, BoneyardDiceView& view) {
            _diceViewPoolManager->KeepDiceView(view);
            view.Object().Destroy();
        }};
}

void BoneyardView::SetBoneyard(const BoneyardViewModel& boneyard) {
    _boneyardDices.Invalidate(boneyard.BoneyardDices);
    for (const auto& object : _availableContent) object->SetActive(boneyard.IsAvailable);
    for (const auto& object : _notAvailableContent) object->SetActive(!boneyard.IsAvailable);
}

void BoneyardView::LoseEmptyRows() {
    constexpr size_t columns = 7;  // of its grid
    const auto isTaken = [](const auto& place) { return !place.Shown.IsEmpty(); };
    const auto& places = _boneyardDices.Entries();
    int lost = 0;
    for (size_t start = 0; start < places.size(); start += columns) {
        const auto row = std::span(places).subspan(start, std::min(columns, places.size() - start));
        const bool hasTiles = std::ranges::any_of(row, isTaken);
        for (const auto& place : row) place.View->Object().SetActive(hasTiles);
        if (!hasTiles) ++lost;
    }
    const float gain = _rowHeight * float(lost - std::exchange(_lostRows, lost));
    UIRect &sheet = _sheet->Rect(), &board = _uncoveredBoard->Rect();
    sheet.SetSizeDelta(sheet.SizeDelta() - Vector2(0, gain));
    board.SetSizeDelta(board.SizeDelta() + Vector2(0, gain));
    board.SetAnchoredPosition(board.AnchoredPosition() - Vector2(0, gain / 2));
    _hintsRise->EndPosition.Y -= gain;
}

Handle<BoneyardDiceView> BoneyardView::CreateBoneyardDiceView(const BoneyardDiceViewModel& dice) {
    BoneyardDiceView& view = CloneView(_boneyardDiceViewRef, *_content);
    RefreshBoneyardDiceView(dice, view);
    view.OnPickListener = [this, &view](bool isConfirmed) { OnSelectedDiceChanged(view.BoneyardDice(), isConfirmed); };
    view.OnPlayListener = [this, &view] { OnDropDice(view.BoneyardDice()); };
    return view;
}

void BoneyardView::RefreshBoneyardDiceView(const BoneyardDiceViewModel& dice, BoneyardDiceView& view) {
    if (dice.IsEmpty())
        _diceViewPoolManager->KeepDiceView(view);
    else if (view.IsEmpty())
        view.Hold(_diceViewPoolManager->CreateDiceView(view.Object()), false);
    view.SetDice(dice);
}

}  // namespace Tavrinomek::Common
