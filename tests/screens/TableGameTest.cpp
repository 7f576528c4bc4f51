#include <gmock/gmock.h>

#include "app/scenes/SceneManager.h"
#include "base/Clock.h"
#include "base/Random.h"
#include "core/Collections.h"
#include "game/DominoesVariants.h"
#include "game/commands/DominoesPhotonServer.h"
#include "repositories/GameRepository.h"
#include "screens/DominoesNavigator.h"
#include "session/GameScene.h"
#include "storage/stores/EnvironmentRepository.h"
#include "tests/screens/ScreenPlayer.h"

namespace Tavrinomek::Common {
namespace {

// Stands in for whatever opens over the table, until somebody closes it.
class OtherScene : public SceneController {
    void OnCreateScene() override {}
    void OnDestroyScene() override {}
    void OnEnteredScene() override {
        if (SceneName().ends_with("Dialog")) PostDelay([this] { CloseScene(); }, 0.5f);
    }
};

// A player at the table of a real game, who sees only what is on the screen and does everything with a finger.
class TableGame : public testing::Test {
protected:
    TableGame() {
        Random::Instance().Seed(5);
        DominoesNavigator::Create();
        DominoesPhotonServer::Create();
        DominoesEnvironment::Create();
        _game = std::make_shared<GameRepository>();
        for (const auto* name : {"RoundResultDialog", "AdBreakDialog", "GameResult"})
            Scenes::Instance().Define(name, [](SceneObject& root) { root.AddComponent<OtherScene>(); });
    }

    void Open(DominoesGameId id) {
        DominoesGameViewModel game;
        game.Id = id;
        game.GameMode = GameMode::Solo;
        DominoesNavigator::Instance().OpenGame(game);
        _player.Wait(1);
        _table = Scenes::Instance().Find("Game").Roots().front();
    }
    bool IsAtTable() const { return bool(_table); }

    GameState Now() const {
        GameState now;
        _game->GetGameState().Subscribe(Bind([&](const GameState& state) { now = state; }))->Dispose();
        return now;
    }

    // What lies on the screen, whose turn it is and the score agree with the game.
    void SeesTheGameAsItIs() const {
        const GameState now = Now();
        const std::string me = _game->GetClientId();
        EXPECT_EQ(now.ActivePlayerId, me);

        std::map<Dice, const DiceView*, decltype([](auto& a, auto& b) { return a.ToString() < b.ToString(); })> board;
        for (auto* place : _table->FindAllInChildren<BoardDiceView>())
            if (auto* graphic = place->GetContent<DiceView>())
                board[{graphic->DiceSideA(), graphic->DiceSideB()}] = graphic;
        EXPECT_EQ(board.size(), now.BoardDices.size());
        for (const auto& dice : now.BoardDices) {
            ASSERT_TRUE(board.contains(dice)) << dice.ToString();
            if (&dice != &now.BoardDices.front()) ExpectJoined(*board[dice], *board[*dice.FirstConnectedDice()]);
        }
        // Nothing is hidden behind the boneyard.
        const auto* boneyard = _player.Find<BoneyardDiceView>([](auto&) { return true; });
        for (const auto& [dice, graphic] : board)
            if (boneyard) EXPECT_GT(ScreenPlayer::PlaceOf(*graphic).Y, ScreenPlayer::PlaceOf(*boneyard).Y + 100);
        for (const auto& dice : now.FindHand(me)->Dices)
            EXPECT_TRUE(_player.Find<PlayerDiceView>([&](auto& place) { return place.Dice().Dice == dice; }));

        const auto scores = _table->FindAllInChildren<GameScoreView>();
        EXPECT_EQ(scores.back()->CurrentScore(), now.GetPlayerScore(me));
    }

    // Halves with the same number lie beside each other.
    static void ExpectJoined(const DiceView& one, const DiceView& other) {
        const float half = 196 * one.Rect().WorldScale().X;
        float nearest = 10'000;
        const auto ones = one.Object().FindAllInChildren<DiceDotsGroup>();
        const auto others = other.Object().FindAllInChildren<DiceDotsGroup>();
        for (int i = 0; i < 2; ++i)
            for (int j = 0; j < 2; ++j)
                if ((i ? one.DiceSideB() : one.DiceSideA()) == (j ? other.DiceSideB() : other.DiceSideA()))
                    nearest = std::min(nearest,
                                       (ScreenPlayer::PlaceOf(*ones[i]) - ScreenPlayer::PlaceOf(*others[j])).Length());
        EXPECT_LT(nearest, half * 1.2f) << one.DiceSideA() << one.DiceSideB() << " at " << other.DiceSideA()
                                        << other.DiceSideB();
    }

    // Tiles of the hand that fit in one place, as soon as there are so many.
    std::vector<PlayerDiceView*> WaitForPlayable(size_t count) {
        std::vector<PlayerDiceView*> playable;
        _player.WaitUntil(
            [&] {
                playable.clear();
                for (auto* tile : _table->FindAllInChildren<PlayerDiceView>())
                    if (tile->IsClickable() && tile->Dice().CanBePlacedOnBoard &&
                        tile->Dice().Dice.Connections.size() < 2)
                        playable.push_back(tile);
                const bool isEnough = playable.size() >= count;
                if (!isEnough && _player.CanMove()) _player.MakeMove();
                return isEnough;
            },
            300);
        return playable;
    }
    bool LiesOnBoard(const Dice& dice) const { return Now().FindBoardDice(dice); }

    ScreenPlayer _player;
    std::shared_ptr<GameRepository> _game;
    Handle<SceneObject> _table;
};

TEST_F(TableGame, IsPlayedToTheEndByTapsAndDrags) {
    for (const GameId id : MapTo(DominoesVariants(), &DominoesVariant::Game)) {
        SCOPED_TRACE(int(id));
        Open(id);
        double ableSince = 0;
        for (int look = 0; look < 5000 && IsAtTable(); ++look) {
            _player.Wait(1.0 / 3);
            const double now = Clock::Instance().SinceStart();
            const bool canMove = IsAtTable() && _player.CanMove();
            if (!canMove) ableSince = now;
            const bool hasSettled = now - ableSince > 2;  // points take so long to the score
            if (!hasSettled) continue;
            SeesTheGameAsItIs();
            _player.MakeMove();
            ableSince = now;
        }
        EXPECT_FALSE(IsAtTable());
        EXPECT_TRUE(Scenes::Instance().Find("GameResult").IsValid());
        EXPECT_GT(_player.Moves(), 10);
    }
}

// Nothing moves while the window is hidden. Then the game goes on, and when the player starts anew, new tiles are
// dealt.
TEST_F(TableGame, WaitsForThePlayerAndStartsAnew) {
    Open(DominoesGameId::AllFives);
    const auto playUntil = [&](int moves) {
        for (int look = 0; look < 500 && _player.Moves() < moves; ++look) {
            _player.Wait(0.7);
            if (_player.CanMove()) _player.MakeMove();
        }
    };
    playUntil(4);
    Scenes::Instance().NotifyFocus(false);
    _player.Wait(0.1);
    const auto placesBefore = _table->FindAllInChildren<BoardDiceView>().size();
    _player.Wait(20);
    EXPECT_EQ(_table->FindAllInChildren<BoardDiceView>().size(), placesBefore);
    Scenes::Instance().NotifyFocus(true);
    playUntil(8);
    EXPECT_EQ(_player.Moves(), 8);

    _player.Tap({-452, 860});  // the house in the corner
    _player.Tap("Start over");
    _player.Wait(3);
    EXPECT_FALSE(Scenes::Instance().Find("QuitSoloGameDialog").IsValid());
    EXPECT_LE(Now().BoardDices.size(), 2u);
}

// Only a tile that the finger lets go over the board is played, and no other one instead.
TEST_F(TableGame, AFingerPlaysTheTileThatItCarries) {
    Open(DominoesGameId::Draw);
    const auto touch = [&](int finger, PointerEvent::Action what, Vector2 place) {
        InputEvents::Instance().Send(PointerEvent{.What = what, .Finger = finger, .Position = place});
        _player.Wait(0.04);
    };
    const auto carry = [&](const PlayerDiceView& tile) {
        touch(0, PointerEvent::Action::Down, ScreenPlayer::PlaceOf(tile));
        for (const float height : {-700.0f, -400.0f, 0.0f, 100.0f}) touch(0, PointerEvent::Action::Move, {0, height});
    };
    auto tiles = WaitForPlayable(2);
    ASSERT_GE(tiles.size(), 2u);
    const Dice carried = tiles[0]->Dice().Dice;
    const Dice touched = tiles[1]->Dice().Dice;

    carry(*tiles[0]);
    Scenes::Instance().NotifyFocus(false);
    InputEvents::Instance().Send(FocusEvent{false});
    _player.Wait(0.5);
    Scenes::Instance().NotifyFocus(true);
    _player.Wait(1);
    EXPECT_FALSE(LiesOnBoard(carried)) << "the window was minimised";

    tiles = WaitForPlayable(2);
    carry(*tiles[0]);
    touch(1, PointerEvent::Action::Down, ScreenPlayer::PlaceOf(*tiles[1]));
    touch(0, PointerEvent::Action::Up, {0, 100});
    touch(1, PointerEvent::Action::Up, ScreenPlayer::PlaceOf(*tiles[1]));
    EXPECT_TRUE(LiesOnBoard(carried));
    EXPECT_FALSE(LiesOnBoard(touched)) << "another finger rested on it";
}

TEST_F(TableGame, ForgivesHastyFingers) {
    const auto isAsked = [] { return Scenes::Instance().Find("QuitSoloGameDialog").IsValid(); };
    Open(DominoesGameId::Draw);
    const auto* tile = WaitForPlayable(1).front();
    const Dice dice = tile->Dice().Dice;
    const Vector2 house{-452, 860};
    _player.Tap(house);
    _player.Tap(house);  // the second click of a double click
    _player.PressEscape();
    _player.Wait(1);
    EXPECT_TRUE(isAsked());

    _player.PressEscape();
    _player.Wait(0.05);
    EXPECT_TRUE(isAsked()) << "it still goes away";
    _player.Tap(ScreenPlayer::PlaceOf(*tile));
    _player.Wait(1);
    EXPECT_TRUE(LiesOnBoard(dice));

    _player.PressEscape();
    _player.Wait(1);
    EXPECT_TRUE(isAsked()) << "Escape does what the house does";
}

}  // namespace
}  // namespace Tavrinomek::Common
