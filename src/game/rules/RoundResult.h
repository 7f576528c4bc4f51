// How a round ended and what it brought to whom.
#pragma once

#include <string>
#include <vector>

namespace Tavrinomek::Common {

struct PlayerScore {
    std::string OwnerId;
    int Score = 0;
};

// The score of that player; throws std::out_of_range when they aren't in the list.
int FindScore(const std::vector<PlayerScore>& scores, const std::string& playerId);

enum class EndRoundReasonVariant {
    WinScoreReached = 0,  // a player reached the winning score by their moves
    Block = 1,            // nobody can lay or draw any more
    Domino = 2            // a player has laid their last tile
};

struct RoundResult {
    int Round = 0;           // the first round is 1
    float RoundEndTime = 0;  // on the game's clock, in seconds
    EndRoundReasonVariant Reason = EndRoundReasonVariant::WinScoreReached;
    std::string WinnerId;
    int WinnerScore = 0;  // for winning the round
    std::string FirstMovePlayerId;
    std::vector<PlayerScore> PlayersRoundScore;  // scored by moves during the round
    std::vector<PlayerScore> PlayerTotalScore;   // before the round was counted
    std::vector<PlayerScore> PlayerDicesScore;   // the pips left in each hand

    // What the round brought to the player, and their total after it.
    int GetPlayerFullRoundScore(const std::string& playerId) const;
    int GetPlayerScore(const std::string& playerId) const;
};

}  // namespace Tavrinomek::Common
