#include "base/Random.h"
#include "domain/menu/DominoesGamesModel.h"
#include "domain/menu/StartGameModel.h"
#include "platform/device/Device.h"
#include "presentation/presenters/GameResultPresenters.h"
#include "repositories/FirebaseRepository.h"
#include "session/LobbyModel.h"
#include "session/LobbyPresenter.h"
#include "tests/server/BadNetwork.h"
#include "tests/session/Table.h"

namespace Tavrinomek::Common {
namespace {

struct TestLinks final : IFirebaseRepository {
    bool IsAvailable = true;

    void Open(const std::string& roomId) {
        DynamicLinkPayload invitation;
        invitation.LinkType = DynamicLinkType::LobbyInvite;
        invitation.LobbyRoomId = roomId;
        _links.Accept(invitation);
    }

    Task<> Initialize() override { return CompletedTask(); }
    Task<std::optional<std::string>> CreateDynamicLink(DynamicLinkPayload payload) override {
        if (!IsAvailable) throw std::runtime_error("the platform doesn't answer");
        co_return "https://example.org/?room=" + payload.LobbyRoomId;
    }
    const ISource<DynamicLinkPayload>& OnReceiveDynamicLink() const override { return _links; }
    DynamicLinkPayload LastReceivedDynamicLink() const override { return DynamicLinkPayload::None(); }
    void FollowDynamicLink(const std::string&) override {}
    void SetAppFirstOpenTime(int64_t) override {}
    void SetUserProperty(const std::string&, const std::string&) override {}
    void LogEvent(const std::string&, const EventArgs&) override {}

private:
    EventsSource<DynamicLinkPayload> _links;
};

class LobbyTest : public testing::Test {
protected:
    // What a presenter or a model throws, because something isn't known yet or any more, stands in the log.
    void TearDown() override {
        for (const auto& line : _log.Lines()) EXPECT_LT(line.Level, LogLevel::Error) << line.Text;
    }

    std::shared_ptr<LobbyModel> MakeLobby(TablePlayer& player) const {
        return std::make_shared<LobbyModel>(player.Game, std::make_shared<ConfigRepository>(), player.Cloud, _links,
                                            player.Cloud, SettingsRepository::Instance(), player.Session);
    }
    std::shared_ptr<LobbyModel> OpenLobby(TablePlayer& player) const {
        const auto lobby = MakeLobby(player);
        lobby->Connect();
        lobby->Login();
        return lobby;
    }
    // As the player sees it, with links of their own.
    std::shared_ptr<LobbyPresenter> OpenScreen(TablePlayer& player, std::shared_ptr<LobbyModel> lobby,
                                               std::shared_ptr<TestLinks> links) const {
        const auto chat = std::make_shared<ChatRepository>(player.Server->GetService<ChatService>());
        const auto books = std::make_shared<GameHandlerModel>(player.Game, player.Cloud, player.Cloud, player.Cloud,
                                                              player.Cloud, player.Session);
        const auto screen = std::make_shared<LobbyPresenter>(
            LobbyPresenter::Models{player.Cloud, std::move(lobby), std::make_shared<ChatModel>(chat),
                                   std::make_shared<DominoesGamesModel>(), books, std::move(links)});
        screen->AttachView(nullptr);
        screen->OnCreateView("");
        FrameLoop::Instance().RunFor(1);
        return screen;
    }
    static OperationResult Enter(LobbyModel& lobby, const std::string& room) {
        const auto entering = lobby.CreateOrJoinLobby(room);
        FrameLoop::Instance().RunFor(0.6);  // the pauses that it makes
        return Await(entering);
    }

    // Bob comes to Ann's new table. Returns its room.
    std::string Meet(LobbyModel& annsLobby, LobbyModel& bobsLobby) const {
        EXPECT_EQ(Enter(annsLobby, ""), OperationResult::Success);
        const std::string room = annsLobby.ActiveRoom().Get().Id;
        EXPECT_EQ(Enter(bobsLobby, room), OperationResult::Success);
        EXPECT_TRUE(RunUntil([&] { return _ann.Game->IsRoomFilled(); }));
        return room;
    }

    // Once the first tile lies, it is a game that both want to go on with.
    void BeginGame(LobbyModel& annsLobby, const LobbyModel& bobsLobby) const {
        ASSERT_EQ(annsLobby.StartGame(), ErrorVariant::None);
        const auto isThere = [](const LobbyModel& lobby, size_t tiles) {
            const auto game = lobby.GameState().Get();
            return !game.ActivePlayerId.empty() && game.BoardDices.size() == tiles;
        };
        ASSERT_TRUE(RunUntil([&] { return isThere(annsLobby, 0) && isThere(bobsLobby, 0); }));
        const bool isAnns = annsLobby.GameState().Get().ActivePlayerId == _ann.Game->GetClientId();
        const auto& game = (isAnns ? _ann : _bob).Game;
        ASSERT_EQ(game->CompleteMove(game->GetClientId()), ErrorVariant::None);
        ASSERT_TRUE(RunUntil([&] { return isThere(annsLobby, 1) && isThere(bobsLobby, 1); }));
    }

    LogCapture _log;
    std::shared_ptr<Server> _service = StartTestServer();
    const std::shared_ptr<TestLinks> _links = std::make_shared<TestLinks>();
    TablePlayer _ann{"Ann", _service->Address()};
    TablePlayer _bob{"Bob", _service->Address()};
};

TEST_F(LobbyTest, FriendsMeetAndPlayAsOftenAsTheyLike) {
    Random::Instance().Seed(4);
    _ann.Session.WinnerGameScoreMultiplier.Set(3);
    const auto annsLobby = OpenLobby(_ann);
    const auto first = annsLobby->CreateOrJoinLobby("");
    EXPECT_EQ(annsLobby->CreateOrJoinLobby("").Result(), OperationResult::Error) << "one request at a time";
    FrameLoop::Instance().RunFor(0.2);
    ASSERT_EQ(Await(first), OperationResult::Success);
    EXPECT_EQ(_ann.Session.WinnerGameScoreMultiplier.Get(), 1);
    const auto room = annsLobby->ActiveRoom().Get();
    EXPECT_EQ(room.Properties.InviteLink, "https://example.org/?room=" + room.Id);
    EXPECT_EQ(annsLobby->GameState().Get().Game, GameId::AllFives);

    const auto bobsLobby = OpenLobby(_bob);
    ASSERT_EQ(Enter(*bobsLobby, room.Id), OperationResult::Success);
    EXPECT_EQ(Enter(*bobsLobby, room.Id), OperationResult::Success) << "they are there already";
    ASSERT_TRUE(RunUntil([&] { return annsLobby->OpponentPlayer().Get().Name == "Bob"; }));
    EXPECT_EQ(bobsLobby->CreateGame(GameId::Draw, 50), ErrorVariant::NotMasterServer);
    ASSERT_EQ(annsLobby->CreateGame(GameId::Block, 20), ErrorVariant::None);

    for (int game = 0; game < 2; ++game) {
        ASSERT_EQ(annsLobby->StartGame(), ErrorVariant::None);
        ASSERT_TRUE(RunUntil([&] { return bobsLobby->GameState().Get().GameRunningState == TriggerState::Active; }));
        _ann.SitDown(GameId::Block, GameMode::Lobby);
        _bob.SitDown(GameId::Block, GameMode::Lobby);
        const auto isOver = [&] { return !_ann.IsAtTable() && !_bob.IsAtTable(); };
        for (int frame = 0; frame < 100'000 && !isOver(); ++frame) {
            ASSERT_TRUE(RunUntil([&] { return ToText(_ann.Now()) == ToText(_bob.Now()); }));
            FrameLoop::Instance().RunFrame(0.05);
            for (auto* player : {&_ann, &_bob}) {
                player->View->Frame(*player->Presenter);
                if (player->IsAtTable() && player->View->IsReadyToMove()) player->View->Move(*player->Presenter);
            }
        }
        EXPECT_EQ(_bob.View->LeftFor, "result");
        _ann.LeaveScreen();
        _bob.LeaveScreen();
        EXPECT_TRUE(_ann.Game->IsRoomLobby());
    }
}

TEST_F(LobbyTest, AnInvitationAlsoLeadsToAnotherServer) {
    Device::Instance().NetworkAddress = [] { return "127.0.0.1"; };
    const auto elsewhere = StartTestServer();
    TablePlayer carol("Carol", elsewhere->Address());
    TablePlayer dora("Dora", {"localhost", _service->Address().Port});  // for players, any name is another machine
    const auto dorasLobby = OpenLobby(dora);
    const auto carolsLobby = OpenLobby(carol);
    ASSERT_EQ(Enter(*dorasLobby, ""), OperationResult::Success);
    ASSERT_EQ(Enter(*carolsLobby, ""), OperationResult::Success);
    const std::string carolsId = carol.Game->GetClientId();
    ASSERT_EQ(Enter(*carolsLobby, dorasLobby->ActiveRoom().Get().Id), OperationResult::Success);
    EXPECT_TRUE(RunUntil([&] { return dorasLobby->OpponentPlayer().Get().Name == "Carol"; }));
    EXPECT_NE(carol.Game->GetClientId(), carolsId);
    ASSERT_EQ(dorasLobby->StartGame(), ErrorVariant::None);
    EXPECT_TRUE(RunUntil([&] { return carolsLobby->GameState().Get().GameRunningState == TriggerState::Active; }));

    ASSERT_EQ(Enter(*carolsLobby, ""), OperationResult::Success);
    EXPECT_TRUE(RunUntil([&] { return !dora.Game->IsRoomFilled(); }));
    EXPECT_EQ(carol.Game->GetClientId(), carolsId);
    EXPECT_THAT(carolsLobby->ActiveRoom().Get().Id, testing::EndsWith(elsewhere->Address().ToString()));
}

TEST_F(LobbyTest, FriendsWhoFollowEachOthersInvitationMeet) {
    struct {
        const char* What;
        double Apart;
        bool IsAnnFirst;
    } const cases[] = {{"at the same time", 0, true},
                       {"as the other one has just left", 0.6, true},
                       {"while Ann already waits at Bob's table", 5, true},
                       {"while Bob already waits at Ann's table", 5, false}};
    for (const auto& [what, apart, isAnnFirst] : cases) {
        SCOPED_TRACE(what);
        const auto annsLobby = OpenLobby(_ann);
        const auto bobsLobby = OpenLobby(_bob);
        const auto annsLinks = std::make_shared<TestLinks>();
        const auto bobsLinks = std::make_shared<TestLinks>();
        const auto annsScreen = OpenScreen(_ann, annsLobby, annsLinks);
        const auto bobsScreen = OpenScreen(_bob, bobsLobby, bobsLinks);
        const std::string annsTable = annsLobby->ActiveRoom().Get().Id;
        const std::string bobsTable = bobsLobby->ActiveRoom().Get().Id;
        ASSERT_TRUE(!annsTable.empty() && !bobsTable.empty() && annsTable != bobsTable);
        isAnnFirst ? annsLinks->Open(bobsTable) : bobsLinks->Open(annsTable);
        FrameLoop::Instance().RunFor(apart);
        isAnnFirst ? bobsLinks->Open(annsTable) : annsLinks->Open(bobsTable);
        FrameLoop::Instance().RunFor(12);
        EXPECT_TRUE(RunUntil([&] { return _ann.Game->IsRoomFilled() && _bob.Game->IsRoomFilled(); }));
        EXPECT_EQ(annsLobby->ActiveRoom().Get().Id, bobsLobby->ActiveRoom().Get().Id);
        annsScreen->OnBtnExitLobbyClick();
        bobsScreen->OnBtnExitLobbyClick();
    }
}

TEST_F(LobbyTest, WhoeverInvitesSomebodyToAFriendsTableStaysThere) {
    const auto annsLobby = OpenLobby(_ann);
    const auto bobsLobby = OpenLobby(_bob);
    const auto annsLinks = std::make_shared<TestLinks>();
    const auto annsScreen = OpenScreen(_ann, annsLobby, annsLinks);
    const auto bobsScreen = OpenScreen(_bob, bobsLobby, std::make_shared<TestLinks>());
    const std::string bobsTable = bobsLobby->ActiveRoom().Get().Id;
    annsLinks->Open(bobsTable);
    bobsScreen->OnBtnExitLobbyClick();
    FrameLoop::Instance().RunFor(1.5);
    annsScreen->OnBtnInviteClick();
    FrameLoop::Instance().RunFor(12);
    EXPECT_EQ(annsLobby->ActiveRoom().Get().Id, bobsTable);
    _ann.Game->SwitchRoomOffline();
    FrameLoop::Instance().RunFor(12);
    EXPECT_EQ(annsLobby->ActiveRoom().Get().Id, bobsTable) << "after an outage";
}

TEST_F(LobbyTest, ATableIsFoundAgainWhenItsMachineHasAnotherAddress) {
    Device::Instance().NetworkAddress = [] { return "10.0.0.1"; };
    const auto annsLobby = OpenLobby(_ann);
    const auto bobsLobby = OpenLobby(_bob);
    ASSERT_EQ(Enter(*annsLobby, ""), OperationResult::Success);
    const std::string port = ":" + std::to_string(_service->Address().Port);
    EXPECT_THAT(Await(annsLobby->GetInviteLink()), testing::EndsWith("@10.0.0.1" + port));
    Device::Instance().NetworkAddress = [] { return "10.0.0.2"; };
    EXPECT_THAT(Await(annsLobby->GetInviteLink()), testing::EndsWith("@10.0.0.2" + port));

    auto before = std::make_unique<BadNetwork>(_service->Address());
    const BadNetwork after(_service->Address());
    const auto idBy = [&](const BadNetwork& way) {
        return NameOfRoom(annsLobby->ActiveRoom().Get().Id) + "@localhost:" + std::to_string(way.Address().Port);
    };
    ASSERT_EQ(Enter(*bobsLobby, idBy(*before)), OperationResult::Success);
    ASSERT_TRUE(RunUntil([&] { return _ann.Game->IsRoomFilled(); }));
    BeginGame(*annsLobby, *bobsLobby);
    before.reset();
    FrameLoop::Instance().RunFor(40);
    ASSERT_TRUE(RunUntil([&] { return _bob.Game->IsRoomUnreachable(); }));
    ASSERT_EQ(Enter(*bobsLobby, idBy(after)), OperationResult::Success);
    EXPECT_TRUE(RunUntil([&] { return bobsLobby->GameState().Get().BoardDices.size() == 1; }));
    EXPECT_EQ(ToText(annsLobby->GameState().Get()), ToText(bobsLobby->GameState().Get())) << "Bob is the same player";
}

TEST_F(LobbyTest, ARoomWithoutALinkGetsOneLater) {
    _links->IsAvailable = false;
    const auto lobby = OpenLobby(_ann);
    ASSERT_EQ(Enter(*lobby, ""), OperationResult::Success);
    EXPECT_EQ(Await(lobby->GetInviteLink()), "");
    _links->IsAvailable = true;
    EXPECT_THAT(Await(lobby->GetInviteLink()), testing::EndsWith(lobby->ActiveRoom().Get().Id));
}

TEST_F(LobbyTest, AFriendWhoVanishesIsMissedUntilTheyReturn) {
    const auto annsLobby = OpenLobby(_ann);
    const auto bobsLobby = OpenLobby(_bob);
    const std::string room = Meet(*annsLobby, *bobsLobby);
    BeginGame(*annsLobby, *bobsLobby);
    _ann.SitDown(GameId::AllFives, GameMode::Lobby);
    ASSERT_TRUE(RunUntil([&] { return _ann.Model.Remote->IsConnected().Get(); }));
    const auto& news = _ann.View->News;
    const auto hears = [&](const std::string& notice) { return std::ranges::count(news, notice) == 1; };
    for (int times = 0; times < 2; ++times) {
        _ann.View->News.clear();
        _bob.Game->Disconnect();
        EXPECT_TRUE(RunUntil([&] { return hears("Bob has left the table."); }));
        ASSERT_EQ(Enter(*bobsLobby, room), OperationResult::Success);
        EXPECT_TRUE(RunUntil([&] { return hears("Bob is back!"); }));
    }
    EXPECT_TRUE(_ann.IsAtTable());
}

TEST_F(LobbyTest, WhoeverStaysAtTheTableReadsWhereTheFriendIs) {
    const auto annsLobby = OpenLobby(_ann);
    const auto bobsLobby = OpenLobby(_bob);
    const std::string room = Meet(*annsLobby, *bobsLobby);
    BeginGame(*annsLobby, *bobsLobby);
    _ann.SitDown(GameId::AllFives, GameMode::Lobby);
    _bob.SitDown(GameId::AllFives, GameMode::Lobby);

    const auto reads = [&](const std::string& notice) {
        FrameLoop::Instance().RunFor(3);  // who is only on the way isn't missed
        return RunUntil([&] { return !_ann.View->News.empty() && _ann.View->News.back() == notice; });
    };
    FrameLoop::Instance().RunFor(3);
    EXPECT_EQ(std::ranges::count(_ann.View->News, "Bob is back!"), 0);
    _bob.LeaveScreen();
    bobsLobby->Connect();
    EXPECT_TRUE(reads("Bob is in the lobby. The game waits."));
    _bob.SitDown(GameId::AllFives, GameMode::Lobby);
    EXPECT_TRUE(reads("Bob is back!"));
    _bob.LeaveScreen();
    ASSERT_EQ(Enter(*bobsLobby, "another room"), OperationResult::Success);
    EXPECT_TRUE(reads("Bob is at another table."));
    ASSERT_EQ(Enter(*bobsLobby, room), OperationResult::Success);
    EXPECT_TRUE(reads("Bob is in the lobby. The game waits."));
    bobsLobby->Disconnect();
    EXPECT_TRUE(reads("Bob has left the table."));
    EXPECT_TRUE(_ann.IsAtTable());
}

TEST_F(LobbyTest, WhoeverStartsWhileTheFriendLeavesStandsInTheLobby) {
    const auto annsLobby = OpenLobby(_ann);
    const auto bobsLobby = OpenLobby(_bob);
    Meet(*annsLobby, *bobsLobby);
    ASSERT_EQ(annsLobby->StartGame(), ErrorVariant::None);
    bobsLobby->Disconnect();
    annsLobby->Dispose();
    _ann.SitDown(GameId::AllFives, GameMode::Lobby);
    EXPECT_TRUE(RunUntil([&] { return !_ann.IsAtTable(); }));
    EXPECT_EQ(_ann.View->LeftFor, "lobby ");
    _ann.LeaveScreen();
    annsLobby->Connect();
    EXPECT_EQ(annsLobby->Friend().Get().Place, FriendPlace::Gone);
    EXPECT_EQ(annsLobby->Friend().Get().Player.Name, "Bob");
    EXPECT_NE(annsLobby->GameState().Get().GameRunningState, TriggerState::Active) << "nobody has played it";
}

TEST_F(LobbyTest, WhoeverHasNotSatDownToAGameIsLedThereWhenTheyComeBack) {
    const auto annsLobby = OpenLobby(_ann);
    const auto bobsLobby = OpenLobby(_bob);
    const std::string room = Meet(*annsLobby, *bobsLobby);
    BeginGame(*annsLobby, *bobsLobby);
    bobsLobby->Disconnect();
    const auto nextLobby = OpenLobby(_bob);
    ASSERT_EQ(Enter(*nextLobby, room), OperationResult::Success);
    EXPECT_TRUE(RunUntil([&] { return !nextLobby->GameStartedEvent().Get().IsNone(); }));
}

TEST_F(LobbyTest, AMoveMadeOfflineCountsIfItsTurnIsStillOpen) {
    const auto annsLobby = OpenLobby(_ann);
    const auto bobsLobby = OpenLobby(_bob);
    const std::string room = Meet(*annsLobby, *bobsLobby);
    BeginGame(*annsLobby, *bobsLobby);
    const bool isAnns = annsLobby->GameState().Get().ActivePlayerId == _ann.Game->GetClientId();
    auto& player = isAnns ? _ann : _bob;
    auto& lobby = isAnns ? *annsLobby : *bobsLobby;
    const auto& other = isAnns ? *bobsLobby : *annsLobby;
    lobby.Dispose();
    player.Game->SwitchRoomOffline();
    ASSERT_EQ(player.Game->CompleteMove(player.Game->GetClientId()), ErrorVariant::None);
    EXPECT_EQ(other.GameState().Get().BoardDices.size(), 1u);

    player.Game->Disconnect();
    lobby.Connect();
    ASSERT_EQ(Enter(lobby, room), OperationResult::Success);
    FrameLoop::Instance().RunFor(1);
    EXPECT_TRUE(RunUntil([&] { return other.GameState().Get().BoardDices.size() == 2; }));
    EXPECT_EQ(ToText(lobby.GameState().Get()), ToText(other.GameState().Get()));
}

TEST_F(LobbyTest, AGameThatWasWonOfflineStaysWon) {
    for (const bool staysAtResult : {false, true}) {
        SCOPED_TRACE(staysAtResult);
        Random::Instance().Seed(4);
        const ServerAddress elsewhere{"localhost", _service->Address().Port};  // where players have other ids
        TablePlayer ann("Ann", elsewhere);
        TablePlayer bob("Bob", elsewhere);
        const auto annsLobby = OpenLobby(ann);
        const auto bobsLobby = OpenLobby(bob);
        ASSERT_EQ(Enter(*annsLobby, ""), OperationResult::Success);
        const std::string room = annsLobby->ActiveRoom().Get().Id;
        ASSERT_EQ(Enter(*bobsLobby, room), OperationResult::Success);
        ASSERT_TRUE(RunUntil([&] { return ann.Game->IsRoomFilled(); }));
        ASSERT_EQ(annsLobby->CreateGame(GameId::Draw, 1), ErrorVariant::None);
        ASSERT_EQ(annsLobby->StartGame(), ErrorVariant::None);
        ASSERT_TRUE(RunUntil([&] { return !bobsLobby->GameState().Get().ActivePlayerId.empty(); }));
        const auto game = [&] { return annsLobby->GameState().Get(); };
        const auto isAtLastTile = [&] {
            const auto* hand = game().FindHand(game().ActivePlayerId);
            return hand && hand->Dices.size() == 1 && game().IsPlayerHasValidDice(hand->OwnerId);
        };
        while (!isAtLastTile()) {
            ASSERT_EQ(game().RoundRunningState, TriggerState::Active);
            auto& player = game().ActivePlayerId == ann.Game->GetClientId() ? ann : bob;
            const std::string before = ToText(game());
            ASSERT_EQ(player.Game->CompleteMove(player.Game->GetClientId()), ErrorVariant::None);
            ASSERT_TRUE(RunUntil(
                [&] { return ToText(game()) != before && ToText(game()) == ToText(bobsLobby->GameState().Get()); }));
        }
        const bool isAnns = game().ActivePlayerId == ann.Game->GetClientId();
        auto& winner = isAnns ? ann : bob;
        auto& lobby = isAnns ? *annsLobby : *bobsLobby;
        const auto& friends = isAnns ? *bobsLobby : *annsLobby;
        lobby.Dispose();
        winner.Game->SwitchRoomOffline();
        ASSERT_EQ(winner.Game->CompleteMove(winner.Game->GetClientId()), ErrorVariant::None);
        EXPECT_EQ(friends.GameState().Get().GameRunningState, TriggerState::Active);

        const auto result = std::make_shared<GameResultPresenter>(std::make_shared<StartGameModel>(),
                                                                  std::make_shared<DominoesGamesModel>(), winner.Game,
                                                                  _links, winner.Session);
        if (staysAtResult) {
            result->Initialize({.Result = {.MatchId = winner.Game->GetMatchId()}, .GameMode = GameMode::Lobby});
        } else {
            winner.Game->Disconnect();
            lobby.Connect();
            ASSERT_EQ(Enter(lobby, room), OperationResult::Success);
        }
        const auto isOver = [](const GameState& game) { return game.GameRunningState == TriggerState::Idle; };
        EXPECT_TRUE(RunUntil([&] { return isOver(friends.GameState().Get()); }));
        EXPECT_TRUE(staysAtResult || RunUntil([&] { return isOver(lobby.GameState().Get()); }));
        result->DetachView();
    }
}

TEST_F(LobbyTest, WithSomebodyElseInTheSeatOfALostFriendANewGameBegins) {
    const auto annsLobby = OpenLobby(_ann);
    const auto bobsLobby = OpenLobby(_bob);
    const std::string room = Meet(*annsLobby, *bobsLobby);
    BeginGame(*annsLobby, *bobsLobby);
    annsLobby->Dispose();
    _ann.SitDown(GameId::AllFives, GameMode::Lobby);
    _bob.Game->Disconnect();
    ASSERT_TRUE(RunUntil([&] { return !_ann.Game->IsRoomFilled(); }));

    TablePlayer carol("Carol", _service->Address());
    const auto carolsLobby = OpenLobby(carol);
    ASSERT_EQ(Enter(*carolsLobby, room), OperationResult::Success);
    EXPECT_TRUE(RunUntil([&] { return !_ann.IsAtTable(); }));
    EXPECT_EQ(_ann.View->LeftFor, "lobby ");
    _ann.LeaveScreen();
    annsLobby->Connect();
    ASSERT_EQ(annsLobby->StartGame(), ErrorVariant::None);
    EXPECT_TRUE(RunUntil([&] { return carolsLobby->GameState().Get().GameRunningState == TriggerState::Active; }));
}

TEST_F(LobbyTest, AHostWhoWasInTheLobbyDealsTheNextRoundWhenTheyAreBack) {
    SettingsRepository::Instance().FastGameMode.Set({OptionState::Disabled});
    const auto annsLobby = OpenLobby(_ann);
    const auto bobsLobby = OpenLobby(_bob);
    Meet(*annsLobby, *bobsLobby);
    ASSERT_EQ(annsLobby->CreateGame(GameId::Block, 150), ErrorVariant::None);
    ASSERT_EQ(annsLobby->StartGame(), ErrorVariant::None);
    _bob.SitDown(GameId::Block, GameMode::Lobby);
    ASSERT_TRUE(RunUntil([&] { return _bob.Model.Remote->IsConnected().Get(); }));
    const auto isOver = [&] { return _bob.Now().RoundRunningState == TriggerState::Idle; };
    for (int move = 0; move < 100 && !isOver(); ++move) {
        const std::string before = ToText(_bob.Now());
        const bool isAnns = _bob.Now().ActivePlayerId == _ann.Game->GetClientId();
        const auto& player = isAnns ? _ann : _bob;
        const auto hasMoved = [&] { return ToText(_bob.Now()) != before; };  // perhaps before they were asked to
        ASSERT_TRUE(RunUntil(
            [&] { return hasMoved() || player.Game->CompleteMove(player.Game->GetClientId()) == ErrorVariant::None; }));
        ASSERT_TRUE(RunUntil(hasMoved));
    }
    ASSERT_TRUE(isOver());
    _ann.SitDown(GameId::Block, GameMode::Lobby);
    EXPECT_TRUE(RunUntil([&] { return _bob.Now().Round == 2; }));
}

TEST_F(LobbyTest, AnEndThatAFriendMissesIsToldAndCountedOnce) {
    struct {
        const char* Where;
        bool HasLeft;
        bool IsOtherGameChosen;
        bool IsNextGameBegun;
    } const cases[] = {{"in the lobby", false, false, false},
                       {"somewhere else", true, false, false},
                       {"somewhere else, and the host has chosen another game", true, true, false},
                       {"somewhere else, and the host begins the next game at once", true, false, true}};
    for (const auto& [where, hasLeft, isOtherGameChosen, isNextGameBegun] : cases) {
        SCOPED_TRACE(where);
        Clock::Instance().SetUtcNow(DateTime(2024, 5, 1));
        const auto annsLobby = OpenLobby(_ann);
        Meet(*annsLobby, *OpenLobby(_bob));
        ASSERT_EQ(annsLobby->CreateGame(GameId::Block, 1), ErrorVariant::None);
        ASSERT_EQ(annsLobby->StartGame(), ErrorVariant::None);
        _bob.SitDown(GameId::Block, GameMode::Lobby);
        ASSERT_TRUE(RunUntil([&] { return _bob.Now().GameRunningState == TriggerState::Active; }));
        _bob.LeaveScreen();
        FrameLoop::Instance().RunFor(5);
        ASSERT_TRUE(FinishGame(annsLobby->GameState(), *_ann.Game, *_bob.Game));
        const auto winner = annsLobby->GameState().Get().RoundResults.back().WinnerId;
        if (isOtherGameChosen) ASSERT_EQ(annsLobby->CreateGame(GameId::Draw, 50), ErrorVariant::None);
        const auto beginNextGame = [&, isNextGameBegun](const DominoesRoom& room) {
            if (isNextGameBegun && room.IsFilled) std::ignore = annsLobby->StartGame();
        };
        if (hasLeft) _bob.Game->Disconnect();
        ASSERT_TRUE(RunUntil([&] { return _ann.Game->IsRoomFilled() != hasLeft; }));
        const auto host = _ann.Game->GetRoomState().Subscribe(Bind(beginNextGame));
        auto& results = _bob.Cloud->Results;
        for (const int looks : {1, 2}) {
            if (hasLeft) _bob.Game->Disconnect();
            const auto bobsScreen = OpenScreen(_bob, MakeLobby(_bob), _links);
            if (looks == 1) _links->Open("elsewhere");
            FrameLoop::Instance().RunFor(1);
            ASSERT_EQ(results.size(), 1u) << looks;
            EXPECT_NE(_bob.Game->FindPrivateTable(), "elsewhere") << "the result comes first";
            bobsScreen->DetachView();
        }
        EXPECT_EQ(results[0].IsWin, winner == _bob.Game->GetClientId());
        EXPECT_GE(results[0].GameDuration.TotalSeconds(), 5);
        EXPECT_TRUE(_bob.Cloud->Deliveries.back().Result()) << "nobody else has to confirm it";
        host->Dispose();
        results.clear();
        _bob.Game->Disconnect();
        _ann.Game->Disconnect();
    }
}

TEST_F(LobbyTest, ATableThatOpensAfterTheEndLeadsToTheResult) {
    const auto annsLobby = OpenLobby(_ann);
    Meet(*annsLobby, *OpenLobby(_bob));
    ASSERT_EQ(annsLobby->CreateGame(GameId::Block, 1), ErrorVariant::None);
    for (const bool isLeftAtOnce : {false, true}) {
        SCOPED_TRACE(isLeftAtOnce);
        ASSERT_EQ(annsLobby->StartGame(), ErrorVariant::None);
        ASSERT_TRUE(FinishGame(annsLobby->GameState(), *_ann.Game, *_bob.Game));
        ASSERT_TRUE(RunUntil([&] { return !_bob.Game->LastEnd().Get().IsEmpty(); }));
        _bob.SitDown(GameId::Block, GameMode::Lobby);
        ASSERT_TRUE(RunUntil([&] { return _bob.Model.Remote->IsConnected().Get(); }));
        if (isLeftAtOnce) _bob.Presenter->OnBtnLobbyClick();
        for (int frame = 0; frame < 1000 && _bob.IsAtTable(); ++frame) {
            FrameLoop::Instance().RunFrame(0.05);
            _bob.View->Frame(*_bob.Presenter);
        }
        EXPECT_EQ(_bob.View->LeftFor, "result");
        EXPECT_EQ(std::exchange(_bob.Cloud->Results, {}).size(), 1u);
        _bob.LeaveScreen();
    }
}

TEST_F(LobbyTest, AResultIsAboutWhoHasPlayedAlsoWhenSomebodyElseHasTheirSeat) {
    const auto annsLobby = OpenLobby(_ann);
    const std::string room = Meet(*annsLobby, *OpenLobby(_bob));
    ASSERT_EQ(annsLobby->CreateGame(GameId::Block, 1), ErrorVariant::None);
    ASSERT_EQ(annsLobby->StartGame(), ErrorVariant::None);
    ASSERT_TRUE(FinishGame(annsLobby->GameState(), *_ann.Game, *_bob.Game));
    _ann.SitDown(GameId::Block, GameMode::Lobby);
    ASSERT_TRUE(RunUntil([&] { return _ann.Model.Remote->IsConnected().Get(); }));
    _bob.Game->Disconnect();
    ASSERT_TRUE(RunUntil([&] { return !_ann.Game->IsRoomFilled(); }));
    TablePlayer carol("Carol", _service->Address());
    ASSERT_EQ(Enter(*OpenLobby(carol), room), OperationResult::Success);
    for (int frame = 0; frame < 1000 && _ann.IsAtTable(); ++frame) {
        FrameLoop::Instance().RunFrame(0.05);
        _ann.View->Frame(*_ann.Presenter);
    }
    ASSERT_TRUE(_ann.View->Result);
    EXPECT_EQ(_ann.View->Result->OpponentPlayer.Name, "Bob");
}

// Their old game still waits there, but its other player has left.
TEST_F(LobbyTest, WhoeverComesBackAfterACrashPlaysWithWhoHasTheOtherSeatNow) {
    BadNetwork way(_service->Address());
    TablePlayer dora("Dora", way.Address());
    const auto dorasLobby = OpenLobby(dora);
    const auto annsLobby = OpenLobby(_ann);
    ASSERT_EQ(Enter(*dorasLobby, "home"), OperationResult::Success);
    ASSERT_EQ(Enter(*annsLobby, "home"), OperationResult::Success);
    ASSERT_TRUE(RunUntil([&] { return dora.Game->IsRoomFilled(); }));
    ASSERT_EQ(dorasLobby->StartGame(), ErrorVariant::None);
    const auto hasMoved = [&] {
        for (const auto* player : {&dora, &_ann}) std::ignore = player->Game->CompleteMove(player->Game->GetClientId());
        return !annsLobby->GameState().Get().BoardDices.empty() && !dorasLobby->GameState().Get().BoardDices.empty();
    };
    ASSERT_TRUE(RunUntil(hasMoved));
    way.Cut();
    dora.Game->Disconnect();  // nobody hears of it
    annsLobby->Disconnect();
    FrameLoop::Instance().RunFor(1);
    const auto bobsLobby = OpenLobby(_bob);
    ASSERT_EQ(Enter(*bobsLobby, "home"), OperationResult::Success);
    way.Heal();
    const auto nextLobby = OpenLobby(dora);
    ASSERT_EQ(Enter(*nextLobby, "home"), OperationResult::Success);
    ASSERT_TRUE(RunUntil([&] { return _bob.Game->IsRoomFilled() && bobsLobby->ActiveRoom().Get().IsMaster; }));
    ASSERT_EQ(bobsLobby->StartGame(), ErrorVariant::None);
    const std::string bob = _bob.Game->GetClientId();
    EXPECT_TRUE(RunUntil([&] { return nextLobby->GameState().Get().FindHand(bob) != nullptr; }));
}

TEST_F(LobbyTest, WhoeverSitsDownToAGameThatIsCalledOffGoesToTheLobby) {
    const auto annsLobby = OpenLobby(_ann);
    const auto bobsLobby = OpenLobby(_bob);
    Meet(*annsLobby, *bobsLobby);
    const auto isRunning = [&] { return bobsLobby->GameState().Get().GameRunningState == TriggerState::Active; };
    for (const bool isAtTable : {true, false}) {
        SCOPED_TRACE(isAtTable);
        ASSERT_EQ(annsLobby->StartGame(), ErrorVariant::None);
        ASSERT_TRUE(RunUntil(isRunning));
        if (isAtTable) _bob.SitDown(GameId::AllFives, GameMode::Lobby);
        if (isAtTable) ASSERT_TRUE(RunUntil([&] { return _bob.Model.Remote->IsConnected().Get(); }));
        _ann.Game->ReCreateGame();
        ASSERT_TRUE(RunUntil([&] { return !isRunning(); }));
        if (!isAtTable) _bob.SitDown(GameId::AllFives, GameMode::Lobby);
        EXPECT_TRUE(RunUntil([&] { return !_bob.IsAtTable(); }));
        EXPECT_EQ(_bob.View->LeftFor, "lobby ");
        _bob.LeaveScreen();
    }
}

TEST_F(LobbyTest, ATableKeepsTheGameThatWasChosenThere) {
    const auto lobby = OpenLobby(_ann);
    const auto screen = OpenScreen(_ann, lobby, _links);
    const std::string table = lobby->ActiveRoom().Get().Id;
    ASSERT_EQ(lobby->CreateGame(GameId::Draw, 50), ErrorVariant::None);
    _ann.Game->SwitchRoomOffline();
    FrameLoop::Instance().RunFor(12);
    EXPECT_EQ(lobby->ActiveRoom().Get().Id, table);
    EXPECT_EQ(lobby->GameState().Get().Game, GameId::Draw);
    EXPECT_EQ(lobby->GameState().Get().MaxScore, 50);
    ASSERT_EQ(Enter(*lobby, ""), OperationResult::Success);
    EXPECT_EQ(lobby->GameState().Get().Game, GameId::AllFives) << "at a new table";
}

TEST_F(LobbyTest, ALostRoomLeadsBackToTheLobby) {
    const auto annsLobby = OpenLobby(_ann);
    const auto bobsLobby = OpenLobby(_bob);
    const std::string room = Meet(*annsLobby, *bobsLobby);
    ASSERT_EQ(annsLobby->StartGame(), ErrorVariant::None);
    annsLobby->Dispose();
    _ann.SitDown(GameId::AllFives, GameMode::Lobby);
    _ann.View->RefusedExits = 5;
    _service.reset();
    FrameLoop::Instance().RunFor(35);  // it may come back
    EXPECT_TRUE(RunUntil([&] { return !_ann.IsAtTable(); }));
    EXPECT_EQ(_ann.View->LeftFor, "lobby " + room);
    EXPECT_TRUE(_ann.Cloud->Results.empty());
    EXPECT_EQ(Enter(*bobsLobby, "elsewhere"), OperationResult::ServerError);
}

}  // namespace
}  // namespace Tavrinomek::Common
