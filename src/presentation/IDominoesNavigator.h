// The way to every screen and dialog of the game, one function each. Scenes reach it through their base class.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "game/records/Ads.h"
#include "game/rules/GameId.h"

namespace Tavrinomek::Core {
class Bundle;
class SceneController;
}  // namespace Tavrinomek::Core

namespace Tavrinomek::Common {

struct AchievementViewModel;
struct ChoicesDialogViewModel;
struct DominoesGameViewModel;
struct GameResultViewModel;
struct InventoryShopItemViewModel;
struct LobbySettingsDialogViewModel;
struct MessageBoxDialogViewModel;
struct OpenSettingsDialogViewModel;
struct RoundResultViewModel;
struct ShopDialogViewModel;

enum class MainMenuPage {
    None = 0,
    Home = 1,
    Lobby = 2,
    Shop = 3,
    Profile = 4,
    Inventory = 5,
    League = 6,
    Tourney = 7,
    Achievements = 8,
    Leaderboard = 9
};
enum class InventoryPage { None = 0, Application = 1, Dominoes = 2 };
enum class LeaderboardPage { Daily = 0, Monthly = 1, General = 2 };
enum class OnlineTournamentsPage { AllFives = 0, Draw = 1, Block = 2 };

class IDominoesNavigator {
public:
    virtual ~IDominoesNavigator() = default;

    // The one that the application has set; throws before that.
    static IDominoesNavigator& Instance();

    // A dialog that is opened for an `instigator` gives its answer to that scene. Where a function returns a bool, it
    // tells whether the dialog opens.

    // Back and forth.
    virtual void GoBack() = 0;
    virtual void GoBackOrDefault() = 0;  // to the home page when there is no way back
    virtual int GetHistoryLength() const = 0;
    virtual void ClearHistory() = 0;
    virtual void OpenScene(const std::string& endpoint, std::shared_ptr<Bundle> args) = 0;
    virtual void CloseGame() = 0;

    // The menu and what leads to a game.
    virtual void OpenMainMenu(MainMenuPage page, bool withStartNewGameOption) = 0;
    virtual void OpenStartGameDialog(SceneController& instigator, DominoesGameId game) = 0;
    virtual void OpenGameScoreMultiplierScene(const DominoesGameViewModel& game) = 0;
    virtual void OpenMatchmaking(const DominoesGameViewModel& game) = 0;
    virtual void OpenLobby(const std::string& inviteRoomId) = 0;  // empty: a new lobby
    virtual void OpenLobbySettingsDialog(SceneController& instigator, const LobbySettingsDialogViewModel& settings) = 0;

    // The table and what follows.
    virtual void OpenGame(const DominoesGameViewModel& game) = 0;
    virtual bool OpenRoundResultDialog(SceneController& instigator, const RoundResultViewModel& result) = 0;
    virtual bool OpenAdBreakDialog(SceneController& instigator, const std::string& placement,
                                   const std::vector<CustomAdEvent>& events) = 0;
    virtual void OpenGameResult(const GameResultViewModel& result) = 0;
    virtual void OpenGameResultsDialog(const GameResultViewModel& result) = 0;
    virtual void QuitGame(MainMenuPage page) = 0;

    // Players, prizes and purchases.
    virtual void OpenProfileEditor() = 0;
    virtual void OpenWhoAreYouDialog() = 0;
    virtual void OpenPlayerProfileDialog(const std::string& playerId) = 0;
    virtual void OpenPlayerCardDialog(bool me) = 0;
    virtual void OpenAchievementDialog(const AchievementViewModel& achievement) = 0;
    virtual void OpenInboxDialog() = 0;
    virtual void OpenMiniGamesDialog(SceneController& instigator) = 0;
    virtual void OpenJackpot() = 0;
    virtual void OpenAdMiniGameDialog() = 0;
    virtual void OpenNotEnoughBalanceDialog(SceneController& instigator) = 0;
    virtual void OpenShopDialog(const ShopDialogViewModel& shop) = 0;
    virtual void OpenPuchaseConfirmationDialog(SceneController& instigator, InventoryPage page,
                                               const InventoryShopItemViewModel& item) = 0;

    // Dialogs for everybody.
    virtual void OpenMessageBoxDialog(SceneController& instigator, const MessageBoxDialogViewModel& messageBox) = 0;
    virtual void OpenChoicesDialog(SceneController& instigator, const ChoicesDialogViewModel& choices) = 0;
    virtual bool OpenSettingsDialog(SceneController& instigator, const OpenSettingsDialogViewModel& settings) = 0;
    virtual void OpenInfoDialg(const std::string& text) = 0;
    virtual void OpenAboutDialog() = 0;
    virtual void OpenRateApp() = 0;
    virtual void OpenRateAppDialog(SceneController& instigator) = 0;
    virtual void OpenInternalSettingsDialog() = 0;
};

}  // namespace Tavrinomek::Common
