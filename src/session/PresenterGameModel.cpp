#include "session/PresenterGameModel.h"

#include "domain/economy/AdsModel.h"
#include "domain/settings/SettingsModel.h"
#include "repositories/FirebaseRepository.h"
#include "session/ChatModel.h"
#include "session/GameHandlerModel.h"
#include "session/LocalGameModel.h"
#include "session/RemoteGameModel.h"

namespace Tavrinomek::Common {

PresenterGameModel PresenterGameModel::Create() {
    return {.Remote = std::make_shared<RemoteGameModel>(),
            .Local = std::make_shared<LocalGameModel>(),
            .Settings = std::make_shared<SettingsModel>(),
            .Chat = std::make_shared<ChatModel>(),
            .Ads = std::make_shared<AdsModel>(),
            .GameHandler = std::make_shared<GameHandlerModel>(),
            .Links = std::make_shared<FirebaseRepository>()};
}

}  // namespace Tavrinomek::Common
