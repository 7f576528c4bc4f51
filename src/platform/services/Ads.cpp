#include "platform/services/Ads.h"

#include "base/Singletons.h"
#include "platform/device/Device.h"
#include "platform/scene/SceneFile.h"
#include "platform/scene/Scenes.h"
#include "platform/services/AdCard.h"
#include "platform/services/Overlay.h"

namespace Engine {

namespace {

constexpr int NetworksCount = 25;

constexpr Vector2 RectangleSize{300, 250};  // in units of 1/160 inch
constexpr Vector2 BannerSize{320, 50};

float PixelsPerUnit() { return Device::Instance().DotsPerInch / 160; }

}  // namespace

TipsForAds& TipsForAds::Instance() { return Singletons::Get<TipsForAds>(); }

TipsForAds::TipsForAds() : TipsForAds(ReadServiceSettings<Settings>("Ads")) {}

TipsForAds::TipsForAds(Settings settings) : _settings(std::move(settings)) {}

TipsForAds::~TipsForAds() = default;

std::vector<std::string> TipsForAds::Networks() const {
    std::vector<std::string> networks;
    for (int i = 1; i <= NetworksCount; ++i) networks.push_back(fmt::format("network-{:02}", i));
    return networks;
}

void TipsForAds::Initialize(const std::string&, int kinds,
                            std::function<void(std::vector<std::string> errors)> onFinished) {
    _disabled = std::exchange(_toDisable, {});
    ReportInitialized(kinds, std::move(onFinished)).Forget();
}

Task<> TipsForAds::ReportInitialized(int kinds, std::function<void(std::vector<std::string> errors)> onFinished) {
    co_await _settings.Work();
    _kinds = kinds;
    std::vector<std::string> errors;
    if (_settings.Fails) errors.push_back("no network answers");
    _settings.Report([&] { onFinished(errors); });
}

bool TipsForAds::Has(AdKind kind) const {
    switch (kind) {
        case RewardedAd: return _settings.HasRewarded;
        case InterstitialAd: return _settings.HasInterstitials;
        case RectangleAd: return _settings.HasRectangles;
        default: return _settings.HasBanners;
    }
}

bool TipsForAds::CanShow(AdKind kind, const std::string&) const {
    const bool isWanted = _kinds & (kind == BottomBannerAd ? BannerAd : kind);
    const bool coversScreen = kind == RewardedAd || kind == InterstitialAd;
    return isWanted && Has(kind) && _disabled.size() < NetworksCount && !(coversScreen && _isScreenTaken);
}

bool TipsForAds::Show(AdKind kind, const std::string& placement) {
    if (_settings.Refuses || !CanShow(kind, placement)) return false;
    if (kind == BannerAd || kind == BottomBannerAd) {
        const Vector2 size = BannerSize * PixelsPerUnit();
        const Vector2 corner = (UIRect::CanvasSize - Vector2{size.X, Scenes::Instance().SceneSize().Y}) / 2;
        ShowSpace(kind, {corner.X, corner.Y, size.X, size.Y}, placement);
    } else {
        ShowCard(kind).Forget();
    }
    return true;
}

Task<> TipsForAds::ShowCard(AdKind kind) {
    _isScreenTaken = true;
    co_await _settings.Work();
    AdCard* card = nullptr;
    if (!_settings.Fails)
        Guarded("an ad", [&] { card = SceneFile::CreateWidget("RewardCard", CreateOverlay("Ad")).Find<AdCard>(); });
    if (!card) {
        _isScreenTaken = false;
        Tell({kind, AdStep::ShowFailed});
        co_return;
    }
    if (kind == InterstitialAd) card->CloseWhenFinished();
    card->OnClosed = [this, self = shared_from_this(), kind](bool isFinished) {
        _isScreenTaken = false;
        Tell({kind, AdStep::Closed, isFinished});
    };
    Tell({kind, AdStep::Shown});
}

bool TipsForAds::ShowRectangle(int left, int top, const std::string& placement) {
    if (_settings.Refuses || !CanShow(RectangleAd, placement)) return false;
    const Vector2 size = RectangleSize * PixelsPerUnit();
    ShowSpace(RectangleAd, {float(left), UIRect::CanvasSize.Y - float(top) - size.Y, size.X, size.Y}, placement);
    return true;
}

void TipsForAds::ShowSpace(AdKind kind, Rect place, const std::string& placement) {
    Hide(kind);
    auto& layer = CreateOverlay("AdSpace");
    layer.SetActive(false);
    auto& space = SceneFile::CreateWidget("AdSpace", layer, {{"text", placement}});
    space.Rect().SetSize(place.Size());
    space.Rect().SetAnchoredPosition(place.Center() - UIRect::CanvasSize / 2);
    _spaces[kind] = layer;
    OpenSpace(kind, layer).Forget();
}

Task<> TipsForAds::OpenSpace(AdKind kind, Handle<SceneObject> space) {
    co_await _settings.Work();
    if (!space) co_return;  // hidden meanwhile
    if (_settings.Fails) {
        Hide(kind);
        Tell({kind, AdStep::ShowFailed});
    } else {
        space->SetActive(true);
        Tell({kind, AdStep::Shown});
    }
}

void TipsForAds::Hide(AdKind kind) {
    if (const auto space = _spaces[kind]) space->Destroy();
    _spaces.erase(kind);
}

void TipsForAds::Tell(AdNews news) const {
    if (_logLevel > 0) WriteLog(LogLevel::Info, fmt::format("ads: kind {}, step {}", int(news.Kind), int(news.Step)));
    if (_listener) _settings.Report([&] { _listener(news); });
}

}  // namespace Engine
