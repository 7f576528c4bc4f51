#include "game/commands/FairPlay.h"

#include "game/DominoesVariants.h"
#include "game/rooms/SerializableProperties.h"
#include "game/rules/Deal.h"

namespace Tavrinomek::Common {

namespace {

// The master chooses the tiles, but neither keeps fewer nor hides any, nor deals to a ghost.
template <class Deal>
bool IsWholeDeal(const Deal& deal) {
    const auto isFull = [](const SerializablePlayerDices& hand) { return hand.dices.size() == DefaultDicesCount; };
    const size_t dealt = deal.playersDices.size() * DefaultDicesCount;
    return deal.playersDices.size() == GameState::Seats && std::ranges::all_of(deal.playersDices, isFull) &&
           dealt + deal.boneyardDices.size() == BuildFullSet().size();
}

// A room for strangers says what is played there, and until when.
bool IsGameOfRoom(const CreateGameCommand& command, const PhotonRoom& room) {
    const auto promised = SerializableDominoesRoomProperties::From(room.Properties);
    const GameId variant = GameCommandMapper::Apply(command.game);
    return (promised.GameId.empty() || promised.GameId == VariantOf(variant).RoomWord) &&
           (promised.MaxScore == 0 || promised.MaxScore == command.maxScore);
}

bool HasMoved(const std::string& playerId, const GameState& game) {
    const auto moves = std::ranges::count(game.RoundActions, playerId, &PlayerAction::InstigatorId);
    return game.FindHand(playerId) && (game.Round > 1 || moves > 0);
}

struct Judge {
    const PhotonMessage& Message;
    const PhotonRoom& Room;
    const GameState& Game;

    // Strangers play one game. A friend also begins the next one, and takes back a running one in which they haven't
    // moved: they have the seat of somebody who was lost, or have called it off while this player was on the way.
    bool operator()(const CreateGameCommand& command) const {
        const bool isRunning = Game.GameRunningState == TriggerState::Active;
        const bool mayBeginAnew = Room.IsOfFriends() && !(isRunning && HasMoved(Message.SenderId, Game));
        return Message.WasSenderMaster && (!HasBegun() || mayBeginAnew) && command.maxScore > 0 &&
               IsGameOfRoom(command, Room);
    }
    bool operator()(const StartGameCommand& command) const {
        const bool isInIt = std::ranges::count(command.data.playersIds, Message.SenderId) > 0;
        return !HasBegun() && isInIt && IsFairDeal(command);
    }
    bool operator()(const StartRoundCommand& command) const { return IsFairDeal(command); }
    bool operator()(const MoveCommand& command) const { return command.instigatorId == Message.SenderId; }

    bool HasBegun() const { return Game.GameRunningState != TriggerState::None; }
    bool IsFairDeal(const auto& command) const { return Message.WasSenderMaster && IsWholeDeal(command.data); }
};

}  // namespace

bool IsFair(const AnyGameCommand& command, const PhotonMessage& message, const std::string& me, const PhotonRoom& room,
            const GameState& game) {
    const bool isMyOwn = message.SenderId == me;  // also from an earlier stay in the room
    return isMyOwn || std::visit(Judge{message, room, game}, command);
}

bool IsOfOthers(const AnyGameCommand& command, const std::string& me, const GameState& game) {
    if (std::holds_alternative<CreateGameCommand>(command)) return false;
    const auto* start = std::get_if<StartGameCommand>(&command);
    return start ? std::ranges::count(start->data.playersIds, me) == 0 : !game.FindHand(me);
}

}  // namespace Tavrinomek::Common
