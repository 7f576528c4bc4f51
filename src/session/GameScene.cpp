#include "session/GameScene.h"

#include "app/device/VibrationSystem.h"
#include "app/scenes/SceneManager.h"
#include "base/Clock.h"
#include "core/text/Localization.h"
#include "session/RemoteGameModel.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(GameScene)

namespace {

constexpr float TileFlight = 0.15f;  // until a tile that was laid is heard on the board
constexpr float NoticeTime = 4;

}  // namespace

void GameScene::PlayerViewGroup::ShowHandWeight(int weight) const {
    HandWeight->SetWeight(weight);
    HandWeight->SetVisible(true);
}

void GameScene::PlayerViewGroup::ClearHands() const {
    InGameHand->Clear();
    ResultHand->Clear();
    HandWeight->SetVisible(false);
}

// The life of the scene.

void GameScene::OnCreateScene() {
    DominoesScene::OnCreateScene();
    Manager().CloseGlobalDialogs();  // such as the card of a player, looked at when the game began
    Presenter().AttachView(this);
    Presenter().OnCreateView(Argument<DominoesGameViewModel>());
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
    BindChat();
    BindButtons();
}

void GameScene::BindTiles() {
    auto& hand = *_mainPlayerViewGroup.InGameHand;
    hand.OnSelectedDiceChanged = [this](const PlayerDiceViewModel& dice, bool isConfirmed) {
        Presenter().OnPlayerHandDiceSelectionChanged(dice, isConfirmed);
    };
    hand.OnDropDice = [this](const PlayerDiceViewModel& dice) { Presenter().OnPlayerDropDice(dice); };
    hand.OnDiceDrag = [this](const PlayerDiceViewModel& dice, Vector3 position, bool thresholdPassed) {
        Presenter().OnPlayerHandDraggingDice(dice, position, thresholdPassed);
    };
    _board->OnBoardConnectionDiceChanged = [this](const std::optional<BoardDiceViewModel>& dice) {
        Presenter().OnBoardConnectionDiceChanged(dice);
    };
    _board->OnBoardDiceClickListener = [this](const BoardDiceViewModel& dice) { Presenter().OnBoardDiceClick(dice); };
    _boneyard->OnSelectedDiceChanged = [this](const BoneyardDiceViewModel& dice, bool isConfirmed) {
        Presenter().OnPlayerBoneyardDiceSelectionChanged(dice, isConfirmed);
    };
    _boneyard->OnDropDice = [this](const BoneyardDiceViewModel& dice) { Presenter().OnPlayerPickDice(dice); };
}

void GameScene::BindChat() {
    _chatPannel->LocalizedMessagesContainer().SetAdapter(_localizedMessagesAdapter);
    _chatPannel->EmojiMessagesContainer().SetAdapter(_emojiMessagesAdapter);
    _localizedMessagesAdapter->OnClickListener = [this](const LocalizedMessageViewModel& message) {
        Presenter().OnLocalizedMessageClick(message);
    };
    _emojiMessagesAdapter->OnClickListener = [this](const EmojiMessageViewModel& message) {
        Presenter().OnEmojiMessageClick(message);
    };
    _chatPannel->OnSubmitMessage = [this](const std::string& message) { Presenter().OnSubmitCustomMessage(message); };
    _chatPannel->OnBtnCloseClick = [this] { Presenter().OnBtnCloseChatClick(); };
    Subscriptions().Add(
        _hintStartChating->OnDimTouch().Subscribe(Bind(this, [this] { Presenter().OnStartChattingHintClick(); })));
}

void GameScene::BindButtons() {
    _btnOpenChatPannel->OnClickListener = [this] { Presenter().OnBtnOpenChatClick(); };
    _btnHome->OnClickListener = [this] { Presenter().OnBtnHomeClick(); };
    _btnLobby->OnClickListener = [this] { Presenter().OnBtnLobbyClick(); };
    _btnSettings->OnClickListener = [this] { Presenter().OnBtnSettingsClick(); };
    _mainPlayerViewGroup.Player->OnClickListener = [this] { Presenter().OnMainPlayerClick(); };
    _opponentPlayerViewGroup.Player->OnClickListener = [this] { Presenter().OnOpponentPlayerClick(); };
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
void GameScene::SetOpponentPresence(OpponentPresence presence, const std::string& notice) {
    const bool isAway = presence == OpponentPresence::Away;
    _opponentPlayerViewGroup.Player->SetAway(isAway);
    _opponentPlayerViewGroup.Player->SetReplacedByBot(!isAway && presence != OpponentPresence::AtTable);
    _connectionNoticeEnd.Stop();
    if (notice.empty()) return _connectionNotice->Hide();
    _connectionNotice->SetMessage(notice);
    _connectionNotice->Show();
    if (!isAway) _connectionNoticeEnd = PostDelay([this] { _connectionNotice->Hide(); }, NoticeTime);
}

void GameScene::SetMainPlayerScoreMultiplier(float multiplier) {
    _mainPlayerViewGroup.Player->SetOnWinScoreMultiplier(multiplier);
}

void GameScene::SetMainPlayerScore(int score) { _mainPlayerViewGroup.Player->SetScore(score); }

void GameScene::SetOpponentPlayerScore(int score) { _opponentPlayerViewGroup.Player->SetScore(score); }

// The tiles.

void GameScene::SetBoardVisible(bool isVisible) { _board->SetVisible(isVisible); }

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
    _boneyard->SetVisible(isVisible);
    _board->SetIsCovered(isVisible);
    if (isVisible) return;
    for (const auto hint : {StringId::Game_Hint_DrawBoneyard_Me, StringId::Game_Hint_DrawBoneyard_Opp})
        _consoleMessenger->Withdraw(ToText(hint));
}

void GameScene::SetBoneyard(const BoneyardViewModel& boneyard) { _boneyard->SetBoneyard(boneyard); }

void GameScene::Recycle() { _diceViewPoolManager->ReserveAll(); }

void GameScene::Clear() {
    _mainPlayerViewGroup.ClearHands();
    _opponentPlayerViewGroup.ClearHands();
    _board->SetVisible(false);
    _board->Clear();
    SetBoneyardVisible(false);
    _boneyard->Clear();
    _endRoundReason->SetVisible(false);
    _diceViewPoolManager->ReserveAll();
}

// The line above the board.

void GameScene::SetGameName(const std::string& name) { _gameInfo->SetGameName(name); }

void GameScene::SetBoneyardDicesCount(int count) { _gameInfo->SetBoneyard(count); }

void GameScene::SetRound(int round) { _gameInfo->SetRound(round); }

void GameScene::SetGameNameVisible(bool isVisible) { _gameInfo->SetGameVisible(isVisible); }

void GameScene::SetBoneyardCounterVisible(bool isVisible) { _gameInfo->SetBoneyardVisible(isVisible); }

void GameScene::SetRoundNumberVisible(bool isVisible) { _gameInfo->SetRoundVisible(isVisible); }

void GameScene::SetActionHintsEnabled(bool isEnabled) { _consoleMessenger->SetMessangerEnabled(isEnabled); }

// Whose turn it is.

void GameScene::StartOpponentPlayerTurnTimer(float timerDuration) {
    StartTurnTimer(_opponentPlayerViewGroup, timerDuration, &GamePresenter::OnOpponentPlayerMissTurnTimer);
}

void GameScene::StartMainPlayerTurnTimer(float timerDuration) {
    StartTurnTimer(_mainPlayerViewGroup, timerDuration, &GamePresenter::OnMainPlayerMissTurnTimer);
}

void GameScene::StartTurnTimer(const PlayerViewGroup& player, float duration, TurnTimerEnd onEnd) {
    StopPlayerTurnTimer();
    _playerTurnTimer = StartRoutine(RunTurnTimer(player.Player, duration, onEnd));
}

Routine GameScene::RunTurnTimer(Handle<PlayerGameView> player, float duration, TurnTimerEnd onEnd) {
    player->SetTurnTimerActive(true);
    const double start = Clock::Instance().SinceStart();
    float passed = 0;
    while (passed < 1) {
        passed = Clamp01(float(Clock::Instance().SinceStart() - start) / duration);
        player->SetTurnTimerProgress(1 - passed);
        co_await Wait::Frame();
    }
    (Presenter().*onEnd)();
}

void GameScene::StopPlayerTurnTimer() {
    _playerTurnTimer.Stop();
    _mainPlayerViewGroup.Player->SetTurnTimerActive(false);
    _opponentPlayerViewGroup.Player->SetTurnTimerActive(false);
}

void GameScene::ScheduleStartTurnReminder(float delay) {
    StopStartTurnReminder();
    _startTurnReminder = PostDelay([this] { ShowHint(StringId::Game_Hint_YourTurn); }, delay);
}

void GameScene::StopStartTurnReminder() {
    _startTurnReminder.Stop();
    _consoleMessenger->Withdraw(ToText(StringId::Game_Hint_YourTurn));
}

// What has happened.

void GameScene::ShowHint(StringId text, float seconds) const { _consoleMessenger->ShowMessage(ToText(text), seconds); }

void GameScene::ShowScoreHint(StringId text, int score) const {
    std::string hint = ToText(text);
    constexpr std::string_view place = "[n]";
    if (const auto found = hint.find(place); found != std::string::npos)
        hint.replace(found, place.size(), std::to_string(score));
    _consoleMessenger->ShowMessage(hint, 1);
}

void GameScene::NotifyOpponentPlayerPassed() { ShowHint(StringId::Game_Hint_Pass_Opp); }

void GameScene::NotifyMainPlayerPassed() { ShowHint(StringId::Game_Hint_Pass_Me); }

void GameScene::NotifyOpponentPlayerMustPickDiceFromBoneyard() { ShowHint(StringId::Game_Hint_DrawBoneyard_Opp); }

void GameScene::NotifyMainPlayerMustPickDiceFromBoneyard() { ShowHint(StringId::Game_Hint_DrawBoneyard_Me); }

void GameScene::NotifyOpponentPlayerScore(int score) { ShowScoreHint(StringId::Game_Hint_nOnAllFiveScore_Opp, score); }

void GameScene::NotifyMainPlayerScore(int score) { ShowScoreHint(StringId::Game_Hint_nOnAllFiveScore_Me, score); }

void GameScene::NotifySpinnerPlaced() {
    _consoleMessenger->ShowMessage(
        ToText(StringId::Game_Hint_SpinnerPosed_Title) + " " + ToText(StringId::Game_Hint_SpinnerPosed_Description),
        1.5f);
}

void GameScene::NotifyRoundStarted(const std::string& message) { _consoleMessenger->ShowMessage(message, 1.5f); }

// Points come from the tile that made them, or at a round's end from what the other player has left in the hand.
void GameScene::LaunchScore(const PlayerViewGroup& player, const PlayerViewGroup& other, int score) const {
    const bool isRoundOver = other.HandWeight->IsVisible();
    _scoreProjectileManager->Launch(score, isRoundOver ? other.HandWeight->PlaceBeside() : _board->LatestDicePosition(),
                                    player.Player->ScorePosition());
}

void GameScene::ShowMainPlayerDeltaScore(int score) {
    LaunchScore(_mainPlayerViewGroup, _opponentPlayerViewGroup, score);
}

void GameScene::ShowOppponentPlayerDeltaScore(int score) {
    LaunchScore(_opponentPlayerViewGroup, _mainPlayerViewGroup, score);
}

void GameScene::ShowEndRoundReason(const std::string& reason) {
    _endRoundReason->SetReason(reason);
    _endRoundReason->SetVisible(true);
}

void GameScene::ShowMainPlayerHandWeight(int weight) { _mainPlayerViewGroup.ShowHandWeight(weight); }

void GameScene::ShowOpponentPlayerHandWeight(int weight) { _opponentPlayerViewGroup.ShowHandWeight(weight); }

void GameScene::PlayRoundWinVfx() {
    for (const auto& burst : _onWinRoundVfx) burst->Play();
    PlayAudio(AudioId::RoundWin);
}

void GameScene::PlayBoardScoreAnimation() { _board->PlayScoreAnimation(); }

void GameScene::DoDropDiceFeedback() {
    PostDelay(
        [this] {
            PlayAudio(AudioId::DiceSfx);
            VibrationSystem::Instance().Play(VibrationId::Normal);
        },
        TileFlight);
}

void GameScene::DoPlayPickDiceFeedback() {
    PlayAudio(AudioId::DiceSfx);
    VibrationSystem::Instance().Play(VibrationId::Normal);
}

void GameScene::PlayOnScoreSfx() {
    PlayAudio(AudioId::OnScoreSfx);
    VibrationSystem::Instance().Play(VibrationId::Light);
}

// Ads.

void GameScene::ShowBanner(const std::string& placement) { _bannerAd->ShowBanner(placement); }

void GameScene::HideBanner() { _bannerAd->CloseBanner(); }

void GameScene::DestroyBanner() { _bannerAd->DestroyBanner(); }

// The chat.

void GameScene::SetChatOpenBtnVisible(bool isVisible) { _btnOpenChatPannel->SetVisible(isVisible); }

void GameScene::SetChatPannelVisible(bool isVisible) { _chatPannel->SetVisible(isVisible); }

void GameScene::SetSendGameLogBtnVisible(bool isVisible) { _btnSendGameLog->SetVisible(isVisible); }

void GameScene::ShowStartChattingHint() {
    _startChattingHintDelay = PostDelay([this] { _hintStartChating->SetVisible(true); }, 1.33f);
}

void GameScene::HideStartChattingHint() {
    _startChattingHintDelay.Stop();
    _hintStartChating->SetVisible(false);
}

void GameScene::SetChatEmojiMessages(const std::vector<EmojiMessageViewModel>& messages) {
    _emojiMessagesAdapter->SetData(messages);
}

void GameScene::SetChatLocalizedMessages(const std::vector<LocalizedMessageViewModel>& messages) {
    _localizedMessagesAdapter->SetData(messages);
}

void GameScene::ShowMainPlayerChatMessage(const ChatMessageViewModel& message) {
    _mainPlayerViewGroup.MessagesPublisher->PublishMessage(message);
}

void GameScene::ShowOpponentPlayerChatMessage(const ChatMessageViewModel& message) {
    _opponentPlayerViewGroup.MessagesPublisher->PublishMessage(message);
    PostDelay([this] { _receiveMessageAnimation->PlayIfNotStarted(); }, 1.73f);
}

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
    if (Navigator().OpenRoundResultDialog(*this, result)) Presenter().OnRoundResultDialogOpen();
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

void GameScene::OpenQuitGameDialog(const QuitGameInfoViewModel& quitGameInfo) {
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
