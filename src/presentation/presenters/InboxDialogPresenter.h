// The messages that the player hasn't read yet, one at a time. Whoever goes on has read one; whoever closes the dialog
// has read them all.
#pragma once

#include <deque>

#include "app/animation/ActionThread.h"
#include "base/Task.h"
#include "game/records/InboxMessage.h"
#include "presentation/models/InboxMessageViewModel.h"
#include "presentation/presenters/Presenter.h"

namespace Tavrinomek::Common {

class InboxModel;

class IInboxDialogView : public IView {
public:
    virtual Routine ShowIncomingMessage(InboxMessageViewModel message) = 0;
    virtual Routine HideActiveMessage() = 0;
    virtual void GivePrizes() = 0;  // those of the message on the screen
    virtual void Close() = 0;
};

class InboxDialogPresenter final : public Presenter<IInboxDialogView> {
public:
    InboxDialogPresenter();
    InboxDialogPresenter(std::shared_ptr<InboxModel> inbox, Handle<Component> owner);

    Task<> LoadData();
    void OnBtnContinueClick();
    void OnBtnCloseClick();

private:
    void OnDetachView() override { _actionsThread->Clear(); }
    void ShowNextMessage();

    const std::shared_ptr<InboxModel> _inboxModel;
    const std::shared_ptr<ActionThread> _actionsThread;
    std::deque<InboxMessage> _inboxMessages;  // the first one is on the screen
};

}  // namespace Tavrinomek::Common
