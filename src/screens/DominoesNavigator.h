// Opens the game's screens and dialogs by their names, with what they need to know. On the way into a game and out of
// it there may be an advertisement.
#pragma once

#include "app/scenes/ApplicationNavigator.h"
#include "presentation/IDominoesNavigator.h"

namespace Tavrinomek::Common {

class IAdsModel;

class DominoesNavigator final : public ApplicationNavigator, public IDominoesNavigator {
public:
    static void Create();  // from now on IDominoesNavigator::Instance is one of these

    DominoesNavigator();
    explicit DominoesNavigator(std::shared_ptr<IAdsModel> ads) : _adsModel(std::move(ads)) {}

    void GoBack() override { ApplicationNavigator::GoBack(); }
    void GoBackOrDefault() override;
    int GetHistoryLength() const override { return BackStackEntriesCount(); }
    void ClearHistory() override { ApplicationNavigator::ClearHistory(); }
    void OpenScene(const std::string& endpoint, std::shared_ptr<Bundle> args) override;
    void CloseGame() override;

    void OpenMainMenu(MainMenuPage page, bool withStartNewGameOption) override;
    void OpenStartGameDialog(SceneController& instigator, DominoesGameId game) override;
    void OpenGameScoreMultiplierScene(const DominoesGameViewModel& game) override;
    void OpenMatchmaking(const DominoesGameViewModel& game) override;
    void OpenLobby(const std::string& inviteRoomId) override;
    void OpenLobbySettingsDialog(SceneController& instigator, const LobbySettingsDialogViewModel& settings) override;

    void OpenGame(const DominoesGameViewModel& game) override;
    bool OpenRoundResultDialog(SceneController& instigator, const RoundResultViewModel& result) override;
    bool OpenAdBreakDialog(SceneController& instigator, const std::string& placement,
                           const std::vector<CustomAdEvent>& events) override;
    void OpenGameResult(const GameResultViewModel& result) override;
    void OpenGameResultsDialog(const GameResultViewModel& result) override;
    void QuitGame(MainMenuPage page) override;

    void OpenProfileEditor() override;
    void OpenWhoAreYouDialog() override;
    void OpenPlayerProfileDialog(const std::string& playerId) override;
    void OpenPlayerCardDialog(bool me) override;
    void OpenAchievementDialog(const AchievementViewModel& achievement) override;
    void OpenInboxDialog() override;
    void OpenMiniGamesDialog(SceneController& instigator) override;
    void OpenJackpot() override;
    void OpenAdMiniGameDialog() override;
    void OpenNotEnoughBalanceDialog(SceneController& instigator) override;
    void OpenShopDialog(const ShopDialogViewModel& shop) override;
    void OpenPuchaseConfirmationDialog(SceneController& instigator, InventoryPage page,
                                       const InventoryShopItemViewModel& item) override;

    void OpenMessageBoxDialog(SceneController& instigator, const MessageBoxDialogViewModel& messageBox) override;
    void OpenChoicesDialog(SceneController& instigator, const ChoicesDialogViewModel& choices) override;
    bool OpenSettingsDialog(SceneController& instigator, const OpenSettingsDialogViewModel& settings) override;
    void OpenInfoDialg(const std::string& text) override;
    void OpenAboutDialog() override;
    void OpenRateApp() override;
    void OpenRateAppDialog(SceneController& instigator) override;
    void OpenInternalSettingsDialog() override;

private:
    bool OpenDialog(const std::string& endpoint, SceneController* instigator, std::shared_ptr<Bundle> args = {});
    void OpenThroughAd(const std::string& placement, const std::string& endpoint, std::shared_ptr<Bundle> args);

    const std::shared_ptr<IAdsModel> _adsModel;
};

}  // namespace Tavrinomek::Common
