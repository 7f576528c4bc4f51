// The two players at the table for the card that shows one of them, and whether the opponent's messages are heard.
#pragma once

#include <map>

#include "session/RoomPlayers.h"

namespace Tavrinomek::Common {

class IChatRepository;

class GamePlayersModel final : public std::enable_shared_from_this<GamePlayersModel> {
public:
    GamePlayersModel();
    GamePlayersModel(std::shared_ptr<IGameRepository> game, std::shared_ptr<IChatRepository> chat);

    void Initialize();  // follows the room from now on
    void Dispose() { _disposables.Dispose(); }

    const IProperty<DominoesPlayer>& MainPlayer() const { return _players.Main(); }
    const IProperty<DominoesPlayer>& OpponentPlayer() const { return _players.Opponent(); }

    const IProperty<std::map<std::string, bool>>& MutedPlayers() const;  // by the id of the player
    bool IsPlayerMuted(const std::string& playerId) const;
    void ToggleMute(const std::string& playerId);  // nobody mutes themselves

private:
    const std::shared_ptr<IGameRepository> _gameRepository;
    const std::shared_ptr<IChatRepository> _chatRepository;
    RoomPlayers _players;
    CompositeDisposable _disposables;
};

}  // namespace Tavrinomek::Common
