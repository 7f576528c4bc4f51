/*
 * Plays scripted games between Ann and Bob and checks what the watch then makes of Bob's presence
 * and whether Ann may leave. Each script works on a Table, which tells the watch of turns through
 * Follow and of room and link through Look. Time passes only through LetPass, so an hour of play
 * needs no real waiting. Scripts change the game, room or link first and wait afterwards, so that
 * the change is shown to the watch.
 */
#include "session/OpponentWatch.h"

#include <gtest/gtest.h>

#include "game/records/DominoesRoom.h"

namespace Tavrinomek::Common {
namespace {

// Ann and Bob play, and her device watches over him.
struct Table {
    OpponentWatch Watch{"Ann"};
    GameState Game;
    DominoesRoom Room{.IsOnline = true, .Players = {DominoesPlayer(), DominoesPlayer()}};
    OpponentWatch::OwnLink Link;
    // Bound to an element of Room, so Room has to be declared above it, and a copied Table would
    // still refer to the first one's Bob.
    DominoesPlayer& Bob = Room.Players[1];

    Table() {
        Game.GameRunningState = TriggerState::Active;
        Game.Round = 1;
        Room.Players[0].IsMe = true;
        for (auto& player : Room.Players) player.IsOnline = true;
    }

    // Advances in quarters of a second, rounding up: 12.33 seconds become 50 steps, or 12.5. The
    // closing Look shows the watch the state once all the time has passed.
    void Wait(double seconds) {
        for (double passed = 0; passed < seconds; passed += 0.25) {
            Watch.Look(Room, Link);
            Watch.LetPass(0.25);
        }
        Watch.Look(Room, Link);
    }

    // The link stays cut afterwards. The cases use 59 and 61 seconds to land on either side of the
    // step from Unheard to Overdue.
    void WaitOffline(double seconds) {
        Link.IsCut = true;
        Wait(seconds);
    }

    void Begin(const std::string& player) {
        Game.ActivePlayerId = player;
        Watch.Follow(Game);
    }

    void Turn(const std::string& player, double seconds, int draws = 0) {
        Begin(player);
        for (int i = 0; i < draws; ++i) {
            // Draws split the turn into equal parts, with a Follow between them that shows the
            // same player and no new action. 37 seconds with 2 draws are three waits of 12.33.
            Wait(seconds / (draws + 1));
            Watch.Follow(Game);
        }
        Wait(seconds / (draws + 1));
        // Added after the last wait, so the watch hears of the move with the next Begin.
        Game.RoundActions.Edit().emplace_back();
    }

    void BobsTurns(int count, double seconds, int draws = 0) {
        for (int i = 0; i < count; ++i) Turn("Bob", seconds, draws);
    }

    void Deal() {
        // Shows the finished round with nobody to move; the new round and its empty actions follow
        // with the next Begin.
        Begin("");
        ++Game.Round;
        Game.RoundActions = {};
    }
};

TEST(OpponentWatch, WaitsForTheOpponentAsLongAsIsFair) {
    using enum OpponentPresence;
    struct {
        const char* What;
        std::function<void(Table&)> Happens;
        OpponentPresence Presence;
        bool IsFreeToLeave;
    } const cases[] = {
        {"a long and calm game, with ten seconds for each result",
         [](Table& table) {
             // Bob spends 78 seconds in the first round and 93 in each of the other 39, over an
             // hour in all, yet Ann must not be free to leave.
             for (int round = 0; round < 40; ++round, table.Deal())
                 for (int turn = 0; turn < 6; ++turn) {
                     table.Turn("Bob", turn == 0 && round > 0 ? 28 : 13);
                     table.Turn("Ann", 13);
                 }
         },
         AtTable, false},
        {"the opponent still reads when their turn comes",
         [](Table& table) {
             for (int round = 0; round < 40; ++round, table.Deal()) {
                 table.Turn("Ann", 1);
                 table.Turn("Bob", round > 0 ? 27 : 13);
             }
         },
         AtTable, false},
        {"now and then a turn to think about",
         [](Table& table) {
             for (int i = 0; i < 40; ++i) {
                 // Five turns take 35 + 4 * 9 = 71 seconds, so the quick ones have to make up for
                 // the slow one.
                 table.BobsTurns(1, 35);
                 table.BobsTurns(4, 9);
             }
         },
         AtTable, false},
        {"as slow as one can be", [](Table& table) { table.BobsTurns(4, 37); }, AtTable, true},
        {"as slow with tiles from the boneyard", [](Table& table) { table.BobsTurns(4, 37, 2); }, AtTable, true},
        {"quick again when it is too late",
         [](Table& table) {
             table.BobsTurns(4, 37);
             // Sixteen quick turns must not take back the freedom to leave that the slow ones
             // gave.
             table.BobsTurns(16, 1);
         },
         AtTable, true},
        {"a pause",
         [](Table& table) {
             table.Begin("Bob");
             table.Bob.IsAway = true;
             table.Wait(59);
         },
         Away, false},
        {"a minute of pauses",
         [](Table& table) {
             table.Begin("Bob");
             for (int pause = 0; pause < 3; ++pause) {
                 table.Bob.IsAway = true;
                 table.Wait(20);
                 // Bob returns for a second after the first two pauses but not after the third.
                 // That makes 20 + 20 + 21 = 61 seconds away, and no single stretch comes near the
                 // 59 that still pass as Away above.
                 table.Bob.IsAway = pause == 2;
                 table.Wait(1);
             }
         },
         Missing, true},
        {"an outage", [](Table& table) { table.WaitOffline(59); }, Unheard, true},
        {"a long outage", [](Table& table) { table.WaitOffline(61); }, Overdue, true},
        {"the opponent leaves in Ann's turn",
         [](Table& table) {
             // The deal matters: 50 seconds into Ann's first turn of a new round Bob counts as
             // Replaced, while 41 without a deal give HasGivenUp in the next case.
             table.Deal();
             table.Begin("Ann");
             table.Wait(50);
             table.Bob.IsOnline = false;
             table.Wait(1);
         },
         Replaced, true},
        {"the opponent has waited for Ann in vain",
         [](Table& table) {
             table.Begin("Ann");
             table.Wait(41);
             table.Bob.IsOnline = false;
             table.Wait(1);
         },
         HasGivenUp, true},
        {"her move has never reached them",
         [](Table& table) {
             table.Turn("Ann", 30);
             table.Link.HasDelivered = false;
             table.Begin("Bob");
             // With the move undelivered, Ann's 30 seconds and these 11 add up to the same 41 as
             // in the case before.
             table.Wait(11);
             table.Bob.IsOnline = false;
             table.Wait(1);
         },
         HasGivenUp, true},
        {"the room is lost",
         [](Table& table) {
             table.Room.IsOnline = table.Bob.IsOnline = false;
             table.Wait(1);
         },
         Cut, true},
        {"a friend may come back",
         [](Table& table) {
             table.Room.Properties.RoomType = DominoesRoomType::Lobby;
             table.Bob.IsOnline = false;
             // A single Look with no time passing is enough here.
             table.Watch.Look(table.Room, table.Link);
         },
         Away, false},
    };
    for (const auto& [what, happens, presence, isFreeToLeave] : cases) {
        SCOPED_TRACE(what);
        // A new table for each case, since the watch carries what it has seen from one turn to the
        // next.
        Table table;
        happens(table);
        EXPECT_EQ(table.Watch.Presence(), presence);
        EXPECT_EQ(table.Watch.IsFreeToLeave(), isFreeToLeave);
    }
}

}  // namespace
}  // namespace Tavrinomek::Common
