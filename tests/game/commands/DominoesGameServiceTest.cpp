#include "game/commands/DominoesGameService.h"

#include <gmock/gmock.h>

#include "base/Json.h"
#include "base/Log.h"
#include "base/Random.h"
#include "core/Collections.h"
#include "game/DominoesVariants.h"
#include "game/commands/FairPlay.h"
#include "game/rooms/SerializableProperties.h"
#include "tests/game/commands/GameText.h"
#include "tests/game/rooms/Table.h"
#include "tests/server/BadNetwork.h"

namespace Tavrinomek::Common {
namespace {

using testing::ElementsAre;

// A player's device, with every state that its game has been in.
struct Device {
    std::shared_ptr<PhotonGameServer> Server;
    std::shared_ptr<DominoesGameService> Game;
    std::vector<std::string> History;
    GameState Now;

    explicit Device(const ServerAddress& address = {"127.0.0.1", 1}) : Server(MakeRoomServer(address)) {
        Server->RegisterService<DominoesGameService>();
        Game = Server->GetService<DominoesGameService>();
        Game->GetGameStateObservalbe().Subscribe(Bind([this](const GameState& state) {
            Now = state;
            History.push_back(ToText(state));
        }));
        Server->StartServer();
    }

    std::string Id() const { return Server->GetClientId(); }
    bool IsMyTurn() const { return Now.ActivePlayerId == Id(); }
    bool IsGameOver() const { return Now.GameRunningState == TriggerState::Idle; }
    bool IsBetweenRounds() const { return !IsGameOver() && Now.RoundRunningState == TriggerState::Idle; }

    void SitDownWithABot() {
        Server->CreateRoom({.RoomId = "home", .MaxPlayers = 2}).Forget();
        Server->AddBotPlayer({.Id = "bot", .Name = "Bot"});
    }
    void Begin(GameId game, int maxScore) {
        ASSERT_EQ(Game->CreateGame(game, 0, maxScore), ErrorVariant::None);
        ASSERT_EQ(Game->StartGame(), ErrorVariant::None);
    }

    // What the game screen does of itself: the master starts the next round, and a turn that has run out is finished.
    void PlayOn() {
        if (IsBetweenRounds() && Server->IsMaster()) std::ignore = Game->StartRound();
        if (IsMyTurn()) std::ignore = Game->CompleteMove(Id());
    }

    // A command that arrives, from this player unless another sender is named.
    template <class Command>
    void Receive(const Command& command, const std::string& sender = "", bool isMaster = false) {
        ReceiveText(ToJson(command), sender, isMaster);
    }
    void ReceiveText(const std::string& text, const std::string& sender = "", bool isMaster = false) {
        Game->OnReceiveData({1, text, sender.empty() ? Id() : sender, isMaster});
    }

    // A game in which everybody holds what the case says.
    void Deal(GameId game, std::vector<Dice> mine, std::vector<Dice> bots, std::vector<Dice> boneyard = {}) {
        ASSERT_EQ(Game->CreateGame(game, 0, 100), ErrorVariant::None);
        Receive(MakeDeal({PlayerHand(Id(), mine), PlayerHand("bot", bots)}, boneyard));
    }
    StartGameCommand MakeDeal(const std::vector<PlayerHand>& hands, const std::vector<Dice>& boneyard) const {
        StartGameCommand command{{GameCommandId::StartGame, Id()}, {}};
        for (const auto& hand : hands) command.data.playersIds.push_back(hand.OwnerId);
        command.data.boneyardDices = GameCommandMapper::Apply(boneyard);
        command.data.playersDices = GameCommandMapper::Apply(hands);
        return command;
    }
};

class DominoesGameServiceTest : public testing::Test {
protected:
    DominoesGameServiceTest() { _me.SitDownWithABot(); }

    LogCapture _log;
    Device _me;
};

TEST_F(DominoesGameServiceTest, WholeMatchesAgainstABotRunInNoTime) {
    Random::Instance().Seed(5);
    for (const GameId game : MapTo(DominoesVariants(), &DominoesVariant::Game)) {
        _me.Begin(game, 100);
        for (int seconds = 0; seconds < 3600 && !_me.IsGameOver(); ++seconds) {
            _me.PlayOn();
            for (int frame = 0; frame < 10; ++frame) FrameLoop::Instance().RunFrame(0.1);
        }
        ASSERT_TRUE(_me.IsGameOver()) << _me.History.back();
        EXPECT_GE(_me.Now.GetPlayerScore(_me.Now.RoundResults.back().WinnerId), 100);
    }
}

TEST_F(DominoesGameServiceTest, RefusesWhatTheRulesForbidAndSendsNothing) {
    EXPECT_EQ(_me.Game->ReCreateGame(), ErrorVariant::GameAlreadyStarted);
    EXPECT_EQ(_me.Game->CreateGame(GameId::None, 0, 100), ErrorVariant::GameAlreadyStarted);
    EXPECT_EQ(_me.Game->StartRound(), ErrorVariant::GameNotStartedYet);
    _me.Begin(GameId::Draw, 100);
    const size_t states = _me.History.size();
    EXPECT_EQ(_me.Game->StartGame(), ErrorVariant::GameAlreadyStarted);
    EXPECT_EQ(_me.Game->StartRound(), ErrorVariant::RoundAlreadyStarted);
    EXPECT_EQ(_me.Game->CompleteMove("nobody"), ErrorVariant::PlayerNotRegistered);
    EXPECT_EQ(_me.Game->CompleteMove("nobody", {0, 0}, Dice::None()), ErrorVariant::PlayerIsNotActive);
    EXPECT_EQ(_me.Game->PickRandomBoneyardDice(_me.Now.ActivePlayerId), ErrorVariant::PlayerHasValidDice);
    EXPECT_EQ(_me.History.size(), states);
}

// Otherwise the agent would also take the player's next turn.
TEST_F(DominoesGameServiceTest, AFinishedTurnIsOverEvenIfTheOpponentPassesAtOnce) {
    _me.Deal(GameId::Block, {{6, 6}, {5, 6}, {4, 4}}, {{0, 1}, {0, 2}});
    EXPECT_EQ(_me.Game->CompleteMove(_me.Id()), ErrorVariant::None);
    FrameLoop::Instance().RunFor(10);
    EXPECT_EQ(_me.Now.BoardDices.size(), 1u);
    EXPECT_EQ(_me.Now.RoundActions.back().ActionVariant, PlayerActionId::Pass);
    EXPECT_TRUE(_me.IsMyTurn());
}

TEST_F(DominoesGameServiceTest, ATurnThatIsTakenOverDrawsUntilATileFits) {
    _me.Deal(GameId::Draw, {{6, 6}, {0, 1}, {0, 2}}, {{5, 6}, {5, 5}}, {{0, 3}, {0, 4}, {1, 5}, {2, 5}});
    ASSERT_EQ(_me.Game->CompleteMove(_me.Id(), {6, 6}, Dice::None()), ErrorVariant::None);
    ASSERT_EQ(_me.Game->CompleteMove("bot", {5, 6}, {6, 6}), ErrorVariant::None);
    EXPECT_EQ(_me.Game->CompleteMove(_me.Id()), ErrorVariant::None);
    EXPECT_EQ(_me.Now.BoardDices.back(), (Dice{1, 5}));
    EXPECT_EQ(_me.Now.ActivePlayerId, "bot");
}

TEST_F(DominoesGameServiceTest, ADrawCarriesTheTileThatEverybodyDraws) {
    _me.Deal(GameId::Draw, {{6, 6}, {0, 1}}, {{0, 2}, {0, 3}}, {{1, 1}, {2, 2}, {3, 3}});
    ASSERT_EQ(_me.Game->CompleteMove(_me.Id(), {6, 6}, Dice::None()), ErrorVariant::None);
    _me.Game->SetLoggingEnabled(true);
    EXPECT_EQ(_me.Game->PickBoneyardDice("bot", Dice::None()), ErrorVariant::None);
    const auto log = _me.Game->GetLog();
    std::vector<std::string> calls;
    for (const auto& line : log) calls.push_back(line.Message.substr(line.Message.find("]: ") + 3));
    EXPECT_THAT(calls, ElementsAre("PostGameCommand PickBoneyardDice - True", "HandleRemoteGameCommand",
                                   "HandleRemoteGameCommandResult", "PostGameCommandResult PickBoneyardDice - True"));
    const Dice drawn = _me.Now.FindHand("bot")->Dices.back();
    EXPECT_THAT(log.front().Details,
                testing::StartsWith(
                    fmt::format(R"({{"command":5,"instigatorId":"bot","boneyardDice":{{"sideA":{},"sideB":{}}}}})",
                                drawn.SideA, drawn.SideB)));
}

TEST_F(DominoesGameServiceTest, ABadMessageChangesNothing) {
    _me.Deal(GameId::Draw, {{6, 6}, {0, 1}}, {{0, 2}, {0, 3}}, {{1, 1}});
    const auto deal = [&](std::vector<PlayerHand> hands) { return ToJson(_me.MakeDeal(hands, {{1, 1}, {2, 2}})); };
    const std::vector<std::string> texts{
        "",
        "{",
        "7",
        "{}",
        R"({"instigatorId":"eve"})",
        R"({"command":0})",
        R"({"command":6})",
        R"({"command":1000})",
        R"({"command":"1"})",
        R"({"command":2,"instigatorId":"eve","data":{"playersIds":7}})",
        R"({"command":5,"instigatorId":"eve"})",
        R"({"command":5,"instigatorId":"eve","boneyardDice":{"sideA":-1,"sideB":-1}})",
        R"({"command":1,"instigatorId":"eve","game":3,"maxScore":50})" + std::string(1 << 20, ' ')};
    const std::string before = ToText(_me.Now);
    for (const auto& text : texts) EXPECT_NO_THROW(_me.ReceiveText(text, "eve", true)) << text;
    EXPECT_EQ(ToText(_me.Now), before);
    EXPECT_EQ(_log.Count(LogLevel::Warning), int(texts.size()));

    ASSERT_EQ(_me.Game->CreateGame(GameId::Draw, 0, 100), ErrorVariant::None);
    const std::string created = ToText(_me.Now);
    for (const auto& hands : std::vector<std::vector<PlayerHand>>{
             {PlayerHand("ann", {{0, 0}}), PlayerHand("ann", {{3, 3}})},   // a player twice
             {PlayerHand("ann", {{0, 0}}), PlayerHand("bob", {})},         // an empty hand
             {PlayerHand("ann", {{0, 0}}), PlayerHand("bob", {{0, 7}})},   // a tile that doesn't exist
             {PlayerHand("ann", {{0, 0}}), PlayerHand("bob", {{1, 1}})}})  // a tile twice
        EXPECT_NO_THROW(_me.ReceiveText(deal(hands)));
    EXPECT_EQ(ToText(_me.Now), created);
}

TEST_F(DominoesGameServiceTest, SomebodyElseMovesOnlyForHimselfAndNeedsToBeMasterForTheRest) {
    _me.Deal(GameId::Draw, {{6, 6}, {5, 6}}, {{4, 6}, {0, 3}}, {{1, 1}});
    const CompleteMoveCommand mine{{GameCommandId::CompleteMove, _me.Id()}, {6, 6}, {-1, -1}};
    const CompleteMoveCommand bots{{GameCommandId::CompleteMove, "bot"}, {4, 6}, {6, 6}};
    const CreateGameCommand create{{GameCommandId::CreateGame, "bot"}, SerializableGameVariant::AllFives, 0, 50};
    _me.Receive(mine, "bot", true);
    EXPECT_TRUE(_me.Now.BoardDices.empty());
    _me.Receive(mine);
    _me.Receive(bots, "eve", true);
    EXPECT_EQ(_me.Now.BoardDices.size(), 1u);
    _me.Receive(bots, "bot");
    EXPECT_EQ(_me.Now.BoardDices.size(), 2u);
    _me.Receive(create, "bot", true);
    EXPECT_EQ(_me.Now.Game, GameId::Draw) << "nobody takes back a running game";
    ASSERT_EQ(_me.Game->ReCreateGame(), ErrorVariant::None);
    _me.Receive(create, "bot");
    EXPECT_EQ(_me.Now.Game, GameId::Draw);
    _me.Receive(create, "bot", true);
    EXPECT_EQ(_me.Now.Game, GameId::AllFives);
    EXPECT_THROW(_me.Receive(bots, "bot"), DesyncException);
}

// They could be running a game that they have changed.
TEST_F(DominoesGameServiceTest, TheMasterMayNotMakeWinningEasier) {
    const auto deal = DominoesGameModel().BuildInitialGameData({_me.Id(), "eve"});
    const auto receive = [&](auto change) {
        StartGameCommand command = _me.MakeDeal(deal.PlayersDices, deal.Boneyard);
        change(command.data);
        _me.Receive(command, "eve", true);
        return _me.Now.GameRunningState == TriggerState::Active;
    };
    const CreateGameCommand create{{GameCommandId::CreateGame, "eve"}, SerializableGameVariant::Draw, 0, 100};
    CreateGameCommand wonAtOnce = create;
    wonAtOnce.maxScore = 0;
    _me.Receive(wonAtOnce, "eve", true);
    EXPECT_TRUE(_me.Now.IsEmpty());
    _me.Receive(create, "eve", true);
    EXPECT_FALSE(receive([](auto& data) { data.playersDices.back().dices.resize(1); })) << "a single tile for himself";
    EXPECT_FALSE(receive([](auto& data) { data.boneyardDices.clear(); })) << "nothing to draw";
    EXPECT_FALSE(receive([](auto& data) { data.playersIds.front() = data.playersDices.front().ownerId = "bob"; }))
        << "a game of others";
    EXPECT_FALSE(receive([](auto& data) { data.playersIds.back() = data.playersDices.back().ownerId = "ghost"; }))
        << "a game without himself, in which nobody moves";
    EXPECT_FALSE(receive([](auto& data) {
        data.playersIds.push_back("ghost");
        data.playersDices.push_back({"ghost", {data.boneyardDices.begin(), data.boneyardDices.begin() + 7}});
        data.boneyardDices.erase(data.boneyardDices.begin(), data.boneyardDices.begin() + 7);
    })) << "a third player, for whom everybody would wait";
    EXPECT_TRUE(receive([](auto&) {}));
}

TEST(FairPlay, TheMasterCreatesTheGameThatTheRoomPromises) {
    const PhotonMessage fromMaster{.SenderId = "eve", .WasSenderMaster = true};
    PhotonRoom room;
    room.Properties = SerializableDominoesRoomProperties{.GameId = "draw", .RoomType = "matchmaking", .MaxScore = 100}
                          .ToRoomProperties();
    const auto isFair = [&](SerializableGameVariant variant, int maxScore) {
        const CreateGameCommand create{{GameCommandId::CreateGame, "eve"}, variant, 0, maxScore};
        return IsFair(create, fromMaster, "me", room, GameState::Empty());
    };
    EXPECT_TRUE(isFair(SerializableGameVariant::Draw, 100));
    EXPECT_FALSE(isFair(SerializableGameVariant::Draw, 1));
    EXPECT_FALSE(isFair(SerializableGameVariant::Block, 100));
    room.Properties.clear();  // a lobby
    EXPECT_TRUE(isFair(SerializableGameVariant::Block, 50));
}

// All who hear of it later, in whatever company, must come to the same game.
TEST(FairPlay, OnlyAFriendWhoHasNotMovedReplacesARunningGame) {
    PhotonRoom room;
    room.Properties = SerializableDominoesRoomProperties{.RoomType = "lobby"}.ToRoomProperties();
    GameState game = GameState::Empty();
    game.GameRunningState = TriggerState::Active;
    game.PlayersHands = std::vector{PlayerHand("me"), PlayerHand("bob")};
    const auto isFair = [&](const std::string& host) {
        const CreateGameCommand create{{GameCommandId::CreateGame, host}, SerializableGameVariant::Draw, 0, 100};
        return IsFair(create, {.SenderId = host, .WasSenderMaster = true}, "me", room, game);
    };
    EXPECT_TRUE(isFair("carol")) << "who has the seat of a lost friend";
    EXPECT_TRUE(isFair("bob")) << "who has called it off";
    game.RoundActions = std::vector{PlayerAction::PassAction("bob", {})};
    EXPECT_FALSE(isFair("bob"));
    EXPECT_TRUE(isFair("carol"));
    game.RoundActions = {};
    game.Round = 2;
    EXPECT_FALSE(isFair("bob"));
    room.Properties.clear();
    EXPECT_FALSE(isFair("carol")) << "among strangers";
}

struct TwoDevices : testing::Test {
    LogCapture Log;
    std::shared_ptr<Server> Service = StartTestServer();
    Device Ann{Service->Address()};
    Device Bob{Service->Address()};

    static PhotonRoom Enter(Device& device, const std::string& room) {
        const auto ofFriends = SerializableDominoesRoomProperties{.RoomType = "lobby"}.ToRoomProperties();
        return Await(
            device.Server->CreateRoom({.RoomId = room, .Online = true, .MaxPlayers = 2, .Properties = ofFriends}));
    }
    static void Meet(Device& host, Device& guest) {
        ASSERT_FALSE(Enter(host, "home").IsUnreachable);
        ASSERT_TRUE(Enter(guest, "home").IsFilled());
        ASSERT_TRUE(RunUntil([&] { return host.Server->IsRoomFilled(); }));
    }
    void Meet() {
        Meet(Ann, Bob);
        Ann.History.clear();
        Bob.History.clear();
    }
    static bool RunUntilSame(const Device& one, const Device& other) {
        return RunUntil([&] { return ToText(one.Now) == ToText(other.Now); });
    }
    bool RunUntilSame() const { return RunUntilSame(Ann, Bob); }
    void PlayOn() {
        ASSERT_TRUE(RunUntilSame()) << ToText(Ann.Now) << "\n\n" << ToText(Bob.Now);
        Ann.PlayOn();
        Bob.PlayOn();
    }

    void AnnComesBackAsBobIsCutOff(BadNetwork& bobsWay) {
        Ann.Server->StopServer();
        bobsWay.Cut();
        Ann.Server->StartServer();
        ASSERT_TRUE(Enter(Ann, "home").IsFilled());
        FrameLoop::Instance().RunFor(60);
        ASSERT_TRUE(RunUntil([this] { return Ann.Server->IsMaster(); }));
    }

    // One game after another, until the winner's next tile ends one.
    static void PlayUntilLastTile(Device& winner, Device& loser) {
        const auto isLastTile = [&] {
            const auto* hand = winner.Now.FindHand(winner.Id());
            return winner.IsMyTurn() && hand->Dices.size() == 1 && winner.Now.IsPlayerHasValidDice(winner.Id()) &&
                   winner.Now.FindHand(loser.Id())->Dices.front() != Dice(0, 0);  // which is worth nothing
        };
        Device& host = winner.Server->IsMaster() ? winner : loser;
        ASSERT_EQ(host.Game->CreateGame(GameId::Draw, 0, 1), ErrorVariant::None);
        while (!isLastTile()) {
            const bool isRunning = host.Now.GameRunningState == TriggerState::Active;
            if (!isRunning) ASSERT_EQ(host.Game->ReCreateGame(), ErrorVariant::None);
            if (!isRunning) ASSERT_EQ(host.Game->StartGame(), ErrorVariant::None);
            winner.PlayOn();
            loser.PlayOn();
            ASSERT_TRUE(RunUntilSame(winner, loser));
        }
    }
};

TEST_F(TwoDevices, PlayWholeGamesInStep) {
    Meet();
    for (const GameId game : MapTo(DominoesVariants(), &DominoesVariant::Game)) {
        Ann.Begin(game, 60);
        while (!Ann.IsGameOver()) PlayOn();
        ASSERT_TRUE(RunUntilSame());
        EXPECT_EQ(Ann.History, Bob.History);
    }
}

TEST_F(TwoDevices, WhoeverComesBackFindsTheGameAsItIs) {
    Meet();
    EXPECT_EQ(Bob.Game->CreateGame(GameId::Draw, 0, 100), ErrorVariant::NotMasterServer);
    Ann.Begin(GameId::Draw, 300);
    for (int move = 0; move < 30; ++move) PlayOn();
    ASSERT_TRUE(RunUntilSame());
    for (Device* leaver : {&Bob, &Ann}) {
        const std::string before = ToText(leaver->Now);
        leaver->Server->StopServer();
        EXPECT_TRUE(leaver->Now.IsEmpty());
        leaver->Server->StartServer();
        ASSERT_TRUE(Enter(*leaver, "home").IsFilled());
        ASSERT_TRUE(RunUntilSame());
        EXPECT_EQ(ToText(leaver->Now), before);
        for (int move = 0; move < 5; ++move) PlayOn();
        ASSERT_TRUE(RunUntilSame());
    }
}

TEST_F(TwoDevices, GoOnWithAGameThatBothHaveLost) {
    const auto isBobFirst = [](int crash) { return crash % 2 == 1; };
    Meet();
    Ann.Begin(GameId::Draw, 300);
    for (int crash = 0; crash < 4; ++crash) {
        SCOPED_TRACE(crash);
        for (int move = 0; move < 17; ++move) PlayOn();
        ASSERT_TRUE(RunUntilSame());
        const ServerSettings settings{.Address = Service->Address()};
        Service.reset();
        Device& mover = Ann.IsMyTurn() ? Ann : Bob;
        std::ignore = mover.Game->CompleteMove(mover.Id());  // the other never hears of it
        const std::string latest = ToText(mover.Now);
        Service = StartTestServer(settings);
        FrameLoop::Instance().RunFor(1);
        ASSERT_TRUE(RunUntil([&] { return !Ann.Server->IsRoomOnline() && !Bob.Server->IsRoomOnline(); }));

        Device& first = isBobFirst(crash) ? Bob : Ann;
        Device& second = isBobFirst(crash) ? Ann : Bob;
        for (Device* device : {&first, &second}) {
            device->Server->StopServer();
            device->Server->StartServer();
            const bool isAlone = !Enter(*device, "home").IsFilled();
            if (isAlone) ASSERT_EQ(device->Game->CreateGame(GameId::AllFives, 0, 100), ErrorVariant::None);
        }
        ASSERT_TRUE(RunUntil([&] { return ToText(Ann.Now) == latest && ToText(Bob.Now) == latest; }));

        second.Server->StopServer();  // leaves of their own accord, and remembers nothing of the game
        second.Server->StartServer();
        ASSERT_TRUE(Enter(second, "home").IsFilled());
        ASSERT_TRUE(RunUntilSame());
        EXPECT_EQ(ToText(Ann.Now), latest);
    }
}

// Ann has won while she is cut off, and does something else before she comes back. For Bob the game still goes on.
TEST_F(TwoDevices, AWinThatNeverArrivedIsRepeatedOnTheWayBack) {
    BadNetwork way(Service->Address());
    Device ann{way.Address()};
    Meet(Bob, ann);
    PlayUntilLastTile(ann, Bob);
    way.Cut();
    ann.PlayOn();
    EXPECT_TRUE(ann.IsGameOver());
    EXPECT_FALSE(Bob.IsGameOver());

    ann.Server->StopServer();
    ann.Server->StartServer();
    ann.SitDownWithABot();
    ann.Begin(GameId::Block, 100);
    ann.Game->OnReceiveData({DominoesGameService::LostGameDataCode, "", "a stranger", true});
    FrameLoop::Instance().RunFor(60);
    way.Heal();
    ann.Server->StopServer();
    ann.Server->StartServer();
    ASSERT_TRUE(Enter(ann, "home").IsFilled());
    EXPECT_TRUE(RunUntil([&] { return Bob.IsGameOver() && ann.IsGameOver(); }));
}

// Ann has lost a game, found it again and won it, before Bob, who has lost it too, is back.
TEST_F(TwoDevices, AGameThatIsOverIsNotPlayedAgain) {
    BadNetwork way(Service->Address());
    Device bob{way.Address()};
    Meet(Ann, bob);
    PlayUntilLastTile(Ann, bob);
    Ann.Server->SwitchRoomOffline();
    Ann.Server->StopServer();
    way.Cut();
    Ann.Server->StartServer();
    ASSERT_TRUE(Enter(Ann, "home").IsFilled());
    ASSERT_TRUE(RunUntilSame(Ann, bob));
    Ann.PlayOn();
    ASSERT_TRUE(Ann.IsGameOver());

    FrameLoop::Instance().RunFor(60);
    way.Heal();
    ASSERT_TRUE(RunUntil([&] { return !bob.Server->IsRoomOnline(); }));
    bob.Server->StopServer();
    bob.Server->StartServer();
    ASSERT_TRUE(Enter(bob, "home").IsFilled());
    EXPECT_TRUE(RunUntil([&] { return bob.IsGameOver(); }));
    FrameLoop::Instance().RunFor(1);
    EXPECT_TRUE(Ann.IsGameOver() && bob.IsGameOver());
}

// What Ann has done offline is repeated once Bob's device answers. Until then she may do something else.
TEST_F(TwoDevices, WhoeverMovesAnewTakesBackWhatNeverArrived) {
    BadNetwork way(Service->Address());
    Device bob{way.Address()};
    Meet(bob, Ann);
    const auto findMoves = [this] {
        std::vector<std::pair<Dice, Dice>> moves;
        if (const auto* hand = Ann.IsMyTurn() ? Ann.Now.FindHand(Ann.Id()) : nullptr)
            for (const auto& dice : hand->Dices)
                for (const auto& place : dice.Connections) moves.emplace_back(dice, place.Target);
        return moves;
    };
    bob.Begin(GameId::Draw, 300);
    while (findMoves().size() < 2) {
        Ann.PlayOn();
        bob.PlayOn();
        ASSERT_TRUE(RunUntilSame(Ann, bob));
    }
    const std::string before = ToText(Ann.Now);
    const auto moves = findMoves();
    Ann.Server->SwitchRoomOffline();
    ASSERT_EQ(Ann.Game->CompleteMove(Ann.Id(), moves[0].first, moves[0].second), ErrorVariant::None);
    Ann.Server->StopServer();
    way.Cut();
    Ann.Server->StartServer();
    ASSERT_TRUE(Enter(Ann, "home").IsFilled());
    ASSERT_TRUE(RunUntil([&] { return ToText(Ann.Now) == before; }));
    ASSERT_EQ(Ann.Game->CompleteMove(Ann.Id(), moves[1].first, moves[1].second), ErrorVariant::None);
    EXPECT_NE(ToText(Ann.Now), before);
    way.Heal();
    EXPECT_TRUE(RunUntil([&] { return ToText(bob.Now) == ToText(Ann.Now) && ToText(bob.Now) != before; }));
}

TEST_F(TwoDevices, ARoundThatNobodyHasHeardOfIsDealtAnew) {
    Meet();
    Ann.Begin(GameId::Block, 500);
    while (RunUntilSame() && !Ann.IsBetweenRounds()) PlayOn();
    Ann.Server->SwitchRoomOffline();
    ASSERT_EQ(Ann.Game->StartRound(), ErrorVariant::None);
    ASSERT_TRUE(RunUntil([this] { return Bob.Server->IsMaster(); }));
    ASSERT_EQ(Bob.Game->StartRound(), ErrorVariant::None);
    Ann.Server->StopServer();
    Ann.Server->StartServer();
    ASSERT_TRUE(Enter(Ann, "home").IsFilled());
    EXPECT_TRUE(RunUntilSame());
}

// Nobody else has dealt it meanwhile.
TEST_F(TwoDevices, ARoundKeepsTheTilesThatItsHostHasSeen) {
    BadNetwork way(Service->Address());
    Device bob{way.Address()};
    Meet(Ann, bob);
    Ann.Begin(GameId::Block, 500);
    while (RunUntilSame(Ann, bob) && !Ann.IsBetweenRounds()) (Ann.IsMyTurn() ? Ann : bob).PlayOn();
    Ann.Server->SwitchRoomOffline();
    ASSERT_EQ(Ann.Game->StartRound(), ErrorVariant::None);
    const std::string seen = ToText(Ann.Now);
    AnnComesBackAsBobIsCutOff(way);
    ASSERT_EQ(Ann.Game->StartRound(), ErrorVariant::None);
    EXPECT_EQ(ToText(Ann.Now), seen);
}

// Ann has ended a round in an outage, and does it again when she is back. The table deals while the last tile is laid.
TEST_F(TwoDevices, ARoundThatEndsAgainIsFollowedByTheSameOne) {
    BadNetwork way(Service->Address());
    Device bob{way.Address()};
    Meet(Ann, bob);
    Ann.Begin(GameId::Block, 500);
    const auto isLastTile = [this] {
        return Ann.IsMyTurn() && Ann.Now.FindHand(Ann.Id())->Dices.size() == 1 &&
               Ann.Now.IsPlayerHasValidDice(Ann.Id());
    };
    while (RunUntilSame(Ann, bob) && !isLastTile()) {
        Ann.PlayOn();
        bob.PlayOn();
    }
    Ann.Game->GetGameEventsObservable().Subscribe(Bind([this](const GameEvent& event) {
        if (event.Id == GameEventId::RoundOver) std::ignore = Ann.Game->StartRound();
    }));
    Ann.Server->SwitchRoomOffline();
    Ann.PlayOn();
    const std::string seen = ToText(Ann.Now);
    AnnComesBackAsBobIsCutOff(way);
    ASSERT_TRUE(RunUntil(isLastTile));
    Ann.PlayOn();
    EXPECT_EQ(ToText(Ann.Now), seen);
}

// Ann has moved in an outage. When she is back, Carol has her seat, and Bob has left his.
TEST_F(TwoDevices, AnUnheardMoveDoesNotBindToALostGame) {
    Meet();
    Ann.Begin(GameId::Draw, 300);
    do PlayOn();
    while (RunUntilSame() && !Ann.IsMyTurn());
    Ann.Server->SwitchRoomOffline();
    ASSERT_EQ(Ann.Game->CompleteMove(Ann.Id()), ErrorVariant::None);
    ASSERT_TRUE(RunUntil([this] { return !Bob.Server->IsRoomFilled(); }));
    Device carol{Service->Address()};
    ASSERT_TRUE(Enter(carol, "home").IsFilled());
    Bob.Server->StopServer();
    Ann.Server->StopServer();
    Ann.Server->StartServer();
    ASSERT_TRUE(RunUntil([&] { return carol.Server->IsMaster() && !carol.Server->IsRoomFilled(); }));
    ASSERT_TRUE(Enter(Ann, "home").IsFilled());
    ASSERT_TRUE(RunUntil([&] { return carol.Server->IsRoomFilled(); }));
    ASSERT_EQ(carol.Game->CreateGame(GameId::Block, 0, 100), ErrorVariant::None);
    ASSERT_EQ(carol.Game->StartGame(), ErrorVariant::None);
    EXPECT_TRUE(RunUntilSame(Ann, carol));
}

struct CommandRecorder final : IPhotonService {
    std::vector<std::string> Commands;

    void OnRegister(PhotonGameServer&) override {}
    void OnServerStart() override {}
    void OnServerShutdown() override {}
    void OnReceiveData(const PhotonMessage& message) override {
        if (message.Code == DominoesGameService::GameServiceDataCode) Commands.push_back(message.Data);
    }
    void OnRoomChanged(const PhotonRoom&) override {}
    void OnLocalPlayerChanged(const PhotonPlayer&) override {}
};

// After the crash Ann runs a game that swaps the hands of the second round.
TEST_F(TwoDevices, NobodyRewritesAGameThatBothHaveLost) {
    Bob.Server->RegisterService<CommandRecorder>();
    Meet();
    Ann.Begin(GameId::Block, 300);
    while (Bob.Now.Round < 2) PlayOn();
    ASSERT_TRUE(RunUntilSame());
    auto commands = Bob.Server->GetService<CommandRecorder>()->Commands;
    const auto isDeal = [](const std::string& command) {
        return FromJson<GameCommand>(ParseJson(command)).command == GameCommandId::StartRound;
    };
    while (!isDeal(commands.back())) commands.pop_back();
    auto deal = FromJson<StartRoundCommand>(ParseJson(commands.back()));
    std::swap(deal.data.playersDices[0].dices, deal.data.playersDices[1].dices);
    commands.back() = ToJson(deal);

    Ann.Server->StopServer();
    ASSERT_TRUE(RunUntil([&] { return !Bob.Server->IsRoomFilled(); }));
    const ServerSettings settings{.Address = Service->Address()};
    Service.reset();
    Service = StartTestServer(settings);
    FrameLoop::Instance().RunFor(1);
    ASSERT_TRUE(RunUntil([&] { return !Bob.Server->IsRoomOnline(); }));
    Bob.Server->StopServer();
    Ann.Server->StartServer();
    Bob.Server->StartServer();
    ASSERT_FALSE(Enter(Ann, "home").IsUnreachable);
    const auto entering = Bob.Server->CreateRoom({.RoomId = "home", .Online = true, .MaxPlayers = 2});
    ASSERT_TRUE(RunUntil([&] { return Ann.Server->IsRoomFilled(); }));
    for (const auto& command : commands) Ann.Server->PostData(DominoesGameService::GameServiceDataCode, command, true);
    ASSERT_TRUE(Await(entering).IsFilled());
    EXPECT_TRUE(RunUntil([&] { return Bob.IsBetweenRounds(); }));
    FrameLoop::Instance().RunFor(1);
    EXPECT_EQ(Ann.Now.Round, 2);
    EXPECT_EQ(Bob.Now.Round, 1);
}

}  // namespace
}  // namespace Tavrinomek::Common
