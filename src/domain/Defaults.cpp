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
#include "domain/profile/MyProfileEditorModel.h"
#include "domain/settings/ConfigModel.h"
#include "domain/settings/InternalSettingsModel.h"
#include "domain/startup/ApplicationInitializationModel.h"

namespace Tavrinomek::Common {

AnalyticsManager::AnalyticsManager() : AnalyticsManager(nullptr, nullptr, nullptr) {}
EventFunction::EventFunction() : EventFunction(std::make_shared<AnalyticsManager>()) {}
CheckGameScoreMultiplierAvailabilityFunction::CheckGameScoreMultiplierAvailabilityFunction()
    : CheckGameScoreMultiplierAvailabilityFunction(nullptr) {}

StartUpServices StartUpServices::Usual() { return {}; }

AdGameModel::AdGameModel() : AdGameModel(nullptr) {}
AdsModel::AdsModel() : AdsModel(nullptr) {}
GameScoreMultiplierRouletteModel::GameScoreMultiplierRouletteModel()
    : GameScoreMultiplierRouletteModel(nullptr, nullptr) {}
JackpotGameModel::JackpotGameModel() : JackpotGameModel(nullptr, nullptr) {}
MiniGamesModel::MiniGamesModel() : MiniGamesModel(nullptr, nullptr) {}
PlayerInventoryShopModel::PlayerInventoryShopModel() : PlayerInventoryShopModel(Services()) {}

ApplicationInfoModel::ApplicationInfoModel() : ApplicationInfoModel(nullptr, nullptr) {}
DominoesGamesModel::DominoesGamesModel() : DominoesGamesModel(nullptr) {}
GameAdvicesModel::GameAdvicesModel() : GameAdvicesModel(nullptr) {}
MainMenuModel::MainMenuModel() : MainMenuModel(Services()) {}
StartGameModel::StartGameModel() : StartGameModel(nullptr, nullptr, std::make_shared<AnalyticsManager>()) {}

AchievementsModel::AchievementsModel() : AchievementsModel(nullptr) {}
InboxModel::InboxModel() : InboxModel(nullptr, nullptr) {}
MyProfileEditorModel::MyProfileEditorModel() : MyProfileEditorModel(Services()) {}

ConfigModel::ConfigModel() : ConfigModel(nullptr) {}
InternalSettingsModel::InternalSettingsModel() : InternalSettingsModel(Services()) {}

}  // namespace Tavrinomek::Common
