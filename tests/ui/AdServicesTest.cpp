#include <gmock/gmock.h>

#include "base/Clock.h"
#include "base/FrameLoop.h"
#include "base/Log.h"
#include "platform/canvas/InputEvents.h"
#include "platform/input/Keyboard.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/Scenes.h"
#include "platform/services/AdCard.h"
#include "platform/services/ConsentForm.h"
#include "repositories/AdsRepository.h"
#include "repositories/gateways/AppodealAdsService.h"
#include "repositories/gateways/AppodealConsentService.h"

namespace Tavrinomek::Common {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

const std::vector<AdType> AllAds = {AdType::Interstitial, AdType::Rewarded, AdType::Banner, AdType::Mrec};

template <class View>
View* FindOnScreen() {
    for (auto* root : Scenes::Instance().Roots())
        if (auto* found = root->FindInChildren<View>()) return found;
    return nullptr;
}

void Tap(const char* field) {
    for (auto* root : Scenes::Instance().Roots())
        for (auto* button : root->FindAllInChildren<Button>())
            if (button->Object().FindInChildren<Label>()->Text().starts_with(field)) return button->OnClick.Accept();
    FAIL() << "nothing to tap on: " << field;
}

void GoOn() { InputEvents::Instance().Send(KeyEvent{Key::Escape}); }

struct Ads {
    LogCapture Log;
    std::shared_ptr<AdsRepository> Repository;
    std::vector<std::string> News;

    explicit Ads(TipsForAds::Settings settings = {}, ConsentQuestion::Settings consent = {})
        : Repository(std::make_shared<AdsRepository>(
              std::make_shared<AppodealAdsService>(std::make_shared<TipsForAds>(settings)),
              std::make_shared<AppodealConsentService>(std::make_shared<ConsentQuestion>(consent)))) {
        const auto note = [this](const ISource<>& source, const char* what) {
            source.Subscribe(Bind([this, what] { Note(what); }));
        };
        note(Repository->OnRewardedVideoShown(), "shown");
        note(Repository->OnRewardedVideoAdShowFail(), "failed");
        note(Repository->OnBannerAdShown(), "banner");
        note(Repository->OnBannerAdClosed(), "no banner");
        note(Repository->OnMrecAdShown(), "rectangle");
        note(Repository->OnConsentFormOpen(), "asked");
        Repository->OnRewardedVideoClosed().Subscribe(
            Bind([this](bool isFinished) { Note(isFinished ? "earned" : "left"); }));
        Repository->OnConsentFormResult().Subscribe(Bind([this](bool agrees) { Note(agrees ? "yes" : "no"); }));
    }

    void Note(const char* what) {
        EXPECT_TRUE(FrameLoop::Instance().IsMainThread());
        News.push_back(what);
    }
    bool IsReady(AdType adType) const { return Repository->IsAdAvailable(adType, "anywhere"); }
    void Start() {
        const auto start = Repository->Initialize("key", AllAds);
        FrameLoop::Instance().RunFor(4);
        ASSERT_TRUE(start.IsCompletedSuccessfully());
    }
};

TEST(Ads, ATipStaysUntilItIsReadWhileTheGameStandsStill) {
    Ads ads;
    EXPECT_FALSE(ads.IsReady(AdType::Rewarded)) << "before the start";
    ads.Start();
    EXPECT_TRUE(ads.IsReady(AdType::Rewarded));
    for (const auto other : {AdType::Interstitial, AdType::Banner, AdType::Mrec, AdType::None})
        EXPECT_FALSE(ads.IsReady(other));

    ASSERT_TRUE(ads.Repository->OpenRewardedAd("coins"));
    Clock::Instance().SetScale(0);
    EXPECT_FALSE(ads.IsReady(AdType::Rewarded)) << "one at a time";
    auto& loop = FrameLoop::Instance();
    loop.RunFor(0.3);
    EXPECT_THAT(ads.News, ElementsAre("shown"));
    Keyboard::Instance().OnKeyDown.Subscribe(Bind([] { ADD_FAILURE() << "a key reaches the game below"; }));
    for (const double seconds : {4.5, 60.0}) {
        GoOn();
        loop.RunFor(seconds);
        EXPECT_EQ(ads.News.size(), 1u) << "too early, then nobody is hurried";
    }
    GoOn();
    loop.RunFor(1);
    EXPECT_THAT(ads.News, ElementsAre("shown", "earned"));
    EXPECT_FALSE(FindOnScreen<AdCard>());

    ads.News.clear();
    ads.Repository->OpenRewardedAd("coins");
    loop.RunFor(1);
    Tap("Skip");
    Tap("Skip");
    loop.RunFor(6);
    EXPECT_THAT(ads.News, ElementsAre("shown", "left"));
}

TEST(Ads, EveryTroubleEndsWithOneAnswer) {
    const struct {
        const char* Name;
        ServiceBehaviour Behaviour;
        std::vector<std::string> News;
    } cases[] = {{"refuses", {.Refuses = true}, {}},
                 {"fails", {.Fails = true}, {"failed"}},
                 {"is slow", {.AnswersAfter = 3}, {"shown", "earned"}},
                 {"another thread", {.AnswersFromAnotherThread = true}, {"shown", "earned"}},
                 {"fails there", {.Fails = true, .AnswersFromAnotherThread = true}, {"failed"}}};
    for (const auto& trouble : cases) {
        SCOPED_TRACE(trouble.Name);
        Ads ads({trouble.Behaviour});
        ads.Start();
        EXPECT_EQ(ads.Repository->OpenRewardedAd("coins"), !trouble.Behaviour.Refuses);
        FrameLoop::Instance().RunFor(9);
        GoOn();
        FrameLoop::Instance().RunFor(1);
        EXPECT_EQ(ads.News, trouble.News);
        EXPECT_EQ(ads.IsReady(AdType::Rewarded), true) << "the next one can come";
    }
}

TEST(Ads, BannersStayUntilTheyAreHiddenOrTakenAway) {
    Clock::Instance().SetUtcNow(DateTime(2024, 5, 1));
    Ads ads({.HasBanners = true, .HasRectangles = true});
    ads.Start();
    EXPECT_TRUE(ads.Repository->OpenBannerAd("menu"));
    EXPECT_TRUE(ads.Repository->OpenMrecAd("pause", {100, 900}));
    FrameLoop::Instance().RunFor(60);
    EXPECT_THAT(ads.News, ElementsAre("banner", "rectangle"));

    auto& repository = *ads.Repository;
    repository.RemoveAd(AdType::Banner, TimeSpan::FromSeconds(10));
    EXPECT_EQ(ads.News.back(), "no banner");
    EXPECT_TRUE(repository.IsAdRemoved(AdType::Banner));
    FrameLoop::Instance().RunFor(11);
    EXPECT_FALSE(repository.IsAdRemoved(AdType::Banner));
    repository.RemoveAd(AdType::Rewarded, TimeSpan::FromSeconds(10));
    EXPECT_FALSE(repository.IsAdRemoved(AdType::Rewarded));
}

TEST(Ads, WithoutNetworksThereIsNothing) {
    Ads ads;
    const auto networks = ads.Repository->GetAdNetworks();
    EXPECT_EQ(networks.size(), 25u);
    for (const auto& network : networks) ads.Repository->SetAdNetworkEnabled(network.Id, false);
    ads.Start();
    EXPECT_FALSE(ads.IsReady(AdType::Rewarded));
    ads.Repository->SetAdNetworkEnabled(networks[7].Id, true);
    EXPECT_TRUE(ads.Repository->IsAdNetworkEnabled(networks[7].Id));
    ads.Start();
    EXPECT_TRUE(ads.IsReady(AdType::Rewarded));
    EXPECT_THROW(ads.Repository->Initialize("key", {AdType::None}).Forget(), std::invalid_argument);
}

// What the start of the game does about consent; `answer` is what the player taps on.
void Ask(Ads& ads, const char* answer) {
    auto& loop = FrameLoop::Instance();
    const auto isRequired = ads.Repository->IsRequiredUserAdsAgreement("key");
    loop.RunFor(4);
    if (!isRequired.Result()) return;
    const auto isLoaded = ads.Repository->LoadConsentAgreementForm();
    loop.RunFor(4);
    if (!isLoaded.Result()) return;
    const auto signing = ads.Repository->SignConsentAgreement();
    loop.RunFor(8);
    if (FindOnScreen<ConsentForm>()) {
        EXPECT_FALSE(signing.IsCompleted());
        Tap(answer);
        loop.RunFor(1);
    }
    EXPECT_TRUE(signing.IsCompletedSuccessfully());
    EXPECT_FALSE(FindOnScreen<ConsentForm>());
}

TEST(Consent, IsAskedForOnceAndOnlyWhereItIsNeeded) {
    const struct {
        const char* Name;
        ConsentQuestion::Settings Settings;
        const char* Answer;
        std::vector<std::string> News;
        bool IsDealtWith;
        bool HasConsent;
    } cases[] = {
        {"not needed", {}, "", {}, true, true},
        {"yes", {{}, true}, "Yes", {"asked", "yes"}, true, true},
        {"no", {{}, true}, "No", {"asked", "no"}, true, false},
        {"no, slowly", {{.AnswersAfter = 3}, true}, "No", {"asked", "no"}, true, false},
        {"another thread", {{.AnswersFromAnotherThread = true}, true}, "Yes", {"asked", "yes"}, true, true},
        {"nobody knows", {{.Fails = true}, true}, "", {}, false, true},
        {"there is no form", {{.Refuses = true}, true}, "", {}, false, false},
        {"the form can't be shown", {{}, true, true}, "", {}, false, false},
    };
    for (const auto& question : cases) {
        SCOPED_TRACE(question.Name);
        const AdsServiceSharedStorage storage;
        storage.HasUserAgreement.Delete();
        storage.HasConsent.Delete();
        Ads ads({}, question.Settings);
        Ask(ads, question.Answer);
        EXPECT_EQ(ads.News, question.News);
        EXPECT_EQ(storage.HasUserAgreement.Get(), question.IsDealtWith);
        EXPECT_EQ(storage.HasConsent.Get(), question.HasConsent);

        Ads nextStart({}, question.Settings);
        if (question.IsDealtWith) EXPECT_FALSE(nextStart.Repository->IsRequiredUserAdsAgreement("key").Result());
    }
}

}  // namespace
}  // namespace Tavrinomek::Common
