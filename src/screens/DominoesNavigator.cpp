#include "screens/DominoesNavigator.h"

#include "base/Guard.h"
#include "base/Singletons.h"
#include "domain/economy/AdsModel.h"
#include "platform/canvas/Window.h"
#include "presentation/models/AchievementViewModel.h"
#include "presentation/models/DialogViewModels.h"
#include "presentation/models/DominoesGameViewModel.h"
#include "presentation/models/GameResultViewModel.h"
#include "presentation/models/InventoryShopItemViewModel.h"
#include "presentation/models/LobbySettingsViewModels.h"
#include "presentation/models/RoundResultViewModel.h"

namespace Tavrinomek::Common {

namespace {

// Most screens are told one thing, which then has no name.
template <class T>
std::shared_ptr<Bundle> ArgsWith(const T& value, const std::string& key = "") {
    const auto args = std::make_shared<Bundle>();
    args->Set(key, value);
    return args;
}

std::shared_ptr<Bundle> MainMenuArgs(MainMenuPage page, bool withStartNewGameOption) {
    const auto args = ArgsWith(page, "page");
    args->Set("start-new-game", withStartNewGameOption);
    return args;
}

}  // namespace

void DominoesNavigator::Create() { Singletons::Set<IDominoesNavigator>(std::make_shared<DominoesNavigator>()); }

DominoesNavigator::DominoesNavigator() : DominoesNavigator(std::make_shared<AdsModel>()) {}

bool DominoesNavigator::OpenDialog(const std::string& endpoint, SceneController* instigator,
                                   std::shared_ptr<Bundle> args) {
    auto request = OpenSceneParams::CreateDialogParams(endpoint);
    request.SetSceneArgs(std::move(args));
    if (instigator) request.SetParent(*instigator);
    return Manager().OpenScene(request.Create());
}

void DominoesNavigator::OpenThroughAd(const std::string& placement, const std::string& endpoint,
                                      std::shared_ptr<Bundle> args) {
    bool isOnItsWay = false;
    Guarded("advertisement before " + endpoint, [&] {
        if (!_adsModel->IsAdAvailableForUser(AdType::Interstitial, placement)) return;
        const auto detour = ArgsWith(placement, "data");
        detour->Set("final-destination", endpoint);
        detour->Set("destination-args", args);
        isOnItsWay = Manager().OpenScene(OpenSceneParams::CreateParams("InterstitialAd").SetSceneArgs(detour).Create());
    });
    if (!isOnItsWay) OpenScene(endpoint, std::move(args));
}

void DominoesNavigator::OpenScene(const std::string& endpoint, std::shared_ptr<Bundle> args) {
    ApplicationNavigator::OpenScene(endpoint, std::move(args));
}

// The home page is where every way back ends: from there none leads to where the player has just left.
void DominoesNavigator::GoBackOrDefault() {
    if (GetHistoryLength() > 0) return GoBack();
    OpenMainMenu(MainMenuPage::Home, false);
    ClearHistory();
}

void DominoesNavigator::CloseGame() { Window::Instance().Close(); }

void DominoesNavigator::OpenMainMenu(MainMenuPage page, bool withStartNewGameOption) {
    OpenScene("MainMenu", MainMenuArgs(page, withStartNewGameOption));
}
void DominoesNavigator::OpenStartGameDialog(SceneController& instigator, DominoesGameId game) {
    OpenDialog("StartGameDialog", &instigator, ArgsWith(game));
}
void DominoesNavigator::OpenGameScoreMultiplierScene(const DominoesGameViewModel& game) {
    Manager().OpenScene(OpenSceneParams::CreateParams("GameScoreMultiplier").SetSceneArgs(ArgsWith(game)).Create());
}
void DominoesNavigator::OpenMatchmaking(const DominoesGameViewModel& game) {
    OpenThroughAd(AdPlacement::Interstitial::GameStart, "Matchmaking", ArgsWith(game));
}
void DominoesNavigator::OpenLobby(const std::string& inviteRoomId) { OpenScene("Lobby", ArgsWith(inviteRoomId)); }
void DominoesNavigator::OpenLobbySettingsDialog(SceneController& instigator,
                                                const LobbySettingsDialogViewModel& settings) {
    OpenDialog("LobbySettingsDialog", &instigator, ArgsWith(settings));
}

void DominoesNavigator::OpenGame(const DominoesGameViewModel& game) { OpenScene("Game", ArgsWith(game)); }
bool DominoesNavigator::OpenRoundResultDialog(SceneController& instigator, const RoundResultViewModel& result) {
    return OpenDialog("RoundResultDialog", &instigator, ArgsWith(result));
}
bool DominoesNavigator::OpenAdBreakDialog(SceneController& instigator, const std::string& placement,
                                          const std::vector<CustomAdEvent>& events) {
    const auto args = ArgsWith(placement, "placement");
    args->Set("custom-events", events);
    return OpenDialog("AdBreakDialog", &instigator, args);
}
void DominoesNavigator::OpenGameResult(const GameResultViewModel& result) { OpenScene("GameResult", ArgsWith(result)); }
void DominoesNavigator::OpenGameResultsDialog(const GameResultViewModel& result) {
    OpenDialog("GameResultsDialog", nullptr, ArgsWith(result));
}
void DominoesNavigator::QuitGame(MainMenuPage page) {
    OpenThroughAd(AdPlacement::Interstitial::GameQuit, "MainMenu", MainMenuArgs(page, false));
}

void DominoesNavigator::OpenProfileEditor() { OpenScene("EditMyProfile", nullptr); }
void DominoesNavigator::OpenWhoAreYouDialog() { OpenDialog("WhoAreYouDialog", nullptr); }
void DominoesNavigator::OpenPlayerProfileDialog(const std::string& playerId) {
    OpenDialog("ProfileDialog", nullptr, ArgsWith(playerId, "profile-id"));
}
void DominoesNavigator::OpenPlayerCardDialog(bool me) { OpenDialog("PlayerCardDialog", nullptr, ArgsWith(me)); }
void DominoesNavigator::OpenAchievementDialog(const AchievementViewModel& achievement) {
    OpenDialog("AchievementDialog", nullptr, ArgsWith(achievement, "data"));
}
void DominoesNavigator::OpenInboxDialog() { OpenDialog("InboxDialog", nullptr); }
void DominoesNavigator::OpenMiniGamesDialog(SceneController& instigator) { OpenDialog("MiniGamesDialog", &instigator); }
void DominoesNavigator::OpenJackpot() { OpenScene("Jackpot", nullptr); }
void DominoesNavigator::OpenAdMiniGameDialog() {
    Manager().OpenScene(OpenSceneParams::CreateDialogParams("AdMiniGameDialog").SetFullscreenDialog(true).Create());
}
void DominoesNavigator::OpenNotEnoughBalanceDialog(SceneController& instigator) {
    OpenDialog("NotEnoughBalanceDialog", &instigator);
}
void DominoesNavigator::OpenShopDialog(const ShopDialogViewModel& shop) {
    OpenDialog("ShopDialog", nullptr, ArgsWith(shop));
}
void DominoesNavigator::OpenPuchaseConfirmationDialog(SceneController& instigator, InventoryPage page,
                                                      const InventoryShopItemViewModel& item) {
    const auto args = ArgsWith(item, "Data");
    args->Set("Page", page);
    OpenDialog("PurchaseConfirmationDialog", &instigator, args);
}

void DominoesNavigator::OpenMessageBoxDialog(SceneController& instigator, const MessageBoxDialogViewModel& messageBox) {
    OpenDialog("MessageBoxDialog", &instigator, ArgsWith(messageBox));
}
void DominoesNavigator::OpenChoicesDialog(SceneController& instigator, const ChoicesDialogViewModel& choices) {
    OpenDialog("ChoicesDialog", &instigator, ArgsWith(choices));
}
bool DominoesNavigator::OpenSettingsDialog(SceneController& instigator, const OpenSettingsDialogViewModel& settings) {
    return OpenDialog("SettingsDialog", &instigator, ArgsWith(settings));
}
void DominoesNavigator::OpenInfoDialg(const std::string& text) {
    OpenDialog("InfoDialog", nullptr, ArgsWith(text, "data"));
}
void DominoesNavigator::OpenAboutDialog() { OpenDialog("AboutDialog", nullptr); }
void DominoesNavigator::OpenRateApp() { OpenDialog("RateApp", nullptr); }
void DominoesNavigator::OpenRateAppDialog(SceneController& instigator) { OpenDialog("RateAppDialog", &instigator); }
void DominoesNavigator::OpenInternalSettingsDialog() { OpenDialog("InternalSettingsDialog", nullptr); }

}  // namespace Tavrinomek::Common
