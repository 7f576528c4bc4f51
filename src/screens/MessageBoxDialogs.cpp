#include "screens/MessageBoxDialogs.h"

#include "app/device/DeviceInfo.h"
#include "core/text/Localization.h"
#include "core/text/StringIds.h"
#include "domain/analytics/EventFunctions.h"
#include "platform/scene/Fields.h"
#include "presentation/IDominoesNavigator.h"
#include "screens/InfoLines.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(MessageBoxDialogScene)
ENGINE_COMPONENT(ChoicesDialogScene)
ENGINE_COMPONENT(InfoDialogScene)
ENGINE_COMPONENT(AboutDialogScene)

void MessageBoxDialogScene::OnCreateScene() {
    DialogScene::OnCreateScene();
    Presenter().AttachView(this);
    Presenter().Initialize(Argument<MessageBoxDialogViewModel>());
}

void MessageBoxDialogScene::BindView() {
    _btnPositive->OnClickListener = [this] { Presenter().OnBtnPositiveClick(); };
    _btnNegative->OnClickListener = [this] { Presenter().OnBtnNegativeClick(); };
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
    DialogScene::OnCreateScene();
    Presenter().AttachView(this);
    Presenter().Initialize(Argument<ChoicesDialogViewModel>());
}

void ChoicesDialogScene::BindView() {
    _choicesAdapter->OnClickListener = [this](const ChoiceViewModel& choice) { Presenter().OnChoiceClick(choice); };
    _choicesRecycler->SetAdapter(_choicesAdapter);
}

void InfoDialogScene::OnCreateScene() {
    DialogScene::OnCreateScene();
    ShowInfoLines(Argument<std::string>("data"), *_sections);
}

void AboutDialogScene::OnCreateScene() {
    DialogScene::OnCreateScene();
    AboutDialogOpenHandlerFunction().Execute();
    _version->SetText(ToTextWith(StringId::App_About_nVersion, OmbrelEnviroment::Info().PkgInfoVerName));
    Subscriptions().Add(_icon->OnClick.Subscribe(Bind(this, &AboutDialogScene::OnIconClick)));
}

void AboutDialogScene::OnIconClick() {
    constexpr int clicksForDevelopers = 7;
    if (++_clickCount % clicksForDevelopers == 0) Navigator().OpenInternalSettingsDialog();
}

}  // namespace Tavrinomek::Common
