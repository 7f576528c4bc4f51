#include "base/Random.h"
#include "core/text/Links.h"
#include "platform/canvas/Label.h"
#include "platform/device/DataFolder.h"
#include "platform/device/OpenedLink.h"
#include "platform/input/InputField.h"
#include "platform/services/ShareSheet.h"
#include "presentation/IDominoesNavigator.h"
#include "repositories/FirebaseRepository.h"
#include "session/GameScene.h"
#include "session/LobbyModel.h"
#include "tests/screens/ScreenPlayer.h"
#include "tests/session/Table.h"
#include "ui/views/PlayerCards.h"

namespace Tavrinomek::Common {
namespace {

// Ann plays with her fingers on the screens; Bob comes from elsewhere.
class FriendsTest : public testing::Test {
protected:
    void SetUp() override {
        Random::Instance().Seed(5);
        SettingsRepository::Instance().FastGameMode.Set({OptionState::Enabled});
        ShareSheet::Instance().OnCopied = [this](const std::string&, const std::string& copied) { _copied = copied; };
        Preferences::Instance().Delete(PhotonPrefsManager::PhotonInstnaceIdKey);
        Preferences::Instance().Delete(PhotonPrefsManager::InstanceSecretKey);
        RoomClient::Instance().SetServer(_service->Address());
        Scenes::Instance().Load("Launcher");
        ASSERT_TRUE(_ann.SeesSoon("Draw Dominoes"));
    }

    void TearDown() override {
        for (const auto& line : _log.Lines()) EXPECT_LT(line.Level, LogLevel::Error) << line.Text;
    }

    void AnnSearches() {
        DominoesGameViewModel game;
        game.Id = DominoesGameId::Draw;
        game.GameMode = GameMode::Online;
        IDominoesNavigator::Instance().OpenMatchmaking(game);
        _ann.Wait(0.5);  // until the menu has left
    }

    // Both look for an opponent, find each other and sit down.
    void AnnMeetsBob() {
        AnnSearches();
        ASSERT_TRUE(_ann.SeesSoon("Looking for an opponent…"));
        const auto search = _bob.MakeMatchmaking();
        search->SetGameMode(GameMode::Online);
        search->Connect();
        search->Login();
        search->FindGame(GameId::Draw);
        ASSERT_TRUE(RunUntil([&] { return search->GameCreationTask().IsCompleted(); }));
        search->Dispose();
        ASSERT_TRUE(_ann.SeesSoon("Good luck!"));
        EXPECT_TRUE(_ann.Sees("Bob"));
        _bob.SitDown(GameId::Draw, GameMode::Online);
    }

    // Bob at a private table: the one of that id, or his own.
    std::shared_ptr<LobbyModel> BobsLobby(const std::string& room) {
        auto lobby = std::make_shared<LobbyModel>(_bob.Game, std::make_shared<ConfigRepository>(), _bob.Cloud,
                                                  std::make_shared<FirebaseRepository>(), _bob.Cloud,
                                                  SettingsRepository::Instance(), _bob.Session);
        lobby->Connect();
        lobby->Login();
        const auto entering = lobby->CreateOrJoinLobby(room);
        FrameLoop::Instance().RunFor(0.6);  // the pauses that it makes
        EXPECT_EQ(Await(entering), OperationResult::Success);
        return lobby;
    }

    void BobSays(const std::string& text) {
        ChatRepository(_bob.Server->GetService<ChatService>()).SendMessage(ChatMessageType::Custom, text);
    }

    void AnnWrites(const std::string& text) {
        auto* field = _ann.Find<InputField>([](auto&) { return true; });
        ASSERT_TRUE(field);
        _ann.Tap(ScreenPlayer::PlaceOf(*field));
        field->Type(text);
        field->PressKey({Key::Enter});
    }

    // At the table, what one of them does reaches the other before time goes on.
    bool KnowTheSame() const {
        GameState annsGame;
        GameRepository().GetGameState().Subscribe(Bind([&](const GameState& game) { annsGame = game; }))->Dispose();
        const bool isGameUnderWay = _bob.IsAtTable() && GameRepository().IsRoomOnline();
        return !isGameUnderWay || ToText(annsGame) == ToText(_bob.Now());
    }

    // Both play as soon as they can, until Ann sees the text.
    bool PlayUntilAnnSees(const std::string& text) {
        for (int step = 0; step < 20'000 && !_ann.Sees(text); ++step)
            if (!PlayOn()) return false;
        return _ann.Sees(text);
    }
    bool PlayOn() {
        if (_ann.CanMove()) _ann.MakeMove();
        return LetBobPlay();
    }
    bool LetBobPlay() {
        _bob.View->Frame(*_bob.Presenter);
        if (_bob.IsAtTable() && _bob.View->IsReadyToMove()) _bob.View->Move(*_bob.Presenter);
        if (!RunUntil([&] { return KnowTheSame(); })) return false;
        _ann.Wait(0.1);
        return true;
    }

    LogCapture _log;
    std::shared_ptr<Server> _service = StartTestServer();
    TablePlayer _bob{"Bob", _service->Address()};
    ScreenPlayer _ann;
    std::string _copied;
};

TEST_F(FriendsTest, WhoeverStaysAlonePlaysAgainstABot) {
    AnnSearches();
    ASSERT_TRUE(_ann.SeesSoon("Looking for an opponent…"));
    ASSERT_TRUE(RunUntil([] { return GameRepository().IsRoomOnline(); }));
    _ann.Wait(14);
    EXPECT_TRUE(_ann.Sees("Looking for an opponent…"));
    // Late news of the room, such as Ann's profile, begin the fifteen seconds anew.
    EXPECT_TRUE(_ann.WaitUntil([&] { return _ann.Sees("Good luck!"); }, 60));
    EXPECT_TRUE(_ann.WaitUntil([&] { return _ann.CanMove(); }, 60));
    EXPECT_FALSE(_ann.Sees("The connection broke off. The computer plays on."));
}

TEST_F(FriendsTest, TwoStrangersMeetAndPlay) {
    AnnMeetsBob();
    EXPECT_TRUE(PlayUntilAnnSees("Final score"));
}

TEST_F(FriendsTest, AHiddenWindowAndALostServerEndNoGame) {
    AnnMeetsBob();
    const auto playUntil = [&](int moves) {
        for (int step = 0; step < 5000 && _ann.Moves() < moves; ++step)
            if (!PlayOn()) return false;
        return _ann.Moves() >= moves;
    };
    ASSERT_TRUE(playUntil(2));
    Scenes::Instance().NotifyFocus(false);
    for (int step = 0; step < 200; ++step) ASSERT_TRUE(LetBobPlay());
    Scenes::Instance().NotifyFocus(true);
    ASSERT_TRUE(playUntil(4));
    EXPECT_TRUE(GameRepository().IsRoomOnline()) << "nobody was given up";

    _service.reset();
    EXPECT_TRUE(_ann.WaitUntil([&] { return _ann.Sees("You’re offline. The game waits."); }, 10));
    EXPECT_TRUE(_ann.WaitUntil([&] { return _ann.Sees("The connection broke off. The computer plays on."); }, 40));
    EXPECT_TRUE(PlayUntilAnnSees("Final score"));
}

TEST_F(FriendsTest, WhoeverReadsFurtherUpInTheChatStaysThere) {
    const auto bobsLobby = BobsLobby("");
    IDominoesNavigator::Instance().OpenLobby(bobsLobby->ActiveRoom().Get().Id);
    ASSERT_TRUE(_ann.SeesSoon("Bob"));
    const auto placeOf = [&](const std::string& text) {
        const auto* line = _ann.Find<Label>([&](const Label& label) { return label.Text() == text; });
        return line ? ScreenPlayer::PlaceOf(*line).Y : NAN;
    };
    for (int line = 1; line <= 20; ++line) BobSays("line " + std::to_string(line));
    ASSERT_TRUE(_ann.SeesSoon("line 20"));
    _ann.Wait(1);
    const float end = placeOf("line 20");

    _ann.Drag({0, 300}, {0, 0});
    _ann.Wait(3);
    const float place = placeOf("line 12");
    EXPECT_LT(placeOf("line 20"), end - 100);
    BobSays("You are reading");
    _ann.Wait(1);
    EXPECT_NEAR(placeOf("line 12"), place, 1);

    AnnWrites("No longer");
    _ann.Wait(1);
    EXPECT_NEAR(placeOf("No longer"), end, 1);
    BobSays("I see");
    _ann.Wait(1);
    EXPECT_NEAR(placeOf("I see"), end, 1);
}

TEST_F(FriendsTest, AFriendComesByTheLinkTalksPlaysAndLeaves) {
    _ann.Tap("Friends");
    _ann.Tap("Create a table");
    ASSERT_TRUE(_ann.SeesSoon("Invite a friend"));
    _ann.Tap("Invite a friend");
    ASSERT_TRUE(RunUntil([&] { return !_copied.empty(); }));
    const std::string room = *Args(_copied.substr(_copied.find("http"))).at("lobby_room_id");

    const auto bobsLobby = BobsLobby(room);
    ASSERT_TRUE(_ann.SeesSoon("Start game"));

    BobSays("<b>Hello</b> 👋");
    EXPECT_TRUE(_ann.SeesSoon("<b>Hello</b> 👋"));
    AnnWrites("All Fives?");
    EXPECT_TRUE(_ann.SeesSoon("All Fives?"));
    _ann.Tap("Bob");
    _ann.Tap("Mute");
    _ann.PressEscape();
    _ann.Wait(1);
    BobSays("You can't hear me");
    AnnWrites("Are you there?");
    EXPECT_TRUE(_ann.SeesSoon("Are you there?"));
    EXPECT_FALSE(_ann.Sees("You can't hear me"));

    _ann.Tap("Start game");
    ASSERT_TRUE(RunUntil([&] { return bobsLobby->GameState().Get().GameRunningState == TriggerState::Active; }));
    _bob.SitDown(GameId::AllFives, GameMode::Lobby);
    ASSERT_TRUE(PlayUntilAnnSees("Final score"));
    _ann.Tap("Continue");
    ASSERT_TRUE(_ann.SeesSoon("Start game"));
    _bob.LeaveScreen();
    bobsLobby->Disconnect();
    EXPECT_TRUE(_ann.SeesSoon("Bob has left the table."));
    EXPECT_TRUE(_ann.Sees("Invite a friend"));
}

TEST_F(FriendsTest, AThirdFriendWaitsForASeat) {
    const auto bobsLobby = BobsLobby("");
    const std::string room = bobsLobby->ActiveRoom().Get().Id;
    TablePlayer carol("Carol", _service->Address());
    carol.Game->Connect();
    ASSERT_TRUE(Await(carol.Game->CreateRoom(true, DominoesRoomProperties::Lobby("1.0", ""), room)).IsFilled);
    IDominoesNavigator::Instance().OpenLobby(room);
    ASSERT_TRUE(_ann.SeesSoon("This table is full."));
    _ann.Wait(5);
    EXPECT_TRUE(_ann.Sees("This table is full."));
    EXPECT_FALSE(_ann.Sees("Back to the table"));
    carol.Game->Disconnect();
    EXPECT_TRUE(_ann.SeesSoon("Bob starts the game."));
}

TEST_F(FriendsTest, AnInvitationEndsTheSearchForAStranger) {
    const auto bobsLobby = BobsLobby("");
    const auto link = Await(std::make_shared<FirebaseRepository>()->CreateDynamicLink(
        {{}, DynamicLinkType::LobbyInvite, bobsLobby->ActiveRoom().Get().Id}));
    AnnSearches();
    ASSERT_TRUE(_ann.SeesSoon("Looking for an opponent…"));
    OpenedLink::Leave(DataFolder::Path(), *link);
    ASSERT_TRUE(_ann.SeesSoon("Bob starts the game."));
    _ann.Tap(Vector2{-452, 860});  // out
    ASSERT_TRUE(_ann.SeesSoon("Create a table"));

    DominoesGameViewModel game;
    game.Id = DominoesGameId::Draw;
    game.GameMode = GameMode::Online;
    IDominoesNavigator::Instance().OpenGameScoreMultiplierScene(game);
    ASSERT_TRUE(_ann.SeesSoon("Free spin"));
    OpenedLink::Leave(DataFolder::Path(), *link);
    EXPECT_TRUE(_ann.SeesSoon("Bob starts the game."));
}

TEST_F(FriendsTest, AnInvitationCountsWhileAnotherTableIsBeingSetUp) {
    const auto bobsLobby = BobsLobby("");
    const auto link = Await(std::make_shared<FirebaseRepository>()->CreateDynamicLink(
        {{}, DynamicLinkType::LobbyInvite, bobsLobby->ActiveRoom().Get().Id}));
    for (const double pause : {0.0, 0.2, 0.4}) {
        SCOPED_TRACE(pause);
        IDominoesNavigator::Instance().OpenLobby("");
        _ann.Wait(pause);
        OpenedLink::Leave(DataFolder::Path(), *link);
        _ann.Wait(4);
        EXPECT_TRUE(_ann.Sees("Bob starts the game."));
        _ann.Tap(Vector2{-452, 860});  // out
        ASSERT_TRUE(_ann.SeesSoon("Create a table"));
        _ann.Wait(1);
    }
}

// The same link again, and none that leads to the table where the player has been.
TEST_F(FriendsTest, ALinkThatIsOpenedDuringAGameLeadsThereAfterwards) {
    const auto bobsLobby = BobsLobby("");
    const std::string room = bobsLobby->ActiveRoom().Get().Id;
    const auto link =
        Await(std::make_shared<FirebaseRepository>()->CreateDynamicLink({{}, DynamicLinkType::LobbyInvite, room}));
    for (int time = 0; time < 2; ++time) {
        SCOPED_TRACE(time);
        DominoesGameViewModel game;
        game.Id = DominoesGameId::Draw;
        game.GameMode = GameMode::Solo;
        IDominoesNavigator::Instance().OpenGame(game);
        ASSERT_TRUE(_ann.WaitUntil([&] { return _ann.CanMove(); }, 60));
        OpenedLink::Leave(DataFolder::Path(), *link);
        EXPECT_TRUE(_ann.WaitUntil(
            [&] {
                return _ann.Find<Label>([](auto& label) {
                    return label.Text() == "A friend is waiting. You’ll go there after this game.";
                });
            },
            3));
        IDominoesNavigator::Instance().OpenMainMenu(MainMenuPage::Home, false);
        ASSERT_TRUE(_ann.SeesSoon("Bob starts the game."));
        OpenedLink::Leave(DataFolder::Path(), *link);
        _ann.Wait(2);
        _ann.Tap(Vector2{-452, 860});  // out
        ASSERT_TRUE(_ann.SeesSoon("Create a table"));
        _ann.Wait(2);
        EXPECT_TRUE(_ann.Sees("Create a table"));
    }
}

// A friend whose game has crashed sends a new link, while the player still waits at the old table.
TEST_F(FriendsTest, AnInvitationThatHasWaitedIsFollowedWhereNobodyIs) {
    const auto bobsLobby = BobsLobby("");
    DominoesGameViewModel game;
    game.Id = DominoesGameId::Draw;
    game.GameMode = GameMode::Solo;
    IDominoesNavigator::Instance().OpenGame(game);
    ASSERT_TRUE(_ann.WaitUntil([&] { return _ann.CanMove(); }, 60));
    const auto link = Await(std::make_shared<FirebaseRepository>()->CreateDynamicLink(
        {{}, DynamicLinkType::LobbyInvite, bobsLobby->ActiveRoom().Get().Id}));
    OpenedLink::Leave(DataFolder::Path(), *link);
    _ann.Wait(2);
    IDominoesNavigator::Instance().OpenLobby("their old table@127.0.0.1:1");
    EXPECT_TRUE(_ann.SeesSoon("Bob starts the game."));
}

TEST_F(FriendsTest, AnOutageAtTheFinalScoreCostsNoTable) {
    auto bobsLobby = BobsLobby("");
    const std::string room = bobsLobby->ActiveRoom().Get().Id;
    IDominoesNavigator::Instance().OpenLobby(room);
    ASSERT_TRUE(_ann.SeesSoon("Bob starts the game."));
    IDominoesNavigator::Instance().OpenGameResult({.GameMode = GameMode::Lobby});
    ASSERT_TRUE(_ann.SeesSoon("Continue"));
    ServerSettings settings{.Address = _service->Address()};
    _service.reset();
    _ann.Wait(36);
    _service = StartTestServer(std::move(settings));
    _ann.Tap("Continue");
    ASSERT_TRUE(_ann.WaitUntil([] { return GameRepository().IsRoomOnline(); }));
    EXPECT_EQ(RoomClient::Instance().CurrentRoom()->Name, room);
}

TEST_F(FriendsTest, WhoeverLooksIntoTheLobbyAtTheEndReadsTheResult) {
    const auto bobsLobby = BobsLobby("");
    IDominoesNavigator::Instance().OpenLobby(bobsLobby->ActiveRoom().Get().Id);
    ASSERT_TRUE(_ann.SeesSoon("Bob starts the game."));
    ASSERT_EQ(bobsLobby->CreateGame(GameId::Block, 1), ErrorVariant::None);
    ASSERT_EQ(bobsLobby->StartGame(), ErrorVariant::None);
    ASSERT_TRUE(_ann.WaitUntil([&] { return _ann.Find<GameScene>([](auto&) { return true; }); }));
    _ann.Wait(2);
    _ann.PressEscape();
    ASSERT_TRUE(_ann.SeesSoon("Back to the game"));
    _ann.Tap("Bob");
    ASSERT_TRUE(_ann.SeesSoon("Mute"));

    GameRepository annsGame;
    ASSERT_TRUE(FinishGame(bobsLobby->GameState(), *_bob.Game, annsGame));
    _ann.Wait(2);
    _ann.PressEscape();  // closes Bob's card
    EXPECT_TRUE(_ann.SeesSoon("Final score"));
    _ann.Tap("Continue");
    ASSERT_TRUE(_ann.SeesSoon("Bob starts the game."));
    _ann.Wait(3);
    EXPECT_FALSE(_ann.Sees("Final score")) << "once is enough";
}

TEST_F(FriendsTest, AnOldLinkNamesNobodyElse) {
    const auto bobsLobby = BobsLobby("");
    IDominoesNavigator::Instance().OpenLobby(bobsLobby->ActiveRoom().Get().Id);
    ASSERT_TRUE(_ann.SeesSoon("Bob starts the game."));
    const auto link = Await(std::make_shared<FirebaseRepository>()->CreateDynamicLink(
        {{}, DynamicLinkType::LobbyInvite, "carols-table@127.0.0.1:1"}));
    OpenedLink::Leave(DataFolder::Path(), *link);
    ASSERT_TRUE(_ann.SeesSoon("New table"));
    EXPECT_FALSE(_ann.Sees("No connection to Bob."));
    EXPECT_TRUE(_ann.SeesSoon("Bob starts the game.")) << "she is back";
}

TEST_F(FriendsTest, AServerThatCrashesEndsNoGame) {
    auto bobsLobby = BobsLobby("");
    const std::string room = bobsLobby->ActiveRoom().Get().Id;
    IDominoesNavigator::Instance().OpenLobby(room);
    ASSERT_TRUE(_ann.SeesSoon("Bob starts the game."));
    ASSERT_EQ(bobsLobby->StartGame(), ErrorVariant::None);
    bobsLobby->Dispose();
    _bob.SitDown(GameId::AllFives, GameMode::Lobby);
    const auto isInTheMiddle = [&] { return _bob.Now().Round == 2 && _bob.Now().BoardDices.size() > 4; };
    for (int step = 0; step < 5000 && !isInTheMiddle(); ++step) ASSERT_TRUE(PlayOn());
    ASSERT_TRUE(isInTheMiddle());

    ServerSettings settings{.Address = _service->Address()};
    _service.reset();
    _service = StartTestServer(std::move(settings));
    ASSERT_TRUE(_ann.WaitUntil([&] { return !_bob.IsAtTable(); }));
    EXPECT_EQ(_bob.View->LeftFor, "lobby " + room);
    bobsLobby = BobsLobby(room);
    ASSERT_TRUE(_ann.WaitUntil([&] { return bobsLobby->GameState().Get().Round == 2; }));
    bobsLobby->Dispose();
    _bob.SitDown(GameId::AllFives, GameMode::Lobby);
    ASSERT_TRUE(PlayUntilAnnSees("Final score"));
    ASSERT_EQ(_bob.Cloud->Results.size(), 1u);
    EXPECT_GE(_bob.Cloud->Results.front().TotalRouns, 2);
}

TEST_F(FriendsTest, WhoeverStillLooksAtAResultIsTakenToTheNextGame) {
    const auto bobsLobby = BobsLobby("");
    IDominoesNavigator::Instance().OpenLobby(bobsLobby->ActiveRoom().Get().Id);
    ASSERT_TRUE(_ann.SeesSoon("Bob starts the game."));
    IDominoesNavigator::Instance().OpenGameResult({.GameMode = GameMode::Lobby});
    ASSERT_TRUE(_ann.SeesSoon("Continue"));
    _ann.Wait(3);
    EXPECT_TRUE(_ann.Sees("Continue"));
    ASSERT_EQ(bobsLobby->StartGame(), ErrorVariant::None);
    EXPECT_TRUE(_ann.WaitUntil([&] { return _ann.Find<GameScene>([](auto&) { return true; }); }));
}

TEST_F(FriendsTest, ATableThatCantBeSetUpSpeaksOfTheConnection) {
    const std::string server = _service->Address().ToString();
    _service.reset();
    _ann.Tap("Friends");
    _ann.Tap("Create a table");
    EXPECT_TRUE(_ann.SeesSoon("No connection"));
    EXPECT_TRUE(_ann.Sees(server + " doesn’t answer"));
    EXPECT_TRUE(_ann.Sees("New table"));
}

// On a slow machine both taps may come in one frame.
TEST_F(FriendsTest, NoTapOnATabIsTooQuick) {
    for (const std::string tab : {"Shop", "Friends"}) {
        const auto* label = _ann.Find<Label>([&](auto& text) { return text.Text() == tab; });
        for (const auto what : {PointerEvent::Action::Down, PointerEvent::Action::Up})
            InputEvents::Instance().Send(PointerEvent{.What = what, .Position = ScreenPlayer::PlaceOf(*label)});
    }
    EXPECT_TRUE(_ann.WaitUntil([&] { return _ann.Sees("Create a table"); }));
}

// The way out of the table lies where the menu has the player's profile.
TEST_F(FriendsTest, ADoubleClickLeavesOneScreenOnly) {
    IDominoesNavigator::Instance().OpenLobby("");
    ASSERT_TRUE(_ann.SeesSoon("Invite a friend"));
    _ann.Wait(1);
    for (int click = 0; click < 2; ++click) {
        _ann.Tap(Vector2{-452, 860});
        _ann.Wait(0.1);
    }
    _ann.Wait(2);
    EXPECT_TRUE(_ann.Sees("Create a table"));
}

TEST_F(FriendsTest, NoQuestionOfTheMenuStaysOverATable) {
    IDominoesNavigator::Instance().OpenWhoAreYouDialog();
    IDominoesNavigator::Instance().OpenLobby("");  // as an invitation does
    EXPECT_TRUE(_ann.SeesSoon("Invite a friend"));
}

TEST_F(FriendsTest, ATipMakesRoomForAnInvitation) {
    IDominoesNavigator::Instance().OpenAdMiniGameDialog();
    ASSERT_TRUE(_ann.SeesSoon("Skip"));
    IDominoesNavigator::Instance().OpenLobby("");
    EXPECT_TRUE(_ann.SeesSoon("Invite a friend"));
    EXPECT_FALSE(_ann.Sees("Skip"));
}

TEST_F(FriendsTest, ALostTableIsFoundAgain) {
    _ann.Tap("Friends");
    _ann.Tap("Create a table");
    ASSERT_TRUE(_ann.SeesSoon("Invite a friend"));
    ServerSettings settings;
    settings.Address = _service->Address();
    _service.reset();
    ASSERT_TRUE(_ann.SeesSoon("You’re offline. We keep trying."));
    _ann.Wait(20);
    EXPECT_TRUE(_ann.Sees("You’re offline. We keep trying."));
    _service = StartTestServer(std::move(settings));
    EXPECT_TRUE(_ann.SeesSoon("Invite a friend"));
}

}  // namespace
}  // namespace Tavrinomek::Common
