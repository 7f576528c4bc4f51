#include "storage/stores/LocalizationRepository.h"

#include "core/Collections.h"

namespace Tavrinomek::Common {

namespace {

AppLocalization ToAppLocalization(const Localization& localization) {
    return {localization.Language, localization.HumanLanguage};
}

}  // namespace

void LocalizationRepository::Initialize() {
    if (!HasChangeLanguageRequest()) return;
    LocalizationSystem::Instance().SetLanguage(GetRequestedLanguage());
    _hasRequest.Set(false);
}

std::vector<AppLocalization> LocalizationRepository::GetLocalizations() const {
    return MapTo(LocalizationSystem::Localizations(), ToAppLocalization);
}

AppLocalization LocalizationRepository::GetCurrentLocalization() const {
    return ToAppLocalization(LocalizationSystem::Instance().ActiveLocalization());
}

void LocalizationRepository::RequestChangeLanguage(SystemLanguage language) {
    const bool isChange = language != GetCurrentLocalization().Language;
    _hasRequest.Set(isChange);
    if (isChange) _requestedLanguage.Set(int32_t(language));
}

}  // namespace Tavrinomek::Common
