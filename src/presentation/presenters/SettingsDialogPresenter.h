// The settings: what is heard, felt and shown at the table, the language, and the ways to rules, help and legal texts.
#pragma once

#include "base/Task.h"
#include "domain/settings/SettingsModel.h"
#include "game/records/AppLocalization.h"
#include "presentation/models/DialogViewModels.h"
#include "presentation/presenters/Presenter.h"

namespace Tavrinomek::Common {

class ApplicationInfoModel;
class ConfigModel;
class ILocalizationRepository;

class ISettingsDialogView : public IView {
public:
    virtual void SetEnabled(SettingsOption option, bool isEnabled) = 0;
    virtual void SetGameMode(const std::string& gameMode) = 0;
    virtual void SetLanguage(const std::string& language) = 0;
    virtual void ShowLanguageRestartApplication(const std::string& warning) = 0;
    virtual void HideLanguageRestartApplication() = 0;
    virtual Task<bool> OpenWebPage(const std::string& uri) = 0;  // false where nothing can show it
    virtual void OpenRules(const std::string& rules) = 0;
    virtual void OpenAbout() = 0;
    virtual void OpenMessageBox(const MessageBoxDialogViewModel& messageBoxInfo) = 0;
    virtual void SetBtnCloseGameVisible(bool isVisible) = 0;
    virtual void OpenChoicesDialog(const ChoicesDialogViewModel& choicesDialog) = 0;
    virtual void Close() = 0;
    virtual void CloseGame() = 0;
};

class SettingsDialogPresenter final : public Presenter<ISettingsDialogView> {
public:
    static constexpr int ChooseGameModeRequestCode = 1;
    static constexpr int ChooseLanguageRequestCode = 2;
    static constexpr int AskCloseGameRequestCode = 1;

    struct Models {
        std::shared_ptr<ISettingsModel> Settings;
        std::shared_ptr<ILocalizationRepository> Localization;
        std::shared_ptr<ApplicationInfoModel> ApplicationInfo;
        std::shared_ptr<ConfigModel> Config;
    };
    SettingsDialogPresenter();
    explicit SettingsDialogPresenter(Models models) : _models(std::move(models)) {}

    void OnCreateView(const OpenSettingsDialogViewModel& openSettingsDialog);
    void TrackSettingsDialogOpen();
    void OnChoicesDialogResult(const ChoicesDialogResult& dialogResult);
    void OnMessageBoxDialogResult(const MessageBoxDialogResult& dialogResult);

    void OnSwitchClick(SettingsOption option) { _models.Settings->Toggle(option); }
    void OnBtnGameModeClick();
    void OnBtnLanguageClick();
    void OnBtnContactUsClick();
    void OnBtnRulesClick();
    void OnBtnTermsOfUseClick();
    void OnBtnPrivacyPolicyClick();
    void OnBtnAboutClick() { Tell(&ISettingsDialogView::OpenAbout); }
    void OnBtnCloseGameClick();
    void OnBtnCloseClick() { Tell(&ISettingsDialogView::Close); }

private:
    void OnAttachView() override;
    AppLocalization ShownLocalization() const;  // the one that was asked for, also if it only comes with a restart
    void InvalidateLanguage();
    Task<> OpenWebPage(std::string uri);

    const Models _models;
};

struct GameModeLocalizedStringMapper {
    static std::string Map(OnlineGameMode onlineGameMode);
};

}  // namespace Tavrinomek::Common
