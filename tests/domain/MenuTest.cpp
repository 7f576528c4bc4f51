/*
 * Exercises the models behind the menu, with fakes in place of the server and device services. For
 * the main menu, the fixture builds a fresh model at each opening, lets frames run and returns the
 * prompts it raised as one string. Preferences and session data live outside the model, so they
 * carry over from one opening to the next, and several tests rely on that order. The smaller
 * models are built directly in their tests and judged by the values they publish, the results they
 * send or the lines in the journal.
 */
#include <gtest/gtest.h>

#include "base/FrameLoop.h"
#include "domain/menu/ApplicationInfoModel.h"
#include "domain/menu/GameAdvicesModel.h"
#include "domain/menu/MainMenuModel.h"
#include "domain/menu/RateAppModel.h"
#include "domain/menu/StartGameModel.h"
#include "domain/settings/SettingsModel.h"
#include "platform/device/Preferences.h"
#include "repositories/DominoesGamesRepository.h"
#include "repositories/GameAdvicesRepository.h"
#include "storage/stores/PlayerPrefsRepository.h"
#include "storage/stores/SessionDataRepository.h"
#include "storage/stores/SettingsRepository.h"
#include "tests/domain/Fakes.h"

namespace Tavrinomek::Common {
namespace {

struct MainMenu : testing::Test {
    const std::shared_ptr<FakeFirebase> Firebase = std::make_shared<FakeFirebase>();
    const std::shared_ptr<FakeInbox> Inbox = std::make_shared<FakeInbox>();
    const std::shared_ptr<FakeBalance> Balance = std::make_shared<FakeBalance>();
    const std::shared_ptr<FakePlayers> Players = std::make_shared<FakePlayers>();
    std::shared_ptr<MainMenuModel> Model;
    std::string Prompts;

    // The cached profile and the server's answer start out as the same person, so a test has to
    // change just the copy it is about.
    MainMenu() {
        Players->Cached = Players->Profile = ProfileOf("Ann", "cat", "DE");
        Balance->Chips = 500;
    }

    // What the menu asks of the player when it opens.
    std::string Open() {
        Prompts.clear();
        Model = std::make_shared<MainMenuModel>(
            MainMenuModel::Services{Firebase, Inbox, Balance, Players, std::make_shared<FakeConfig>()});
        // Prompts are joined without a separator, so two requests in one opening would give
        // something like "inboxrate" and fail an exact comparison. That is how these tests notice
        // that the menu asks for too much.
        const auto note = [this](const std::string& prompt) { return Bind([this, prompt] { Prompts += prompt; }); };
        // The handlers are attached before Initialize, because a request raised while the model
        // starts would otherwise go unheard.
        Model->OnReceiveInboxMessage().Subscribe(note("inbox"));
        Model->OnReceiveAuthRequest().Subscribe(note("sign in"));
        Model->OnReceiveRateAppRequest().Subscribe(note("rate"));
        Model->Initialize();
        // Answers may arrive in later frames, so a tenth of a second passes before the prompts are
        // read.
        FrameLoop::Instance().RunFor(0.1);
        return Prompts;
    }
};

TEST_F(MainMenu, ShowsThePlayerAndWhateverChangesLater) {
    Open();
    EXPECT_EQ(Model->Profile().Get().Nickname, "Ann");
    EXPECT_EQ(Model->Balance().Get().GetCurrencyAmount(CurrencyId::Chips), 500);
    // The change arrives after the opening and must reach the model without another Initialize.
    Players->Changes.Accept(ProfileOf("Bob", "", ""));
    EXPECT_EQ(Model->Profile().Get().Nickname, "Bob");
}

TEST_F(MainMenu, ALostAnswerHidesNoOther) {
    // Just the inbox fails. The 500 chips must still appear, so one failed read may not end the
    // others.
    Inbox->Mood = Mood::Failing;
    Open();
    EXPECT_EQ(Model->Balance().Get().GetCurrencyAmount(CurrencyId::Chips), 500);
}

TEST_F(MainMenu, ASlowAnswerTakesNothingBack) {
    // The inbox holds its answer back while the chips go from 500 to 600 and the cached player
    // from Ann to Bob. When it answers at last, the menu must show the later values and not those
    // from the moment it opened.
    Inbox->Mood = Mood::Silent;
    Open();
    Balance->Chips = 600;
    Players->Cached = ProfileOf("Bob", "", "");
    Inbox->AnswerNow();
    FrameLoop::Instance().RunFor(0.1);
    EXPECT_EQ(Model->Balance().Get().GetCurrencyAmount(CurrencyId::Chips), 600);
    EXPECT_EQ(Model->Profile().Get().Nickname, "Bob");
}

TEST_F(MainMenu, AsksForOneThingAtATime) {
    EXPECT_EQ(Open(), "") << "nobody is asked to sign in when they first see the game";
    EXPECT_EQ(Open(), "") << "nor before their first game";
    const PlayerPrefsRepository prefs;
    // One started game is enough for the sign-in request. The next opening stays quiet because the
    // request was already made in this session.
    prefs.GamesStarted.Set(1);
    EXPECT_EQ(Open(), "sign in");
    EXPECT_EQ(Open(), "") << "once a session";

    // Each number of wins is tried twice, first after a defeat and then without one. At 1 and 6
    // wins the second opening still asks, so a defeat puts the question off without using it up.
    for (const int wins : {1, 2, 3, 4, 5, 6, 7, 8}) {
        prefs.GamesWon.Set(wins);
        SessionDataRepository::Instance().IsLastGameLost.Set(true);
        EXPECT_EQ(Open(), "") << "not right after a defeat";
        SessionDataRepository::Instance().IsLastGameLost.Set(false);
        const bool isAsked = wins == 1 || wins == 6;
        EXPECT_EQ(Open(), isAsked ? "rate" : "") << wins;
        // The test itself reports that the question was put. After the one at 1 win the next is
        // due at 6, five wins later.
        if (isAsked) RateAppModel::UpdateReviewState();
    }
    // The loop ended at 8 wins, where no rating is due, so the message is the one thing left to
    // ask about.
    Inbox->Messages = {{.Id = "1"}};
    EXPECT_EQ(Open(), "inbox");

    Inbox->Messages.clear();
    // Eleven is five wins after 6, so a rating would be due again. The flag of a player who has
    // rated must silence it, and the messages are cleared so that they don't answer in its place.
    prefs.GamesWon.Set(11);
    RateAppModel::SetUserRatedApp(true);
    EXPECT_EQ(Open(), "");
}

TEST_F(MainMenu, AProfileThatWasEditedNeedsNoSignIn) {
    Preferences::Instance().SetInt("ocg-ogs-session-id", 1);
    // Both copies carry an edit time, so the result is the same whichever one the menu looks at.
    Players->Cached->UpdatedAt = Players->Profile->UpdatedAt = DateTime(2030, 1, 1);
    EXPECT_EQ(Open(), "");
    // Without a cached copy, the server's profile has to decide, and its edit time is taken away
    // again. The opening before asked nothing, so the one request of the session is still to be
    // had.
    Players->Cached.reset();
    Players->Profile->UpdatedAt = {};
    EXPECT_EQ(Open(), "sign in") << "decided with the answer of the server when nothing is known here";
}

TEST_F(MainMenu, LooksForMessagesEveryFiveMinutesAtMost) {
    Open();
    // The message appears after the opening has already read an empty inbox, so it takes a new
    // read to find it.
    Inbox->Messages = {{.Id = "1"}};
    const auto refreshAfter = [this](double seconds) {
        FrameLoop::Instance().RunFor(seconds);
        // Cleared after the wait and read right after the refresh, so the result holds just what
        // this refresh raised.
        Prompts.clear();
        Model->RefreshInbox();
        return Prompts;
    };
    // The read at the opening starts the five minutes: 299 seconds later is too early, and 2 more
    // make 301. Each later pair of waits counts from the read before it, including the one that
    // fails.
    EXPECT_EQ(refreshAfter(299), "");
    EXPECT_EQ(refreshAfter(2), "inbox");
    EXPECT_EQ(refreshAfter(299), "");
    Inbox->Mood = Mood::Failing;
    EXPECT_EQ(refreshAfter(2), "");
    Inbox->Mood = Mood::Fine;
    EXPECT_EQ(refreshAfter(299), "") << "a failed read waits as long as a good one";
    EXPECT_EQ(refreshAfter(2), "inbox");
}

// Draw is the one game on offer, which makes Block the unknown game in the test below.
struct FakeDominoesGames : IDominoesGamesRepository {
    std::vector<DominoesGame> GetDominoesGames() const override { return {{.Id = DominoesGameId::Draw, .Cost = 5}}; }
};

TEST(StartGame, AnswersForOfferedGamesAndOffersTheWheelToExperiencedPlayers) {
    StartGameModel model(std::make_shared<FakeDominoesGames>(), std::make_shared<FakeConfig>(),
                         std::make_shared<FakeAnalytics>());
    std::vector<StartGameResult> results;
    // No frames are run here, so each result has to arrive before StartGame returns.
    model.OnStartGameResult().Subscribe(Bind([&](const StartGameResult& result) { results.push_back(result); }));

    // Two started games don't bring the multiplier yet, three do.
    PlayerPrefsRepository().GamesStarted.Set(2);
    model.StartGame(DominoesGameId::Draw, GameMode::Solo, true);
    PlayerPrefsRepository().GamesStarted.Set(3);
    model.StartGame(DominoesGameId::Draw, GameMode::Online, false);
    model.StartGame(DominoesGameId::Block, GameMode::Solo, false);

    // Stops the test when a result is missing, since the lines below index into the list.
    ASSERT_EQ(results.size(), 3);
    EXPECT_TRUE(results[0].IsSuccess && results[0].LoadSavedGame && !results[0].IsWinningScoreMultiplierAvailable);
    EXPECT_TRUE(results[1].IsWinningScoreMultiplierAvailable);
    EXPECT_EQ(results[1].GameMode, GameMode::Online);
    EXPECT_EQ(results[1].Game->Cost, 5);
    EXPECT_EQ(results[2].Error, StartGameError::GameNotFound);
    // The request is logged even though the game wasn't found.
    EXPECT_EQ(Journal::Count("request_start_game game_type=Block"), 1);
}

struct FakeGameAdvices : IGameAdvicesRepository {
    std::vector<GameAdvice> GetAdvices() const override { return Advices; }
    // Titles of one letter make a position in the collected string the same as a position in the
    // round.
    std::vector<GameAdvice> Advices = {{"a", ""}, {"b", ""}, {"c", ""}};
};

TEST(GameAdvices, GoRoundInBothDirections) {
    const auto repository = std::make_shared<FakeGameAdvices>();
    GameAdvicesModel model(repository);
    const auto shown = [&] { return model.ActiveGameAdive().Get().Title; };
    // Stepping before Initialize has to leave the empty advice in place.
    model.NextAdvice();
    EXPECT_EQ(shown(), "") << "there is none yet";

    model.Initialize();
    // The starting point and order are left open. If the round is "bca", the third step forward
    // comes back to "b", and one step back from there gives "a", the last letter. Sorting at the
    // end proves that each advice was shown once.
    std::string seen = shown();
    for (int i = 0; i < 2; ++i) {
        model.NextAdvice();
        seen += shown();
    }
    model.NextAdvice();
    EXPECT_EQ(shown(), seen.substr(0, 1));
    model.PrevAdvice();
    EXPECT_EQ(shown(), seen.substr(2));
    std::ranges::sort(seen);
    EXPECT_EQ(seen, "abc");
}

TEST(ApplicationInfo, MailToTheMakersNamesGameDeviceAndPlayer) {
    // The second service is null, so the text has to be built without it. The ampersand in the
    // device name must become %26, or a mail program would take it for the start of another
    // parameter and cut the body short.
    const ApplicationInfoModel model(std::make_shared<FakeConfig>(), nullptr);
    EXPECT_EQ(model.GetContactUsUrl(),
              "mailto:help@example.org?subject=Contact%20Us&body=%0A%0A%0A%0A%0A%20Dominoes%201.0%0A"
              "a%20phone%20%26%20more%0AUID%3A42");
}

TEST(Settings, SwitchesStartWithWhatWasNeverDecidedAndTurnToTheOtherSide) {
    SettingsModel model;
    std::string heard;
    const auto listen = [&](SettingsOption option) {
        model.IsEnabled(option).Subscribe(Bind([&](bool isEnabled) { heard += isEnabled ? "on " : "off "; }));
    };
    // An undecided state has no side of its own: it counts as on for the pins and as off for the
    // logging. The first toggle turns both to a definite off, so the logging listener hears "off"
    // twice before "on".
    model.Option(SettingsOption::ShowPins).Set({OptionState::None});
    listen(SettingsOption::ShowPins);
    model.Toggle(SettingsOption::ShowPins);
    model.Toggle(SettingsOption::ShowPins);
    // Empties the string as it is compared, so the second half starts from nothing.
    EXPECT_EQ(std::exchange(heard, ""), "on off on ");

    model.Option(SettingsOption::GameLogging).Set({OptionState::None});
    listen(SettingsOption::GameLogging);
    model.Toggle(SettingsOption::GameLogging);
    model.Toggle(SettingsOption::GameLogging);
    EXPECT_EQ(heard, "off off on ");
}

}  // namespace
}  // namespace Tavrinomek::Common
