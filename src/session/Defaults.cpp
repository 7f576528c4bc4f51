// The constructors that take the usual services.

#include "domain/analytics/AnalyticsManager.h"
#include "repositories/ChatRepository.h"
#include "repositories/ConfigRepository.h"
#include "repositories/FirebaseRepository.h"
#include "repositories/GameRepository.h"
#include "repositories/GameStatisticsRepository.h"
#include "repositories/HostRepository.h"
#include "repositories/LeaguesRepository.h"
#include "repositories/PlayersRepository.h"
#include "repositories/TournamentsRepository.h"
#include "session/ChatModel.h"
#include "session/GameHandlerModel.h"
#include "session/GamePlayersModel.h"
#include "session/LobbyModel.h"
#include "session/MatchmakingModel.h"
#include "session/RemoteGameModel.h"

namespace Tavrinomek::Common {

ChatModel::ChatModel() : ChatModel(std::make_shared<ChatRepository>()) {}
GameHandlerModel::GameHandlerModel()
    : GameHandlerModel(std::make_shared<GameRepository>(), std::make_shared<TournamentsRepository>(),
                       std::make_shared<LeaguesRepository>(), std::make_shared<GameStatisticsRepository>(),
                       std::make_shared<AnalyticsManager>()) {}
GamePlayersModel::GamePlayersModel()
    : GamePlayersModel(std::make_shared<GameRepository>(), std::make_shared<ChatRepository>()) {}
LobbyModel::LobbyModel()
    : LobbyModel(std::make_shared<GameRepository>(), std::make_shared<ConfigRepository>(),
                 std::make_shared<PlayersRepository>(), nullptr, std::make_shared<AnalyticsManager>()) {}
MatchmakingModel::MatchmakingModel()
    : MatchmakingModel(std::make_shared<GameRepository>(), std::make_shared<ConfigRepository>(),
                       std::make_shared<PlayersRepository>(), std::make_shared<AnalyticsManager>()) {}
RemoteGameModel::RemoteGameModel() : RemoteGameModel(std::make_shared<GameRepository>(), nullptr) {}

}  // namespace Tavrinomek::Common
