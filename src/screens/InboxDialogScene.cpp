#include "screens/InboxDialogScene.h"

#include "platform/scene/Fields.h"
#include "ui/views/MessageViews.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(InboxDialogScene)

void InboxDialogScene::OnCreateScene() {
    DominoesScene::OnCreateScene();
    Presenter().AttachView(this);
}

void InboxDialogScene::BindView() {
    _btnClose->OnClickListener = [this] { Presenter().OnBtnCloseClick(); };
    _messageView->OnBtnContinueClickListener = [this] { Presenter().OnBtnContinueClick(); };
}

Routine InboxDialogScene::ShowIncomingMessage(InboxMessageViewModel message) {
    _messageView->Object().SetActive(true);
    _messageView->SetModel(message);
    const bool isFirst = !std::exchange(_isFirstMessageShown, true);
    co_await (isFirst ? _messageFirstEnterAnimation : _messageEnterAnimation)->Begin();
}

Routine InboxDialogScene::HideActiveMessage() { co_await _messageExitAnimation->Begin(); }

void InboxDialogScene::GivePrizes() { _messageView->GivePrizes(); }

}  // namespace Tavrinomek::Common
