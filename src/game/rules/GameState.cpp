/*
 * Answers questions about one snapshot without changing it. The questions about moves build on
 * each other: the open ends of the board decide whether a hand has a tile to lay, and that,
 * together with the boneyard, decides whether the player must draw.
 */
#include "game/rules/GameState.h"

#include "game/DominoesVariants.h"

namespace Tavrinomek::Common {

GameState GameState::Empty() {
    GameState state;
    state.MaxScore = -1;
    state.MaxRound = -1;
    // IsEmpty tests for this negative round. A default-constructed state has round 0 and so
    // doesn't count as empty.
    state.Round = -1;
    return state;
}

int GameState::GetPlayerTotalScore(const std::string& playerId) const { return FindScore(PlayersTotalScore, playerId); }
int GameState::GetPlayerRoundScore(const std::string& playerId) const { return FindScore(PlayersRoundScore, playerId); }

int GameState::GetPlayerScore(const std::string& playerId) const {
    // Nothing is counted twice, because EndRound sets the round's points to 0 when it banks them.
    return GetPlayerTotalScore(playerId) + GetPlayerRoundScore(playerId);
}

TimeSpan GameState::GetGameDuration() const {
    if (RoundResults.empty()) return {};
    return TimeSpan::FromSeconds(RoundResults.back().RoundEndTime - GameStartTime);
}

bool GameState::IsBoneyardAvailable() const {
    // The list keeps its size when tiles are drawn, so only a slot with a real tile shows that
    // something is left.
    const auto isTile = [](const Dice& dice) { return !dice.IsNone(); };
    return VariantOf(Game).HasBoneyard && std::any_of(Boneyard.begin(), Boneyard.end(), isTile);
}

std::vector<BoardDiceEmptySlots> GameState::GetBoardEmptySlots() const {
    std::vector<BoardDiceEmptySlots> all;
    all.reserve(UpToFour<Dice>::static_capacity);
    for (const auto& dice : BoardDices) {
        if (!dice.HasEmptySlot()) continue;
        auto sides = dice.EmptySlots();
        // Equal neighbours collapse into one: sides 5, 5 become 5.
        sides.erase(std::unique(sides.begin(), sides.end()), sides.end());
        all.push_back({dice, sides});
    }
    return all;
}

bool GameState::IsPlayerHasValidDice(const std::string& playerId) const {
    const auto* hand = FindHand(playerId);
    // Somebody without a hand has nothing to lay; this is no error here, unlike in the score
    // getters.
    if (!hand) return false;
    const auto slots = GetBoardEmptySlots();
    const auto fits = [&](const Dice& dice) { return IsDiceCanBePlacedOnBoard(slots, dice); };
    return std::any_of(hand->Dices.begin(), hand->Dices.end(), fits);
}

bool GameState::IsPlayerMustPickBoneyardDice(const std::string& playerId) const {
    // Between rounds ActivePlayerId is empty, so without the first test an empty id would pass for
    // the active player.
    return !playerId.empty() && playerId == ActivePlayerId && IsBoneyardAvailable() && !IsPlayerHasValidDice(playerId);
}

const PlayerHand* GameState::FindHand(const std::string& playerId) const {
    const auto isTheirs = [&](const PlayerHand& hand) { return hand.OwnerId == playerId; };
    const auto found = std::find_if(PlayersHands.begin(), PlayersHands.end(), isTheirs);
    // The pointer leads into this state's list, so don't keep it across a change of the hands.
    return found == PlayersHands.end() ? nullptr : &*found;
}

const BoardDice* GameState::FindBoardDice(const Dice& dice) const {
    const auto found = std::find(BoardDices.begin(), BoardDices.end(), dice);
    return found == BoardDices.end() ? nullptr : &*found;
}

bool IsDiceCanBePlacedOnBoard(const std::vector<BoardDiceEmptySlots>& emptySlots, const Dice& dice) {
    const auto takes = [&](const BoardDiceEmptySlots& slot) { return slot.Takes(dice); };
    return emptySlots.empty() || std::any_of(emptySlots.begin(), emptySlots.end(), takes);
}

}  // namespace Tavrinomek::Common
