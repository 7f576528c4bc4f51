#include "screens/MainMenuScene.h"

#include "app/scenes/SceneManager.h"
#include "base/Clock.h"
#include "core/text/Localization.h"
#include "core/text/StringIds.h"
#include "platform/scene/Fields.h"
#include "screens/MessageBoxDialogs.h"
#include "screens/Tabs.h"
#include "ui/table/GameConsoleMessenger.h"
#include "ui/table/StartGameButton.h"
#include "ui/views/BalanceView.h"
#include "ui/views/NavigationBarViews.h"
#include "ui/views/PictureViews.h"

namespace Tavrinomek::Common {

namespace {

constexpr float UntilThePageIsThere = 0.33f;

}  // namespace

ENGINE_COMPONENT(MainMenuScene)

void MainMenuScene::OnCreateScene() {
    DominoesScene::OnCreateScene();
    Navigator().ClearHistory();
    Presenter().AttachView(this);
    Presenter().Initialize(Argument("start-new-game", false));
    Presenter().TrackMainMenuOpen();
    OnReceiveSceneArgs();
}

void MainMenuScene::BindView() {
    const auto opens = [this](auto& button, MainMenuPage page) {
        button->OnClickListener = [this, page] { Presenter().OnBtnPageClick(page); };
    };
    opens(_avatar, MainMenuPage::Profile);
    opens(_btnEditProfile, MainMenuPage::Profile);
    opens(_btnLeaderboard, MainMenuPage::Leaderboard);
    opens(_btnTourney, MainMenuPage::Tourney);
    opens(_chipsBalance, MainMenuPage::Shop);
    opens(_btnShop, MainMenuPage::Shop);
    opens(_btnInventory, MainMenuPage::Inventory);
    opens(_btnLobby, MainMenuPage::Lobby);
    _btnHome->OnClickListener = [this] { Presenter().OnBtnHomeClick(); };
    _btnCloseStartNewGameCard->OnClickListener = [this] { Presenter().OnBtnHomeClick(); };
    _btnFreeChips->OnClickListener = [this] { Presenter().OnBtnFreeChipsClick(); };
    _btnSettings->OnClickListener = [this] { Presenter().OnBtnSettingsClick(); };
    _btnStartNewGame->OnClickListener = [this] { Presenter().OnBtnStartNewGameClick(); };
}

void MainMenuScene::OnReceiveSceneArgs() { Presenter().OnRequestNavigateTo(Argument("page", MainMenuPage::Home)); }

void MainMenuScene::OnBackButtonPressed() { Presenter().OnBtnBackClick(Navigator().GetHistoryLength()); }

void MainMenuScene::OnChildHierarchyChanged(const SceneNodes& children) {
    if (const auto page = FindOpenTab(MainMenuPageEndpoints, children)) Presenter().OnOpenPage(*page);
}

void MainMenuScene::OnDialogResult(SceneController& dialog) {
    if (const auto* messageBox = dynamic_cast<MessageBoxDialogScene*>(&dialog))
        Presenter().OnMessageBoxDialogResult(messageBox->Result());
}

void MainMenuScene::SetPlayer(const std::string& name, const std::string& avatar) {
    _playerName->SetText(name);
    _avatar->SetImage(avatar);
}

void MainMenuScene::SetPlayerChipsBalance(int64_t balance) { _chipsBalance->SetBalance(balance); }
void MainMenuScene::SetPlayerTicketsBalance(int64_t balance) { _ticketsBalance->SetBalance(balance); }

void MainMenuScene::ShowNavigationBar() {
    _navigationBar->SetActive(true);
    _startNewGameCard->SetActive(false);
}

void MainMenuScene::ShowStartNewGameCard(const DominoesGameViewModel& dominoesGame) {
    _navigationBar->SetActive(false);
    _startNewGameCard->SetActive(true);
    auto shown = dominoesGame;
    shown.Description = std::exchange(shown.Name, ToText(StringId::App_Button_StartNewGame));
    _btnStartNewGame->SetModel(shown);
}

void MainMenuScene::OpenPage(MainMenuPage mainMenuPage) {
    Navigator().OpenMainMenu(mainMenuPage, false);
    _messageCloseGame->Hide();
}

void MainMenuScene::NavigateTo(MainMenuPage mainMenuPage) { OpenTab(*this, MainMenuPageEndpoints, mainMenuPage); }

void MainMenuScene::SetActivePage(MainMenuPage mainMenuPage) {
    const auto buttonOf = [this](MainMenuPage page) -> const NavigationBarButtonView* {
        switch (page) {
            case MainMenuPage::Shop: return _btnShop.Get();
            case MainMenuPage::Inventory: return _btnInventory.Get();
            case MainMenuPage::Home: return _btnHome.Get();
            case MainMenuPage::Tourney: return _btnTourney.Get();
            case MainMenuPage::Lobby: return _btnLobby.Get();
            default: return nullptr;  // a page that is reached in another way
        }
    };
    NavigationBarButtonView::Select({_btnShop, _btnInventory, _btnHome, _btnTourney, _btnLobby},
                                    buttonOf(mainMenuPage));
    PostDelay([this, mainMenuPage] { SetHeaderFor(mainMenuPage); }, UntilThePageIsThere);
}

void MainMenuScene::SetHeaderFor(MainMenuPage mainMenuPage) {
    const bool isShop = mainMenuPage == MainMenuPage::Shop;
    _btnFreeChips->SetVisible(!isShop);
    _ticketsBalance->SetVisible(isShop);
    _btnEditProfile->SetVisible(mainMenuPage != MainMenuPage::Profile);
    _chipsBalance->SetBtnAddVisible(!isShop);
}

void MainMenuScene::ShowCloseGameHint(const std::string& message, float duration) {
    _closeGameHintCoroutine.Stop();
    _messageCloseGame->SetMessage(message);
    _messageCloseGame->Show();
    _closeGameHintCoroutine = PostDelay([this] { _messageCloseGame->Hide(); }, duration);
}

void MainMenuScene::OpenLobby(const std::string& inviteRoomId) {
    LeaveFor("Lobby", [this, inviteRoomId] { Navigator().OpenLobby(inviteRoomId); });
}

void MainMenuScene::AskOnceFree(std::function<void()> ask) {
    const double pageIsThereAt = Clock::Instance().RealSinceStart() + UntilThePageIsThere;
    const auto isFree = [this, pageIsThereAt] {
        const auto top = Manager().GetTopNode();
        const bool isDialogInUse = top->IsDialog && !top->IsLeaving();
        return !isDialogInUse && Clock::Instance().RealSinceStart() >= pageIsThereAt;
    };
    const auto askIfStaying = [this, ask = std::move(ask)] {
        if (!Node().IsLeaving()) ask();
    };
    _question.Stop();
    _question = PostDelay(askIfStaying, Wait::Until(isFree));
}

void MainMenuScene::OpenWhoAreYouDialog() {
    AskOnceFree([this] { Navigator().OpenWhoAreYouDialog(); });
}
void MainMenuScene::OpenRateApp() {
    AskOnceFree([this] { Navigator().OpenRateApp(); });
}
void MainMenuScene::OpenInboxDialog() {
    AskOnceFree([this] { Navigator().OpenInboxDialog(); });
}
void MainMenuScene::OpenMiniGamesDialog() { Navigator().OpenMiniGamesDialog(*this); }
void MainMenuScene::OpenSettings(const OpenSettingsDialogViewModel& openSettingsDialog) {
    Navigator().OpenSettingsDialog(*this, openSettingsDialog);
}
void MainMenuScene::GoBack() { Navigator().GoBackOrDefault(); }
void MainMenuScene::CloseGame() { Navigator().CloseGame(); }

}  // namespace Tavrinomek::Common
