// Finds out whether players have to be asked about personalised ads, asks them, and remembers the answer.
#pragma once

#include "base/Task.h"
#include "base/flow/DataSource.h"
#include "platform/services/Consent.h"
#include "repositories/gateways/AdsServiceSharedStorage.h"

namespace Tavrinomek::Common {

class AppodealConsentService final : public std::enable_shared_from_this<AppodealConsentService> {
public:
    static AppodealConsentService& Instance();

    AppodealConsentService();
    explicit AppodealConsentService(std::shared_ptr<IConsentService> consent) : _consent(std::move(consent)) {}

    // Once they have answered, or needn't, nobody asks any more.
    Task<bool> IsRequiredUserAdsAgreement(std::string appId);

    Task<bool> LoadConsentAgreementForm();  // false when there is none
    Task<> SignConsentAgreement();          // ends with the answer, or when they can't be asked

    const ISource<>& OnConsentFormOpen() const { return _onConsentFormOpen; }
    const ISource<bool>& OnConsentFormResult() const { return _onConsentFormResult; }  // whether they agree

private:
    Task<> GetConsent(const std::string& appId);
    void HandleConsentChanges(std::optional<AdsConsent> consent);
    void HandleUserConsentAgreementResult(std::optional<AdsConsent> consent);
    void SaveConsentResult(AdsConsent consent);

    const std::shared_ptr<IConsentService> _consent;
    const AdsServiceSharedStorage _serviceSharedStorage;
    std::optional<TaskCompletionSource<>> _requestConsentStatus;  // asked for once
    EventsSource<> _onConsentFormOpen;
    EventsSource<bool> _onConsentFormResult;
};

}  // namespace Tavrinomek::Common
