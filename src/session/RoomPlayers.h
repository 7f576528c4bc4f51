// The two players at a table, for the models that show them.
#pragma once

#include "base/flow/Property.h"
#include "repositories/GameRepository.h"

namespace Tavrinomek::Common {

// Whether somebody has taken the seat of a friend who has left their running game. Then that game can't go on.
inline bool IsGameOfOthers(const DominoesRoom& room, const GameState& game) {
    const auto takesPart = [&](const DominoesPlayer& player) { return game.FindHand(player.Id) != nullptr; };
    const bool isPrivate = room.Properties.RoomType == DominoesRoomType::Lobby;
    return isPrivate && game.GameRunningState == TriggerState::Active && !std::ranges::all_of(room.Players, takesPart);
}

// Whether it was dealt, but nobody has made a move.
inline bool IsUntouched(const GameState& game) {
    return game.GameRunningState == TriggerState::Active && game.Round <= 1 && game.BoardDices.empty();
}

// A bot has no connection that could be lost.
inline bool IsLost(const DominoesPlayer& player) { return !player.IsOnline && !player.IsBot; }

class RoomPlayers {
public:
    const IProperty<DominoesPlayer>& Main() const { return _main; }
    const IProperty<DominoesPlayer>& Opponent() const { return _opponent; }  // the last one, also when they have left

    // Until the subscriptions are cleared. The owner is the model that this belongs to.
    template <class Owner>
    void Follow(Owner* owner, const IGameRepository& game, CompositeDisposable& subscriptions) {
        const auto findOpponent = [this](const std::vector<DominoesPlayer>& players) {
            const auto other = std::ranges::find(players, false, &DominoesPlayer::IsMe);
            const bool isMeant = other != players.end() && (_keptId.empty() || _keptId == other->Id);
            if (isMeant) _opponent.Set(*other);
        };
        const auto rememberFriend = [this](const TableFriend& tableFriend) {
            if (!tableFriend.Player.IsNone()) _opponent.Set(tableFriend.Player);
        };
        const auto findMe = [this](const DominoesPlayer& player) { _main.Set(player); };
        subscriptions.Add(game.GetFriendState().Once().Subscribe(Bind(owner, rememberFriend)),
                          game.GetPlayersState().Subscribe(Bind(owner, findOpponent)),
                          game.GetLocalPlayersState().Subscribe(Bind(owner, findMe)));
    }

    // From now on nobody else is shown: whoever takes their seat hasn't played this game.
    void KeepOpponent(const std::string& id) { _keptId = id; }

    void ForgetOpponent() {
        if (!_opponent.Get().IsNone()) _opponent.Set(DominoesPlayer::None());
    }
    void Forget() {
        _opponent.Set(DominoesPlayer::None());
        _main.Set(DominoesPlayer::None());
    }

private:
    BehaviorProperty<DominoesPlayer> _main{DominoesPlayer::None()};
    BehaviorProperty<DominoesPlayer> _opponent{DominoesPlayer::None()};
    std::string _keptId;
};

}  // namespace Tavrinomek::Common
