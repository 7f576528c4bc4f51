#include <ranges>

#include "base/Random.h"
#include "core/Collections.h"
#include "core/text/Localization.h"
#include "core/text/StringIds.h"
#include "game/DominoesVariants.h"
#include "game/commands/DominoesPhotonServer.h"
#include "tests/session/Table.h"

namespace Tavrinomek::Common {
namespace {

using testing::IsEmpty;

std::string Tiles(const auto& dices) {
    std::string text;
    for (const auto& dice : dices) text += dice.Dice.ToString();
    return text;
}
std::string TilesOf(const auto& dices) {
    std::string text;
    for (const auto& dice : dices) text += dice.ToString();
    return text;
}

class SoloGames : public testing::Test {
protected:
    SoloGames() {
        Random::Instance().Seed(7);
        SettingsRepository::Instance().FastGameMode.Set({OptionState::Enabled});
    }

    // Plays until something is the case, or so many moves were made.
    template <class Condition>
    bool Play(Condition isReached, int moves = 1000) {
        for (int frame = 0; frame < 100'000 && !isReached(); ++frame) {
            FrameLoop::Instance().RunFrame(0.05);
            _me.View->Frame(*_me.Presenter);
            if (!_me.IsAtTable() || !_me.View->IsReadyToMove()) continue;
            if (moves-- == 0) return false;
            if (_me.View->ReactionTime > 0) SeesTheGameAsItIs();
            _me.View->Move(*_me.Presenter);
        }
        return isReached();
    }

    void SeesTheGameAsItIs() {
        const auto game = _me.Now();
        EXPECT_EQ(game.ActivePlayerId, _me.Model.Remote->MainPlayerId());
        EXPECT_EQ(Tiles(_me.View->Board), TilesOf(game.BoardDices));
        EXPECT_EQ(Tiles(_me.View->Hand.PlayerDices), TilesOf(game.FindHand(game.ActivePlayerId)->Dices));
        EXPECT_EQ(_me.View->OpponentsHand.PlayerDices.size(),
                  game.FindHand(_me.Model.Remote->OpponentPlayerId())->Dices.size());
    }

    LogCapture _log;
    TablePlayer _me{"Ann"};
};

TEST_F(SoloGames, RunFromTheFirstTileToTheResult) {
    for (const GameId game : MapTo(DominoesVariants(), &DominoesVariant::Game)) {
        SCOPED_TRACE(int(game));
        _me.SitDown(game, GameMode::Solo);
        _me.View->RefusedExits = 3;
        ASSERT_TRUE(Play([&] { return !_me.IsAtTable(); }));
        ASSERT_TRUE(_me.View->Result);
        const auto& result = *_me.View->Result;
        EXPECT_EQ(result.Result.PlayedGame, game);
        EXPECT_EQ(result.Result.ResultState.RoundResults.size(), size_t(result.TotalRounds()));
        EXPECT_EQ(result.IsMainPlayerWins(), _me.View->Score > _me.View->OpponentsScore);
        EXPECT_EQ(result.MainPlayerGameScore(), _me.View->Score);
        EXPECT_EQ(result.OpponentPlayer.Name, Core::ToText(StringId::Opponent));
        EXPECT_FALSE(_me.Game->GetGameSave(game));
        EXPECT_TRUE(std::ranges::equal(_me.View->RoundsDealt, std::views::iota(1, result.TotalRounds() + 1)));
    }
    EXPECT_EQ(_me.Cloud->Results.size(), DominoesVariants().size());
}

// The window is minimised after every move.
TEST_F(SoloGames, WaitWhileNobodyLooks) {
    SettingsRepository::Instance().FastGameMode.Set({OptionState::Disabled});
    _me.SitDown(GameId::AllFives, GameMode::Solo);
    while (!Play([&] { return !_me.IsAtTable(); }, 0)) {
        ASSERT_TRUE(_me.View->IsReadyToMove());
        _me.View->Move(*_me.Presenter);
        const std::string before = ToText(_me.Now());
        Clock::Instance().SetScale(0);
        FrameLoop::Instance().RunFor(12);
        Clock::Instance().SetScale(1);
        ASSERT_EQ(ToText(_me.Now()), before);
    }
    const auto isResult = [](const std::string& news) { return news.find(" : ") != std::string::npos; };
    EXPECT_GT(_me.View->Result->TotalRounds(), 2);
    EXPECT_EQ(std::ranges::count_if(_me.View->News, isResult), _me.View->Result->TotalRounds());
}

// However much is still being shown: a tile that was dropped lies on the board at once.
TEST_F(SoloGames, AQuickPlayersMoveIsSeenAtOnce) {
    SettingsRepository::Instance().FastGameMode.Set({OptionState::Disabled});
    _me.SitDown(GameId::AllFives, GameMode::Solo);
    _me.View->ReactionTime = 0;
    int moves = 0;
    while (_me.IsAtTable()) {
        Play([] { return false; }, 0);
        if (!_me.IsAtTable()) break;
        const size_t mine = _me.View->Hand.PlayerDices.size();
        _me.View->Move(*_me.Presenter);
        for (int frame = 0; frame < 2; ++frame) FrameLoop::Instance().RunFrame(0.01);
        ASSERT_NE(_me.View->Hand.PlayerDices.size(), mine) << "after " << moves << " moves";
        ++moves;
    }
    EXPECT_GT(moves, 5);
}

TEST_F(SoloGames, AGameThatIsLeftGoesOnWhereItWas) {
    _me.SitDown(GameId::Draw, GameMode::Solo);
    Play([] { return false; }, 5);
    EXPECT_TRUE(_me.Game->GetGameSave(GameId::Draw));  // also for a player whose machine stops now
    _me.Presenter->OnQuitSoloGameDialogResult(DialogResultVariant::Negative);
    EXPECT_EQ(_me.View->LeftFor, "home");
    const auto left = _me.Game->GetGameSave(GameId::Draw);
    ASSERT_TRUE(left);
    EXPECT_GT(left->BoardDices.size(), 4u);

    _me.SitDown(GameId::Draw, GameMode::Solo, true);
    ASSERT_TRUE(Play([&] { return _me.View->CanMove(); }));
    EXPECT_EQ(Tiles(_me.View->Board).substr(0, TilesOf(left->BoardDices).size()), TilesOf(left->BoardDices));
    EXPECT_TRUE(Play([&] { return !_me.IsAtTable(); }));
    EXPECT_THAT(_me.Cloud->Results.size(), 1u);
}

TEST_F(SoloGames, ARestartDealsAnewWhateverIsBeingShown) {
    SettingsRepository::Instance().FastGameMode.Set({OptionState::Disabled});
    _me.SitDown(GameId::AllFives, GameMode::Solo);
    _me.View->ReactionTime = 0;
    for (int restart = 0; restart < 20; ++restart) {
        Play([] { return false; }, restart % 7);
        FrameLoop::Instance().RunFor(0.1 * restart);
        _me.Presenter->OnQuitSoloGameDialogResult(DialogResultVariant::Positive);
        EXPECT_TRUE(_me.Now().IsRoundJustStarted());
        EXPECT_EQ(_me.Now().Round, 1);
        EXPECT_TRUE(_me.Game->GetGameSave(GameId::AllFives)->IsRoundJustStarted());
    }
    EXPECT_TRUE(Play([&] { return !_me.IsAtTable(); }));
    EXPECT_EQ(_me.Cloud->Results.size(), 1u);
}

TEST_F(SoloGames, LeavingAtOnceLeavesNoRoomBehind) {
    for (int frames = 0; frames < 8; ++frames) {
        _me.SitDown(GameId::Block, GameMode::Solo);
        for (int i = 0; i < frames; ++i) FrameLoop::Instance().RunFrame(0.05);
        _me.LeaveScreen();
        FrameLoop::Instance().RunFor(15);
        EXPECT_TRUE(_me.Game->IsRoomUnreachable()) << frames;
    }
}

// As the game does it, with no cloud to be reached.
TEST_F(SoloGames, NeedNothingButThisDevice) {
    DominoesPhotonServer::Create();
    const auto view = std::make_shared<Robot>();
    const auto presenter = std::make_shared<GamePresenter>();
    DominoesGameViewModel game;
    game.Id = DominoesGameId::Draw;
    game.GameMode = GameMode::Solo;
    presenter->AttachView(view.get());
    presenter->OnCreateView(game);
    presenter->OnViewReady();
    for (int frame = 0; frame < 1000 && !view->CanMove(); ++frame) FrameLoop::Instance().RunFrame(0.05);
    EXPECT_TRUE(view->CanMove());
    view->Move(*presenter);
    FrameLoop::Instance().RunFor(1);
    EXPECT_FALSE(view->Board.empty());
    presenter->End();
    presenter->DetachView();
    for (const auto& line : _log.Lines()) EXPECT_NE(line.Level, LogLevel::Error) << line.Text;
}

}  // namespace
}  // namespace Tavrinomek::Common
