#include "session/GamePlayersModel.h"

#include "core/Collections.h"
#include "core/Log.h"
#include "repositories/ChatRepository.h"
#include "repositories/GameRepository.h"

namespace Tavrinomek::Common {

GamePlayersModel::GamePlayersModel()
    : GamePlayersModel(std::make_shared<GameRepository>(), std::make_shared<ChatRepository>()) {}

GamePlayersModel::GamePlayersModel(std::shared_ptr<IGameRepository> game, std::shared_ptr<IChatRepository> chat)
    : _gameRepository(std::move(game)), _chatRepository(std::move(chat)) {}

void GamePlayersModel::Initialize() {
    _disposables.Clear();
    _players.Follow(this, *_gameRepository, _disposables);
}

const IProperty<std::map<std::string, bool>>& GamePlayersModel::MutedPlayers() const {
    return _chatRepository->GetMutedPlayers();
}

bool GamePlayersModel::IsPlayerMuted(const std::string& playerId) const {
    return Get(MutedPlayers().Get(), playerId, false);
}

void GamePlayersModel::ToggleMute(const std::string& playerId) {
    if (playerId == _players.Main().Get().Id) return Log::PublicInfo("you can not mute main player");
    _chatRepository->SetPlayerMuted(playerId, !IsPlayerMuted(playerId));
}

}  // namespace Tavrinomek::Common
