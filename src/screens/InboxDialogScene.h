// Shows the messages of the inbox one after another, with what they bring.
#pragma once

#include "presentation/presenters/InboxDialogPresenter.h"
#include "ui/scenes/DominoesScene.h"

namespace Tavrinomek::Common {

class AbstractButton;
class InboxMessageView;

class InboxDialogScene final : public DominoesScene<InboxDialogPresenter>, public IInboxDialogView {
    void BindView() override;
    void OnCreateScene() override;
    void OnEnteredScene() override { Presenter().LoadData().Forget(); }
    void OnExitScene() override { Presenter().DetachView(); }
    void OnBackButtonPressed() override { Presenter().OnBtnCloseClick(); }

    Routine ShowIncomingMessage(InboxMessageViewModel message) override;
    Routine HideActiveMessage() override;
    void GivePrizes() override;
    void Close() override { CloseScene(); }

    Handle<AbstractButton> _btnClose;
    Handle<InboxMessageView> _messageView;
    Handle<AbstractAnimation> _messageFirstEnterAnimation;
    Handle<AbstractAnimation> _messageEnterAnimation;
    Handle<AbstractAnimation> _messageExitAnimation;
    bool _isFirstMessageShown = false;

    BOOST_DESCRIBE_CLASS(InboxDialogScene, (DominoesScene), (), (),
                         (_btnClose, _messageView, _messageFirstEnterAnimation, _messageEnterAnimation,
                          _messageExitAnimation))
};

}  // namespace Tavrinomek::Common
