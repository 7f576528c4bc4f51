// What stands behind the table of one game: everything that its presenter works with, made anew for every table.
#pragma once

#include <memory>

namespace Tavrinomek::Common {

class ChatModel;
class GameHandlerModel;
class IAdsModel;
class IFirebaseRepository;
class ISettingsModel;
class LocalGameModel;
class RemoteGameModel;

struct PresenterGameModel {
    std::shared_ptr<RemoteGameModel> Remote;
    std::shared_ptr<LocalGameModel> Local;
    std::shared_ptr<ISettingsModel> Settings;
    std::shared_ptr<ChatModel> Chat;
    std::shared_ptr<IAdsModel> Ads;
    std::shared_ptr<GameHandlerModel> GameHandler;
    std::shared_ptr<IFirebaseRepository> Links;  // of friends

    static PresenterGameModel Create();  // with the usual ones
};

}  // namespace Tavrinomek::Common
