#include "repositories/gateways/AppodealConsentService.h"

#include "base/Clock.h"
#include "base/Singletons.h"
#include "core/async/MainThreadDispatcher.h"

namespace Tavrinomek::Common {

AppodealConsentService& AppodealConsentService::Instance() { return Singletons::Get<AppodealConsentService>(); }

AppodealConsentService::AppodealConsentService()
    : AppodealConsentService(ConsentQuestion::Instance().shared_from_this()) {}

Task<bool> AppodealConsentService::IsRequiredUserAdsAgreement(std::string appId) {
    if (_serviceSharedStorage.HasUserAgreement.Get()) co_return false;
    co_await GetConsent(appId);
    const ConsentNeed need = _consent->ShouldAsk();
    if (need == ConsentNeed::No) _serviceSharedStorage.HasUserAgreement.Set(true);
    co_return need == ConsentNeed::Yes;
}

Task<> AppodealConsentService::GetConsent(const std::string& appId) {
    if (!_requestConsentStatus) {
        _requestConsentStatus.emplace();
        _consent->RequestConsent(appId, OnMainThread(this, &AppodealConsentService::HandleConsentChanges));
    }
    return _requestConsentStatus->GetTask();
}

void AppodealConsentService::HandleConsentChanges(std::optional<AdsConsent> consent) {
    if (consent) {
        SaveConsentResult(*consent);
        _serviceSharedStorage.ConsentRequestDateTime.Set(Clock::Instance().UtcNow().Ticks());
    }
    _requestConsentStatus->TrySetResult();
}

Task<bool> AppodealConsentService::LoadConsentAgreementForm() {
    if (!_consent->IsFormLoaded()) {
        const TaskCompletionSource<> loading;
        _consent->LoadForm(OnMainThread(this, [loading] { loading.TrySetResult(); }));
        co_await loading.GetTask();
    }
    co_return _consent->IsFormLoaded();
}

Task<> AppodealConsentService::SignConsentAgreement() {
    co_await LoadConsentAgreementForm();
    const TaskCompletionSource<> signing;
    _consent->ShowForm(OnMainThread(this, [this] { _onConsentFormOpen.Accept(); }),
                       OnMainThread(this, [this, signing](std::optional<AdsConsent> consent) {
                           HandleUserConsentAgreementResult(consent);
                           signing.TrySetResult();
                       }));
    co_await signing.GetTask();
}

void AppodealConsentService::HandleUserConsentAgreementResult(std::optional<AdsConsent> consent) {
    if (!consent) return;  // the player couldn't be asked
    SaveConsentResult(*consent);
    _serviceSharedStorage.HasUserAgreement.Set(true);
    _onConsentFormResult.Accept(_serviceSharedStorage.HasConsent.Get());
}

void AppodealConsentService::SaveConsentResult(AdsConsent consent) {
    const bool isUnasked = consent == AdsConsent::Unknown && _consent->ShouldAsk() != ConsentNeed::Yes;
    const bool agrees = consent == AdsConsent::Personalized || consent == AdsConsent::PartlyPersonalized;
    _serviceSharedStorage.HasConsent.Set(agrees || isUnasked);
}

}  // namespace Tavrinomek::Common
