#include "game/commands/FairPlay.h"

#include "game/rules/Deal.h"

namespace Tavrinomek::Common {

namespace {

// The master chooses the tiles, but neither leaves himself fewer nor hides any.
template <class Deal>
bool IsWholeDeal(const Deal& deal) {
    const auto isFull = [](const SerializablePlayerDices& hand) { return hand.dices.size() == DefaultDicesCount; };
    const size_t dealt = deal.playersDices.size() * DefaultDicesCount;
    return std::ranges::all_of(deal.playersDices, isFull) && dealt + deal.boneyardDices.size() == BuildFullSet().size();
}

struct Judge {
    const PhotonMessage& Message;
    const std::string& Me;

    bool operator()(const CreateGameCommand& command) const { return Message.WasSenderMaster && command.maxScore > 0; }
    bool operator()(const StartGameCommand& command) const {
        const bool isMyGame = std::ranges::count(command.data.playersIds, Me) > 0;
        return Message.WasSenderMaster && isMyGame && IsWholeDeal(command.data);
    }
    bool operator()(const StartRoundCommand& command) const {
        return Message.WasSenderMaster && IsWholeDeal(command.data);
    }
    // Moves and draws, which the rules judge.
    bool operator()(const GameCommand& command) const { return command.instigatorId == Message.SenderId; }
};

}  // namespace

bool IsFair(const AnyGameCommand& command, const PhotonMessage& message, const std::string& me) {
    const bool isMyOwn = message.SenderId == me;  // also from an earlier stay in the room
    return isMyOwn || std::visit(Judge{message, me}, command);
}

}  // namespace Tavrinomek::Common
