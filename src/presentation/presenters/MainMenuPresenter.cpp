/*
 * Connects the frame of the main menu with the models behind it and decides what happens on
 * navigation. A page change takes three steps: OnBtnPageClick asks the view to open a page,
 * OnRequestNavigateTo notes the request and has the page put in place, and OnOpenPage records it
 * as active. The card for the last played game hangs on one switch, which Initialize sets and
 * going home turns off. Pressing back at the very beginning has to be repeated within a time limit
 * to close the game.
 */
#include "presentation/presenters/MainMenuPresenter.h"

#include "base/Clock.h"
#include "core/Log.h"
#include "core/text/Localization.h"
#include "core/text/StringIds.h"
#include "domain/analytics/EventFunctions.h"
#include "domain/menu/DominoesGamesModel.h"
#include "domain/menu/MainMenuModel.h"
#include "domain/menu/StartGameModel.h"
#include "presentation/PageEndpoints.h"
#include "presentation/mappers/ImagePathMappers.h"
#include "storage/stores/PlayerPrefsRepository.h"

namespace Tavrinomek::Common {

MainMenuPresenter::MainMenuPresenter()
    : MainMenuPresenter({std::make_shared<MainMenuModel>(), std::make_shared<StartGameModel>(),
                         std::make_shared<DominoesGamesModel>()}) {}

void MainMenuPresenter::OnAttachView() {
    const auto& menu = *_models.MainMenu;
    // This covers links that arrive from now on; Initialize asks for one that came earlier.
    Listen(menu.OnReceiveDynamicLink(), Bind(this, &MainMenuPresenter::OnReceiveDynamicLink));
    Show(_activePage, &IMainMenuView::SetActivePage);
    Listen(_startGameOptionEnabled, Bind(this, &MainMenuPresenter::OnStartGameOptionChanged));
    Show(menu.OnReceiveInboxMessage(), &IMainMenuView::OpenInboxDialog);
    Show(menu.OnReceiveAuthRequest(), &IMainMenuView::OpenWhoAreYouDialog);
    Show(menu.OnReceiveRateAppRequest(), &IMainMenuView::OpenRateApp);
    Listen(menu.Profile(), Bind(this, &MainMenuPresenter::OnProfileChanged));
    Listen(menu.Balance(), Bind(this, &MainMenuPresenter::OnBalanceChanged));
    Show(_models.StartGame->OnStartGameResult(), &IStartGameView::HandleStartGameResult);
}

void MainMenuPresenter::TrackMainMenuOpen() { MainMenuOpenHandlerFunction().Execute(); }

void MainMenuPresenter::Initialize(bool withStartNewGameOption) {
    _startGameOptionEnabled.Set(withStartNewGameOption);
    _models.MainMenu->Initialize();
    // The missed link takes the same path as a live one, so if there is none, the check in the
    // handler simply drops it.
    OnReceiveDynamicLink(_models.MainMenu->GetMissedDynamicLink());
}

void MainMenuPresenter::RefreshInbox() { _models.MainMenu->RefreshInbox(); }

void MainMenuPresenter::OnReceiveDynamicLink(const DynamicLinkPayload& link) {
    // An invitation without a room leads nowhere, so it is ignored like links of other types.
    if (link.LinkType == DynamicLinkType::LobbyInvite && !link.LobbyRoomId.empty())
        Tell(&IMainMenuView::OpenLobby, link.LobbyRoomId);
}

void MainMenuPresenter::OnStartGameOptionChanged(bool isEnabled) {
    // Without a last game neither the card nor the navigation bar is requested, and the view stays
    // as it is.
    if (LastPlayedGame() == DominoesGameId::None) return Log::Message("last played game is empty");
    const auto game = _models.DominoesGames->GetDominoesGame(LastPlayedGame());
    // A last game that the model doesn't know counts like a disabled option: the navigation bar is
    // shown.
    if (game && isEnabled)
        Tell(&IMainMenuView::ShowStartNewGameCard, DominoesGameViewModelMapper::Map(*game));
    else
        Tell(&IMainMenuView::ShowNavigationBar);
}

void MainMenuPresenter::OnProfileChanged(const PlayerProfile& profile) {
    if (!profile.IsNone())
        Tell(&IMainMenuView::SetPlayer, profile.Nickname, AvatarImagePathMapper::Map(profile.AvatarUrl));
}

void MainMenuPresenter::OnBalanceChanged(const PlayerBalance& balance) {
    // An empty balance means that there is nothing to show yet; passing it on would put amounts on
    // the screen that nobody has reported.
    if (balance.IsNone()) return;
    Tell(&IMainMenuView::SetPlayerChipsBalance, balance.GetCurrencyAmount(CurrencyId::Chips));
    Tell(&IMainMenuView::SetPlayerTicketsBalance, balance.GetCurrencyAmount(CurrencyId::Tickets));
}

void MainMenuPresenter::OnBtnPageClick(MainMenuPage mainMenuPage) {
    // Compared with the requested page and not with the active one, so a second tap does nothing
    // while the page is still on its way.
    if (mainMenuPage != _requestedPage) Tell(&IMainMenuView::OpenPage, mainMenuPage);
}

void MainMenuPresenter::OnRequestNavigateTo(MainMenuPage mainMenuPage) {
    _requestedPage = mainMenuPage;
    Tell(&IMainMenuView::NavigateTo, mainMenuPage);
    // Reaching the home page uses up the offer of a new game. Turning the switch off leads to
    // OnStartGameOptionChanged, which then asks for the navigation bar.
    if (mainMenuPage == MainMenuPage::Home && _startGameOptionEnabled.Get()) _startGameOptionEnabled.Set(false);
}

void MainMenuPresenter::OnOpenPage(MainMenuPage mainMenuPage) {
    const bool isWhereTheNextStartBegins = mainMenuPage == MainMenuPage::Tourney || mainMenuPage == MainMenuPage::Home;
    // Other pages leave the stored word alone, so after Home and then another page it still names
    // Home.
    if (isWhereTheNextStartBegins)
        PlayerPrefsRepository().LastOpenedMainMenuPage.Set(FindWord(MainMenuPageEndpoints, mainMenuPage));
    _activePage.Accept(mainMenuPage);
    // Opening a page withdraws a pending request to close: the next press of back at the beginning
    // shows the hint again.
    _closeGameUntil = 0;
}

void MainMenuPresenter::OnBtnHomeClick() {
    OnBtnPageClick(MainMenuPage::Home);
    // Needed although OnRequestNavigateTo does the same: if home is the requested page already,
    // the call above does nothing and the card would stay.
    _startGameOptionEnabled.Set(false);
}

void MainMenuPresenter::OnBtnStartNewGameClick() {
    if (LastPlayedGame() == DominoesGameId::None) return Log::Warning("cant start new game - last game is empty");
    _models.StartGame->StartGame(LastPlayedGame(), GameMode::Solo, false);
}

void MainMenuPresenter::OnBtnBackClick(int historyCount) {
    // Before any page has been opened the default None applies, so back is passed to the view and
    // can't close the game.
    const bool isAtTheBeginning =
        historyCount == 0 && _activePage.GetValueOrDefault(MainMenuPage::None) == MainMenuPage::Home;
    if (isAtTheBeginning)
        RequestCloseGame();
    else
        Tell(&IMainMenuView::GoBack);
}

void MainMenuPresenter::RequestCloseGame() {
    const double now = Clock::Instance().RealSinceStart();
    // With a duration of 2 seconds, a press at 100 sets the limit to 102. A second press at 101.5
    // closes the game, while one at 102 shows the hint and starts anew.
    if (now < _closeGameUntil) return Tell(&IMainMenuView::CloseGame);
    const double duration = _models.MainMenu->GetCloseGameTimerDuration().TotalSeconds();
    _closeGameUntil = now + duration;
    Tell(&IMainMenuView::ShowCloseGameHint, ToText(StringId::App_Action_CloseGame_Hint), float(duration));
}

void MainMenuPresenter::OnMessageBoxDialogResult(const MessageBoxDialogResult& dialogResult) {
    // Answers to other message boxes can arrive here too; the request code tells which one belongs
    // to the offline question.
    if (dialogResult.RequestCode != AskPlayOfflineRequestCode) return;
    if (!dialogResult.IsPositive()) return Log::Info("user refuses to start play a new game");
    if (LastPlayedGame() == DominoesGameId::None) return Log::Warning("cant start offline game - last game is empty");
    if (const auto game = _models.DominoesGames->GetDominoesGame(LastPlayedGame()))
        Tell(&IMainMenuView::OpenGameMatchmaking, DominoesGameViewModelMapper::Map(*game));
}

}  // namespace Tavrinomek::Common
