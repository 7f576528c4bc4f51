// A whole game at one moment, with the questions that the table and the computer player ask of it.
#pragma once

#include "base/DateTime.h"
#include "game/rules/GameId.h"
#include "game/rules/PlayerAction.h"
#include "game/rules/PlayerHand.h"
#include "game/rules/RoundResult.h"
#include "game/rules/SharedList.h"

namespace Tavrinomek::Common {

enum class TriggerState {
    None = 0,    // not begun
    Active = 1,  // running
    Idle = 2     // over
};
BOOST_DESCRIBE_ENUM(TriggerState, None, Active, Idle)

// The value is the snapshot: changing a copy changes no other state, and copying is cheap.
struct GameState {
    static constexpr int BoneyardSlots = 14;
    static constexpr size_t Seats = 2;  // at a table

    SharedList<std::string> PlayersIds;  // in the order of turns
    SharedList<Dice> Boneyard;           // always all slots; an empty one holds the none tile
    SharedList<PlayerHand> PlayersHands;
    SharedList<PlayerScore> PlayersTotalScore;  // banked at the end of earlier rounds
    SharedList<PlayerScore> PlayersRoundScore;  // scored by moves in this round
    SharedList<BoardDice> BoardDices;           // in the order they were laid
    SharedList<PlayerAction> RoundActions;      // tiles laid and passes of this round, but no draws
    SharedList<RoundResult> RoundResults;
    std::string FirstMovePlayerId;  // who opened this round
    std::string ActivePlayerId;     // who is to move; empty between rounds
    TriggerState RoundRunningState = TriggerState::None;
    TriggerState GameRunningState = TriggerState::None;
    GameId Game = GameId::None;
    int MaxScore = 0;               // the score that ends the game
    int MaxRound = 0;               // carried and shown, ends nothing
    int Round = 0;                  // the first one is 1
    float GameStartTime = 0;        // on the game's clock, in seconds
    int64_t GameStartTimeUnix = 0;  // the date and time on the player's wall, in seconds since 1970

    // Stands for "no game was ever created".
    static GameState Empty();
    bool IsEmpty() const { return Round < 0; }

    bool HasRoundActions() const { return !RoundActions.empty(); }
    bool IsRoundJustStarted() const { return RoundActions.empty(); }

    // They throw std::out_of_range for somebody who isn't in the game.
    int GetPlayerTotalScore(const std::string& playerId) const;
    int GetPlayerRoundScore(const std::string& playerId) const;
    int GetPlayerScore(const std::string& playerId) const;  // both together

    // From the start to the end of the last finished round.
    TimeSpan GetGameDuration() const;

    bool IsBoneyardAvailable() const;
    std::vector<BoardDiceEmptySlots> GetBoardEmptySlots() const;
    bool IsPlayerHasValidDice(const std::string& playerId) const;
    bool IsPlayerMustPickBoneyardDice(const std::string& playerId) const;

    const PlayerHand* FindHand(const std::string& playerId) const;
    const BoardDice* FindBoardDice(const Dice& dice) const;
};

// Whether a tile may lie at one of these open ends; an empty board takes any tile.
bool IsDiceCanBePlacedOnBoard(const std::vector<BoardDiceEmptySlots>& emptySlots, const Dice& dice);

}  // namespace Tavrinomek::Common
