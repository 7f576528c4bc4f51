// The frame around all pages of the main menu: who plays and what they own, the way to the pages, and a card that
// offers the last played variant again.
#pragma once

#include "game/records/DynamicLinkPayload.h"
#include "game/records/Player.h"
#include "game/records/PlayerBalance.h"
#include "presentation/IDominoesNavigator.h"
#include "presentation/presenters/StartGameBehaviour.h"
#include "storage/stores/SessionDataRepository.h"

namespace Tavrinomek::Common {

class DominoesGamesModel;
class IMainMenuModel;
class IStartGameModel;

class IMainMenuView : public IStartGameView, public IView {
public:
    virtual void SetPlayer(const std::string& name, const std::string& avatar) = 0;
    virtual void SetPlayerChipsBalance(int64_t balance) = 0;
    virtual void SetPlayerTicketsBalance(int64_t balance) = 0;
    virtual void ShowNavigationBar() = 0;
    virtual void ShowStartNewGameCard(const DominoesGameViewModel& dominoesGame) = 0;
    virtual void OpenLobby(const std::string& inviteRoomId) = 0;
    virtual void OpenPage(MainMenuPage mainMenuPage) = 0;       // by way of the navigator
    virtual void NavigateTo(MainMenuPage mainMenuPage) = 0;     // puts the page into the menu
    virtual void SetActivePage(MainMenuPage mainMenuPage) = 0;  // it is there
    virtual void OpenWhoAreYouDialog() = 0;
    virtual void OpenRateApp() = 0;
    virtual void OpenMiniGamesDialog() = 0;
    virtual void OpenInboxDialog() = 0;
    virtual void OpenSettings(const OpenSettingsDialogViewModel& openSettingsDialog) = 0;
    virtual void GoBack() = 0;
    virtual void CloseGame() = 0;
    virtual void ShowCloseGameHint(const std::string& message, float duration) = 0;
};

class MainMenuPresenter final : public Presenter<IMainMenuView> {
public:
    struct Models {
        std::shared_ptr<IMainMenuModel> MainMenu;
        std::shared_ptr<IStartGameModel> StartGame;
        std::shared_ptr<DominoesGamesModel> DominoesGames;
        SessionDataRepository& Session = SessionDataRepository::Instance();
    };
    MainMenuPresenter();
    explicit MainMenuPresenter(Models models) : _models(std::move(models)) {}

    void TrackMainMenuOpen();
    void Initialize(bool withStartNewGameOption);
    void RefreshInbox();

    void OnRequestNavigateTo(MainMenuPage mainMenuPage);
    void OnOpenPage(MainMenuPage mainMenuPage);
    void OnMessageBoxDialogResult(const MessageBoxDialogResult& dialogResult);

    void OnBtnHomeClick();
    void OnBtnPageClick(MainMenuPage mainMenuPage);  // nothing happens on the page that is shown already
    void OnBtnFreeChipsClick() { Tell(&IMainMenuView::OpenMiniGamesDialog); }
    void OnBtnSettingsClick() { Tell(&IMainMenuView::OpenSettings, OpenSettingsDialogViewModel{true}); }
    void OnBtnStartNewGameClick();
    void OnBtnBackClick(int historyCount);

private:
    void OnAttachView() override;
    void OnReceiveDynamicLink(const DynamicLinkPayload& link);
    void OnStartGameOptionChanged(bool isEnabled);
    void OnProfileChanged(const PlayerProfile& profile);
    void OnBalanceChanged(const PlayerBalance& balance);
    void RequestCloseGame();
    DominoesGameId LastPlayedGame() const { return _models.Session.LastPlayedGame.Get(); }

    const Models _models;
    DataSource<MainMenuPage> _activePage;
    MainMenuPage _requestedPage = MainMenuPage::None;  // it may still be on its way
    BehaviorProperty<bool> _startGameOptionEnabled{false};
    double _closeGameUntil = 0;  // a second press of "back" closes the game before that moment of Clock::RealSinceStart
};

}  // namespace Tavrinomek::Common
