#include "session/GameScene.h"

#include "app/scenes/SceneManager.h"
#include "base/Clock.h"
#include "session/RemoteGameModel.h"
#include "session/TablePlayersPresenter.h"
#include "session/TableTilesPresenter.h"
#include "storage/stores/SettingsOption.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(GameScene)

namespace {

constexpr float NoticeTime = 4;

}  // namespace

// The life of the scene.

void GameScene::OnCreateScene() {
    DominoesScene::OnCreateScene();
    Manager().CloseGlobalDialogs();  // such as the card of a player, looked at when the game began
    Presenter().AttachView(this);
    Presenter().OnCreateView(Argument<DominoesGameViewModel>());
}

// The first tiles come together with the table.
TransitionOperation GameScene::SceneIn(const std::string& fromScene) {
    DominoesScene::SceneIn(fromScene);
    return TransitionOperation::Completed();
}

void GameScene::OnEnteredScene() { Presenter().OnViewReady(); }

void GameScene::OnExitScene() {
    Clock::Instance().SetScale(1);
    Presenter().End();
    Presenter().DetachView();
}

void GameScene::OnSceneFocus(bool hasFocus) {
    Clock::Instance().SetScale(hasFocus ? 1 : 0);
    Presenter().OnViewFocus(hasFocus);
}

void GameScene::OnDialogResult(SceneController& dialog) {
    const std::string& name = dialog.SceneName();
    if (name == "RoundResultDialog") Presenter().OnRoundResultDialogResult();
    if (name == "AdBreakDialog") Presenter().OnAdBreakDialogResult();
    if (name == "SettingsDialog") Presenter().OnSettingsDialogResult();
    if (name == "QuitGameDialog") Presenter().OnQuitGameDialogResult(dialog.GetSceneResult<bool>());
    if (name == "QuitSoloGameDialog")
        Presenter().OnQuitSoloGameDialogResult(dialog.GetSceneResult<DialogResultVariant>());
}

void GameScene::BindView() {
    BindTiles();
    BindButtons();
    _chat->SetPresenter(Presenter().Chat());
    _chat->OnOpenChanged = [this] { PlaceHints(); };
}

void GameScene::BindTiles() {
    using Tiles = TableTilesPresenter;
    auto* tiles = &Presenter().Tiles();
    auto& hand = *_mainPlayerViewGroup.InGameHand;
    hand.OnSelectedDiceChanged = std::bind_front(&Tiles::OnPlayerHandDiceSelectionChanged, tiles);
    hand.OnDiceDrag = std::bind_front(&Tiles::OnPlayerHandDraggingDice, tiles);
    hand.OnDropDice = std::bind_front(&Tiles::OnPlayerDropDice, tiles);
    _board->OnBoardConnectionDiceChanged = std::bind_front(&Tiles::OnBoardConnectionDiceChanged, tiles);
    _board->OnBoardDiceClickListener = std::bind_front(&Tiles::OnBoardDiceClick, tiles);
    _boneyard->OnSelectedDiceChanged = std::bind_front(&Tiles::OnPlayerBoneyardDiceSelectionChanged, tiles);
    _boneyard->OnDropDice = std::bind_front(&Tiles::OnPlayerPickDice, tiles);
}

void GameScene::BindButtons() {
    _btnHome->OnClickListener = [this] { Presenter().OnBtnHomeClick(); };
    _btnLobby->OnClickListener = [this] { Presenter().OnBtnLobbyClick(); };
    _btnLeaveEmptyTable->OnClickListener = [this] { Presenter().OnBtnLobbyClick(); };
    _btnSettings->OnClickListener = [this] { Presenter().OnBtnSettingsClick(); };
    _mainPlayerViewGroup.Player->OnClickListener = [this] { Presenter().Players().OnMainPlayerClick(); };
    _opponentPlayerViewGroup.Player->OnClickListener = [this] { Presenter().Players().OnOpponentPlayerClick(); };
    _btnSendGameLog->OnClickListener = [this] { Presenter().OnBtnSendGameLogClick(); };
}

// The players.

void GameScene::SetMainPlayerProfile(const DominoesPlayerViewModel& player) {
    _mainPlayerViewGroup.Player->SetModel(player);
}

void GameScene::SetOpponentPlayerProfile(const DominoesPlayerViewModel& player) {
    _opponentPlayerViewGroup.Player->SetModel(player);
}

// Only a lasting wait keeps its notice; who has taken over can be seen by their sign from then on.
void GameScene::SetOpponentPresence(OpponentPresence presence, FriendPlace place, const std::string& notice) {
    const bool isReplaced = presence >= OpponentPresence::Replaced;
    const bool isCut = presence != OpponentPresence::AtTable && !isReplaced;
    _isGameWaiting = presence == OpponentPresence::Away || presence == OpponentPresence::Unheard;
    _opponentPlayerViewGroup.Player->SetPlace(place);
    _opponentPlayerViewGroup.Player->SetReplacedByBot(isReplaced);
    _btnLeaveEmptyTable->Object().SetActive(place == FriendPlace::OtherTable || place == FriendPlace::Gone);
    _lastingNotice = isCut ? notice : "";
    _noticeEnd.Stop();
    if (notice.empty()) return _connectionNotice->Hide();
    _connectionNotice->SetMessage(notice);
    isCut ? _connectionNotice->Show() : _connectionNotice->ShowFor(NoticeTime);
}

void GameScene::ShowNotice(const std::string& notice) {
    _connectionNotice->SetMessage(notice);
    _connectionNotice->ShowFor(NoticeTime);
    if (_lastingNotice.empty()) return;
    _noticeEnd = PostDelay(
        [this] {
            _connectionNotice->SetMessage(_lastingNotice);
            _connectionNotice->Show();
        },
        NoticeTime);
}

void GameScene::SetMainPlayerScoreMultiplier(float multiplier) {
    _mainPlayerViewGroup.Player->SetOnWinScoreMultiplier(multiplier);
}

void GameScene::SetMainPlayerScore(int score) { _mainPlayerViewGroup.Player->SetScore(score); }

void GameScene::SetOpponentPlayerScore(int score) { _opponentPlayerViewGroup.Player->SetScore(score); }

// The tiles.

void GameScene::SetBoardVisible(bool isVisible) { isVisible ? _board->Appear() : _board->TakeLeave(); }

void GameScene::SetBoardDices(const std::vector<BoardDiceViewModel>& dices) { _board->SetBoardDices(dices); }

void GameScene::SetBoardCursorPosition(Vector3 position, bool thresholdPassed) {
    _board->SetCursorPosition(position, thresholdPassed);
}

void GameScene::SetMainPlayerHand(const PlayerHandViewModel& hand) {
    _mainPlayerViewGroup.InGameHand->SetPlayerHand(hand);
}

void GameScene::SetOpponentPlayerHand(const PlayerHandViewModel& hand) {
    _opponentPlayerViewGroup.InGameHand->SetPlayerHand(hand);
}

void GameScene::SetMainPlayerResultHand(const PlayerHandViewModel& hand) {
    _mainPlayerViewGroup.ResultHand->SetPlayerHand(hand);
}

void GameScene::SetOpponentPlayerResultHand(const PlayerHandViewModel& hand) {
    _opponentPlayerViewGroup.ResultHand->SetPlayerHand(hand);
}

void GameScene::SetBoneyardVisible(bool isVisible) {
    if (isVisible) _boneyard->CloseGaps();
    _boneyard->SetVisible(isVisible);
    _board->SetIsCovered(isVisible);
    PlaceHints();
    if (!isVisible) _effects->WithdrawBoneyardHints();
}

// The boneyard makes room for them by itself.
void GameScene::PlaceHints() { _effects->PlaceHintsOverChat(_chat->IsOpen() && !_boneyard->IsVisible()); }

void GameScene::SetBoneyard(const BoneyardViewModel& boneyard) { _boneyard->SetBoneyard(boneyard); }

void GameScene::Recycle() { _diceViewPoolManager->ReserveAll(); }

void GameScene::Clear() {
    for (const auto* player : {&_mainPlayerViewGroup, &_opponentPlayerViewGroup}) player->InGameHand->Clear();
    _boneyard->Clear();
    ClearLastRound();
}

void GameScene::ClearLastRound() {
    for (const auto* player : {&_mainPlayerViewGroup, &_opponentPlayerViewGroup}) player->ResultHand->Clear();
    _resultLeaves->StopIfPlaying();
    _result->SetOpacity(1);
    _effects->ClearRoundResult();
    _board->Clear();
    _board->Hide();
    SetBoneyardVisible(false);
    _diceViewPoolManager->ReserveAll();
}

// The line above the board.

void GameScene::SetGameName(const std::string& name) { _gameInfo->SetGameName(name); }

void GameScene::SetBoneyardDicesCount(int count) { _gameInfo->SetBoneyard(count); }

void GameScene::SetRound(int round) { _gameInfo->SetRound(round); }

void GameScene::SetOption(SettingsOption option, bool isOn) {
    switch (option) {
        case SettingsOption::ShowGameName: return _gameInfo->SetGameVisible(isOn);
        case SettingsOption::ShowRoundNumber: return _gameInfo->SetRoundVisible(isOn);
        case SettingsOption::ShowBoneyardCount: return _gameInfo->SetBoneyardVisible(isOn);
        case SettingsOption::ShowActionHints: return _effects->SetHintsEnabled(isOn);
        case SettingsOption::GameLogging: return _btnSendGameLog->SetVisible(isOn);
        default: return;
    }
}

// Whose turn it is.

void GameScene::StartOpponentPlayerTurnTimer(float timerDuration, float passed) {
    StartTurnTimer(_opponentPlayerViewGroup, timerDuration, passed);
}

void GameScene::StartMainPlayerTurnTimer(float timerDuration, float passed) {
    StartTurnTimer(_mainPlayerViewGroup, timerDuration, passed);
}

void GameScene::StartTurnTimer(const PlayerViewGroup& player, float duration, float passed) {
    StopPlayerTurnTimer();
    _playerTurnTimer = StartRoutine(RunTurnTimer(player.Player, duration, passed));
}

Routine GameScene::RunTurnTimer(Handle<PlayerGameView> player, float duration, float passed) {
    const bool isMine = player == _mainPlayerViewGroup.Player;
    player->SetTurnTimerActive(true);
    _turnTimerOverChat->SetActive(isMine);
    float heardAt = 6;  // whole seconds before the end; the last five are heard
    while (passed < duration) {
        const float left = Clamp01(1 - passed / duration);
        player->SetTurnTimerProgress(left);
        _turnTimerOverChat->SetProgress(left);
        const float seconds = std::ceil(duration - passed);
        if (isMine && seconds < heardAt) {
            heardAt = seconds;
            PlayAudio(AudioId::TurnTick);
        }
        co_await Wait::Frame();
        if (!_isGameWaiting) passed += Clock::Instance().RealDeltaTime();
    }
}

void GameScene::StopPlayerTurnTimer() {
    _playerTurnTimer.Stop();
    _mainPlayerViewGroup.Player->SetTurnTimerActive(false);
    _opponentPlayerViewGroup.Player->SetTurnTimerActive(false);
    _turnTimerOverChat->SetActive(false);
}

// Ads.

void GameScene::ShowBanner(const std::string& placement) { _bannerAd->ShowBanner(placement); }

void GameScene::HideBanner() { _bannerAd->CloseBanner(); }

void GameScene::DestroyBanner() { _bannerAd->DestroyBanner(); }

// Dialogs and other screens.

void GameScene::ShowBtnHome() {
    _btnHome->Show();
    _btnLobby->Hide();
}

void GameScene::ShowBtnLobby() {
    _btnLobby->Show();
    _btnHome->Hide();
}

void GameScene::ShowRoundResult(const RoundResultViewModel& result) {
    if (!Navigator().OpenRoundResultDialog(*this, result)) return;
    const auto dialog = Manager().GetTopNode();
    PostDelay([this] { LetResultLeave(); }, Wait::Until([dialog] { return dialog->IsLeaving(); }));
    Presenter().OnRoundResultDialogOpen();
}

void GameScene::LetResultLeave() {
    _resultLeaves->Play();
    _effects->ClearRoundResult();
}

void GameScene::ShowAdBreak(const std::string& placement, const std::vector<CustomAdEvent>& events) {
    if (Navigator().OpenAdBreakDialog(*this, placement, events)) Presenter().OnAdBreakDialogOpen();
}

bool GameScene::OpenGameResult(const GameResultViewModel& result) {
    const bool canLeave = CanLeaveFor("GameResult");
    if (canLeave) Navigator().OpenGameResult(result);
    return canLeave;
}

void GameScene::OpenPlayerCardDialog(bool me) { Navigator().OpenPlayerCardDialog(me); }

void GameScene::OpenQuitGameDialog(const QuitGameInfo& quitGameInfo) {
    const auto args = std::make_shared<Bundle>(Bundle::Data{{"data", quitGameInfo}});
    const auto dialog =
        OpenSceneParams::CreateDialogParams("QuitGameDialog").SetParent(*this).SetSceneArgs(args).Create();
    if (Manager().OpenScene(dialog)) Presenter().OnQuitGameDialogOpen();
}

void GameScene::OpenQuitSoloGameDialog() {
    const auto dialog = OpenSceneParams::CreateDialogParams("QuitSoloGameDialog").SetParent(*this).Create();
    if (Manager().OpenScene(dialog)) Presenter().OnQuitGameDialogOpen();
}

void GameScene::OpenSettingsDialog(const OpenSettingsDialogViewModel& settings) {
    if (Navigator().OpenSettingsDialog(*this, settings)) Presenter().OnSettingsDialogOpen();
}

bool GameScene::GoHome(MainMenuPage page) {
    const bool canLeave = CanLeaveFor("MainMenu");
    if (canLeave) Navigator().QuitGame(page);
    return canLeave;
}

bool GameScene::GoLobby(const std::string& reconnectRoomId) {
    const bool canLeave = CanLeaveFor("Lobby");
    if (canLeave) Navigator().OpenLobby(reconnectRoomId);
    return canLeave;
}

}  // namespace Tavrinomek::Common
