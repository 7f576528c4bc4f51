/*
 * Tests the models for the profile editor, the inbox, the leagues and the developers' settings,
 * with fakes in place of the server and the social network. The editor tests compare three places:
 * what the model shows, what the preferences keep as the player's own data, and what the journal
 * says was sent. A fake's mood makes its calls fail or hang, which is how half-finished and failed
 * saves come about. The remaining tests drive one model each and check the order of its calls and
 * the errors it lets through.
 */
#include <gtest/gtest.h>

#include "cloud/HttpException.h"
#include "domain/profile/InboxModel.h"
#include "domain/profile/LeaguesModel.h"
#include "domain/profile/MyProfileEditorModel.h"
#include "domain/settings/InternalSettingsModel.h"
#include "repositories/AuthSettingsRepository.h"
#include "repositories/HostSettingsRepository.h"
#include "repositories/ResourcesRepository.h"
#include "storage/stores/PlayerPrefsRepository.h"
#include "tests/base/Waiting.h"
#include "tests/domain/Fakes.h"

namespace Tavrinomek::Common {
namespace {

using Texts = std::vector<std::string>;

// The lists have a fixed order, which lets the tests see how the model rearranges them.
struct FakeResources : IResourcesRepository {
    Task<Texts> GetAvatars() override { return TaskFromResult(Texts{"cat", "dog", "owl"}); }
    Task<Texts> GetCountries() override { return TaskFromResult(Texts{"DE", "FR", "US"}); }
};

struct ProfileEditor : testing::Test {
    const std::shared_ptr<FakePlayers> Players = std::make_shared<FakePlayers>();
    const std::shared_ptr<FakeUsers> Users = std::make_shared<FakeUsers>();
    const std::shared_ptr<FakeFacebook> Facebook = std::make_shared<FakeFacebook>();
    std::shared_ptr<MyProfileEditorModel> Model;

    ProfileEditor() {
        // Neither "owl" nor "FR" is first in its list, so the model has to move them to get them
        // there.
        Players->Cached = ProfileOf("Ann", "owl", "FR");
        Open();
    }
    // Can be called again after the fakes were changed: it builds a new model over the same
    // services, while the preferences keep what earlier openings stored.
    void Open() {
        Model = std::make_shared<MyProfileEditorModel>(MyProfileEditorModel::Services{
            Players, Users, std::make_shared<FakeResources>(), Facebook, std::make_shared<FakeAnalytics>()});
        EXPECT_FALSE(Model->HasChanges()) << "an untouched editor has nothing to lose";
        // Result throws when the task has failed, so an editor that can't start fails the test
        // here.
        Complete(Model->Initialize()).Result();
        EXPECT_FALSE(Model->HasChanges());
    }
    std::string Shown() const {
        return Model->UserName().Get() + "," + Model->UserAvatar().Get() + "," + Model->UserCountry().Get();
    }
    // As it is kept for the time after a social account.
    static std::string Own() {
        const PlayerPrefsRepository prefs;
        return prefs.UserName.Get() + "," + prefs.UserAvatar.Get() + "," + prefs.UserCountry.Get();
    }
};

TEST_F(ProfileEditor, OffersThePresentChoicesFirstAndSavesWhatWasChosen) {
    EXPECT_EQ(Shown(), "Ann,owl,FR");
    // The present choice moves to the front and the others keep their order: cat, dog, owl becomes
    // owl, cat, dog.
    EXPECT_EQ(Model->AvailableAvatars().Get(), Texts({"owl", "cat", "dog"}));
    EXPECT_EQ(Model->AvailableCountries().Get(), Texts({"FR", "DE", "US"}));

    // A name that is empty or just spaces is refused and the old one stays. An empty country, set
    // below, is accepted.
    for (const char* nothing : {"", "  "}) {
        Model->SetUserName(nothing);
        EXPECT_EQ(Shown(), "Ann,owl,FR");
    }
    Model->SetUserName("Zoë");
    Model->SetUserCountry("");
    EXPECT_TRUE(Model->HasChanges());
    Complete(Model->Save()).Result();
    EXPECT_EQ(Journal::Count("user Zoë,owl,"), 1) << "a country isn't needed";
    EXPECT_EQ(Journal::Count("profile_update"), 1);
    EXPECT_FALSE(Model->HasChanges());
    EXPECT_EQ(Own(), "Zoë,owl,");
}

TEST_F(ProfileEditor, SavesAPictureAlsoWhenTheNameCouldNotBeHad) {
    // The editor opens without a name, picture or country. Saving then sends nothing, but a
    // picture alone is enough to be sent, with the name left empty.
    Players->Cached = {};
    Open();
    Complete(Model->Save()).Result();
    EXPECT_EQ(Journal::Count("user ,,"), 0) << "there is nothing to save";
    Model->SetUserAvatar("cat");
    Complete(Model->Save()).Result();
    EXPECT_EQ(Journal::Count("user ,cat,"), 1);
}

TEST_F(ProfileEditor, WhatIsChangedDuringASaveStaysAChange) {
    // The server holds its answer back, so the save stays open while the test goes on editing.
    Users->Mood = Mood::Silent;
    Model->SetUserName("Zoë");
    const auto save = Model->Save();
    // A second save during the first one finishes at once and sends nothing, as the single journal
    // line below shows.
    Complete(Model->Save()).Result();
    Model->SetUserName("Eve");
    Model->SetUserAvatar("cat");
    Model->SetUserCountry("US");
    // While the save runs, the new name and country are refused but the picture is taken. The
    // running save had already sent "owl", so "cat" remains as an unsaved change and isn't kept
    // among the player's own data yet.
    EXPECT_EQ(Shown(), "Zoë,cat,FR");
    Users->AnswerNow();
    Complete(save).Result();
    EXPECT_TRUE(Model->HasChanges());
    EXPECT_EQ(Own(), "Zoë,owl,FR");
    EXPECT_EQ(Journal::Count("user Zoë,owl,FR"), 1);

    // After a failed save the state returns to None and the change is still there, so the player
    // can try again.
    Users->Mood = Mood::Failing;
    EXPECT_THROW(Complete(Model->Save()).Result(), std::runtime_error);
    EXPECT_EQ(Model->SavingState().Get(), OperationState::None);
    EXPECT_TRUE(Model->HasChanges());
}

TEST_F(ProfileEditor, ASocialAccountLendsItsNameUntilThePlayerLeavesIt) {
    Complete(Model->ConnectFacebookAccount()).Result();
    // The account gives the name and the picture, while the country stays the player's own.
    EXPECT_EQ(Shown(), "Ann Social,https://picture,FR");
    // With an account connected, the new name and picture are ignored and just the country
    // changes. The own name and picture stay stored, because they are needed again when the player
    // leaves the account.
    Model->SetUserName("Eve");
    Model->SetUserAvatar("cat");
    Model->SetUserCountry("US");
    Complete(Model->Save()).Result();
    EXPECT_EQ(Shown(), "Ann Social,https://picture,US");
    EXPECT_EQ(Own(), "Ann,owl,US");

    // The server is told before the log-out. If that fails the player stays logged in, so that
    // both sides keep the same name.
    Users->Mood = Mood::Failing;
    EXPECT_THROW(Complete(Model->DisconnectFacebookAccount()).Result(), std::runtime_error);
    EXPECT_TRUE(Facebook->IsIn) << "the server still knows them by the name of the account";
    Users->Mood = Mood::Fine;
    Complete(Model->DisconnectFacebookAccount()).Result();
    EXPECT_FALSE(Facebook->IsIn);
    EXPECT_EQ(Shown(), "Ann,owl,US");
    // Counts the failed attempt as well as the one that succeeded.
    EXPECT_EQ(Journal::Count("user Ann,owl,"), 2);
    EXPECT_EQ(Model->AvailableAvatars().Get(), Texts({"owl", "cat", "dog"}));
    // The order builds on the earlier one: FR, DE, US with US moved to the front gives US, FR, DE,
    // not the US, DE, FR that the original list would give.
    EXPECT_EQ(Model->AvailableCountries().Get(), Texts({"US", "FR", "DE"}));
}

TEST_F(ProfileEditor, LeavingAnAccountWithoutAnOwnNameKeepsThePresentOne) {
    // The fixture's first opening stored "Ann", so the name is emptied afterwards. The stored
    // picture is still "owl", yet the account's picture stays too: without an own name, neither of
    // the two is replaced.
    PlayerPrefsRepository().UserName.Set("");
    Facebook->IsIn = true;
    Players->Cached = ProfileOf("Ann Social", "https://picture", "FR");
    Open();
    Complete(Model->DisconnectFacebookAccount()).Result();
    EXPECT_EQ(Shown(), "Ann Social,https://picture,FR");
}

TEST_F(ProfileEditor, AnAccountThatCantBeUsedChangesNothing) {
    // A login that doesn't come about ends as cancelled, while an account without a name counts as
    // an error. In both cases the editor keeps its values and reports no update.
    Facebook->CanLogin = false;
    EXPECT_TRUE(Complete(Model->ConnectFacebookAccount()).IsCancelled());
    Facebook->CanLogin = true;
    Facebook->Account->Name = "";
    EXPECT_TRUE(Complete(Model->ConnectFacebookAccount()).IsFaulted());
    EXPECT_EQ(Shown(), "Ann,owl,FR");
    EXPECT_EQ(Journal::Count("profile_update"), 0);
}

TEST_F(ProfileEditor, AProfileThatCantBeLoadedTakesNoStoredNameAway) {
    // The fixture's first opening has already stored Ann, owl and FR. This second one finds no
    // profile and shows empty fields, which must not be written over the stored ones.
    Players->Cached.reset();
    Open();
    EXPECT_EQ(Shown(), ",,");
    EXPECT_EQ(Own(), "Ann,owl,FR");
}

TEST(Inbox, PrizesAreInTheBalanceOnceTheirMessageIsRead) {
    const auto inbox = std::make_shared<FakeInbox>();
    const auto model = std::make_shared<InboxModel>(inbox, std::make_shared<FakeBalance>());
    Complete(model->ReadMessage("7")).Result();
    Complete(model->ReadAllMessages()).Result();
    // The balance is refreshed after each read, not before, since an earlier answer would lack the
    // prize.
    EXPECT_EQ(Journal::Take(), Texts({"read 7", "refresh balance", "read all", "refresh balance"}));
    inbox->Mood = Mood::Failing;
    EXPECT_THROW(Complete(model->ReadAllMessages()).Result(), std::runtime_error);
}

TEST(Leagues, WhoeverIsInNoneSeesTheLeagueOfNewcomers) {
    const auto leagues = std::make_shared<FakeLeagues>();
    const auto model = std::make_shared<LeaguesModel>(leagues);
    // With nothing stored, a local read has no answer and throws. A remote read that finds no
    // league gives tier 3 instead.
    EXPECT_THROW(Await(model->GetPlayerLeagueInfo(LoadingMode::Local)), LeagueNotLoaded);
    EXPECT_EQ(Await(model->GetPlayerLeagueInfo(LoadingMode::Remote)).League.Tier, 3);

    leagues->League.emplace().Tier = 1;
    leagues->Members.resize(3);
    // The player is the second of three members, so they have to be found by the mark and not by
    // their place.
    leagues->Members[1].IsMe = true;
    leagues->Members[1].Score = 70;
    const auto info = Await(model->GetPlayerLeagueInfo(LoadingMode::Local));
    EXPECT_EQ(info.League.Tier, 1);
    EXPECT_EQ(info.Player->Score, 70);
    EXPECT_EQ(info.Members.size(), 3);

    // A 404 means that the player is in no league: the stored league is forgotten and an empty one
    // returned. Other errors, such as the 500 below, go on to the caller and say nothing about
    // membership.
    leagues->Failure = std::make_exception_ptr(HttpException("gone", 404, ""));
    EXPECT_TRUE(Await(model->GetPlayerLeagueInfo(LoadingMode::Remote)).Members.empty());
    EXPECT_EQ(Journal::Count("forget league"), 1);
    leagues->Failure = std::make_exception_ptr(HttpException("broken", 500, ""));
    EXPECT_THROW(Await(model->GetPlayerLeagueInfo(LoadingMode::Remote)), HttpException);
}

struct FakeAuthSettings : IAuthSettingsRepository {
    bool IsRandomUserAuthEnabled() const override { return IsRandom; }
    void SetRandomUserAuthEnabled(bool enabled) override { IsRandom = enabled; }
    bool IsIgnorePlayFabAuthEnabled() const override { return false; }
    void SetIgnorePlayFabAuthEnabled(bool) override {}
    bool IsRandom = false;
};

// The list is made from Active at each call, so a host that was switched shows up as soon as the
// model reads the list again.
struct FakeHosts : IHostSettingsRepository {
    void SetDefaultHost(const std::string&) override {}
    void SetActiveHost(const std::string& host) override { Active = host; }
    std::vector<CloudHost> GetCloudHosts() const override { return {{Active, "Active", true}}; }
    std::string Active = "production";
};

TEST(InternalSettings, DevelopersEmptyAndFillTheWallet) {
    const auto balance = std::make_shared<FakeBalance>();
    const auto miniGames = std::make_shared<FakeMiniGames>();
    const auto model = std::make_shared<InternalSettingsModel>(InternalSettingsModel::Services{
        balance, miniGames, std::make_shared<FakeHosts>(), std::make_shared<FakeAuthSettings>()});
    EXPECT_THROW(Complete(model->Initialize()).Result(), std::runtime_error) << "there are no mini games";
    // The failed start left no games behind, so there is nothing to win from.
    EXPECT_THROW(Await(model->WinJackpot()), std::logic_error);

    miniGames->Games.resize(2);
    miniGames->Games[0].Id = MiniGameId::AdGame;
    // Each game has two prizes to choose from. The model must take the ticket and not the chips
    // from the first game, and the 500 rather than the 5 from the jackpot, both without paying.
    miniGames->Games[0].Prizes = {{"chips", CurrencyId::Chips, 5}, {"ticket", CurrencyId::Tickets, 1}};
    miniGames->Games[1].Id = MiniGameId::Jackpot;
    miniGames->Games[1].Prizes = {{"small", CurrencyId::Chips, 5}, {"great", CurrencyId::Chips, 500}};
    Complete(model->Initialize()).Result();
    // Throws away the lines of the start, so that the comparison below sees nothing but the two
    // plays.
    Journal::Take();
    Await(model->WinJackpot());
    EXPECT_EQ(Journal::Take(), Texts({"play for ticket, paid 0", "play for great, paid 0"}));

    balance->Chips = 70;
    balance->Tickets = 2;
    Await(model->SpendAllCurrencies());
    EXPECT_EQ(balance->Chips + balance->Tickets, 0);

    model->ToggleRandomUserAuthMode();
    EXPECT_TRUE(model->IsRandomUserAuthEnabled().Get());
    model->SetActiveCloudHost("sandbox");
    EXPECT_EQ(model->CloudHosts().Get()[0].Host, "sandbox");
}

}  // namespace
}  // namespace Tavrinomek::Common
