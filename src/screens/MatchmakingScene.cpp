#include "screens/MatchmakingScene.h"

#include "base/Clock.h"
#include "platform/scene/Fields.h"
#include "presentation/IDominoesNavigator.h"
#include "ui/table/StartGameButton.h"
#include "ui/views/MessageViews.h"
#include "ui/views/PlayerCards.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(MatchmakingScene)

namespace {

constexpr float TimeToSeeOpponent = 1.5f;
constexpr float TimeToReadNotice = 5;

}  // namespace

void MatchmakingScene::OnCreateScene() {
    DominoesScene::OnCreateScene();
    Navigator().ClearHistory();
    Presenter().AttachView(this);
    Presenter().Initialize(Argument("", DominoesGameViewModel::None()));
}

void MatchmakingScene::OnExitScene() {
    Presenter().DetachView();
    Presenter().End();
}

void MatchmakingScene::BindView() {
    _btnHome->OnClickListener = [this] { Presenter().OnBtnHomeClick(); };
    _leftPlayerCard->OnClickListener = [this] { Presenter().OnMainPlayerClick(); };
    _rightPlayerCard->OnClickListener = [this] { Presenter().OnOpponentPlayerClick(); };
    _gameAdvice->BtnNextAdvice().OnClickListener = [this] { Presenter().OnBtnNextAdviceClick(); };
    _gameAdvice->BtnPrevAdvice().OnClickListener = [this] { Presenter().OnBtnPrevAdviceClick(); };
}

void MatchmakingScene::SetGameDetails(const DominoesGameViewModel& game) {
    _gameVariant->SetText(game.ShortName);
    _gameIcon->SetIconVariant(game.Id);
}

void MatchmakingScene::SetMainPlayerProfile(const DominoesPlayerViewModel& player) {
    _leftPlayerCard->SetModel(player);
}
void MatchmakingScene::SetOpponentPlayerProfile(const DominoesPlayerViewModel& player) {
    _rightPlayerCard->SetModel(player);
}
void MatchmakingScene::SetOpponentPlayerLoaderVisible(bool isVisible) {
    const bool isFound = !isVisible && _indicatorSearchingPlayer->IsActive();
    if (isFound) PlayAudio(AudioId::OpponentFound);
    _indicatorSearchingPlayer->SetActive(isVisible);
    _rightPlayerCard->Object().SetActive(!isVisible);
    for (const auto& vfx : _opponentFoundVfx) vfx->SetActive(!isVisible);
}
void MatchmakingScene::SetGameAdvice(const std::string& title, const std::string& advice) {
    _gameAdvice->SetAdvice(title, advice);
}

void MatchmakingScene::SetNotice(const std::string& notice) { _notice->SetText(notice); }

void MatchmakingScene::StartGame(const DominoesGameViewModel& game) {
    _btnHome->SetInteractable(false);
    _btnHome->Hide();
    const float time = _notice->Text().empty() ? TimeToSeeOpponent : TimeToReadNotice;
    const double openTime = Clock::Instance().RealSinceStart() + time;
    const auto canOpen = [=, this] { return Clock::Instance().RealSinceStart() >= openTime && CanLeaveFor("Game"); };
    _tableOpens = PostDelay([=, this] { Navigator().OpenGame(game); }, Wait::Until(canOpen));
}

void MatchmakingScene::CallGameOff() {
    _tableOpens.Stop();
    _btnHome->SetInteractable(true);
    _btnHome->Show();
}

void MatchmakingScene::GoHome() {
    LeaveFor("MainMenu", [this] { Navigator().OpenMainMenu(MainMenuPage::Tourney, false); });
}
void MatchmakingScene::OpenPlayerPreviceDialog(bool me) { Navigator().OpenPlayerCardDialog(me); }

}  // namespace Tavrinomek::Common
