// The constructors that take the usual services.

#include "domain/analytics/EventFunctions.h"
#include "domain/analytics/GameFlowFunctions.h"
#include "domain/economy/AdGameModel.h"
#include "domain/economy/AdsModel.h"
#include "domain/economy/GameScoreMultiplierRouletteModel.h"
#include "domain/economy/JackpotGameModel.h"
#include "domain/economy/MiniGamesModel.h"
#include "domain/economy/PlayerInventoryShopModel.h"
#include "domain/menu/ApplicationInfoModel.h"
#include "domain/menu/DominoesGamesModel.h"
#include "domain/menu/GameAdvicesModel.h"
#include "domain/menu/MainMenuModel.h"
#include "domain/menu/StartGameModel.h"
#include "domain/profile/AchievementsModel.h"
#include "domain/profile/InboxModel.h"
#include "domain/profile/LeaguesModel.h"
#include "domain/profile/MyProfileEditorModel.h"
#include "domain/settings/ConfigModel.h"
#include "domain/settings/InternalSettingsModel.h"
#include "domain/startup/ApplicationInitializationModel.h"
#include "repositories/ApplicationInfoRepository.h"
#include "repositories/ConfigRepository.h"
#include "repositories/DominoesGamesRepository.h"
#include "repositories/GameAdvicesRepository.h"

namespace Tavrinomek::Common {

AnalyticsManager::AnalyticsManager() : AnalyticsManager(nullptr, nullptr, nullptr) {}
EventFunction::EventFunction() : EventFunction(std::make_shared<AnalyticsManager>()) {}
CheckGameScoreMultiplierAvailabilityFunction::CheckGameScoreMultiplierAvailabilityFunction()
    : CheckGameScoreMultiplierAvailabilityFunction(std::make_shared<ConfigRepository>()) {}

StartUpServices StartUpServices::Usual() { return {}; }

AdGameModel::AdGameModel() : AdGameModel(nullptr) {}
AdsModel::AdsModel() : AdsModel(nullptr) {}
GameScoreMultiplierRouletteModel::GameScoreMultiplierRouletteModel()
    : GameScoreMultiplierRouletteModel(nullptr, std::make_shared<ConfigRepository>()) {}
JackpotGameModel::JackpotGameModel() : JackpotGameModel(nullptr, nullptr) {}
MiniGamesModel::MiniGamesModel() : MiniGamesModel(nullptr, nullptr) {}
PlayerInventoryShopModel::PlayerInventoryShopModel() : PlayerInventoryShopModel(Services()) {}

ApplicationInfoModel::ApplicationInfoModel()
    : ApplicationInfoModel(std::make_shared<ConfigRepository>(), std::make_shared<ApplicationInfoRepository>()) {}
DominoesGamesModel::DominoesGamesModel() : DominoesGamesModel(std::make_shared<DominoesGamesRepository>()) {}
GameAdvicesModel::GameAdvicesModel() : GameAdvicesModel(std::make_shared<GameAdvicesRepository>()) {}
MainMenuModel::MainMenuModel() : MainMenuModel({.Config = std::make_shared<ConfigRepository>()}) {}
StartGameModel::StartGameModel()
    : StartGameModel(std::make_shared<DominoesGamesRepository>(), std::make_shared<ConfigRepository>(),
                     std::make_shared<AnalyticsManager>()) {}

AchievementsModel::AchievementsModel() : AchievementsModel(nullptr) {}
LeaguesModel::LeaguesModel() : LeaguesModel(nullptr) {}
InboxModel::InboxModel() : InboxModel(nullptr, nullptr) {}
MyProfileEditorModel::MyProfileEditorModel() : MyProfileEditorModel(Services()) {}

ConfigModel::ConfigModel() : ConfigModel(std::make_shared<ConfigRepository>()) {}
InternalSettingsModel::InternalSettingsModel() : InternalSettingsModel(Services()) {}

}  // namespace Tavrinomek::Common
