#include "screens/MessageBoxDialogs.h"

#include "domain/analytics/EventFunctions.h"
#include "platform/scene/Fields.h"
#include "presentation/IDominoesNavigator.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(MessageBoxDialogScene)
ENGINE_COMPONENT(ChoicesDialogScene)
ENGINE_COMPONENT(InfoDialogScene)
ENGINE_COMPONENT(AboutDialogScene)

void MessageBoxDialogScene::OnCreateScene() {
    DominoesScene::OnCreateScene();
    Presenter().AttachView(this);
    Presenter().Initialize(Argument<MessageBoxDialogViewModel>());
}

void MessageBoxDialogScene::BindView() {
    _btnPositive->OnClickListener = [this] { Presenter().OnBtnPositiveClick(); };
    _btnNegative->OnClickListener = [this] { Presenter().OnBtnNegativeClick(); };
    _btnCancel->OnClickListener = [this] { Presenter().OnBtnCancelClick(); };
}

void MessageBoxDialogScene::SetMessageBox(const MessageBoxDialogViewModel& messageBox) {
    _title->SetLocalizedText(messageBox.Title);
    _message->SetLocalizedText(messageBox.Message);
    _btnPositive->SetText(messageBox.BtnPositive);
    _btnNegative->SetText(messageBox.BtnNegative);
    _btnPositive->Object().SetActive(!messageBox.BtnPositive.empty());
    _btnNegative->Object().SetActive(!messageBox.BtnNegative.empty());
}

void ChoicesDialogScene::OnCreateScene() {
    DominoesScene::OnCreateScene();
    Presenter().AttachView(this);
    Presenter().Initialize(Argument<ChoicesDialogViewModel>());
}

void ChoicesDialogScene::BindView() {
    _choicesAdapter->OnClickListener = [this](const ChoiceViewModel& choice) { Presenter().OnChoiceClick(choice); };
    _choicesRecycler->SetAdapter(_choicesAdapter);
    _btnCancel->OnClickListener = [this] { Presenter().OnBtnCloseClick(); };
}

void InfoDialogScene::OnCreateScene() {
    DominoesScene::OnCreateScene();
    _message->SetText(Argument<std::string>("data"));
    _btnClose->OnClickListener = [this] { CloseScene(); };
}

void AboutDialogScene::OnCreateScene() {
    DominoesScene::OnCreateScene();
    AboutDialogOpenHandlerFunction().Execute();
    _btnClose->OnClickListener = [this] { CloseScene(); };
    Subscriptions().Add(_icon->OnClick.Subscribe(Bind(this, &AboutDialogScene::OnIconClick)));
}

void AboutDialogScene::OnIconClick() {
    constexpr int clicksForDevelopers = 7;
    if (++_clickCount % clicksForDevelopers == 0) Navigator().OpenInternalSettingsDialog();
}

}  // namespace Tavrinomek::Common
