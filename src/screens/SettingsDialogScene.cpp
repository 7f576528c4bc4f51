#include "screens/SettingsDialogScene.h"

#include "platform/scene/Fields.h"
#include "platform/web/Browser.h"
#include "presentation/IDominoesNavigator.h"
#include "screens/MessageBoxDialogs.h"
#include "ui/buttons/Buttons.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(SettingsDialogScene)

namespace {

SettingsOption OptionOf(const SettingsCheckBoxItemView& row) {
    const std::string name = row.Object().Name();
    const auto found = std::ranges::find(SettingsOptions, name, &Word<SettingsOption>::Text);
    if (found == std::end(SettingsOptions)) throw std::invalid_argument("there is no setting for the switch " + name);
    return found->Value;
}

}  // namespace

void SettingsDialogScene::OnCreateScene() {
    DialogScene::OnCreateScene();
    Presenter().AttachView(this);
    Presenter().OnCreateView(Argument<OpenSettingsDialogViewModel>());
    Presenter().TrackSettingsDialogOpen();
}

void SettingsDialogScene::BindView() {
    for (const auto& row : _switches)
        row->OnClickListener = [this, option = OptionOf(*row)] { Presenter().OnSwitchClick(option); };
    _btnGameMode->OnClickListener = [this] { Presenter().OnBtnGameModeClick(); };
    _btnLanguage->OnClickListener = [this] { Presenter().OnBtnLanguageClick(); };
    _btnMenuAbout->OnClickListener = [this] { Presenter().OnBtnAboutClick(); };
    _btnRules->OnClickListener = [this] { Presenter().OnBtnRulesClick(); };
    _btnContactUs->OnClickListener = [this] { Presenter().OnBtnContactUsClick(); };
    _btnTermsOfUse->OnClickListener = [this] { Presenter().OnBtnTermsOfUseClick(); };
    _btnPrivacyPolicy->OnClickListener = [this] { Presenter().OnBtnPrivacyPolicyClick(); };
    _btnCloseGame->OnClickListener = [this] { Presenter().OnBtnCloseGameClick(); };
}

void SettingsDialogScene::OnDialogResult(SceneController& dialog) {
    if (const auto* choices = dynamic_cast<ChoicesDialogScene*>(&dialog))
        Presenter().OnChoicesDialogResult(choices->Result());
    if (const auto* messageBox = dynamic_cast<MessageBoxDialogScene*>(&dialog))
        Presenter().OnMessageBoxDialogResult(messageBox->Result());
}

void SettingsDialogScene::SetEnabled(SettingsOption option, bool isEnabled) {
    for (const auto& row : _switches)
        if (OptionOf(*row) == option) row->SetSelected(isEnabled);
}
void SettingsDialogScene::SetGameMode(const std::string& gameMode) { _btnGameMode->SetValue(gameMode); }
void SettingsDialogScene::SetLanguage(const std::string& language) { _btnLanguage->SetValue(language); }

void SettingsDialogScene::ShowLanguageRestartApplication(const std::string& warning) {
    _indicatorLangRestartAppMessage->SetText(warning);
    _indicatorLangRestartApp->SetActive(true);
}
void SettingsDialogScene::HideLanguageRestartApplication() { _indicatorLangRestartApp->SetActive(false); }

void SettingsDialogScene::SetBtnCloseGameVisible(bool isVisible) { _btnCloseGame->Object().SetActive(isVisible); }

Task<bool> SettingsDialogScene::OpenWebPage(const std::string& uri) { return Browser::Instance().Open(uri); }
void SettingsDialogScene::OpenRules(const std::string& rules) { Navigator().OpenInfoDialg(rules); }
void SettingsDialogScene::OpenAbout() { Navigator().OpenAboutDialog(); }
void SettingsDialogScene::OpenMessageBox(const MessageBoxDialogViewModel& messageBoxInfo) {
    Navigator().OpenMessageBoxDialog(*this, messageBoxInfo);
}
void SettingsDialogScene::OpenChoicesDialog(const ChoicesDialogViewModel& choicesDialog) {
    Navigator().OpenChoicesDialog(*this, choicesDialog);
}
void SettingsDialogScene::CloseGame() { Navigator().CloseGame(); }

}  // namespace Tavrinomek::Common
