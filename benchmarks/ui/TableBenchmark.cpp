#include <benchmark/benchmark.h>

#include "base/FrameLoop.h"
#include "base/Singletons.h"
#include "benchmarks/Limits.h"
#include "game/commands/DominoesPhotonServer.h"
#include "platform/canvas/InputEvents.h"
#include "platform/canvas/Window.h"
#include "platform/input/Pointer.h"
#include "platform/scene/Scenes.h"
#include "screens/DominoesNavigator.h"
#include "session/GameScene.h"
#include "storage/stores/EnvironmentRepository.h"
#include "tests/ui/table/RandomBoard.h"
#include "ui/table/BoardLayout.h"

namespace Tavrinomek::Common {
namespace {

SharedList<BoardDice> WholeSet(GameId variant) {
    while (true) {
        auto board = RandomBoard(variant);
        if (board.size() == 28) return board;
    }
}

// Boards that hold the whole set take the most attempts.
void LayOutWholeSet(benchmark::State& state) {
    Random::Instance().Seed(1);
    std::vector<SharedList<BoardDice>> boards;
    while (boards.size() < 100) boards.push_back(WholeSet(boards.size() % 2 ? GameId::AllFives : GameId::Draw));
    size_t next = 0;
    for (auto _ : state) benchmark::DoNotOptimize(LayOutBoard(boards[next++ % boards.size()]));
}
BENCHMARK(LayOutWholeSet)->Unit(benchmark::kMicrosecond);

// A frame of the game with its window of 540 × 960 on a machine without a graphics card: all tiles lie on the table,
// the player drags one, points are on their way, and the time for the turn runs out.
void FrameOfBusyTable(benchmark::State& state) {
    Random::Instance().Seed(1);
    Pointer::Instance();
    DominoesNavigator::Create();
    DominoesPhotonServer::Create();
    DominoesEnvironment::Create();
    Window::Instance().Open("Table", Vector2{540, 960});
    Window::Instance().SetFrameRate(1000000);
    DominoesGameViewModel game;
    game.Id = DominoesGameId::AllFives;
    game.GameMode = GameMode::Online;  // without an opponent, nothing happens by itself
    DominoesNavigator::Instance().OpenGame(game);
    auto& loop = FrameLoop::Instance();
    loop.RunFor(1);

    GameScene& table = *Scenes::Instance().Find("Game").Roots().front()->Find<GameScene>();
    std::vector<BoardDiceViewModel> board;
    for (const auto& dice : WholeSet(GameId::AllFives)) board.push_back({.Dice = dice});
    PlayerHandViewModel hand;
    for (int side = 0; side < 7; ++side)
        hand.PlayerDices.push_back({.Dice = {{side, side}}, .IsVisible = true, .IsInteractable = true});
    table.SetBoardDices(board);
    table.SetBoardVisible(true);
    table.SetMainPlayerHand(hand);
    table.StartMainPlayerTurnTimer(30, 0);
    loop.RunFor(2);

    const auto touch = [](PointerEvent::Action what, Vector2 position) {
        InputEvents::Instance().Send(PointerEvent{.What = what, .Position = position});
    };
    touch(PointerEvent::Action::Down, {0, -750});
    int frame = 0;
    for (auto _ : state) {
        const float turn = float(++frame) * 0.05f;
        touch(PointerEvent::Action::Move, {400 * std::sin(turn), -200 + 400 * std::cos(turn)});
        if (frame % 40 == 0) table.Effects()->ShowMainPlayerDeltaScore(15);
        loop.RunFrame(1.0 / 60);
    }
    Singletons::Clear();
}
BENCHMARK(FrameOfBusyTable)->Unit(benchmark::kMillisecond);

const Limits limits{AtMostMilliseconds("LayOutWholeSet", 0.022), AtLeastASecond("FrameOfBusyTable", 600)};

}  // namespace
}  // namespace Tavrinomek::Common
