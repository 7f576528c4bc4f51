// A dialog. Its cross, the back key and a touch beside it all close it; when the presenter has an OnBtnCloseClick, that
// one decides. Who wants something else overrides OnCloseDialog.
//
//     class AboutDialogScene final : public DialogScene<> {
#pragma once

#include "ui/DraggableView.h"
#include "ui/buttons/AbstractButton.h"
#include "ui/scenes/DominoesScene.h"

namespace Tavrinomek::Common {

template <class PresenterClass = void>
class DialogScene : public DominoesScene<PresenterClass> {
protected:
    void OnCreateScene() override {
        DominoesScene<PresenterClass>::OnCreateScene();
        const auto close = [this] { OnCloseDialog(); };
        _btnClose->OnClickListener = close;
        if (_dim) this->Subscriptions().Add(_dim->OnTouch.Subscribe(Bind(this, close)));
    }
    void OnBackButtonPressed() override { OnCloseDialog(); }

    virtual void OnCloseDialog() {
        if constexpr (requires(PresenterClass& presenter) { presenter.OnBtnCloseClick(); })
            this->Presenter().OnBtnCloseClick();
        else
            this->CloseScene();
    }

private:
    Handle<AbstractButton> _btnClose;
    OptionalHandle<TouchView> _dim;  // none where a touch beside it shouldn't close it

    BOOST_DESCRIBE_CLASS(DialogScene, (DominoesScene<PresenterClass>), (), (), (_btnClose, _dim))
};

}  // namespace Tavrinomek::Common
