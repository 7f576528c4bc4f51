/*
 * Lends out tile graphics from two lists: the reserved ones are interchangeable, the active ones
 * still belong to a certain tile. KeepDiceView puts a graphic among the active ones, and
 * FindDiceView takes it out again by its numbers. What nobody fetched goes back with ReserveAll,
 * which resets it for any other tile.
 */
#include "ui/table/DiceViewPoolManager.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(DiceViewPoolManager)

namespace {

void ResetPose(UIRect& rect) {
    rect.SetLocalRotation({});
    rect.SetLocalPosition({});
    rect.SetLocalScale({1, 1, 1});
}

}  // namespace

DiceView& DiceViewPoolManager::CreateDiceView(SceneObject& newOwner, DiceSide side) {
    DiceView& diceView = TakeReserved(newOwner);
    ResetPose(diceView.Rect());
    diceView.SetSide(side);
    return diceView;
}

DiceView& DiceViewPoolManager::TakeReserved(SceneObject& newOwner) {
    const Handle<DiceView> first = _reservedPool.front();
    // The last one stays as the pattern for further copies, so front() has an element at every
    // call.
    if (_reservedPool.size() == 1) return *first->Object().Clone(newOwner).Find<DiceView>();
    _reservedPool.erase(_reservedPool.begin());
    first->Object().SetParent(newOwner, false);
    return *first;
}

DiceView* DiceViewPoolManager::FindDiceView(const Dice& dice) {
    const auto found = std::ranges::find_if(_activePool, [&](const Handle<DiceView>& diceView) {
        return dice.HasSides(diceView->DiceSideA(), diceView->DiceSideB());
    });
    if (found == _activePool.end()) return nullptr;
    DiceView* diceView = found->Get();
    _activePool.erase(found);
    return diceView;
}

void DiceViewPoolManager::KeepDiceView(ContentHolderView& holder) {
    auto* diceView = holder.GetContent<DiceView>();
    // A place without a graphic is left as it is, so keeping twice does no harm.
    if (!diceView) return;
    holder.Release(*_activeDicesHolder);
    _activePool.emplace_back(diceView);
}

void DiceViewPoolManager::ReserveDiceView(ContentHolderView& holder) {
    auto* diceView = holder.GetContent<DiceView>();
    holder.Forget();
    if (diceView) ReserveDiceView(*diceView);
}

void DiceViewPoolManager::ReserveAll() {
    // The list is emptied before the loop, so FindDiceView can't hand out a graphic that is
    // already reserved.
    for (const auto& diceView : std::exchange(_activePool, {})) ReserveDiceView(*diceView);
}

void DiceViewPoolManager::ReserveDiceView(DiceView& diceView) {
    diceView.Object().SetParent(*_reservedDicesHolder, false);
    // Also stops a turn that still runs, which would otherwise go on turning the reserved graphic.
    diceView.SetOrientation(DiceOrientation::Vertical);
    diceView.SetHeight(0);
    ResetPose(diceView.Rect());
    _reservedPool.emplace_back(&diceView);
}

}  // namespace Tavrinomek::Common
