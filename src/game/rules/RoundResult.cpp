/*
 * Adds up a player's points from the lists stored with a round. PlayerTotalScore is the total
 * before that round, so the new total needs the round's points and, for the winner, the bonus.
 */
#include "game/rules/RoundResult.h"

namespace Tavrinomek::Common {

int FindScore(const std::vector<PlayerScore>& scores, const std::string& playerId) {
    for (const auto& score : scores)
        if (score.OwnerId == playerId) return score.Score;
    // A missing player is an error and not a score of 0.
    throw std::out_of_range("no score of player \"" + playerId + "\"");
}

int RoundResult::GetPlayerFullRoundScore(const std::string& playerId) const {
    return FindScore(PlayersRoundScore, playerId) + (playerId == WinnerId ? WinnerScore : 0);
}

int RoundResult::GetPlayerScore(const std::string& playerId) const {
    return FindScore(PlayerTotalScore, playerId) + GetPlayerFullRoundScore(playerId);
}

}  // namespace Tavrinomek::Common
