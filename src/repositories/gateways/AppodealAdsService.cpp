#include "repositories/gateways/AppodealAdsService.h"

#include "app/device/DeviceInfo.h"
#include "base/Clock.h"
#include "base/EnumName.h"
#include "base/Singletons.h"
#include "core/Log.h"
#include "core/async/MainThreadDispatcher.h"
#include "platform/device/Device.h"

namespace Tavrinomek::Common {

namespace {

constexpr int MrecWidth = 300;  // in units of 1/160 inch

AdKind KindOf(AdType adType) {
    switch (adType) {
        case AdType::Interstitial: return InterstitialAd;
        case AdType::Rewarded: return RewardedAd;
        case AdType::Banner: return BannerAd;
        case AdType::Mrec: return RectangleAd;
        default: throw std::invalid_argument("undefind ad type");
    }
}

AdType TypeOf(AdKind kind) {
    switch (kind) {
        case InterstitialAd: return AdType::Interstitial;
        case RewardedAd: return AdType::Rewarded;
        case RectangleAd: return AdType::Mrec;
        default: return AdType::Banner;
    }
}

int LogLevelFor(bool isEnabled) { return isEnabled ? 2 : 0; }

// Where the end of such a removal is kept; none for ads that nobody takes away.
const Preference<int64_t>* FindRemoveTime(const AdsServiceSharedStorage& storage, AdType adType) {
    switch (adType) {
        case AdType::Interstitial: return &storage.InterstitialAdRemoveTime;
        case AdType::Banner: return &storage.BannerAdRemoveTime;
        case AdType::Mrec: return &storage.MrecAdRemoveTime;
        default: return nullptr;
    }
}

}  // namespace

AppodealAdsService& AppodealAdsService::Instance() { return Singletons::Get<AppodealAdsService>(); }

AppodealAdsService::AppodealAdsService() : AppodealAdsService(TipsForAds::Instance().shared_from_this()) {}

AppodealAdsService::AppodealAdsService(std::shared_ptr<IAdsService> ads) : _ads(std::move(ads)) {
    for (const auto adType : {AdType::Interstitial, AdType::Rewarded, AdType::Banner, AdType::Mrec}) _news[adType];
}

Task<> AppodealAdsService::Initialize(const std::string& appKey, const std::vector<AdType>& adTypes) {
    int kinds = 0;
    for (const auto adType : adTypes) kinds |= KindOf(adType);

    _ads->SetLogLevel(LogLevelFor(_serviceSharedStorage.IsLoggingEnabled.Get()));
    _ads->SetTestMode(_serviceSharedStorage.IsTestModeEnabled.Get());
    for (const auto& network : _serviceSharedStorage.DisabledNetworks.Get()) {
        _ads->DisableNetwork(network);
        Log::PublicInfo("appodeal_init disable network " + network);
    }

    _ads->Listen(OnMainThread(this, &AppodealAdsService::OnNews));
    _ads->Initialize(appKey, kinds, OnMainThread(this, &AppodealAdsService::OnInitialized));
    return _initializationTask.GetTask();
}

void AppodealAdsService::OnInitialized(const std::vector<std::string>& errors) {
    for (const auto& error : errors) Log::PublicWarning("appodeal_initialization_error:" + error + ";");
    const bool hasConsent = _serviceSharedStorage.HasConsent.Get();
    Log::PublicInfo(std::string("appodeal_init has consent:") + (hasConsent ? "True" : "False"));
    _initializationTask.TrySetResult();
}

void AppodealAdsService::OnNews(const AdNews& news) {
    const AdType adType = TypeOf(news.Kind);
    auto& sources = _news.at(adType);
    switch (news.Step) {
        case AdStep::Shown: return sources.Shown.Accept();
        case AdStep::ShowFailed: return sources.ShowFailed.Accept();
        case AdStep::Closed: return sources.Closed.Accept(news.IsFinished || adType == AdType::Interstitial);
    }
}

bool AppodealAdsService::IsAvailable(AdType adType, const std::string& placement) const {
    return adType != AdType::None && _ads->CanShow(KindOf(adType), placement);
}

bool AppodealAdsService::Open(AdType adType, const std::string& placement) {
    return _ads->Show(adType == AdType::Banner ? BottomBannerAd : KindOf(adType), placement);
}

bool AppodealAdsService::OpenMrec(const std::string& placement, Vector2 screenPosition) {
    const Vector2 screen = Device::Instance().ScreenSize;
    const int width = int(DeviceDisplay::ScaleFactor() * MrecWidth);
    return _ads->ShowRectangle(int(screen.X * 0.5f - float(width) * 0.5f), int(screen.Y - screenPosition.Y), placement);
}

void AppodealAdsService::Hide(AdType adType) {
    _ads->Hide(adType == AdType::Banner ? BottomBannerAd : KindOf(adType));
    _news.at(adType).Closed.Accept(true);
}

bool AppodealAdsService::IsRemoved(AdType adType) const {
    const auto* end = FindRemoveTime(_serviceSharedStorage, adType);
    return end && Clock::Instance().UtcNow().Ticks() < end->Get();
}

void AppodealAdsService::Remove(AdType adType, TimeSpan duration) {
    const auto* end = FindRemoveTime(_serviceSharedStorage, adType);
    if (!end) {
        WriteLog(LogLevel::Warning, "Remove ad with type " + EnumName(adType) + " is not supported!");
        return;
    }
    end->Set((Clock::Instance().UtcNow() + duration).Ticks());
    if (adType != AdType::Interstitial) Hide(adType);
}

void AppodealAdsService::SetNetworkEnabled(const std::string& network, bool enabled) {
    auto disabled = _serviceSharedStorage.DisabledNetworks.Get();
    if (enabled)
        disabled.erase(network);
    else
        disabled.insert(network);
    _serviceSharedStorage.DisabledNetworks.Set(disabled);
}

void AppodealAdsService::SetTestModeEnabled(bool enabled) {
    _serviceSharedStorage.IsTestModeEnabled.Set(enabled);
    _ads->SetTestMode(enabled);
}

void AppodealAdsService::SetLoggingEnabled(bool enabled) {
    _serviceSharedStorage.IsLoggingEnabled.Set(enabled);
    _ads->SetLogLevel(LogLevelFor(enabled));
}

void AppodealAdsService::SetExtraData(const std::string& key, const std::string& value) {
    if (value.empty())
        WriteLog(LogLevel::Warning, "appodeal_ads_manager: " + key + " is empty");
    else
        _ads->SetExtraData(key, value);
}

}  // namespace Tavrinomek::Common
