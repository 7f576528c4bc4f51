// The board of the jackpot on the screen, and one of its slots.
#pragma once

#include "platform/canvas/Label.h"
#include "platform/canvas/ParticleBurst.h"
#include "presentation/presenters/JackpotPresenter.h"
#include "ui/View.h"
#include "ui/views/JackpotBoard.h"

namespace Tavrinomek::Common {

class JackpotPrizeView : public View {
public:
    void SetPrize(const JackpotPrizeViewModel& prize);
    void SetSelected(bool isSelected);  // its light grows or goes out

private:
    OptionalHandle<Label> _valueText;  // the jackpot itself has a cup
    Handle<SceneObject> _light;
    bool _selected = false;
    RoutineHandle _selectionCoroutine;

    BOOST_DESCRIBE_CLASS(JackpotPrizeView, (View), (), (), (_valueText, _light))
};

class JackpotBoardView : public View, public UpdateHandler {
public:
    Listener<int> OnTokenDrop;  // the slot, once for each drop

    void SetPrizes(const std::vector<JackpotPrizeViewModel>& prizes);
    void SetPrizeSelected(int slot);  // and no other one; −1 for none

    void Drop();
    void Freeze() { _board.Freeze(); }

private:
    void OnCreateView() override;
    void OnUpdate() override;
    void OnHit();

    std::vector<Handle<JackpotPrizeView>> _prizes;
    Handle<SceneObject> _pins;  // the middle of the slots' floor
    Handle<SceneObject> _token;
    Handle<ParticleBurst> _sparks;
    JackpotBoard _board;

    BOOST_DESCRIBE_CLASS(JackpotBoardView, (View), (), (), (_prizes, _pins, _token, _sparks))
};

}  // namespace Tavrinomek::Common
