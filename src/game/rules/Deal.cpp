/*
 * Deals the tiles of a round, checks a deal and sets the game up from it, and works out who opens
 * and whose turn follows. Dealing leaves the game as it is: it takes the hands out of one shuffled
 * set, and what remains is the boneyard. The setup then reads the past results for the round
 * number and the opener, so these must be complete before it runs.
 */
#include "game/rules/Deal.h"

#include "core/Collections.h"
#include "game/DominoesVariants.h"
#include "game/rules/Board.h"

namespace Tavrinomek::Common {

namespace {

template <class Condition>
Dice TakeRandomDice(std::vector<Dice>& dices, Condition isAllowed) {
    // With no allowed tile left, the redraw below would never end.
    if (std::none_of(dices.begin(), dices.end(), isAllowed))
        throw std::invalid_argument("too few tiles for so many players");
    Dice taken = GetRandomElement(dices);
    while (!isAllowed(taken)) taken = GetRandomElement(dices);
    std::erase(dices, taken);
    return taken;
}

std::vector<Dice> DealHand(std::vector<Dice>& boneyard, bool mustHaveDouble, int maxDoubles) {
    const auto isDouble = [](const Dice& dice) { return dice.IsDouble(); };
    std::vector<Dice> hand;
    if (mustHaveDouble) hand.push_back(TakeRandomDice(boneyard, isDouble));
    while (hand.size() < DefaultDicesCount) {
        // Counted anew before each draw, the guaranteed double included: with a limit of 3, a hand
        // that holds three doubles takes only other tiles from then on.
        const bool takesDoubles = std::count_if(hand.begin(), hand.end(), isDouble) < maxDoubles;
        hand.push_back(TakeRandomDice(boneyard, [&](const Dice& dice) { return takesDoubles || !dice.IsDouble(); }));
    }
    // Without this the guaranteed double would lie first in the hand.
    Shuffle(hand);
    return hand;
}

std::string FindOwnerOfHighestDice(const GameState& game) {
    const PlayerDice* highest = nullptr;
    // Only a higher tile replaces the one found, so on a tie, such as 3-6 and 4-5, the earlier
    // hand wins.
    for (const auto& hand : game.PlayersHands)
        for (const auto& dice : hand.Dices)
            if (!highest || dice.CompareTo(*highest) > 0) highest = &dice;
    return highest ? highest->OwnerId : std::string();
}

}  // namespace

std::vector<Dice> BuildFullSet() {
    std::vector<Dice> set;
    for (int high = Dice::MaxSide; high >= 0; --high)
        for (int low = high; low >= 0; --low) set.push_back({low, high});
    return set;
}

InitialRoundData DealRound(const GameState& game, const std::vector<std::string>& playersIds, int round,
                           int maxDoubles) {
    const std::string opener = round > 1 && VariantOf(game.Game).CountsFives ? FindActivePlayerId(game) : "";
    InitialRoundData deal{BuildFullSet(), {}};
    Shuffle(deal.Boneyard);
    for (const auto& id : playersIds) {
        // With a double in every hand, the highest tile of the first round is a double, which is
        // what an All Fives opener has to lay.
        const bool mustHaveDouble = round == 1 || id == opener;
        deal.PlayersDices.emplace_back(id, DealHand(deal.Boneyard, mustHaveDouble, maxDoubles));
    }
    return deal;
}

void CheckDeal(const std::vector<std::string>& playersIds, const InitialRoundData& deal) {
    const auto& hands = deal.PlayersDices;
    const auto hasSeatAndHand = [&](const std::string& id) {
        const auto isTheirs = [&](const PlayerHand& hand) { return hand.OwnerId == id && !hand.Dices.empty(); };
        return !id.empty() && std::count(playersIds.begin(), playersIds.end(), id) == 1 &&
               std::count_if(hands.begin(), hands.end(), isTheirs) == 1;
    };
    // Equal numbers and exactly one hand for each id together rule out a stranger's hand: with two
    // players, a third hand fails the first test and two hands of the same player the second.
    if (hands.size() != playersIds.size() || !std::all_of(playersIds.begin(), playersIds.end(), hasSeatAndHand))
        throw std::invalid_argument("the deal needs one hand for each player");

    // The boneyard must come without empty slots, since a none tile isn't of the set. Nor is 5-3,
    // so a tile can't slip in a second time with its sides turned.
    std::vector<Dice> dices = deal.Boneyard;
    for (const auto& hand : hands) dices.insert(dices.end(), hand.Dices.begin(), hand.Dices.end());
    for (const auto& dice : dices)
        if (!dice.IsOfTheSet() || std::count(dices.begin(), dices.end(), dice) != 1)
            throw std::invalid_argument("the deal has a tile twice, or one that doesn't exist: " + dice.ToString());
}

void SetUpRound(GameState& game, const InitialRoundData& deal) {
    game.Round = FindNextRound(game);
    game.BoardDices = {};
    game.RoundActions = {};
    for (auto& score : game.PlayersRoundScore.Edit()) score.Score = 0;

    for (auto& hand : game.PlayersHands.Edit()) {
        hand.Dices.clear();
        for (const auto& dealt : deal.PlayersDices)
            if (dealt.OwnerId == hand.OwnerId) hand.AddDices({dealt.Dices.begin(), dealt.Dices.end()});
    }
    // Padded with none tiles to a fixed number of slots; a tile drawn later leaves a none tile in
    // its place.
    std::vector<Dice> slots = deal.Boneyard;
    slots.resize(GameState::BoneyardSlots, Dice::None());
    game.Boneyard = std::move(slots);

    // Comes after the hands are filled, because the first round and one after a block look for the
    // highest tile in them. The marks come last, as they depend on everything set above.
    game.FirstMovePlayerId = FindActivePlayerId(game);
    game.ActivePlayerId = game.FirstMovePlayerId;
    game.GameRunningState = TriggerState::Active;
    game.RoundRunningState = TriggerState::Active;
    InvalidatePlayersDices(game);
}

int FindNextRound(const GameState& game) { return game.RoundResults.empty() ? 1 : game.RoundResults.back().Round + 1; }

std::string FindActivePlayerId(const GameState& game) {
    if (!game.RoundResults.empty()) {
        const auto& last = game.RoundResults.back();
        if (!VariantOf(game.Game).CountsFives) return FindNextPlayerId(game, last.FirstMovePlayerId);
        if (last.Reason != EndRoundReasonVariant::Block) return last.WinnerId;
    }
    return FindOwnerOfHighestDice(game);
}

std::string FindNextPlayerId(const GameState& game, const std::string& playerId) {
    const auto& ids = game.PlayersIds;
    const auto seat = std::find(ids.begin(), ids.end(), playerId);
    // The distance to the end is 0 for an unknown id and 1 for the last seat, and both lead to the
    // first seat.
    const bool isLastSeatOrNone = ids.end() - seat <= 1;
    if (isLastSeatOrNone) return ids.empty() ? std::string() : ids.front();
    return *std::next(seat);
}

}  // namespace Tavrinomek::Common
