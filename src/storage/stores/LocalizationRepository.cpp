/*
 * Changes the language in two stages: a request is only stored, and the next Initialize carries it
 * out. The cloud is told the language last, so that it gets the new one.
 */
#include "storage/stores/LocalizationRepository.h"

#include "core/Collections.h"

namespace Tavrinomek::Common {

namespace {

AppLocalization ToAppLocalization(const Localization& localization) {
    return {localization.Language, localization.HumanLanguage};
}

}  // namespace

void LocalizationRepository::Initialize() {
    auto& localization = LocalizationSystem::Instance();
    if (HasChangeLanguageRequest()) {
        localization.SetLanguage(GetRequestedLanguage());
        // Cleared once carried out, or each later start would apply it again.
        _hasRequest.Set(false);
    }
    if (_cloud.Client) _cloud.Client->SetLanguage(localization.ActiveLocalization().LanguageCode);
}

std::vector<AppLocalization> LocalizationRepository::GetLocalizations() const {
    return MapTo(LocalizationSystem::Localizations(), ToAppLocalization);
}

AppLocalization LocalizationRepository::GetCurrentLocalization() const {
    return ToAppLocalization(LocalizationSystem::Instance().ActiveLocalization());
}

void LocalizationRepository::RequestChangeLanguage(SystemLanguage language) {
    const bool isChange = language != GetCurrentLocalization().Language;
    // Asking for the current language withdraws an earlier request: with English active, French
    // and then English leaves nothing to change.
    _hasRequest.Set(isChange);
    if (isChange) _requestedLanguage.Set(int32_t(language));
}

}  // namespace Tavrinomek::Common
