// Games of luck: whatever is tapped twice, and however often the server fails, every prize is paid once.
#include <gtest/gtest.h>

#include "base/FrameLoop.h"
#include "core/time/CloudClock.h"
#include "domain/economy/AdGameModel.h"
#include "domain/economy/AdsModel.h"
#include "domain/economy/GameScoreMultiplierRouletteModel.h"
#include "presentation/presenters/AdMiniGamePresenter.h"
#include "presentation/presenters/GameScoreMultiplierPresenter.h"
#include "tests/domain/Fakes.h"

namespace Tavrinomek::Common {
namespace {

int CountPlays() {
    return int(std::ranges::count_if(Journal::All(), [](const auto& line) { return line.starts_with("play for"); }));
}

struct Luck : testing::Test {
    const std::shared_ptr<FakeBalance> Balance = std::make_shared<FakeBalance>();
    const std::shared_ptr<FakeMiniGames> MiniGames = std::make_shared<FakeMiniGames>();
    const std::shared_ptr<FakeAds> Ads = std::make_shared<FakeAds>();
};

struct WheelView : IGameScoreMultiplierView, std::enable_shared_from_this<WheelView> {
    void ShowControls(SpinType nextSpin) override { NextSpin = nextSpin; }
    void ShowRouletteInfo(const std::vector<RoulettePrizeViewModel>&) override {}
    void SetPlayerAvatar(const std::string&) override {}
    void SetPlayerChipsBalance(int64_t) override {}
    void SetSpinPrice(int64_t) override {}
    void SetAdLoaderVisible(bool) override {}
    void StartRouletteSpin() override { ++Starts; }
    Task<> EndRouletteSpin(int) override { return Stopped.GetTask(); }
    Task<> CancelRouletteSpin() override { return Stopped.GetTask(); }
    void OpenInterstitialAd(const std::string&) override {}
    void OpenRewardedAd(const std::string&) override {}
    void OpenErrorDialog(const MessageBoxDialogViewModel&) override { ++Errors; }
    void OpenShopDialog(const ShopDialogViewModel&) override {}
    void OpenGameMatchmaking(const DominoesGameViewModel&) override {}

    void ComeToRest() { std::exchange(Stopped, {}).TrySetResult(); }

    TaskCompletionSource<> Stopped;
    SpinType NextSpin = SpinType::None;
    int Starts = 0;
    int Errors = 0;
};

TEST_F(Luck, TheWheelTakesNoWishUntilItHasComeToRest) {
    Balance->Chips = 100'000;
    const auto view = std::make_shared<WheelView>();
    const auto presenter = std::make_shared<GameScoreMultiplierPresenter>(GameScoreMultiplierPresenter::Models{
        std::make_shared<GameScoreMultiplierRouletteModel>(Balance, std::make_shared<FakeConfig>()),
        std::make_shared<AdsModel>(Ads), std::make_shared<FakePlayers>()});
    presenter->AttachView(view.get());
    presenter->Initialize({});
    const auto spinTwice = [&] {
        presenter->OnRequestSpin();
        FrameLoop::Instance().RunFor(0.1);
        presenter->OnRequestSpin();
    };
    spinTwice();
    EXPECT_EQ(view->Starts, 1);
    EXPECT_EQ(Balance->Chips, 100'000) << "the first one is free";
    view->ComeToRest();
    FrameLoop::Instance().RunFor(0.1);
    if (view->NextSpin != SpinType::Paid) return;  // the greatest win at once

    Balance->Mood = Mood::Failing;
    spinTwice();
    view->ComeToRest();
    FrameLoop::Instance().RunFor(0.1);
    EXPECT_EQ(view->Errors, 1);

    Balance->Mood = Mood::Fine;
    spinTwice();
    EXPECT_EQ(view->Starts, 3);
    EXPECT_EQ(Balance->Chips, 99'900);
}

struct CardsView : IAdMiniGameView, std::enable_shared_from_this<CardsView> {
    void SetBalance(int64_t) override {}
    void SetAvatar(const std::string&) override {}
    void SetLostServerConnectionWarningVisible(bool) override {}
    void SetWaitingAdState() override {}
    void SetCardChoiceState() override {}
    void SetResultState(const std::vector<AdGameCardViewModel>& cards) override { Cards = cards; }
    void OnPrizePaid() override { ++Paid; }
    void OpenRewardedAd(const std::string&) override { ++Ads; }
    void OpenInterstitialAd(const std::string&) override {}
    void OpenMessageBox(const MessageBoxDialogViewModel& messageBox) override { Question = messageBox; }
    void Close() override {}

    std::vector<AdGameCardViewModel> Cards;
    MessageBoxDialogViewModel Question;
    int Ads = 0;
    int Paid = 0;
};

TEST_F(Luck, OneAdIsGoodForOneCardAlsoWhenTheServerRefusesAtFirst) {
    MiniGames->Games = {GameOf(MiniGameId::AdGame, {50, 100, 150, 200})};
    Ads->IsAvailable = true;
    const auto view = std::make_shared<CardsView>();
    const auto presenter = std::make_shared<AdMiniGamePresenter>(
        AdMiniGamePresenter::Models{std::make_shared<AdGameModel>(MiniGames), std::make_shared<AdsModel>(Ads), Balance,
                                    std::make_shared<FakePlayers>()});
    presenter->AttachView(view.get());
    presenter->OnCardClick(0);
    EXPECT_TRUE(view->Cards.empty()) << "there was no ad yet";

    presenter->OnViewReady().Forget();
    FrameLoop::Instance().RunFor(1);
    ASSERT_EQ(view->Ads, 1);
    presenter->OnWatchRewardedAd(true);
    MiniGames->IsRefusing = true;
    for (const int card : {1, 1, 2}) presenter->OnCardClick(card);
    FrameLoop::Instance().RunFor(0.1);
    EXPECT_TRUE(view->Cards.at(1).IsSelected);
    EXPECT_EQ(CountPlays(), 1);
    EXPECT_EQ(view->Paid, 0);

    MiniGames->IsRefusing = false;
    MiniGames->Games[0].AvailableAt = CloudClock::Now() + TimeSpan::FromSeconds(60);
    EXPECT_TRUE(presenter->CanPlayAgain());
    presenter->OnMessageBoxDialogResult({DialogResultVariant::Positive, view->Question.RequestCode});
    FrameLoop::Instance().RunFor(0.1);
    EXPECT_EQ(view->Paid, 1);
    EXPECT_FALSE(presenter->CanPlayAgain()) << "the game has to wait now";
    presenter->OnCardClick(0);
    EXPECT_EQ(CountPlays(), 2) << "the next card costs another ad";
}

}  // namespace
}  // namespace Tavrinomek::Common
