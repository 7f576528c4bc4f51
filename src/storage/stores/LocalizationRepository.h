// The languages to choose from. A new choice holds from the next start of the game on.
#pragma once

#include <vector>

#include "game/records/AppLocalization.h"
#include "storage/stores/Preference.h"

namespace Tavrinomek::Common {

class ILocalizationRepository {
public:
    virtual ~ILocalizationRepository() = default;

    virtual void Initialize() = 0;  // switches to the language that was asked for last time

    virtual std::vector<AppLocalization> GetLocalizations() const = 0;
    virtual AppLocalization GetCurrentLocalization() const = 0;

    virtual void RequestChangeLanguage(SystemLanguage language) = 0;  // the current one takes an earlier request back
    virtual bool HasChangeLanguageRequest() const = 0;
    virtual SystemLanguage GetRequestedLanguage() const = 0;  // Unknown until there was a request
};

class LocalizationRepository : public ILocalizationRepository {
public:
    void Initialize() override;

    std::vector<AppLocalization> GetLocalizations() const override;
    AppLocalization GetCurrentLocalization() const override;

    void RequestChangeLanguage(SystemLanguage language) override;
    bool HasChangeLanguageRequest() const override { return _hasRequest.Get(); }
    SystemLanguage GetRequestedLanguage() const override { return SystemLanguage(_requestedLanguage.Get()); }

private:
    Preference<bool> _hasRequest{"tk-d-d-l-tkn-change-language-request"};
    Preference<int32_t> _requestedLanguage{"tk-d-d-l-tkn-requested-language", int32_t(SystemLanguage::Unknown)};
};

}  // namespace Tavrinomek::Common
