#include "presentation/presenters/InboxDialogPresenter.h"

#include "core/Log.h"
#include "core/TKApplication.h"
#include "domain/profile/InboxModel.h"

namespace Tavrinomek::Common {

InboxDialogPresenter::InboxDialogPresenter()
    : InboxDialogPresenter(std::make_shared<InboxModel>(), TKApplication::Handler()) {}

InboxDialogPresenter::InboxDialogPresenter(std::shared_ptr<InboxModel> inbox, Handle<Component> owner)
    : _inboxModel(std::move(inbox)), _actionsThread(std::make_shared<ActionThread>(std::move(owner))) {}

Task<> InboxDialogPresenter::LoadData() {
    try {
        const auto messages = co_await _inboxModel->GetInboxMessages(LoadingMode::Remote);
        _inboxMessages.assign(messages.begin(), messages.end());
    } catch (const std::exception& failure) {
        Log::Warning(failure);
    }
    ShowNextMessage();
}

void InboxDialogPresenter::ShowNextMessage() {
    const auto& view = AttachedView();
    if (!view) return;
    if (_inboxMessages.empty()) return view->Close();
    const auto message = InboxMessageViewModelMapper::Map(_inboxMessages.front());
    _actionsThread->Post(IEnumeratorAction::Just(weak_from_this(), view->ShowIncomingMessage(message)));
}

void InboxDialogPresenter::OnBtnContinueClick() {
    const bool isMoving = !_actionsThread->IsIdle();
    if (isMoving || _inboxMessages.empty()) return Log::Info("actions thread is not empty or no more messages");
    Tell(&IInboxDialogView::GivePrizes);
    _inboxModel->ReadMessage(_inboxMessages.front().Id).Forget();
    _inboxMessages.pop_front();
    if (const auto& view = AttachedView())
        _actionsThread->Post(IEnumeratorAction::Just(weak_from_this(), view->HideActiveMessage()));
    ShowNextMessage();
}

void InboxDialogPresenter::OnBtnCloseClick() {
    Tell(&IInboxDialogView::GivePrizes);
    _inboxModel->ReadAllMessages().Forget();
    Tell(&IInboxDialogView::Close);
}

}  // namespace Tavrinomek::Common
