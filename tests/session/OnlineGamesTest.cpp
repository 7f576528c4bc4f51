#include "base/Random.h"
#include "core/Collections.h"
#include "domain/menu/GameAdvicesModel.h"
#include "game/DominoesVariants.h"
#include "session/MatchmakingPresenter.h"
#include "tests/server/BadNetwork.h"
#include "tests/session/Table.h"

namespace Tavrinomek::Common {
namespace {

class OnlineGames : public testing::Test {
protected:
    OnlineGames() {
        Random::Instance().Seed(3);
        SettingsRepository::Instance().FastGameMode.Set({OptionState::Enabled});
    }

    static std::shared_ptr<MatchmakingModel> Search(const TablePlayer& player, GameId game = GameId::Draw) {
        const auto search = player.MakeMatchmaking();
        search->SetGameMode(GameMode::Online);
        search->Connect();
        search->Login();
        search->FindGame(game);
        return search;
    }

    // Both look for an opponent and find each other.
    void Meet(GameId game) {
        std::vector<std::shared_ptr<MatchmakingModel>> searches;
        for (auto* player : {&_ann, &_bob}) {
            player->LeaveScreen();
            searches.push_back(Search(*player, game));
        }
        for (const auto& search : searches)
            ASSERT_TRUE(RunUntil([&] { return search->GameCreationTask().IsCompleted(); }));
        for (const auto& search : searches) search->Dispose();
    }

    bool AreInStep() const { return ToText(_ann.Now()) == ToText(_bob.Now()); }

    static void Act(TablePlayer& player) {
        player.View->Frame(*player.Presenter);
        if (player.IsAtTable() && player.View->IsReadyToMove()) player.View->Move(*player.Presenter);
    }

    // No time passes while a message is on its way.
    template <class Condition>
    bool Play(std::vector<TablePlayer*> players, Condition isReached) {
        for (int frame = 0; frame < 100'000 && !isReached(); ++frame) {
            if (players.size() == 2 && !RunUntil([&] { return AreInStep(); })) return false;
            FrameLoop::Instance().RunFrame(0.05);
            for (auto* player : players) Act(*player);
        }
        return isReached();
    }

    void LetTimePass(double seconds) {
        for (int frame = 0; frame < seconds * 20; ++frame) {
            FrameLoop::Instance().RunFrame(0.05);
            for (auto* player : {&_ann, &_bob})
                if (player->Presenter) Act(*player);
        }
    }

    // Until the tile that Ann has left wins her the game.
    void PlayToAnnsWinningTile() {
        const auto isAtWinningTile = [&] {
            const auto game = _ann.Now();
            const auto& tiles = _ann.View->Hand.PlayerDices;
            const bool isLast = tiles.size() == 1 && tiles[0].IsInteractable && tiles[0].CanBePlacedOnBoard;
            const auto bobs = std::ranges::find(game.PlayersHands, _bob.Game->GetClientId(), &PlayerHand::OwnerId);
            return isLast && _ann.View->Score + bobs->SideSum() >= game.MaxScore;
        };
        do {
            Meet(GameId::Draw);
            for (auto* player : {&_ann, &_bob}) {
                player->SitDown(GameId::Draw, GameMode::Online);
                player->Cloud->Results.clear();
                player->Cloud->Deliveries.clear();
            }
            const auto isOver = [&] { return !_ann.IsAtTable() && !_bob.IsAtTable(); };
            ASSERT_TRUE(Play({&_ann, &_bob}, [&] { return isOver() || isAtWinningTile(); }));
        } while (!_ann.IsAtTable());
    }

    LogCapture _log;
    std::shared_ptr<Server> _service = StartTestServer();
    BadNetwork _annsNetwork{_service->Address()};
    TablePlayer _ann{"Ann", _annsNetwork.Address()};
    TablePlayer _bob{"Bob", _service->Address()};
};

TEST_F(OnlineGames, TwoStrangersFindEachOtherAndPlay) {
    for (const GameId game : MapTo(DominoesVariants(), &DominoesVariant::Game)) {
        SCOPED_TRACE(int(game));
        Meet(game);
        _ann.SitDown(game, GameMode::Online);
        _bob.SitDown(game, GameMode::Online);
        ASSERT_TRUE(Play({&_ann, &_bob}, [&] { return !_ann.IsAtTable() && !_bob.IsAtTable(); }));
        EXPECT_EQ(_ann.View->Opponent.Name, "Bob");
        EXPECT_EQ(_ann.View->Score, _bob.View->OpponentsScore);
        EXPECT_EQ(_ann.View->OpponentsScore, _bob.View->Score);
        EXPECT_NE(_ann.View->Result->IsMainPlayerWins(), _bob.View->Result->IsMainPlayerWins());
        _ann.Presenter->OnBtnHomeClick();
        EXPECT_TRUE(_ann.View->QuitQuestion->Get().IsFreeToLeave);
        EXPECT_EQ(_ann.View->QuitQuestion->Get().WhyFree, "The game is over. You can leave without regrets.");
        _ann.Presenter->OnQuitGameDialogResult(true);
    }
    EXPECT_EQ(_ann.Cloud->Results.size(), DominoesVariants().size()) << "leaving after the end is no defeat";
    EXPECT_EQ(_bob.Cloud->Results.size(), DominoesVariants().size());
}

TEST_F(OnlineGames, WhoeverIsLeftAloneFinishesTheGameAgainstABot) {
    struct {
        const char* What;
        std::function<void()> Happens;
        const char* Notice;
        size_t BookedResults;  // so far: a game counts for whoever has stayed
    } const cases[] = {
        {"the opponent leaves", [&] { _bob.Presenter->OnQuitGameDialogResult(true); },
         "Bob has gone. The computer plays on.", 1},
        {"the opponent's game hangs", [&] { _bob.Presenter->DetachView(); }, "Bob has gone. The computer plays on.", 2},
        {"the server is gone", [&] { _service.reset(); }, "The connection broke off. The computer plays on.", 2},
    };
    int movesBefore = 3;
    for (const auto& [what, happens, notice, bookedResults] : cases) {
        SCOPED_TRACE(what);
        Meet(GameId::Draw);
        _ann.SitDown(GameId::Draw, GameMode::Online);
        _bob.SitDown(GameId::Draw, GameMode::Online);
        ASSERT_TRUE(Play({&_ann, &_bob}, [&] { return int(_ann.Now().BoardDices.size()) >= movesBefore; }));
        happens();
        ASSERT_TRUE(Play({&_ann}, [&] { return !_ann.IsAtTable(); }));
        EXPECT_EQ(_ann.View->LeftFor, "result");
        EXPECT_THAT(_ann.View->News, testing::Contains(notice));
        EXPECT_EQ(_ann.View->Result->OpponentPlayer.Name, "Bob") << "the bot plays on in their name";
        EXPECT_TRUE(_ann.View->Result->OpponentPlayer.IsBot);
        EXPECT_EQ(_ann.Cloud->Results.size(), bookedResults);
        movesBefore += 4;
    }
    EXPECT_EQ(_bob.Cloud->Results.size(), 1u) << "the game that they left";
}

// The computer ends the turns of whoever does nothing or looks at something else, and nobody is given up for it.
TEST_F(OnlineGames, StayOneGameWhateverThePlayersDo) {
    struct {
        const char* What;
        bool IsAnnIdle, IsBobIdle;
        double AnnReads;
    } const cases[] = {{"Ann does nothing", true, false, 0},
                       {"nobody does anything", true, true, 0},
                       {"Ann leaves every dialog open", false, false, 90}};
    for (const auto& [what, isAnnIdle, isBobIdle, annReads] : cases) {
        SCOPED_TRACE(what);
        Meet(GameId::Block);
        for (auto* player : {&_ann, &_bob}) player->SitDown(GameId::Block, GameMode::Online);
        _ann.View->IsIdle = isAnnIdle;
        _bob.View->IsIdle = isBobIdle;
        _ann.View->ReadingTime = annReads;
        ASSERT_TRUE(Play({&_ann, &_bob}, [&] { return !_ann.IsAtTable() && !_bob.IsAtTable(); }));
        EXPECT_EQ(_ann.View->Score, _bob.View->OpponentsScore);
        EXPECT_EQ(_ann.View->OpponentsScore, _bob.View->Score);
        for (const auto* player : {&_ann, &_bob}) EXPECT_FALSE(player->View->Result->OpponentPlayer.IsBot);
    }
}

TEST_F(OnlineGames, WhoeverWasAwayForARoundReadsHowItEnded) {
    SettingsRepository::Instance().FastGameMode.Set({OptionState::Disabled});
    Meet(GameId::Block);
    for (auto* player : {&_ann, &_bob}) player->SitDown(GameId::Block, GameMode::Online);
    ASSERT_TRUE(Play({&_ann, &_bob}, [&] { return _ann.Now().BoardDices.size() >= 2; }));
    Clock::Instance().SetScale(0);
    ASSERT_TRUE(Play({&_ann, &_bob}, [&] { return _ann.Now().Round == 2 && _ann.Now().BoardDices.size() >= 2; }));
    Clock::Instance().SetScale(1);
    FrameLoop::Instance().RunFor(1);
    for (const auto* player : {&_ann, &_bob}) {
        EXPECT_THAT(player->View->News, testing::Contains(testing::StartsWith("missed: Round 1 - You ")));
        EXPECT_EQ(player->View->Board.size(), player->Now().BoardDices.size());
    }
}

TEST_F(OnlineGames, AnOutageIsOnlyAPause) {
    Meet(GameId::Draw);
    _ann.SitDown(GameId::Draw, GameMode::Online);
    _bob.SitDown(GameId::Draw, GameMode::Online);
    ASSERT_TRUE(Play({&_ann, &_bob}, [&] { return _ann.Now().BoardDices.size() >= 3; }));
    _annsNetwork.Cut();
    LetTimePass(30);
    _annsNetwork.Heal();
    ASSERT_TRUE(Play({&_ann, &_bob}, [&] { return !_ann.IsAtTable() && !_bob.IsAtTable(); }));
    EXPECT_THAT(_ann.View->News, testing::Contains("You’re offline. The game waits."));
    EXPECT_THAT(_bob.View->News, testing::IsSupersetOf({"Ann is offline. The game waits.", "Ann is back!"}));
    EXPECT_EQ(_ann.View->Score, _bob.View->OpponentsScore);
    EXPECT_EQ(_ann.View->OpponentsScore, _bob.View->Score);
    EXPECT_FALSE(_ann.View->Result->OpponentPlayer.IsBot || _bob.View->Result->OpponentPlayer.IsBot);
}

TEST_F(OnlineGames, TheWinningTileArrivesThoughItsPlayerLeftDuringAnOutage) {
    PlayToAnnsWinningTile();
    _annsNetwork.Cut();
    _annsNetwork.ChangeAddress();
    LetTimePass(13);
    ASSERT_EQ(_ann.View->LeftFor, "result");
    EXPECT_EQ(_ann.Session.LastResult.Get(), ResultStanding::Waits);
    const std::string end = ToText(_ann.Now());
    EXPECT_NE(ToText(_bob.Now()), end);
    _ann.LeaveScreen();
    LetTimePass(2);
    _annsNetwork.Heal();
    const auto search = Search(_ann);
    LetTimePass(5);
    EXPECT_EQ(ToText(_bob.Now()), end);
    EXPECT_EQ(_ann.Session.LastResult.Get(), ResultStanding::Counts);
    EXPECT_TRUE(_ann.Cloud->Deliveries.at(0).Result());
    EXPECT_TRUE(_ann.Game->IsRoomOnline()) << "the next search";
    ASSERT_TRUE(Play({&_bob}, [&] { return !_bob.IsAtTable(); }));
    EXPECT_EQ(_ann.View->Score, _bob.View->OpponentsScore);
    EXPECT_EQ(_ann.View->OpponentsScore, _bob.View->Score);
    EXPECT_FALSE(_bob.View->Result->OpponentPlayer.IsBot) << "the computer laid the tile, not Ann";
    for (const auto* player : {&_ann, &_bob}) EXPECT_EQ(player->Cloud->Results.size(), 1u);
}

TEST_F(OnlineGames, AWinningTileThatNeverArrivedWinsNothing) {
    PlayToAnnsWinningTile();
    _service.reset();
    ASSERT_TRUE(Play({&_ann}, [&] { return !_ann.IsAtTable(); }));
    EXPECT_EQ(_ann.Session.LastResult.Get(), ResultStanding::Waits);
    FrameLoop::Instance().RunFor(35);
    EXPECT_EQ(_ann.Session.LastResult.Get(), ResultStanding::IsVoid);
    EXPECT_FALSE(_ann.Cloud->Deliveries.at(0).Result());
}

TEST_F(OnlineGames, LeavingCostsTheGameFromTheDealOnUnlessTheOtherIsGone) {
    Meet(GameId::Draw);
    for (auto* player : {&_ann, &_bob}) player->SitDown(GameId::Draw, GameMode::Online);
    for (auto* player : {&_ann, &_bob}) {
        ASSERT_TRUE(RunUntil([&] { return player->Model.Remote->IsConnected().Get(); }));
        EXPECT_TRUE(player->Cloud->LossByLeaving) << "should the window be closed now";
        player->Presenter->OnBtnHomeClick();
        EXPECT_FALSE(player->View->QuitQuestion->Get().IsFreeToLeave);
    }
    _bob.Presenter->OnQuitGameDialogResult(true);
    EXPECT_EQ(_bob.Cloud->Results.size(), 1u);
    ASSERT_TRUE(RunUntil([&] { return _ann.View->QuitQuestion->Get().IsFreeToLeave; }));
    EXPECT_EQ(_ann.View->QuitQuestion->Get().WhyFree, "Bob has gone. You can leave without regrets.");
    EXPECT_FALSE(_ann.Cloud->LossByLeaving);
    _ann.Presenter->OnQuitGameDialogResult(true);
    EXPECT_TRUE(_ann.Cloud->Results.empty());
}

// The other one runs a game that they have changed.
TEST_F(OnlineGames, NobodyIsDrawnIntoASecondGame) {
    Meet(GameId::Draw);
    for (auto* player : {&_ann, &_bob}) player->SitDown(GameId::Draw, GameMode::Online);
    ASSERT_TRUE(Play({&_ann, &_bob}, [&] { return _ann.Now().GameRunningState == TriggerState::Idle; }));
    TablePlayer& eve = _ann.Server->IsMaster() ? _ann : _bob;
    TablePlayer& other = _ann.Server->IsMaster() ? _bob : _ann;
    eve.Game->ReCreateGame();
    ASSERT_EQ(eve.Game->StartGame(), ErrorVariant::None);
    eve.Server->SetPlayerName("Eve");
    const auto hasHeard = [&] {
        return std::ranges::count(other.Server->GetCurrentPlayers(), "Eve", &PhotonPlayer::Nickname);
    };
    ASSERT_TRUE(RunUntil(hasHeard));
    other.Presenter->OnQuitGameDialogResult(true);
    EXPECT_EQ(other.Cloud->Results.size(), 1u) << "leaving is no defeat";
}

TEST_F(OnlineGames, TheTimeOfTheFirstTurnBeginsWithTheGame) {
    FrameLoop::Instance().RunFor(60);  // in the menu
    Meet(GameId::Draw);
    for (auto* player : {&_ann, &_bob}) player->SitDown(GameId::Draw, GameMode::Online);
    for (auto* player : {&_ann, &_bob})
        ASSERT_TRUE(RunUntil([&] { return player->Model.Remote->IsConnected().Get(); }));
    const bool isAnnsTurn = _ann.Now().ActivePlayerId == _ann.Game->GetClientId();
    auto& first = isAnnsTurn ? _ann : _bob;
    (isAnnsTurn ? _bob : _ann).Presenter->OnQuitGameDialogResult(true);
    ASSERT_TRUE(RunUntil([&] { return first.Model.Remote->IsSeparated(); }));
    EXPECT_EQ(first.Model.Remote->Presence().Get(), OpponentPresence::Replaced) << "nobody has waited in vain";
    ASSERT_TRUE(Play({&first}, [&] { return !first.IsAtTable(); }));
    EXPECT_EQ(first.Cloud->Results.size(), 1u) << "the game counts";
}

TEST_F(OnlineGames, WaitingForTheOtherCostsNoTime) {
    Meet(GameId::Draw);
    for (auto* player : {&_ann, &_bob}) player->SitDown(GameId::Draw, GameMode::Online);
    const std::string bobsId = _bob.Game->GetClientId();
    ASSERT_TRUE(Play({&_ann, &_bob}, [&] { return _bob.Now().ActivePlayerId == bobsId; }));
    _bob.View->IsIdle = true;
    LetTimePass(12);
    _annsNetwork.Cut();
    LetTimePass(30);
    _annsNetwork.Heal();
    _ann.Presenter->OnQuitGameDialogResult(true);
    ASSERT_TRUE(RunUntil([&] { return _bob.Model.Remote->IsSeparated(); }));
    EXPECT_EQ(_bob.Model.Remote->Presence().Get(), OpponentPresence::Replaced) << "Ann hasn't given him up";
}

// Phones stop a game that isn't seen.
TEST_F(OnlineGames, AStopOfTheProcessCostsNoTime) {
    Meet(GameId::Draw);
    for (auto* player : {&_ann, &_bob}) player->SitDown(GameId::Draw, GameMode::Online);
    for (const size_t tiles : {2, 3, 4}) {
        ASSERT_TRUE(Play({&_ann, &_bob}, [&] { return _ann.Now().BoardDices.size() == tiles; }));
        FrameLoop::Instance().RunFrame(80);
        FrameLoop::Instance().RunFor(0.5);
        EXPECT_EQ(_ann.Now().BoardDices.size(), tiles);
        for (const auto* player : {&_ann, &_bob}) EXPECT_TRUE(player->Game->IsRoomOnline());
    }
}

TEST_F(OnlineGames, ReadingHowARoundEndedCostsNoTime) {
    SettingsRepository::Instance().FastGameMode.Set({OptionState::Disabled});
    Meet(GameId::Block);
    for (auto* player : {&_ann, &_bob}) player->SitDown(GameId::Block, GameMode::Online);
    ASSERT_TRUE(Play({&_ann, &_bob}, [&] { return _ann.Now().Round == 2 && _bob.Now().Round == 2; }));
    for (auto* player : {&_ann, &_bob}) player->View->IsIdle = true;
    const bool isAnnsTurn = _ann.Now().ActivePlayerId == _ann.Game->GetClientId();
    auto& first = isAnnsTurn ? _ann : _bob;
    FrameLoop::Instance().RunFor(48);
    (isAnnsTurn ? _bob : _ann).Presenter->OnQuitGameDialogResult(true);
    ASSERT_TRUE(RunUntil([&] { return first.Model.Remote->IsSeparated(); }));
    EXPECT_EQ(first.Model.Remote->Presence().Get(), OpponentPresence::Replaced) << "there was time left";
}

TEST_F(OnlineGames, WhoeverIsAwayHoldsUpTheOtherForLessThanTwoMinutes) {
    Meet(GameId::Draw);
    for (auto* player : {&_ann, &_bob}) player->SitDown(GameId::Draw, GameMode::Online);
    const std::string annsId = _ann.Game->GetClientId();
    ASSERT_TRUE(Play({&_ann, &_bob}, [&] { return _bob.Now().ActivePlayerId == annsId; }));
    _ann.View->IsIdle = true;
    for (int outage = 0; outage < 2; ++outage) {
        _annsNetwork.Cut();
        LetTimePass(30);
        EXPECT_EQ(_bob.View->News.back(), "Ann is offline. The game waits.");
        EXPECT_FALSE(_bob.Model.Remote->IsFreeToLeave().Get());
        _annsNetwork.Heal();
        LetTimePass(1);
        EXPECT_EQ(_bob.View->News.back(), "Ann is back!");
    }
    _annsNetwork.Cut();
    LetTimePass(20);
    EXPECT_EQ(_bob.View->News.back(), "Ann is offline. The time runs on.");
    EXPECT_TRUE(_bob.Model.Remote->IsFreeToLeave().Get());
    EXPECT_TRUE(_bob.Game->IsRoomOnline());
    LetTimePass(20);
    EXPECT_FALSE(_bob.Game->IsRoomOnline()) << "the computer plays on";
}

TEST_F(OnlineGames, WhoeverHasNeverChattedIsInvitedToItOnce) {
    Meet(GameId::Draw);
    for (auto* player : {&_ann, &_bob}) player->SitDown(GameId::Draw, GameMode::Online);
    const auto invitationsAfter = [&](const std::string& message) {
        _bob.Model.Chat->SendMessage(ChatMessageType::Custom, message);
        const auto& news = _ann.View->News;
        EXPECT_TRUE(RunUntil([&] { return std::ranges::count(news, "Bob: " + message) > 0; }));
        return std::ranges::count(news, "chat, too!");
    };
    _ann.Presenter->Chat().OnBtnOpenChatClick();
    EXPECT_EQ(invitationsAfter("Hello!"), 0) << "they are about to write";
    _ann.Presenter->Chat().OnBtnCloseChatClick();
    EXPECT_EQ(invitationsAfter("Are you there?"), 1);
    EXPECT_EQ(invitationsAfter("Good luck!"), 1);
}

// A changed game could do that to keep its lead.
TEST_F(OnlineGames, AMasterWhoDealsNoNextRoundIsReplaced) {
    SettingsRepository::Instance().FastGameMode.Set({OptionState::Disabled});
    Meet(GameId::Block);
    auto& guest = _ann.Server->IsMaster() ? _bob : _ann;
    auto& master = _ann.Server->IsMaster() ? _ann : _bob;
    guest.SitDown(GameId::Block, GameMode::Online);
    const std::string mastersId = master.Game->GetClientId();
    const auto isOver = [&] { return guest.Now().RoundRunningState == TriggerState::Idle; };
    const auto isMastersTurn = [&] { return guest.Now().ActivePlayerId == mastersId; };
    ASSERT_TRUE(RunUntil([&] { return guest.Model.Remote->IsConnected().Get(); }));
    while (!isOver()) {
        ASSERT_TRUE(Play({&guest}, [&] { return isMastersTurn() || isOver(); }));
        const std::string before = ToText(guest.Now());
        RunUntil([&] { return master.Game->CompleteMove(mastersId) == ErrorVariant::None || isOver(); });
        RunUntil([&] { return ToText(guest.Now()) != before; });
    }
    EXPECT_TRUE(Play({&guest}, [&] { return guest.Now().Round == 2; }));
    EXPECT_TRUE(Play({&guest}, [&] { return guest.Now().Round == 3; }));
}

TEST_F(OnlineGames, AHundredPairsFindEachOtherAtTheSameTime) {
    std::vector<std::unique_ptr<TablePlayer>> players;
    std::vector<std::shared_ptr<MatchmakingModel>> searches;
    for (int i = 0; i < 200; ++i) {
        players.push_back(std::make_unique<TablePlayer>("player " + std::to_string(i), _service->Address()));
        const auto& search = searches.emplace_back(players.back()->MakeMatchmaking());
        search->SetGameMode(GameMode::Online);
        search->Connect();
        search->Login();
    }
    for (const auto& search : searches) search->FindGame(GameId::Draw);
    for (const auto& search : searches) ASSERT_TRUE(RunUntil([&] { return search->GameCreationTask().IsCompleted(); }));
    std::map<std::string, std::string> opponents;
    for (const auto& search : searches) {
        EXPECT_FALSE(search->OpponentPlayer().Get().IsBot);
        opponents[search->MainPlayer().Get().Id] = search->OpponentPlayer().Get().Id;
    }
    EXPECT_EQ(opponents.size(), searches.size());
    for (const auto& [player, opponent] : opponents) EXPECT_EQ(opponents[opponent], player);
}

// The server may never have heard of a link that was cut as it opened.
TEST_F(OnlineGames, ASearchOutlivesAnOutageAtItsBeginning) {
    const auto bobs = Search(_bob);
    ASSERT_TRUE(RunUntil([&] { return _bob.Game->IsRoomOnline(); }));
    _annsNetwork.CutAfter(2);
    const auto anns = Search(_ann);
    ASSERT_TRUE(RunUntil([&] { return _annsNetwork.IsCut(); }));
    _annsNetwork.ChangeAddress();
    FrameLoop::Instance().RunFor(7);
    _annsNetwork.Heal();
    for (const auto& search : {anns, bobs}) {
        ASSERT_TRUE(RunUntil([&] { return search->GameCreationTask().IsCompleted(); }));
        EXPECT_FALSE(search->OpponentPlayer().Get().IsBot);
    }
}

// Nobody was sent to her room meanwhile, so that whoever came waits elsewhere.
TEST_F(OnlineGames, WhoeverIsBackAfterAnOutageFindsThoseWhoWait) {
    const auto anns = Search(_ann);
    const auto handler =
        std::make_shared<GameHandlerModel>(_ann.Game, _ann.Cloud, _ann.Cloud, _ann.Cloud, _ann.Cloud, _ann.Session);
    const auto screen = std::make_shared<MatchmakingPresenter>(MatchmakingPresenter::Models{
        anns, handler, std::make_shared<GameAdvicesModel>(), std::make_shared<FirebaseRepository>()});
    screen->AttachView(nullptr);
    ASSERT_TRUE(RunUntil([&] { return _ann.Game->IsRoomOnline(); }));
    _annsNetwork.Cut();
    LetTimePass(24);
    const auto bobs = Search(_bob);
    ASSERT_TRUE(RunUntil([&] { return _bob.Game->IsRoomOnline(); }));
    LetTimePass(1);
    EXPECT_EQ(bobs->ActiveRoom().Get().CurrentPlayers, 1);
    _annsNetwork.Heal();
    for (const auto& search : {anns, bobs}) {
        ASSERT_TRUE(RunUntil([&] { return search->GameCreationTask().IsCompleted(); }));
        EXPECT_FALSE(search->OpponentPlayer().Get().IsBot);
    }
}

TEST_F(OnlineGames, ASearchOutlivesACrashOfTheServer) {
    const auto anns = Search(_ann);
    ASSERT_TRUE(RunUntil([&] { return _ann.Game->IsRoomOnline(); }));
    const ServerAddress address = _service->Address();
    _service.reset();
    _service = StartTestServer({.Address = address});
    const auto bobs = Search(_bob);
    for (const auto& search : {anns, bobs}) {
        ASSERT_TRUE(RunUntil([&] { return search->GameCreationTask().IsCompleted(); }));
        EXPECT_FALSE(search->OpponentPlayer().Get().IsBot);
    }
}

TEST_F(OnlineGames, WhoeverVanishesAsTheyAreFoundHasAMomentToComeBack) {
    for (const bool comesBack : {true, false}) {
        SCOPED_TRACE(comesBack);
        const auto anns = Search(_ann);
        ASSERT_TRUE(RunUntil([&] { return _ann.Game->IsRoomOnline(); }));
        _annsNetwork.Cut();
        const auto bobs = Search(_bob);
        const auto isAnnAway = [&] {
            return std::ranges::any_of(bobs->ActiveRoom().Get().Players, &DominoesPlayer::IsAway);
        };
        ASSERT_TRUE(PassTimeUntil(isAnnAway));
        const std::string room = bobs->ActiveRoom().Get().Id;
        FrameLoop::Instance().RunFor(5);
        EXPECT_TRUE(isAnnAway());
        if (comesBack) {
            _annsNetwork.Heal();
            for (const auto& search : {anns, bobs}) {
                ASSERT_TRUE(RunUntil([&] { return search->GameCreationTask().IsCompleted(); }));
                EXPECT_EQ(search->ActiveRoom().Get().Id, room);
            }
        } else {
            EXPECT_TRUE(PassTimeUntil([&] { return _bob.Game->IsRoomOnline() && !_bob.Game->IsRoomFilled(); }));
        }
        for (const auto& search : {anns, bobs}) search->Disconnect();
    }
}

TEST_F(OnlineGames, WithoutAnOpponentABotComes) {
    const auto search = _ann.MakeMatchmaking();
    search->SetGameMode(GameMode::Online);
    search->Connect();
    search->Login();
    search->FindGame(GameId::Draw);
    ASSERT_TRUE(RunUntil([&] { return !search->ActiveRoom().Get().IsUnreachable; }));
    EXPECT_TRUE(search->ActiveRoom().Get().IsOnline);
    EXPECT_EQ(search->GetWaitForPlayersTime().TotalSeconds(), 15);
    search->StartBotMatch();
    ASSERT_TRUE(RunUntil([&] { return search->GameCreationTask().IsCompleted(); }));
    EXPECT_TRUE(search->OpponentPlayer().Get().IsBot);
    search->StartBotMatch();
    search->PauseGameSearch();
    EXPECT_FALSE(_ann.Game->IsRoomUnreachable()) << "the game has begun";
}

TEST_F(OnlineGames, AChosenServerThatIsMissingIsNamedAndTheComputerPlays) {
    for (const auto& [port, missing] :
         {std::pair(1, std::optional<std::string>("127.0.0.1:1")), {int(_service->Address().Port), std::nullopt}}) {
        const TablePlayer player("Cid", {"127.0.0.1", uint16_t(port)});
        const auto search = player.MakeMatchmaking();
        search->SetGameMode(GameMode::Online);
        search->Connect();
        search->Login();
        search->FindGame(GameId::Draw);
        ASSERT_TRUE(RunUntil([&] { return !search->ActiveRoom().Get().IsUnreachable; }));
        EXPECT_EQ(search->MissingServer().Get(), missing);
        EXPECT_EQ(search->ActiveRoom().Get().IsOnline, !missing);
    }
}

TEST_F(OnlineGames, ASearchGoesAfterWhomThePlayerWantsToMeet) {
    const auto search = _ann.MakeMatchmaking();
    search->SetGameMode(GameMode::Online);
    for (const auto& [opponents, seconds] :
         {std::pair(OnlineGameMode::Online, 120), std::pair(OnlineGameMode::OnlineOffline, 15),
          std::pair(OnlineGameMode::Offline, 5)}) {
        SettingsRepository::Instance().OnlineGameMode.Set({opponents});
        EXPECT_EQ(search->GetWaitForPlayersTime().TotalSeconds(), seconds);
    }
    search->Connect();
    search->Login();
    search->FindGame(GameId::Draw);
    ASSERT_TRUE(RunUntil([&] { return !search->ActiveRoom().Get().IsUnreachable; }));
    EXPECT_FALSE(search->ActiveRoom().Get().IsOnline) << "the computer needs no network";
}

TEST_F(OnlineGames, AMasterWhoStartsNoGameIsLeftAlone) {
    const int goal = ConfigRepository().GetGameWinScore(DominoesGameId::Draw) / 10;
    _bob.Game->Connect();
    Await(_bob.Game->CreateRoom(true, DominoesRoomProperties::Matchmaking(GameId::Draw, "1.0", goal), ""));
    const auto search = _ann.MakeMatchmaking();
    search->SetGameMode(GameMode::Online);
    search->Connect();
    search->FindGame(GameId::Draw);
    ASSERT_TRUE(RunUntil([&] { return search->ActiveRoom().Get().IsFilled && _ann.Game->IsRoomOnline(); }));
    FrameLoop::Instance().RunFor(4);
    EXPECT_TRUE(_ann.Game->IsRoomFilled());
    FrameLoop::Instance().RunFor(2);
    EXPECT_TRUE(RunUntil([&] { return _ann.Game->IsRoomOnline() && !_ann.Game->IsRoomFilled(); }))
        << "she waits for somebody else";
}

// Nobody is sent to her in the room that he has left.
TEST_F(OnlineGames, WhoeverIsLeftBeforeTheGameFindsTheNextOne) {
    const int goal = ConfigRepository().GetGameWinScore(DominoesGameId::Draw) / 10;
    _bob.Game->Connect();
    Await(_bob.Game->CreateRoom(true, DominoesRoomProperties::Matchmaking(GameId::Draw, "1.0", goal), ""));
    const auto anns = Search(_ann);
    ASSERT_TRUE(RunUntil([&] { return _bob.Game->IsRoomFilled(); }));
    _bob.Game->LeaveCurrentRoom();
    const auto bobs = Search(_bob);
    for (const auto& search : {anns, bobs}) {
        ASSERT_TRUE(RunUntil([&] { return search->GameCreationTask().IsCompleted(); }));
        EXPECT_FALSE(search->OpponentPlayer().Get().IsBot);
    }
}

TEST_F(OnlineGames, WhoeverIsLeftBeforeTheTableOpensFindsTheNextOne) {
    for (const bool isAnnFirst : {true, false}) {
        SCOPED_TRACE(isAnnFirst);
        const auto first = Search(isAnnFirst ? _ann : _bob);
        ASSERT_TRUE(RunUntil([&] { return !first->ActiveRoom().Get().IsUnreachable; }));
        const auto second = Search(isAnnFirst ? _bob : _ann);
        const auto& anns = isAnnFirst ? first : second;
        const auto& bobs = isAnnFirst ? second : first;
        for (const auto& search : {anns, bobs})
            ASSERT_TRUE(RunUntil([&] { return !search->GameStartedEvent().Get().IsNone(); }));
        const bool isAnnAway = !isAnnFirst;
        if (isAnnAway) anns->PauseGameSearch();
        EXPECT_TRUE(_ann.Game->IsRoomFilled()) << "their game isn't called off for a glance elsewhere";
        bobs->Disconnect();
        ASSERT_TRUE(RunUntil([&] { return anns->GameStartedEvent().Get().IsNone(); }));
        if (isAnnAway) {
            FrameLoop::Instance().RunFor(1);
            EXPECT_TRUE(_ann.Game->IsRoomUnreachable()) << "nobody is sent to her meanwhile";
            anns->ResumeGameSearch();
        }
        TablePlayer cid("Cid", _service->Address());
        const auto cids = Search(cid);
        for (const auto& search : {anns, cids})
            ASSERT_TRUE(RunUntil([&] { return !search->GameStartedEvent().Get().IsNone(); }));
        EXPECT_EQ(anns->OpponentPlayer().Get().Name, "Cid");
        EXPECT_EQ(cids->OpponentPlayer().Get().Name, "Ann");
        anns->Disconnect();
        cids->Disconnect();
    }
}

// A changed game, or a changed server.
TEST_F(OnlineGames, NobodyIsLedOnForEver) {
    const auto properties = DominoesRoomProperties::Matchmaking(
        GameId::Draw, "1.0", ConfigRepository().GetGameWinScore(DominoesGameId::Draw) / 10);
    _bob.Game->Connect();
    Await(_bob.Game->CreateRoom(true, properties, ""));
    const auto search = Search(_ann);
    const auto hasGame = [&] { return search->GameCreationTask().IsCompleted(); };
    for (int time = 0; time < 30 && !hasGame(); ++time) {
        ASSERT_TRUE(RunUntil([&] { return _bob.Game->IsRoomFilled() || hasGame(); })) << time;
        if (hasGame()) break;
        FrameLoop::Instance().RunFor(2);
        _bob.Game->LeaveCurrentRoom();
        Await(_bob.Game->CreateRoom(true, properties, ""));
    }
    EXPECT_TRUE(hasGame());
}

TEST_F(OnlineGames, ASearchThatIsGivenUpStartsNoGame) {
    const auto search = _ann.MakeMatchmaking();
    search->SetGameMode(GameMode::Online);
    search->Connect();
    search->FindGame(GameId::Draw);
    FrameLoop::Instance().RunFor(0.1);
    search->Disconnect();
    FrameLoop::Instance().RunFor(15);
    EXPECT_TRUE(_ann.Game->IsRoomUnreachable());
    EXPECT_FALSE(search->GameCreationTask().IsCompleted());
}

TEST_F(OnlineGames, NobodyWaitsForAPlayerWhoIsAway) {
    Clock::Instance().SetUtcNow(DateTime(2024, 5, 1));
    const auto search = _ann.MakeMatchmaking();
    search->SetGameMode(GameMode::Online);
    search->Connect();
    search->FindGame(GameId::Draw);
    const auto isInRoom = [&] { return !search->ActiveRoom().Get().IsUnreachable; };
    ASSERT_TRUE(RunUntil(isInRoom));
    for (const double pause : {5, 20}) {
        search->PauseGameSearch();
        search->PauseGameSearch();
        EXPECT_FALSE(isInRoom());
        FrameLoop::Instance().RunFor(pause);
        search->ResumeGameSearch();
        ASSERT_TRUE(RunUntil(isInRoom));
        EXPECT_EQ(search->ActiveRoom().Get().IsOnline, pause < 15);
    }
    EXPECT_TRUE(search->GameCreationTask().IsCompleted()) << "against a bot";
}

}  // namespace
}  // namespace Tavrinomek::Common
