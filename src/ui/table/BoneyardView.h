// The tiles that lie face down, for somebody who can't play any of their own. It comes when a player has to draw.
#pragma once

#include "app/animation/MoveAnimations.h"
#include "ui/HideableView.h"
#include "ui/ViewModelViewDictionary.h"
#include "ui/table/DiceViewPoolManager.h"
#include "ui/table/InteractableDiceView.h"

namespace Tavrinomek::Common {

class BoneyardView : public HideableView {
public:
    Listener<const BoneyardDiceViewModel&, bool /*isConfirmed*/> OnSelectedDiceChanged;
    Listener<const BoneyardDiceViewModel&> OnDropDice;  // drawn by a tap or a drag

    void SetBoneyard(const BoneyardViewModel& boneyard);
    void CloseGaps();  // and whole rows, which would take room from the board above
    void Clear() { _boneyardDices.Clear(); }

private:
    void OnCreateView() override;
    Handle<BoneyardDiceView> CreateBoneyardDiceView(const BoneyardDiceViewModel& dice);
    void RefreshBoneyardDiceView(const BoneyardDiceViewModel& dice, BoneyardDiceView& view);

    Handle<SceneObject> _sheet;
    Handle<SceneObject> _content;
    float _rowHeight = 0;
    Handle<SceneObject> _uncoveredBoard;  // what can be seen of the board above the sheet
    Handle<UITweenAnimation> _hintsRise;
    Handle<DiceViewPoolManager> _diceViewPoolManager;
    Handle<BoneyardDiceView> _boneyardDiceViewRef;
    std::vector<Handle<SceneObject>> _availableContent;
    std::vector<Handle<SceneObject>> _notAvailableContent;

    ViewModelViewDictionary<BoneyardDiceViewModel, BoneyardDiceView> _boneyardDices;
    int _lostRows = 0;

    BOOST_DESCRIBE_CLASS(BoneyardView, (HideableView), (), (),
                         (_sheet, _content, _rowHeight, _uncoveredBoard, _hintsRise, _diceViewPoolManager,
                          _boneyardDiceViewRef, _availableContent, _notAvailableContent))
};

}  // namespace Tavrinomek::Common
