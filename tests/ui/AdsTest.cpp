#include <gmock/gmock.h>

#include "base/Clock.h"
#include "base/Log.h"
#include "domain/analytics/AnalyticsManager.h"
#include "platform/canvas/InputEvents.h"
#include "platform/services/AdCard.h"
#include "repositories/AdsRepository.h"
#include "repositories/gateways/AppodealAdsService.h"
#include "repositories/gateways/AppodealConsentService.h"
#include "tests/ui/WidgetTest.h"
#include "ui/ads/AdWidgets.h"
#include "ui/ads/VideoAds.h"

namespace Tavrinomek::Common {
namespace {

using testing::ElementsAre;

struct Reports : IAnalyticsManager {
    void LogRegularEvent(const std::string& eventName, EventArgs) override { Events.push_back(eventName); }
    bool LogOneTimeEvent(const std::string&, EventArgs) override { return false; }
    void AccumulateEvent(const std::string& eventName) override { Events.push_back("+" + eventName); }
    int GetEventsCount(const std::string&) const override { return 0; }
    std::vector<std::string> Events;
};

class AdsOnScreens : public WidgetTest {
protected:
    void Use(const TipsForAds::Settings& settings) {
        _ads = std::make_shared<AdsRepository>(
            std::make_shared<AppodealAdsService>(std::make_shared<TipsForAds>(settings)),
            AppodealConsentService::Instance().shared_from_this());
        _ads->Initialize("key", {AdType::Interstitial, AdType::Rewarded, AdType::Banner, AdType::Mrec}).Forget();
        _loop.RunFor(4);
    }

    Subscription ShowRewarded() {
        return RewardedVideoAd("coins", _ads)
            .Show(std::make_shared<DominoesRewardedAdViewer>([this](bool isEarned) { _results.push_back(isEarned); },
                                                             _reports));
    }
    bool IsGameRunning() const { return Clock::Instance().Scale() == 1; }

    LogCapture _log;
    std::shared_ptr<AdsRepository> _ads;
    std::shared_ptr<Reports> _reports = std::make_shared<Reports>();
    std::vector<bool> _results;
};

TEST_F(AdsOnScreens, TheGameRestsDuringAnAdAndGoesOnHoweverItEnds) {
    const struct {
        const char* Name;
        ServiceBehaviour Behaviour;
        bool IsEarned;
    } cases[] = {{"seen", {}, true},
                 {"refused", {.Refuses = true}, false},
                 {"failed", {.Fails = true}, false},
                 {"slow", {.AnswersAfter = 3}, true},
                 {"another thread", {.AnswersFromAnotherThread = true}, true}};
    for (const auto& service : cases) {
        SCOPED_TRACE(service.Name);
        Use({service.Behaviour});
        _results.clear();
        ShowRewarded();
        _loop.RunFor(3.5);
        EXPECT_EQ(IsGameRunning(), !service.IsEarned);
        _loop.RunFor(6);
        InputEvents::Instance().Send(KeyEvent{Key::Escape});  // who has read the tip
        _loop.RunFor(1);
        EXPECT_TRUE(IsGameRunning());
        EXPECT_EQ(_results, std::vector<bool>{service.IsEarned});
    }
}

TEST_F(AdsOnScreens, AScreenThatGoesAwayDuringAnAdLeavesTheGameRunning) {
    Use({});
    const auto ad = ShowRewarded();
    _loop.RunFor(1);
    EXPECT_FALSE(IsGameRunning());
    ad->Dispose();
    EXPECT_TRUE(IsGameRunning());
    _loop.RunFor(6);
    EXPECT_THAT(_results, testing::IsEmpty());
}

TEST_F(AdsOnScreens, InterstitialsReportTheirOwnEvents) {
    Use({.HasInterstitials = true});
    InterstitialVideoAd("end", _ads)
        .Show(std::make_shared<DominoesInterstitialAdViewer>(
            nullptr, std::vector<CustomAdEvent>{{"show", "", true}, {"", "close"}}, _reports));
    _loop.RunFor(7);
    EXPECT_THAT(_reports->Events, ElementsAre("inter_open", "show", "+show", "inter_close", "close"));
}

TEST_F(AdsOnScreens, ARectangleTakesThePlaceOfTheWidgetsContent) {
    Use({.HasBanners = true, .HasRectangles = true});
    auto& page = Open(R"(<MrecAdWidget content="_hint"> <Image id="_hint"/> </MrecAdWidget>)");
    auto& widget = Find<MrecAdWidget>();
    widget.Ads = _ads;
    const auto& hint = Find<Image>().Object();
    widget.ShowMrec("pause");
    _loop.RunFor(1);
    EXPECT_FALSE(hint.IsActive());
    widget.CloseMrec();
    EXPECT_TRUE(hint.IsActive());

    auto& banner = page.AddChild("Banner").AddComponent<BannerAdWidget>([&](BannerAdWidget& ad) { ad.Ads = _ads; });
    banner.DestroyBanner();
    banner.ShowBanner("menu");
    EXPECT_TRUE(_log.Contains("banner ad is destroyed"));
}

TEST_F(AdsOnScreens, ABannerCoversNothingOfTheScreen) {
    Use({.HasBanners = true});
    auto& page = Open("");
    auto& banner = page.AddChild("Banner").AddComponent<BannerAdWidget>([&](BannerAdWidget& ad) { ad.Ads = _ads; });
    banner.Rect().SetSize({840, 132});
    const auto lowerEdge = [&] { return page.Rect().ToCanvas().Apply({0, page.Rect().LocalRect().Y}).Y; };
    const float before = lowerEdge();
    for (int i = 0; i < 2; ++i) {
        banner.ShowBanner("table");
        _loop.RunFor(1);
        EXPECT_NEAR(lowerEdge(), before + 132, 0.1);
        banner.CloseBanner();
    }
}

}  // namespace
}  // namespace Tavrinomek::Common
