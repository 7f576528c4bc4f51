#include "presentation/presenters/SettingsDialogPresenter.h"

#include "core/Collections.h"
#include "core/text/Localization.h"
#include "core/text/StringIds.h"
#include "domain/analytics/EventFunctions.h"
#include "domain/menu/ApplicationInfoModel.h"
#include "domain/settings/ConfigModel.h"
#include "storage/stores/LocalizationRepository.h"

namespace Tavrinomek::Common {

SettingsDialogPresenter::SettingsDialogPresenter()
    : SettingsDialogPresenter({std::make_shared<SettingsModel>(), std::make_shared<LocalizationRepository>(),
                               std::make_shared<ApplicationInfoModel>(), std::make_shared<ConfigModel>()}) {}

void SettingsDialogPresenter::OnAttachView() {
    for (const auto& option : SettingsOptions)
        Listen(_models.Settings->IsEnabled(option.Value), Bind(this, [this, option](bool isEnabled) {
                   Tell(&ISettingsDialogView::SetEnabled, option.Value, isEnabled);
               }));
    Show(_models.Settings->OnlineGameMode().Map(
             [](const SettingsValue<OnlineGameMode>& mode) { return GameModeLocalizedStringMapper::Map(mode.Value); }),
         &ISettingsDialogView::SetGameMode);
    InvalidateLanguage();
}

void SettingsDialogPresenter::OnCreateView(const OpenSettingsDialogViewModel& openSettingsDialog) {
    Tell(&ISettingsDialogView::SetBtnCloseGameVisible, openSettingsDialog.IsCloseGameAvailable);
}

void SettingsDialogPresenter::TrackSettingsDialogOpen() { SettingsDialogOpenHandlerFunction().Execute(); }

AppLocalization SettingsDialogPresenter::ShownLocalization() const {
    const auto& localization = *_models.Localization;
    if (localization.HasChangeLanguageRequest())
        for (const auto& offered : localization.GetLocalizations())
            if (offered.Language == localization.GetRequestedLanguage()) return offered;
    return localization.GetCurrentLocalization();
}

void SettingsDialogPresenter::InvalidateLanguage() {
    const auto shown = ShownLocalization();
    Tell(&ISettingsDialogView::SetLanguage, shown.Name);
    if (_models.Localization->HasChangeLanguageRequest())
        Tell(&ISettingsDialogView::ShowLanguageRestartApplication,
             ToTextIn(shown.Language, StringId::App_Warning_RestartApplication_LanguageChanged));
    else
        Tell(&ISettingsDialogView::HideLanguageRestartApplication);
}

void SettingsDialogPresenter::OnBtnLanguageClick() {
    const auto choices = MapTo(_models.Localization->GetLocalizations(), [](const AppLocalization& localization) {
        return ChoiceViewModel(int(localization.Language), localization.Name);
    });
    Tell(&ISettingsDialogView::OpenChoicesDialog,
         ChoicesDialogViewModel{ToText(StringId::App_Option_Language), choices, int(ShownLocalization().Language),
                                ChooseLanguageRequestCode});
}

void SettingsDialogPresenter::OnBtnGameModeClick() {
    std::vector<ChoiceViewModel> choices;
    for (const auto mode : {OnlineGameMode::Offline, OnlineGameMode::Online, OnlineGameMode::OnlineOffline})
        choices.emplace_back(int(mode), GameModeLocalizedStringMapper::Map(mode));
    Tell(&ISettingsDialogView::OpenChoicesDialog,
         ChoicesDialogViewModel{ToText(StringId::App_Option_GameMode_Title), choices,
                                int(_models.Settings->OnlineGameMode().Get().Value), ChooseGameModeRequestCode});
}

void SettingsDialogPresenter::OnChoicesDialogResult(const ChoicesDialogResult& dialogResult) {
    if (dialogResult.IsNone()) return;
    if (dialogResult.RequestCode == ChooseGameModeRequestCode)
        _models.Settings->SetOnlineGameMode(OnlineGameMode(dialogResult.Variant.Id));
    if (dialogResult.RequestCode != ChooseLanguageRequestCode) return;
    const auto offered = _models.Localization->GetLocalizations();
    const auto chosen = SystemLanguage(dialogResult.Variant.Id);
    if (std::ranges::find(offered, chosen, &AppLocalization::Language) == offered.end()) return;
    _models.Localization->RequestChangeLanguage(chosen);
    InvalidateLanguage();
}

void SettingsDialogPresenter::OnBtnCloseGameClick() {
    Tell(&ISettingsDialogView::OpenMessageBox,
         MessageBoxDialogViewModel::CreateChoice(
             ToText(StringId::App_Dialog_CloseGame_Title), ToText(StringId::App_Dialog_CloseGame_Message),
             ToText(StringId::App_Button_Yes), ToText(StringId::App_Button_No), AskCloseGameRequestCode));
}

void SettingsDialogPresenter::OnMessageBoxDialogResult(const MessageBoxDialogResult& dialogResult) {
    if (dialogResult.RequestCode == AskCloseGameRequestCode && dialogResult.IsPositive())
        Tell(&ISettingsDialogView::CloseGame);
}

// Where no browser is installed, the player can at least read the address.
Task<> SettingsDialogPresenter::OpenWebPage(std::string uri) {
    const auto& view = AttachedView();
    if (!view || co_await view->OpenWebPage(uri)) co_return;
    const std::string mail = "mailto:";
    const std::string address = uri.starts_with(mail) ? uri.substr(mail.size(), uri.find('?') - mail.size()) : uri;
    Tell(&ISettingsDialogView::OpenMessageBox,
         MessageBoxDialogViewModel::CreateNegative(ToText(StringId::App_Error_Title),
                                                   ToTextWith(StringId::App_Error_NoBrowser_Message, address),
                                                   ToText(StringId::App_Button_OK)));
}

void SettingsDialogPresenter::OnBtnContactUsClick() {
    OpenWebPage(_models.ApplicationInfo->GetContactUsUrl()).Forget();
}
void SettingsDialogPresenter::OnBtnRulesClick() {
    Tell(&ISettingsDialogView::OpenRules, _models.ApplicationInfo->GetDominoesRules());
}
void SettingsDialogPresenter::OnBtnTermsOfUseClick() { OpenWebPage(_models.Config->GetTermsOfUseUrl()).Forget(); }
void SettingsDialogPresenter::OnBtnPrivacyPolicyClick() { OpenWebPage(_models.Config->GetPrivacyPolicyUrl()).Forget(); }

std::string GameModeLocalizedStringMapper::Map(OnlineGameMode onlineGameMode) {
    switch (onlineGameMode) {
        case OnlineGameMode::Online: return ToText(StringId::App_Option_GameMode_Value_Online);
        case OnlineGameMode::Offline: return ToText(StringId::App_Option_GameMode_Value_Offline);
        case OnlineGameMode::OnlineOffline: return ToText(StringId::App_Option_GameMode_Value_OnlineOffline);
        default: return "";
    }
}

}  // namespace Tavrinomek::Common
