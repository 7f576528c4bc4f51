/*
 * Plays through the economy models, from the multiplier wheel and the mini games to the style shop
 * and the ads, against fakes of their repositories. The fakes are shared with the model by
 * pointer, so a test can change the purse, the stock or the mood of a service while the model
 * lives. It then awaits the task it got and checks the result, the model's state and what the
 * journal says the services were asked. Where time matters, the test runs FrameLoop by hand.
 */
#include <gtest/gtest.h>

#include "base/FrameLoop.h"
#include "domain/economy/AdGameModel.h"
#include "domain/economy/AdsModel.h"
#include "domain/economy/GameScoreMultiplierRouletteModel.h"
#include "domain/economy/JackpotGameModel.h"
#include "domain/economy/MiniGamesModel.h"
#include "domain/economy/PlayerInventoryShopModel.h"
#include "storage/stores/EnvironmentRepository.h"
#include "storage/stores/SessionDataRepository.h"
#include "tests/base/Waiting.h"
#include "tests/domain/Fakes.h"

namespace Tavrinomek::Common {
namespace {

struct Economy : testing::Test {
    const std::shared_ptr<FakeBalance> Balance = std::make_shared<FakeBalance>();
    const std::shared_ptr<FakeMiniGames> MiniGames = std::make_shared<FakeMiniGames>();
};

struct Wheel : Economy {
    std::shared_ptr<GameScoreMultiplierRouletteModel> Model;

    // A new wheel for a new game: one that has won the most can't win less any more.
    void Start() {
        Model = std::make_shared<GameScoreMultiplierRouletteModel>(Balance, std::make_shared<FakeConfig>());
        Model->Initialize();
    }
    SpinMultiplierRouletteResult Spin() const { return Await(Model->Spin()); }
    // The first spin of a wheel is free and may already be the big win, after which no spin is
    // left. So this starts again until a paid one is due. Free spins cost nothing, so the purse
    // still holds 1000 at the end.
    void StartWithPaidSpin() {
        Balance->Chips = 1000;
        do {
            Start();
            Spin();
        } while (Model->ActiveSpin().Get() != SpinType::Paid);
    }
};

TEST_F(Wheel, NeverWinsLessThanBeforeAndEndsWithTheGreatestWin) {
    int spins = 0;
    for (int game = 0; game < 200; ++game) {
        // With 250 chips and a price of 100 a long game goes free, paid (150 left), paid (50
        // left), and then on with ads.
        Balance->Chips = 250;
        Start();
        SpinType spin = SpinType::Free;
        float previous = 0;
        while (spin != SpinType::None) {
            const auto before = Balance->Chips;
            const auto wheel = Model->ActiveSpinPrizes().Get();
            const auto result = Spin();
            ASSERT_TRUE(result.IsSuccess);
            ASSERT_EQ(before - Balance->Chips, spin == SpinType::Paid ? 100 : 0);
            ASSERT_GE(result.Prize.Multiplier, previous);
            ASSERT_EQ(SessionDataRepository::Instance().WinnerGameScoreMultiplier.Get(), result.Prize.Multiplier);

            // The wheel loses an even number of the smaller prizes.
            const auto isSmaller = [&](const auto& prize) { return prize.Multiplier < result.Prize.Multiplier; };
            const auto smaller = std::ranges::count_if(wheel, isSmaller);
            // Integer division rounds down to an even number: of 5 smaller prizes 4 go, of 1 none.
            // A smaller one may thus stay on the wheel, yet the check against the previous win
            // demands that it isn't won. The big win removes nothing.
            ASSERT_EQ(wheel.size() - result.NextSpinPrizes.size(), result.Prize.IsBigWin ? 0 : smaller / 2 * 2);

            spin = result.NextSpinType;
            if (result.Prize.IsBigWin)
                ASSERT_EQ(spin, SpinType::None);
            else
                ASSERT_EQ(spin, Balance->Chips >= 100 ? SpinType::Paid : SpinType::Ad);
            previous = result.Prize.Multiplier;
            ++spins;
        }
        ASSERT_FALSE(Spin().IsSuccess);
    }
    EXPECT_GT(spins, 300);
}

TEST_F(Wheel, IsPaidOnceAndNotTurnedWithoutPayment) {
    StartWithPaidSpin();
    const auto wheel = Model->ActiveSpinPrizes().Get().size();

    // A failed payment leaves the spin due and the wheel whole, so the player can try again.
    Balance->Mood = Mood::Failing;
    EXPECT_FALSE(Spin().IsSuccess);
    EXPECT_EQ(Model->ActiveSpin().Get(), SpinType::Paid);
    EXPECT_EQ(Model->ActiveSpinPrizes().Get().size(), wheel);

    Balance->Mood = Mood::Silent;
    // Drops the "spend 100" of the failed try, which the count at the end would otherwise include.
    Journal::Take();
    const auto first = Model->Spin();
    EXPECT_FALSE(Await(Model->Spin()).IsSuccess) << "a spin while another one runs";
    // The kept answer is a success although FakeBalance takes chips only when it is fine. What
    // counts here is that one payment was asked for.
    Balance->AnswerNow();
    EXPECT_TRUE(Await(first).IsSuccess);
    EXPECT_EQ(Journal::Count("spend 100"), 1);
}

TEST_F(Wheel, OffersAnAdWhenThePurseWasSpentElsewhere) {
    StartWithPaidSpin();
    Balance->Chips = 50;
    // Setting Chips tells nobody; this announces the new purse. Its 50 chips are below the price
    // of 100, so an ad takes the place of the paid spin.
    Balance->Changes.Accept(Balance->GetPlayerBalance());
    Balance->Mood = Mood::Failing;
    EXPECT_FALSE(Spin().IsSuccess);
    EXPECT_EQ(Model->ActiveSpin().Get(), SpinType::Ad);
}

TEST_F(Economy, TheJackpotLiesInTheMiddleOfTheBoard) {
    const auto model = std::make_shared<JackpotGameModel>(MiniGames, Balance);
    // The greatest of the five goes to the middle and the three least rise towards it from both
    // sides, so four prizes fill seven places and the 1000 is left out.
    MiniGames->Games = {GameOf(MiniGameId::Jackpot, {500, 5000, 100, 1000, 200})};
    MiniGames->Games[0].Payments = {{CurrencyId::Tickets, 3}};
    EXPECT_TRUE(Await(model->Initialize(LoadingMode::Local)));
    std::vector<int> amounts;
    for (const auto& prize : model->Prizes().Get()) amounts.push_back(prize.Amount);
    EXPECT_EQ(amounts, std::vector({100, 200, 500, 5000, 500, 200, 100}));

    Balance->Tickets = 2;
    EXPECT_FALSE(model->IsEnoughBalanceToPlay());
    Balance->Tickets = 3;
    EXPECT_TRUE(model->IsEnoughBalanceToPlay());

    EXPECT_THROW(Await(model->Play()), std::logic_error) << "nothing was picked";
    // Dropping the token starts the game before a prize is picked, hence with the least prize on
    // the board, 100, and the three tickets as payment.
    model->DropToken();
    EXPECT_EQ(Journal::Count("start for 100, paid 3"), 1) << "the least that it can fall into";
    // Places run from 0 to 6 with the jackpot at 3. A later pick replaces the earlier one, so the
    // claim below is for 5000.
    EXPECT_THROW(model->PickPrize(7), std::out_of_range);
    EXPECT_FALSE(model->PickPrize(2).JackpotWinner);
    EXPECT_TRUE(model->PickPrize(3).JackpotWinner);
    // A refused claim keeps the pick, so Play can be repeated and the journal has it twice.
    // Success then clears the result.
    MiniGames->IsRefusing = true;
    EXPECT_FALSE(Await(model->Play()).IsSuccess());
    MiniGames->IsRefusing = false;
    EXPECT_TRUE(Await(model->Play()).IsSuccess()) << "the same claim once more";
    EXPECT_EQ(Journal::Count("play for 5000, paid 3"), 2);
    EXPECT_TRUE(model->GameResult().Get().IsEmpty());
}

TEST_F(Economy, AJackpotThatCantFillItsBoardIsAskedForAgain) {
    const auto model = std::make_shared<JackpotGameModel>(MiniGames, Balance);
    MiniGames->Games = {GameOf(MiniGameId::Jackpot, {100, 200, 300})};
    EXPECT_FALSE(Await(model->Initialize(LoadingMode::Local)));
    MiniGames->Games = {GameOf(MiniGameId::Jackpot, {100, 200})};
    // This adds three default-made prizes: the list is long enough, but still has just two real
    // amounts where the board needs four.
    MiniGames->Games[0].Prizes.resize(5);
    EXPECT_FALSE(Await(model->Initialize(LoadingMode::Local)));
    MiniGames->Games = {GameOf(MiniGameId::Jackpot, {100, 200, 300, 400})};
    EXPECT_TRUE(Await(model->Initialize(LoadingMode::Remote)));
}

struct CardGame : Economy {
    const std::shared_ptr<AdGameModel> Model = std::make_shared<AdGameModel>(MiniGames);

    void Open(const std::vector<int>& amounts) {
        MiniGames->Games = {GameOf(MiniGameId::AdGame, amounts)};
        // A local request for the game now finds nothing, while a remote one does.
        MiniGames->IsCached = false;
        ASSERT_TRUE(Await(Model->Initialize()));
    }
    // What can be won now, seen over many picks of a model that is as far.
    std::set<int> Winnable(AdType ad, int earlierWins) {
        std::set<int> amounts;
        // Each pick needs its own model, as a picked card stays until it is claimed. Playing the
        // earlier wins brings the model as far. Index 2 is the last of three cards, which are
        // there even for a list of two prizes.
        for (int i = 0; i < 200; ++i) {
            const auto model = std::make_shared<AdGameModel>(MiniGames);
            Await(model->Initialize());
            for (int win = 0; win < earlierWins; ++win) {
                model->PickCard(AdType::Interstitial, 0);
                Await(model->Play());
            }
            amounts.insert(model->PickCard(ad, 2).SelectedPrize().Amount);
        }
        return amounts;
    }
};

TEST_F(CardGame, LetsFaithfulPlayersWinMore) {
    Open({1000, 50, 100, 145, 150, 200, 300, 500});
    using Amounts = std::set<int>;
    // Sorted, the amounts are 50, 100, 145, 150, 200, 300, 500, 1000; their place in the list
    // doesn't matter. With more wins the lower end rises from 50 to 100, 145 and 150, the upper
    // one from 200 to 500 and 1000. A rewarded ad gives at once what takes four wins with
    // interstitials.
    EXPECT_EQ(Winnable(AdType::Interstitial, 0), Amounts({50, 100, 145, 150, 200}));
    EXPECT_EQ(Winnable(AdType::Interstitial, 1), Amounts({100, 145, 150, 200, 300, 500}));
    EXPECT_EQ(Winnable(AdType::Interstitial, 3), Amounts({145, 150, 200, 300, 500, 1000}));
    EXPECT_EQ(Winnable(AdType::Interstitial, 4), Amounts({150, 200, 300, 500, 1000}));
    EXPECT_EQ(Winnable(AdType::Rewarded, 0), Amounts({150, 200, 300, 500, 1000}));
}

TEST_F(CardGame, StaysWithinAShortListOfPrizes) {
    Open({10, 200});
    // Even after five wins the choice must not run off a list of two: an interstitial still
    // reaches both, a rewarded ad the upper one.
    EXPECT_EQ(Winnable(AdType::Interstitial, 5), std::set({10, 200}));
    EXPECT_EQ(Winnable(AdType::Rewarded, 5), std::set({200}));
    Open({});
    const auto empty = std::make_shared<AdGameModel>(MiniGames);
    Await(empty->Initialize());
    EXPECT_TRUE(empty->PickCard(AdType::Rewarded, 0).IsEmpty());
}

TEST_F(CardGame, KeepsThePickedCardUntilItIsClaimed) {
    EXPECT_THROW(Model->PickCard(AdType::Rewarded, 0), std::logic_error);
    Open({10, 20, 30});
    EXPECT_THROW(Model->PickCard(AdType::Rewarded, 3), std::out_of_range);
    const auto picked = Model->PickCard(AdType::Interstitial, 1);
    EXPECT_EQ(picked.Prizes.size(), 3);
    // While a pick is unclaimed, picking another card gives the first pick back: the index stays
    // 1, not 0.
    EXPECT_EQ(Model->PickCard(AdType::Interstitial, 0).SelectedPrizeIndex, 1);
    MiniGames->IsRefusing = true;
    EXPECT_FALSE(Await(Model->Play()).IsSuccess());
    EXPECT_EQ(Model->GameState().Get(), OperationState::InProgress);
    MiniGames->IsRefusing = false;
    EXPECT_TRUE(Await(Model->Play()).IsSuccess());
    EXPECT_EQ(Model->GameState().Get(), OperationState::Completed);
}

TEST_F(Economy, AMiniGameIsPaidInTheChosenCurrencyAndFreshAfterwards) {
    const auto model = std::make_shared<MiniGamesModel>(MiniGames, Balance);
    EXPECT_EQ(Await(model->Play(MiniGameId::Jackpot, CurrencyId::Tickets, "")).Result, OperationResult::ServerError);

    MiniGames->Games = {GameOf(MiniGameId::Jackpot, {5, 6}), GameOf(MiniGameId::FreeChips, {1})};
    MiniGames->Games[0].Payments = {{CurrencyId::Chips, 100}, {CurrencyId::Tickets, 1}};
    Complete(model->LoadMiniGames(LoadingMode::Local)).Result();
    // With no prize named the first one, 5, is played for, at the one ticket listed. Coins aren't
    // among the payments, so the second play costs 0. Each of the two refreshes the balance; the
    // play before any game was loaded did not.
    Await(model->Play(MiniGameId::Jackpot, CurrencyId::Tickets, ""));
    Await(model->Play(MiniGameId::Jackpot, CurrencyId::Coins, "6"));
    EXPECT_EQ(Journal::Count("play for 5, paid 1"), 1);
    EXPECT_EQ(Journal::Count("play for 6, paid 0"), 1);
    EXPECT_EQ(Journal::Count("refresh balance"), 2);
    EXPECT_EQ(model->MiniGames().Get().back().Id, MiniGameId::Jackpot) << "the refreshed one comes last";

    MiniGames->Mood = Mood::Failing;
    EXPECT_THROW(Complete(model->LoadMiniGames(LoadingMode::Remote)).Result(), std::runtime_error);
    EXPECT_EQ(model->LoadingState().Get(), OperationState::Completed) << "the old list is still there";
    EXPECT_FALSE(Await(model->Play(MiniGameId::Jackpot, CurrencyId::Tickets, "")).IsSuccess());
}

TEST_F(Economy, ALostPlayIsTheSameWishUntilTheCloudTellsWhatCameOfIt) {
    const auto model = std::make_shared<MiniGamesModel>(MiniGames, Balance);
    MiniGames->Games = {GameOf(MiniGameId::FreeChips, {1})};
    const auto load = [&] { Complete(model->LoadMiniGames(LoadingMode::Remote)).Result(); };
    // Returns the id of the wish sent with the play, which the fake keeps also when it fails. A
    // play whose fate is unknown is repeated under the same id; after a successful load the next
    // play gets a new one.
    const auto play = [&] {
        Await(model->Play(MiniGameId::FreeChips, CurrencyId::None, ""));
        return MiniGames->LastWish;
    };
    load();
    MiniGames->Mood = Mood::Failing;
    const auto lost = play();
    EXPECT_EQ(play(), lost);
    MiniGames->Mood = Mood::Fine;
    load();
    EXPECT_NE(play(), lost);
}

struct Styles : Economy {
    // The style "unknown" is both sold and owned below but isn't among these, so List must not
    // show it.
    struct KnownStyles : IEnvironmentRepository {
        void Initialize() override {}
        std::vector<std::string> GetApplicationStyles() const override { return {}; }
        std::vector<std::string> GetDominoesStyles() const override { return {"A", "B", "C", "D"}; }
    };
    const std::shared_ptr<FakeInventory> Inventory = std::make_shared<FakeInventory>();
    const std::shared_ptr<FakeShop> Shop = std::make_shared<FakeShop>();
    const std::shared_ptr<PlayerInventoryShopModel> Model =
        std::make_shared<PlayerInventoryShopModel>(PlayerInventoryShopModel::Services{
            Inventory, Balance, Shop, std::make_shared<KnownStyles>(), std::make_shared<FakeAnalytics>()});

    static CatalogItem Style(const std::string& name) {
        return {.Id = name, .Source = name, .ItemClass = CatalogItemClass::DominoesStyle};
    }
    void Sell(const std::string& name, int price) const {
        ShopItem item;
        item.Id = "buy " + name;
        item.Content = {{.CatalogItem = Style(name)}};
        item.Payments = {{CurrencyId::Chips, price}};
        Shop->Items.push_back(item);
    }
    Styles() {
        Sell("D", 50);
        Sell("C", 300);
        Sell("A", 24'000);
        Sell("B", 100);
        Sell("unknown", 1);
        Inventory->Items = {{Style("B"), 1}, {Style("A"), 1}, {Style("unknown"), 1}};
        // The setting lives in a singleton outside the fixture, so each test puts A on again
        // before the model loads.
        SettingsRepository::Instance().ActiveDominoesStyle.Set({"A"});
        Load(LoadingMode::Local);
    }
    // An ASSERT returns from the function it stands in, which a constructor doesn't allow, so the
    // check is in this helper. The loop runs 1.1 seconds, and the load must be done by then.
    void Load(LoadingMode mode) const {
        const auto load = Model->Initialize(mode, PlayerInventoryShopItemGroup::Dominoes);
        FrameLoop::Instance().RunFor(1.1);
        ASSERT_EQ(load.Result(), OperationResult::Success);
    }
    // In its order: "A* B (D) (C)" with the equipped one marked and those for sale in brackets.
    std::string List() const {
        std::string list;
        for (const auto& item : Model->InventoryItems().Get()) {
            const auto name = item.CatalogItemId + (item.IsEquipped ? "*" : "") + (item.IsProcessing ? "…" : "");
            list += (item.IsOwned ? name : "(" + name + ")") + " ";
        }
        return list;
    }
    // The shop knows the item as "buy D", the catalogue as "D". FakeShop puts its own "buy " in
    // front, which gives "buy buy D" in the journal.
    Task<PurchaseOperationResult> Buy(const std::string& name) const {
        return Model->PurchaseInventoryItem("buy " + name, name);
    }
};

TEST_F(Styles, AreBoughtAndPutOn) {
    // First the equipped style, then the owned one, then those for sale: D for 50 before C for
    // 300.
    EXPECT_EQ(List(), "A* B (D) (C) ");
    EXPECT_EQ(Model->EquipInventoryItem("buy D", "D"), EquipInventoryResult::ErrorNotOwned);
    EXPECT_EQ(Model->EquipInventoryItem("buy A", "A"), EquipInventoryResult::ErrorAlreadyEquipped);
    EXPECT_EQ(Model->EquipInventoryItem("", "A"), EquipInventoryResult::ErrorNotFound);

    Balance->Chips = 49;
    EXPECT_EQ(Await(Buy("D")), PurchaseOperationResult::ErrorNotEnoughBalance);
    Balance->Chips = 50;
    Shop->Mood = Mood::Silent;
    // With the shop silent the purchase stays open, so D is marked as processing.
    const auto purchase = Buy("D");
    EXPECT_EQ(List(), "A* B (D…) (C) ");
    EXPECT_EQ(Await(Buy("D")), PurchaseOperationResult::Error) << "it is being bought already";
    Shop->AnswerNow();
    EXPECT_EQ(Await(purchase), PurchaseOperationResult::Success);
    EXPECT_EQ(Await(Buy("D")), PurchaseOperationResult::Success) << "it is owned, so nobody is asked";
    // Of four tries one reached the shop. The others met a purse one chip short, a running
    // purchase and a style already owned.
    EXPECT_EQ(Journal::Count("buy buy D"), 1);
    EXPECT_EQ(Journal::Count("refresh balance"), 1);

    EXPECT_EQ(Model->EquipInventoryItem("buy D", "D"), EquipInventoryResult::Success);
    EXPECT_EQ(List(), "A B D* (C) ");
    EXPECT_EQ(SettingsRepository::Instance().ActiveDominoesStyle.Get().Value, "D");
    EXPECT_EQ(Journal::Count("design_dice_changed design=D"), 1);

    Shop->Mood = Mood::Fine;
    // A sale in the fake shop doesn't fill the fake inventory, so the test does it before the
    // reload. The remote load keeps D third though it is now put on; a local one, as in the next
    // test, orders the list anew.
    Inventory->Items.push_back({Style("D"), 1});
    Load(LoadingMode::Remote);
    EXPECT_EQ(List(), "A B D* (C) ") << "nothing moves under the finger";
}

TEST_F(Styles, AreThereOnceTheServerSaysSoAlsoAfterAFailedPurchase) {
    Balance->Chips = 1000;
    Shop->Mood = Mood::Failing;
    EXPECT_EQ(Await(Buy("D")), PurchaseOperationResult::ErrorServer);
    EXPECT_EQ(List(), "A* B (D) (C) ");
    Shop->Mood = Mood::Fine;
    Inventory->Items.push_back({Style("D"), 1});
    Load(LoadingMode::Local);
    EXPECT_EQ(List(), "A* D B (C) ") << "the server had taken it all the same";
}

TEST_F(Styles, BoughtWhileTheShopAnswersLateStayOwned) {
    Shop->Mood = Mood::Silent;
    const auto load = Model->Initialize(LoadingMode::Local, PlayerInventoryShopItemGroup::Dominoes);
    // FakeInventory copies its items when asked, so an answer given before this line has no D in
    // it. The style must end up owned all the same.
    Inventory->Items.push_back({Style("D"), 1});
    Shop->AnswerNow();
    EXPECT_EQ(Await(load), OperationResult::Success);
    EXPECT_EQ(List(), "A* D B (C) ");
}

TEST(Ads, AreShownWhenOneIsThereAndNotRemoved) {
    const auto ads = std::make_shared<FakeAds>();
    const auto model = std::make_shared<AdsModel>(ads);
    // An ad has to be there and not removed, but test mode overrules both, as the last case shows.
    for (const auto& [isAvailable, isRemoved, isTesting, isShown] :
         {std::tuple(true, false, false, true), std::tuple(true, true, false, false),
          std::tuple(false, false, false, false), std::tuple(false, true, true, true)}) {
        ads->IsAvailable = isAvailable;
        ads->IsRemoved = isRemoved;
        ads->IsTesting = isTesting;
        EXPECT_EQ(model->IsAdAvailableForUser(AdType::Interstitial, "Inter_GameOver"), isShown);
    }
    ads->IsAvailable = false;
    const auto never = model->WaitForAd(AdType::Rewarded, "", TimeSpan::FromSeconds(3));
    const auto late = model->WaitForAd(AdType::Rewarded, "", TimeSpan::FromSeconds(60));
    // The first wait still runs at 2.9 seconds and has given up by 3.4. The second has 60 seconds
    // and must notice the ad within 0.3 seconds of its coming, not at its end.
    FrameLoop::Instance().RunFor(2.9);
    EXPECT_FALSE(never.IsCompleted());
    FrameLoop::Instance().RunFor(0.5);
    EXPECT_FALSE(never.Result());
    ads->IsAvailable = true;
    FrameLoop::Instance().RunFor(0.3);
    EXPECT_TRUE(late.Result());
}

}  // namespace
}  // namespace Tavrinomek::Common
