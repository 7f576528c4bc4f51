/*
 * Fills the sheet with a view for each boneyard place and passes the tiles' graphics between these
 * places and the pool. SetBoneyard gives the models to the dictionary, whose callbacks create,
 * refresh and remove the views. CloseGaps reads the places as they are then, so it belongs after
 * SetBoneyard.
 */
#include "ui/table/BoneyardView.h"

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

void BoneyardView::CloseGaps() {
    constexpr int columns = 7, rows = 2;  // of its grid, as the scene file lays it out
    int left = 0;
    for (const auto& place : _boneyardDices.Entries()) {
        const bool isTaken = !place.Shown.IsEmpty();
        place.View->Object().SetActive(isTaken);
        left += isTaken;
    }
    // Rows are rounded up, and one stays even without tiles: 9 left need (9 + 6) / 7 = 2 rows, so
    // none is lost; 7 need 1, so one is.
    const int lost = rows - std::clamp((left + columns - 1) / columns, 1, rows);
    // Only the change since the last call counts: a second call moves nothing, and a row that
    // comes back gives a negative gain.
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
    // Asks the view for its tile at the time of the pick, since a refresh can have given it
    // another one.
    view.OnPickListener = [this, &view](bool isConfirmed) { OnSelectedDiceChanged(view.BoneyardDice(), isConfirmed); };
    view.OnPlayListener = [this, &view] { OnDropDice(view.BoneyardDice()); };
    return view;
}

void BoneyardView::RefreshBoneyardDiceView(const BoneyardDiceViewModel& dice, BoneyardDiceView& view) {
    if (dice.IsEmpty())
        _diceViewPoolManager->KeepDiceView(view);
    else if (view.IsEmpty())
        view.Hold(_diceViewPoolManager->CreateDiceView(view.Object(), DiceSide::Background), false);
    view.SetDice(dice);
}

}  // namespace Tavrinomek::Common
