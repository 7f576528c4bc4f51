/*
 * Puts a boneyard, a hand and a board into one scene, where they share a pool of tile graphics,
 * and feeds them view models as a game would. The tests then touch the canvas or set the board's
 * cursor, let the animations run, and check where graphics lie and which callbacks were heard.
 * Nothing changes the models in between: a tile that is played stays in the hand until a test sets
 * a new hand, and a place that was marked isn't drawn as such until the dices are set again.
 */
#include "tests/ui/WidgetTest.h"
#include "ui/table/BoardView.h"
#include "ui/table/BoneyardView.h"
#include "ui/table/PlayerHandView.h"

namespace Tavrinomek::Common {

// Stays outside the unnamed namespace, where gtest can find it by argument-dependent lookup.
void PrintTo(const BoardDiceViewModel& dice, std::ostream* out) { *out << dice.Dice.ToString(); }

namespace {

// Links a tile to the one that it was laid against, not the other way round. Without a neighbour
// it is the first tile.
BoardDiceViewModel OnBoard(Dice dice, Dice neighbour = {}) {
    BoardDiceViewModel model;
    model.Dice = {dice};
    if (!neighbour.IsNone()) model.Dice.ConnectedDices.push_back(neighbour);
    return model;
}

// Marks a tile of the board as one that the picked tile may join. NextDice tells the board which
// tile to make room for.
void OpenFor(Dice picked, BoardDiceViewModel& end) {
    end.IsConnectable = true;
    end.SelectionState = BoardDiceSelectionState::Question;
    end.NextDice = picked;
}

PlayerHandViewModel HandOf(const std::vector<Dice>& dices) {
    PlayerHandViewModel hand;
    for (const auto& dice : dices) {
        PlayerDiceViewModel model;
        model.Dice = {dice};
        model.IsVisible = model.IsInteractable = true;
        hand.PlayerDices.push_back(model);
    }
    return hand;
}

// A board of 1000 × 800 in the middle and a hand at the bottom, both in the size of the tiles.
class TilesOnTheTable : public WidgetTest {
protected:
    // The templates for the board, the hand and the boneyard lie under an inactive parent, so they
    // don't appear themselves. The views find each other by id, and the pool holds a single tile
    // to begin with. Tiles are 196 × 392, the size of a boneyard cell; the distances in the tests
    // build on that.
    TilesOnTheTable() {
        Open(R"(
            <DiceViewPoolManager id="tiles" reservedDicesHolder="reserve" activeDicesHolder="kept" reservedPool="dice">
                <Activatable id="reserve" active="false"><DiceView id="dice"/></Activatable> <Activatable id="kept"/>
            </DiceViewPoolManager>
            <Activatable active="false">
                <BoardDice id="boardDice"/> <PlayerDice id="handDice"/> <BoneyardDice id="boneyardDice"/>
            </Activatable>
            <EmptyAnimation id="enter"/> <EmptyAnimation id="exit"/>
            <BoardView diceViewPoolManager="tiles" boardDiceViewRef="boardDice" viewport="viewport" content="board"
                       enterAnimation="enter" exitAnimation="exit">
                <Activatable id="viewport" size="1000, 800"><Activatable id="board"/></Activatable>
            </BoardView>
            <PlayerHandView diceViewPoolManager="tiles" playerDiceViewRef="handDice" spawnPoint="spawn" content="hand"
                            sizeBoundaries="1050" spacing="20" at="0, -500" size="1050, 0">
                <Activatable id="hand" size="0, 0"/>
            </PlayerHandView>
            <UITweenAnimation id="hintsRise" target="viewport"/>
            <BoneyardView diceViewPoolManager="tiles" boneyardDiceViewRef="boneyardDice" content="boneyard"
                          sheet="boneyard" rowHeight="200" uncoveredBoard="viewport" hintsRise="hintsRise"
                          enterAnimation="enter" exitAnimation="exit">
                <GridLayout id="boneyard" cellSize="196, 392" at="0, 700"/>
            </BoneyardView>
            <Activatable id="spawn" at="0, -1200"/>)");
    }

    // Skips graphics under an inactive parent, such as those in reserve, and gives null if the
    // tile isn't shown. The first match wins, so a tile should be in one place at a time.
    DiceView* GraphicOf(Dice dice) const {
        for (auto* view : _page->FindAllInChildren<DiceView>())
            if (view->Object().IsActiveInHierarchy() && dice.HasSides(view->DiceSideA(), view->DiceSideB()))
                return view;
        return nullptr;
    }
    // Turns world units into canvas pixels with the origin in the middle, so the result can be
    // passed to Tap, Down, Move and Up as it is.
    static Vector2 PlaceOf(const auto* graphic) {
        return graphic->Rect().WorldPosition().Flat() * UIRect::PixelsPerUnit;
    }

    BoardView& Board() const { return Find<BoardView>(); }
    PlayerHandView& Hand() const { return Find<PlayerHandView>(); }
    BoneyardView& Boneyard() const { return Find<BoneyardView>(); }
};

TEST_F(TilesOnTheTable, KeepTheirGraphicOnTheWayFromTheBoneyardToTheBoard) {
    BoneyardDiceViewModel slot;
    slot.Dice = {2, 4};
    Boneyard().SetBoneyard({true, {slot}});
    _loop.RunFor(1);
    const DiceView* graphic = GraphicOf({2, 4});

    // The graphic has to be the same object and, right after the change, within a pixel of where
    // it was; a second later it must have travelled. A new graphic at the target or a jump to it
    // would fail.
    const auto expectItMovesWithoutAJump = [&](auto move) {
        const Vector2 before = PlaceOf(graphic);
        move();
        EXPECT_EQ(GraphicOf({2, 4}), graphic);
        EXPECT_LT((PlaceOf(graphic) - before).Length(), 1);
        _loop.RunFor(1);
        EXPECT_GT((PlaceOf(graphic) - before).Length(), 100);
    };
    // The old owner gives the tile up before the new one asks for it, with no frame in between.
    // The move to the board below does the same.
    expectItMovesWithoutAJump([&] {
        slot.Dice = Dice::None();
        Boneyard().SetBoneyard({true, {slot}});
        Hand().SetPlayerHand(HandOf({{2, 4}, {1, 1}}));
    });
    expectItMovesWithoutAJump([&] {
        Hand().SetPlayerHand(HandOf({{1, 1}}));
        Board().SetBoardDices({OnBoard({2, 4})});
    });
}

TEST_F(TilesOnTheTable, ABoneyardOfFewTilesLeavesTheBoardMoreRoom) {
    const UIRect& uncovered = Find<BoardView>().Object().Children().front()->Rect();
    const auto roomWith = [&](int taken) {
        std::vector<BoneyardDiceViewModel> slots(14);
        for (int i = 0; i < 14; ++i) slots[i].Id = i;
        // Stepping by 2 modulo 13 reaches 0, 2, … 12, 1, 3, … 11, each once, so 7 tiles leave a
        // gap after every one of them. The last of the 14 slots stays empty.
        for (int i = 0; i < taken; ++i) slots[i * 2 % 13].Dice = {i % 7, 6};
        Boneyard().SetBoneyard({true, slots});
        // The gaps have to be closed first, since scattered tiles would still need both rows.
        Boneyard().CloseGaps();
        return uncovered.Size().Y;
    };
    const float most = roomWith(13);
    EXPECT_EQ(roomWith(8), most);
    // Eight tiles need two rows and seven just one, so the board gains one rowHeight of 200.
    EXPECT_EQ(roomWith(7), most + 200);
    EXPECT_EQ(roomWith(13), most);
}

TEST_F(TilesOnTheTable, HandTellsTapsAndDrags) {
    std::string heard;
    // Both callbacks write into one string, so the checks cover their order as well as their
    // number.
    Hand().OnSelectedDiceChanged = [&](const auto& dice, bool isConfirmed) {
        heard += fmt::format("{}{} {}, ", dice.Dice.SideA, dice.Dice.SideB, isConfirmed ? "sure" : "unsure");
    };
    Hand().OnDropDice = [&](const auto& dice) {
        heard += fmt::format("play {}{}, ", dice.Dice.SideA, dice.Dice.SideB);
    };
    Hand().SetPlayerHand(HandOf({{0, 1}, {2, 3}}));
    _loop.RunFor(1);
    // Empties the record while reading it, so each check sees only what happened since the last
    // one.
    const auto take = [&] { return std::exchange(heard, ""); };
    const Vector2 left = PlaceOf(GraphicOf({0, 1}));
    const Vector2 right = PlaceOf(GraphicOf({2, 3}));
    EXPECT_LT(left.X, right.X);

    Tap(left);
    EXPECT_EQ(take(), "01 sure, play 01, ");

    Down(right);
    // A short move already turns the press into a drag, and the choice becomes unsure until the
    // tile is far enough out.
    Move(right + Vector2(0, 40));
    EXPECT_EQ(take(), "23 sure, 23 unsure, ");
    Move(right + Vector2(30, 400));
    // No frame has run since the move. The 41 pixels leave room for the 40 of the first move.
    EXPECT_LT((PlaceOf(GraphicOf({2, 3})) - right - Vector2(30, 400)).Length(), 41) << "it follows at once";
    Up(right + Vector2(30, 400));
    EXPECT_EQ(take(), "23 sure, play 23, ");
    // The hand was not set again after the drop, so it still owns the tile and has to take it
    // back.
    _loop.RunFor(1);
    EXPECT_EQ(GraphicOf({2, 3})->Height(), 0) << "nobody has taken it, so it lies in the hand again";

    // Two places to let go near the row: far to the right, and 196 + 20 = 216 to the left, above
    // the other tile. In both cases the tile has first been 400 pixels out, so the choice is sure
    // for a while, but nothing is played.
    for (const Vector2 besideIt : {Vector2(300, -20), Vector2(-216, 100)}) {
        Down(right);
        Move(right + Vector2(0, 20));
        Move(right + Vector2(0, 400));
        Move(right + besideIt);
        Up(right + besideIt);
        EXPECT_EQ(take(), "23 sure, 23 unsure, 23 sure, 23 unsure, ") << "brought back";
        _loop.RunFor(1);
        EXPECT_LT((PlaceOf(GraphicOf({2, 3})) - right).Length(), 1);
    }
}

TEST_F(TilesOnTheTable, HandShrinksUntilItFits) {
    const auto widthOf = [&](int count) {
        std::vector<Dice> dices;
        for (int i = 0; i < count; ++i) dices.push_back({i / 7, i % 7});
        Hand().SetPlayerHand(HandOf(dices));
        _loop.RunFor(1);
        // The step between the first two tiles times their number, gaps included; a single tile
        // has no step and gives 0.
        const float step = count > 1 ? PlaceOf(GraphicOf(dices[1])).X - PlaceOf(GraphicOf(dices[0])).X : 0;
        return step * float(count);
    };
    EXPECT_EQ(widthOf(1), 0);
    EXPECT_NEAR(widthOf(3), 3 * 216, 1);
    // At full size 14 tiles would take 14 * 216 = 3024 pixels; they shrink to about 1050, a step
    // of 75.
    EXPECT_NEAR(widthOf(14), 1050, 20);
}

TEST_F(TilesOnTheTable, DragPointsAtTheNearestPlaceThatFits) {
    std::vector<std::optional<BoardDiceViewModel>> heard;
    Board().OnBoardConnectionDiceChanged = [&](const auto& dice) { heard.push_back(dice); };
    const auto show = [&](bool isFirstConnectable, bool isLastConnectable) {
        std::vector dices = {OnBoard({1, 2}), OnBoard({2, 3}, {1, 2}), OnBoard({3, 4}, {2, 3})};
        dices.front().IsConnectable = isFirstConnectable;
        dices.back().IsConnectable = isLastConnectable;
        Board().SetBoardDices(dices);
        _loop.RunFor(1);
        return dices;
    };
    // Gives only what this call caused: an empty list means that the callback wasn't called, while
    // a list with nullopt means that the place was given up.
    const auto pointAt = [&](Vector3 position, bool thresholdPassed = true) {
        heard.clear();
        Board().SetCursorPosition(position, thresholdPassed);
        return heard;
    };
    using Heard = std::vector<std::optional<BoardDiceViewModel>>;
    const auto dices = show(true, true);
    const Vector3 atFirst = GraphicOf({1, 2})->Rect().WorldPosition();
    const Vector3 atLast = GraphicOf({3, 4})->Rect().WorldPosition();

    EXPECT_EQ(pointAt(atFirst + Vector3(1, 1)), Heard{dices.front()});
    show(true, true);  // drawn anew, since the place is marked now
    // The first place is still meant, so pointing at it again isn't news.
    EXPECT_EQ(pointAt(atFirst), Heard{});
    EXPECT_EQ(pointAt(atLast), Heard{dices.back()});
    EXPECT_EQ(pointAt(atLast + Vector3(0, 6)), Heard{std::nullopt});

    show(false, true);
    EXPECT_EQ(pointAt(atLast + Vector3(-30, 20)), Heard{dices.back()}) << "the only place is meant from anywhere";
    // Being right above the place doesn't help once the threshold isn't passed.
    EXPECT_EQ(pointAt(atLast, false), Heard{std::nullopt}) << "the tile is back in the hand";
}

TEST_F(TilesOnTheTable, WhereverOneHoldsATileItIsMeantForThePlaceThatItCovers) {
    std::vector dices = {OnBoard({1, 2}), OnBoard({2, 3}, {1, 2})};
    for (auto& end : dices) OpenFor({1, 3}, end);
    Board().SetBoardDices(dices);
    Hand().SetPlayerHand(HandOf({{1, 3}}));
    _loop.RunFor(1);
    std::optional<BoardDiceViewModel> meant;
    Board().OnBoardConnectionDiceChanged = [&](const auto& dice) { meant = dice; };
    Hand().OnDiceDrag = [&](const auto&, Vector3 position, bool thresholdPassed) {
        Board().SetCursorPosition(position, thresholdPassed);
    };
    const Vector2 home = PlaceOf(GraphicOf({1, 3}));
    const Vector2 last = PlaceOf(GraphicOf({2, 3}));
    // One more step in the direction of the line, which is where the picked tile would lie.
    const Vector2 place = last + (last - PlaceOf(GraphicOf({1, 2})));

    // Where the finger sits on the tile, measured from its middle; 170 is close to the edge, as
    // half a tile is 196.
    for (const float hold : {-170.0f, 0.0f, 170.0f}) {
        // Exactly on the place, half over the last tile, and shifted to the side.
        for (const Vector2 middle : {place, Lerp(last, place, 0.5f), place + Vector2(60, 120)}) {
            Down(home + Vector2(0, hold));
            // This first move starts the drag and keeps the hold, so that the tile's middle ends
            // up at the chosen point whatever the finger's position is.
            Move(home + Vector2(0, hold + 100));
            Move(middle + Vector2(0, hold));
            EXPECT_EQ(meant, dices.back()) << "held at " << hold << ", " << middle.X - place.X << " beside it";
            Up(middle + Vector2(0, hold));
            // Gives the tile time to get home, where the next round presses it.
            _loop.RunFor(1);
        }
    }
}

// The 14th tile lets lines become longer, so that the others will lie elsewhere.
TEST_F(TilesOnTheTable, ATileBesideAnOpenEndIsMeantForItAlsoWhenTheOthersWillMakeRoom) {
    std::vector dices = {OnBoard({1, 2})};
    // Twelve more tiles make 13, so the picked one is the 14th. The line runs from an open 1 to an
    // open 0, and 0-1 fits both.
    for (const int side : {3, 4, 5, 6, 1, 3, 5, 2, 4, 6, 3, 0}) {
        // A copy, because push_back may move the vector's elements.
        const Dice last = dices.back().Dice;
        dices.push_back(OnBoard({last.SideB, side}, last));
    }
    for (auto* end : {&dices.front(), &dices.back()}) OpenFor({0, 1}, *end);
    Board().SetBoardDices(dices);
    _loop.RunFor(1);
    std::optional<BoardDiceViewModel> meant;
    Board().OnBoardConnectionDiceChanged = [&](const auto& dice) { meant = dice; };
    const UIRect& first = GraphicOf({1, 2})->Object().FindInParents<BoardDiceView>()->Rect();
    // In the tile's own axes, and so independent of the board's scale: -392 is the middle of a
    // tile joined in line, and -200 is just past this tile's edge at -196.
    for (const float fromMiddle : {-200.0f, -392.0f}) {
        Board().SetCursorPosition(first.ToCanvas().Apply({fromMiddle, 0}) / UIRect::PixelsPerUnit, true);
        EXPECT_EQ(meant, dices.front()) << fromMiddle;
        // Takes the cursor away, as the second point would otherwise mean the same place and not
        // be announced.
        Board().SetCursorPosition({}, false);
    }
}

TEST_F(TilesOnTheTable, OfTwoPlacesThatOverlapTheOneWithTheNearerMiddleIsMeant) {
    std::vector dices = {OnBoard({0, 0}),         OnBoard({0, 2}, {0, 0}), OnBoard({2, 5}, {0, 2}),
                         OnBoard({0, 5}, {0, 0}), OnBoard({4, 5}, {0, 5}), OnBoard({4, 4}, {4, 5})};
    dices.front().Dice.IsSpinner = true;
    for (auto* end : {&dices.front(), &dices.back()}) OpenFor({0, 4}, *end);
    Board().SetBoardDices(dices);
    _loop.RunFor(1);
    std::optional<BoardDiceViewModel> meant;
    Board().OnBoardConnectionDiceChanged = [&](const auto& dice) { meant = dice; };
    const UIRect& spinner = GraphicOf({0, 0})->Rect();
    // A cell is 98 pixels, half the width of a tile, and the spinner's own scale is applied by
    // ToCanvas.
    const auto pointAt = [&](float cellsBelowSpinner) {
        const Vector2 place = spinner.ToCanvas().Apply({0, -98 * cellsBelowSpinner});
        Board().SetCursorPosition(place / UIRect::PixelsPerUnit, true);
        return meant;
    };
    // The spinner's next arm has its middle 2 + 2 = 4 cells below it. Two cells further down, the
    // place at the 4-4 is nearer, though the two overlap.
    EXPECT_EQ(pointAt(4), dices.front());
    EXPECT_EQ(pointAt(6), dices.back());
}

TEST_F(TilesOnTheTable, BoardStandsStillWhenATileIsPicked) {
    std::vector dices = {OnBoard({1, 2}), OnBoard({2, 3}, {1, 2}), OnBoard({3, 4}, {2, 3})};
    // Before a tile is picked the ends expect different tiles; picking one changes NextDice at the
    // last end from 4-5 to 1-4, and that must not shift the board.
    dices.front().NextDice = {1, 4};
    dices.back().NextDice = {4, 5};
    Board().SetBoardDices(dices);
    _loop.RunFor(1);
    const Vector2 before = PlaceOf(GraphicOf({3, 4}));
    OpenFor({1, 4}, dices.front());
    OpenFor({1, 4}, dices.back());
    Board().SetBoardDices(dices);
    _loop.RunFor(1);
    // Compared exactly, since even a small shift would show as a twitch.
    EXPECT_EQ(PlaceOf(GraphicOf({3, 4})), before);
}

TEST_F(TilesOnTheTable, PlacesForThePickedTileStayInViewWhenTheBoardShrinks) {
    std::vector dices = {OnBoard({1, 2}), OnBoard({2, 3}, {1, 2}), OnBoard({3, 4}, {2, 3})};
    for (auto* end : {&dices.front(), &dices.back()}) OpenFor({1, 4}, *end);
    Board().SetBoardDices(dices);
    for (const float width : {1000.0f, 500.0f}) {
        // Both the viewport and the view around it get the new width, and the board has to fit
        // itself in again without new dices.
        Board().Object().Children().front()->Rect().SetSize({width, 800});
        Board().Rect().SetSize({width, 800});
        _loop.RunFor(1);
        for (const Dice end : {Dice{1, 2}, Dice{3, 4}}) {
            const auto& place = GraphicOf(end)->Object().FindInParents<BoardDiceView>()->Object().Children().front();
            // The board's middle is the origin, so half the width is the limit on either side.
            EXPECT_LT(std::abs(PlaceOf(place.get()).X), width / 2) << end.ToString();
        }
    }
}

TEST_F(TilesOnTheTable, BoardKeepsAllTilesInView) {
    std::vector<BoardDiceViewModel> dices = {OnBoard({0, 0})};
    // Each pass lays a tile on the last double and the next double on that tile, for a line of 13
    // from 0-0 to 6-6.
    for (int i = 1; i <= 6; ++i) {
        dices.push_back(OnBoard({i - 1, i}, {i - 1, i - 1}));
        dices.push_back(OnBoard({i, i}, {i - 1, i}));
    }
    Board().SetBoardDices(dices);
    _loop.RunFor(1);
    for (const auto& dice : dices) {
        const Vector2 place = PlaceOf(GraphicOf(dice.Dice));
        EXPECT_LT(std::abs(place.X), 500) << dice.Dice.ToString();
        EXPECT_LT(std::abs(place.Y), 400) << dice.Dice.ToString();
    }
}

TEST_F(TilesOnTheTable, LineOfARoundThatIsOverCanStillBeRead) {
    // Stops 0.4 s into the board's leave, just after the model has become empty, as happens when a
    // round ends.
    const auto endRound = [&] {
        Board().Appear();
        Board().SetBoardDices({OnBoard({1, 1}), OnBoard({1, 2}, {1, 1})});
        _loop.RunFor(1);
        Board().TakeLeave();
        _loop.RunFor(0.4);
        Board().SetBoardDices({});
    };
    endRound();
    const Vector2 place = PlaceOf(GraphicOf({1, 2}));
    _loop.RunFor(0.2);
    ASSERT_TRUE(GraphicOf({1, 2}));
    // An emptied model must neither remove the tiles nor move them while the board is leaving.
    EXPECT_EQ(PlaceOf(GraphicOf({1, 2})), place);
    _loop.RunFor(1);
    EXPECT_FALSE(GraphicOf({1, 2}));

    endRound();
    // No frame runs before the next check, so Clear has to remove the tiles at once, even in the
    // middle of leaving.
    Board().Clear();
    EXPECT_FALSE(GraphicOf({1, 2})) << "the next round doesn't wait";
}

}  // namespace
}  // namespace Tavrinomek::Common
