// The languages to choose from. A new choice holds from the next start of the game on.
#pragma once

#include <vector>

#include "cloud/DominoesCloudServices.h"
#include "game/records/AppLocalization.h"
#include "storage/stores/Preference.h"

namespace Tavrinomek::Common {

class ILocalizationRepository {
public:
    virtual ~ILocalizationRepository() = default;

    // Switches to the language that was asked for last time, and tells the cloud which one it is.
    virtual void Initialize() = 0;

    virtual std::vector<AppLocalization> GetLocalizations() const = 0;
    virtual AppLocalization GetCurrentLocalization() const = 0;

    virtual void RequestChangeLanguage(SystemLanguage language) = 0;  // the current one takes an earlier request back
    virtual bool HasChangeLanguageRequest() const = 0;
    virtual SystemLanguage GetRequestedLanguage() const = 0;  // Unknown until there was a request
};

class LocalizationRepository : public ILocalizationRepository {
public:
    explicit LocalizationRepository(DominoesCloudServices& cloud = DominoesCloudServices::Instance()) : _cloud(cloud) {}

    void Initialize() override;

    std::vector<AppLocalization> GetLocalizations() const override;
    AppLocalization GetCurrentLocalization() const override;

    void RequestChangeLanguage(SystemLanguage language) override;
    bool HasChangeLanguageRequest() const override { return _hasRequest.Get(); }
    SystemLanguage GetRequestedLanguage() const override { return SystemLanguage(_requestedLanguage.Get()); }

private:
    DominoesCloudServices& _cloud;
    Preference<bool> _hasRequest{"tk-d-d-l-tkn-change-language-request"};
    Preference<int32_t> _requestedLanguage{"tk-d-d-l-tkn-requested-language", int32_t(SystemLanguage::Unknown)};
};

}  // namespace Tavrinomek::Common
