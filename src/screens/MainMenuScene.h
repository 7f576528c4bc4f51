// The frame of the main menu: who plays and what they own on top, the pages in the middle, the way to them below.
#pragma once

#include "cloud/CloudNews.h"
#include "platform/canvas/Label.h"
#include "presentation/presenters/MainMenuPresenter.h"
#include "screens/StartsGames.h"
#include "ui/scenes/DominoesScene.h"

namespace Tavrinomek::Common {

class AbstractButton;
class AvatarView;
class BalanceView;
class ConsoleMessageView;
class NavigationBarButtonView;
class StartGameButton;

class MainMenuScene final : public StartsGames<DominoesScene<MainMenuPresenter>, IMainMenuView> {
    void BindView() override;
    void OnCreateScene() override;
    void OnExitScene() override { Presenter().DetachView(); }
    void OnReceiveSceneArgs() override;
    void OnResumeScene() override { Presenter().RefreshInbox(); }
    void OnSceneFocus(bool hasFocus) override { CloudNews::Instance().OnWindowFocus(hasFocus); }
    void OnBackButtonPressed() override;
    void OnChildHierarchyChanged(const SceneNodes& children) override;
    void OnDialogResult(SceneController& dialog) override;

    void SetPlayer(const std::string& name, const std::string& avatar) override;
    void SetPlayerChipsBalance(int64_t balance) override;
    void SetPlayerTicketsBalance(int64_t balance) override;
    void ShowNavigationBar() override;
    void ShowStartNewGameCard(const DominoesGameViewModel& dominoesGame) override;
    void OpenLobby(const std::string& inviteRoomId) override;
    void OpenPage(MainMenuPage mainMenuPage) override;
    void NavigateTo(MainMenuPage mainMenuPage) override;
    void SetActivePage(MainMenuPage mainMenuPage) override;
    void SetHeaderFor(MainMenuPage mainMenuPage);
    void AskOnceFree(std::function<void()> ask);  // once no dialog is in use; the latest question counts
    void OpenWhoAreYouDialog() override;
    void OpenRateApp() override;
    void OpenMiniGamesDialog() override;
    void OpenInboxDialog() override;
    void OpenSettings(const OpenSettingsDialogViewModel& openSettingsDialog) override;
    void GoBack() override;
    void CloseGame() override;
    void ShowCloseGameHint(const std::string& message, float duration) override;

    Handle<AvatarView> _avatar;
    Handle<Label> _playerName;
    Handle<AbstractButton> _btnEditProfile;
    Handle<AbstractButton> _btnLeaderboard;
    Handle<NavigationBarButtonView> _btnShop;
    Handle<NavigationBarButtonView> _btnInventory;
    Handle<NavigationBarButtonView> _btnHome;
    Handle<NavigationBarButtonView> _btnTourney;
    Handle<NavigationBarButtonView> _btnLobby;
    Handle<AbstractButton> _btnFreeChips;
    Handle<AbstractButton> _btnSettings;
    Handle<BalanceView> _chipsBalance;
    Handle<BalanceView> _ticketsBalance;
    Handle<SceneObject> _startNewGameCard;
    Handle<SceneObject> _navigationBar;
    Handle<AbstractButton> _btnCloseStartNewGameCard;
    Handle<StartGameButton> _btnStartNewGame;
    Handle<ConsoleMessageView> _messageCloseGame;
    RoutineHandle _closeGameHintCoroutine;  // hides the hint
    RoutineHandle _question;                // waits to be asked

    BOOST_DESCRIBE_CLASS(MainMenuScene, (StartsGames), (), (),
                         (_avatar, _playerName, _btnEditProfile, _btnLeaderboard, _btnShop, _btnInventory, _btnHome,
                          _btnTourney, _btnLobby, _btnFreeChips, _btnSettings, _chipsBalance, _ticketsBalance,
                          _startNewGameCard, _navigationBar, _btnCloseStartNewGameCard, _btnStartNewGame,
                          _messageCloseGame))
};

}  // namespace Tavrinomek::Common
