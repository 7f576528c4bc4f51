// The settings: switches, language, and the ways to rules, help and legal texts.
#pragma once

#include "platform/canvas/Label.h"
#include "presentation/presenters/SettingsDialogPresenter.h"
#include "ui/scenes/DialogScene.h"

namespace Tavrinomek::Common {

class AbstractButton;
class RegularButton;
class SettingsCheckBoxItemView;
class SettingsChoiceItemView;
class SettingsLinkItemView;

class SettingsDialogScene final : public DialogScene<SettingsDialogPresenter>, public ISettingsDialogView {
    void BindView() override;
    void OnCreateScene() override;
    void OnExitScene() override { Presenter().DetachView(); }
    void OnDialogResult(SceneController& dialog) override;

    void SetEnabled(SettingsOption option, bool isEnabled) override;
    void SetGameMode(const std::string& gameMode) override;
    void SetLanguage(const std::string& language) override;
    void ShowLanguageRestartApplication(const std::string& warning) override;
    void HideLanguageRestartApplication() override;
    Task<bool> OpenWebPage(const std::string& uri) override;
    void OpenRules(const std::string& rules) override;
    void OpenAbout() override;
    void OpenMessageBox(const MessageBoxDialogViewModel& messageBoxInfo) override;
    void SetBtnCloseGameVisible(bool isVisible) override;
    void OpenChoicesDialog(const ChoicesDialogViewModel& choicesDialog) override;
    void Close() override { CloseScene(); }
    void CloseGame() override;

    std::vector<Handle<SettingsCheckBoxItemView>> _switches;  // each with the name of its option
    Handle<SettingsChoiceItemView> _btnGameMode;
    Handle<SettingsChoiceItemView> _btnLanguage;
    Handle<SceneObject> _indicatorLangRestartApp;
    Handle<Label> _indicatorLangRestartAppMessage;
    Handle<SettingsLinkItemView> _btnContactUs;
    Handle<SettingsLinkItemView> _btnRules;
    Handle<SettingsLinkItemView> _btnMenuAbout;
    Handle<SettingsLinkItemView> _btnTermsOfUse;
    Handle<SettingsLinkItemView> _btnPrivacyPolicy;
    Handle<RegularButton> _btnCloseGame;

    BOOST_DESCRIBE_CLASS(SettingsDialogScene, (DialogScene), (), (),
                         (_switches, _btnGameMode, _btnLanguage, _indicatorLangRestartApp,
                          _indicatorLangRestartAppMessage, _btnContactUs, _btnRules, _btnMenuAbout, _btnTermsOfUse,
                          _btnPrivacyPolicy, _btnCloseGame))
};

}  // namespace Tavrinomek::Common
