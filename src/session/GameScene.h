// The screen of a running game: it brings the table's widgets together, shows on them what the presenter says, and
// tells it what the player does.
#pragma once

#include "app/animation/AbstractAnimation.h"
#include "platform/canvas/ParticleBurst.h"
#include "session/GamePresenter.h"
#include "session/IGameView.h"
#include "ui/ads/AdWidgets.h"
#include "ui/lists/ListAdapter.h"
#include "ui/scenes/DominoesScene.h"
#include "ui/table/BoardView.h"
#include "ui/table/BoneyardView.h"
#include "ui/table/ChatMessagesPublisher.h"
#include "ui/table/GameConsoleMessenger.h"
#include "ui/table/GameInfoView.h"
#include "ui/table/HandWeightView.h"
#include "ui/table/PlayerGameView.h"
#include "ui/table/PlayerHandView.h"
#include "ui/table/ScoreProjectileManager.h"
#include "ui/table/StartChattingHintView.h"
#include "ui/views/MessageViews.h"

namespace Tavrinomek::Common {

class GameScene final : public DominoesScene<GamePresenter>, public IGameView {
public:
    // All that belongs to one player.
    struct PlayerViewGroup {
        Handle<PlayerGameView> Player;
        Handle<PlayerHandView> InGameHand;
        Handle<PlayerHandView> ResultHand;
        Handle<HandWeightView> HandWeight;
        Handle<ChatMessagesPublisher> MessagesPublisher;

        void ShowHandWeight(int weight) const;
        void ClearHands() const;
        BOOST_DESCRIBE_CLASS(PlayerViewGroup, (), (Player, InGameHand, ResultHand, HandWeight, MessagesPublisher), (),
                             ())
    };

    void SetMainPlayerProfile(const DominoesPlayerViewModel& player) override;
    void SetOpponentPlayerProfile(const DominoesPlayerViewModel& player) override;
    void SetOpponentPresence(OpponentPresence presence, const std::string& notice) override;
    void SetMainPlayerScoreMultiplier(float multiplier) override;
    void SetMainPlayerScore(int score) override;
    void SetOpponentPlayerScore(int score) override;

    void SetBoardVisible(bool isVisible) override;
    void SetBoardDices(const std::vector<BoardDiceViewModel>& dices) override;
    void SetBoardCursorPosition(Vector3 position, bool thresholdPassed) override;
    void SetMainPlayerHand(const PlayerHandViewModel& hand) override;
    void SetOpponentPlayerHand(const PlayerHandViewModel& hand) override;
    void SetMainPlayerResultHand(const PlayerHandViewModel& hand) override;
    void SetOpponentPlayerResultHand(const PlayerHandViewModel& hand) override;
    void SetBoneyardVisible(bool isVisible) override;
    void SetBoneyard(const BoneyardViewModel& boneyard) override;
    void Recycle() override;
    void Clear() override;

    void SetGameName(const std::string& name) override;
    void SetBoneyardDicesCount(int count) override;
    void SetRound(int round) override;
    void SetGameNameVisible(bool isVisible) override;
    void SetBoneyardCounterVisible(bool isVisible) override;
    void SetRoundNumberVisible(bool isVisible) override;
    void SetActionHintsEnabled(bool isEnabled) override;

    void StartOpponentPlayerTurnTimer(float timerDuration) override;
    void StartMainPlayerTurnTimer(float timerDuration) override;
    void StopPlayerTurnTimer() override;
    void ScheduleStartTurnReminder(float delay) override;
    void StopStartTurnReminder() override;

    void NotifyOpponentPlayerPassed() override;
    void NotifyMainPlayerPassed() override;
    void NotifyOpponentPlayerMustPickDiceFromBoneyard() override;
    void NotifyMainPlayerMustPickDiceFromBoneyard() override;
    void NotifyOpponentPlayerScore(int score) override;
    void NotifyMainPlayerScore(int score) override;
    void NotifySpinnerPlaced() override;
    void NotifyRoundStarted(const std::string& message) override;
    void ShowMainPlayerDeltaScore(int score) override;
    void ShowOppponentPlayerDeltaScore(int score) override;
    void ShowEndRoundReason(const std::string& reason) override;
    void ShowMainPlayerHandWeight(int weight) override;
    void ShowOpponentPlayerHandWeight(int weight) override;
    void PlayRoundWinVfx() override;
    void PlayBoardScoreAnimation() override;
    void DoDropDiceFeedback() override;
    void DoPlayPickDiceFeedback() override;
    void PlayOnScoreSfx() override;

    void ShowAdBreak(const std::string& placement, const std::vector<CustomAdEvent>& events) override;
    void ShowBanner(const std::string& placement) override;
    void HideBanner() override;
    void DestroyBanner() override;

    void SetChatOpenBtnVisible(bool isVisible) override;
    void SetChatPannelVisible(bool isVisible) override;
    void SetSendGameLogBtnVisible(bool isVisible) override;
    void ShowStartChattingHint() override;
    void HideStartChattingHint() override;
    void SetChatEmojiMessages(const std::vector<EmojiMessageViewModel>& messages) override;
    void SetChatLocalizedMessages(const std::vector<LocalizedMessageViewModel>& messages) override;
    void ShowMainPlayerChatMessage(const ChatMessageViewModel& message) override;
    void ShowOpponentPlayerChatMessage(const ChatMessageViewModel& message) override;

    void ShowBtnHome() override;
    void ShowBtnLobby() override;
    void ShowRoundResult(const RoundResultViewModel& result) override;
    bool OpenGameResult(const GameResultViewModel& result) override;
    void OpenPlayerCardDialog(bool me) override;
    void OpenQuitGameDialog(const QuitGameInfoViewModel& quitGameInfo) override;
    void OpenQuitSoloGameDialog() override;
    void OpenSettingsDialog(const OpenSettingsDialogViewModel& settings) override;
    bool GoHome(MainMenuPage page) override;
    bool GoLobby(const std::string& reconnectRoomId) override;

private:
    using TurnTimerEnd = void (GamePresenter::*)();

    void OnCreateScene() override;
    void OnEnteredScene() override;
    void OnExitScene() override;
    void OnSceneFocus(bool hasFocus) override;
    void OnDialogResult(SceneController& dialog) override;
    void BindView() override;
    void BindTiles();
    void BindChat();
    void BindButtons();

    void ShowHint(StringId text, float seconds = 1.5f) const;
    void ShowScoreHint(StringId text, int score) const;
    void StartTurnTimer(const PlayerViewGroup& player, float duration, TurnTimerEnd onEnd);
    Routine RunTurnTimer(Handle<PlayerGameView> player, float duration, TurnTimerEnd onEnd);
    void LaunchScore(const PlayerViewGroup& player, const PlayerViewGroup& other, int score) const;

    Handle<AbstractButton> _btnHome;
    Handle<AbstractButton> _btnSettings;
    Handle<AbstractButton> _btnLobby;
    Handle<AbstractButton> _btnOpenChatPannel;
    Handle<AbstractButton> _btnSendGameLog;
    Handle<GameConsoleMessenger> _consoleMessenger;
    Handle<ConsoleMessageView> _connectionNotice;
    Handle<ScoreProjectileManager> _scoreProjectileManager;
    Handle<GameInfoView> _gameInfo;
    Handle<EndRoundReasonView> _endRoundReason;
    Handle<BoardView> _board;
    Handle<BoneyardView> _boneyard;
    Handle<StartChattingHintView> _hintStartChating;
    PlayerViewGroup _mainPlayerViewGroup;
    PlayerViewGroup _opponentPlayerViewGroup;
    Handle<DiceViewPoolManager> _diceViewPoolManager;
    Handle<ChatPannelView> _chatPannel;
    Handle<BannerAdWidget> _bannerAd;
    Handle<AbstractAnimation> _receiveMessageAnimation;
    std::vector<Handle<ParticleBurst>> _onWinRoundVfx;

    using EmojiMessagesAdapter = ModelAdapter<EmojiMessageView, EmojiMessageViewModel>;
    using LocalizedMessagesAdapter = ModelAdapter<LocalizedMessageView, LocalizedMessageViewModel>;
    const std::shared_ptr<EmojiMessagesAdapter> _emojiMessagesAdapter = std::make_shared<EmojiMessagesAdapter>();
    const std::shared_ptr<LocalizedMessagesAdapter> _localizedMessagesAdapter =
        std::make_shared<LocalizedMessagesAdapter>();
    RoutineHandle _startChattingHintDelay;
    RoutineHandle _startTurnReminder;
    RoutineHandle _playerTurnTimer;
    RoutineHandle _connectionNoticeEnd;

    BOOST_DESCRIBE_CLASS(GameScene, (DominoesScene), (), (),
                         (_btnHome, _btnSettings, _btnLobby, _btnOpenChatPannel, _btnSendGameLog, _consoleMessenger,
                          _connectionNotice, _scoreProjectileManager, _gameInfo, _endRoundReason, _board, _boneyard,
                          _hintStartChating, _mainPlayerViewGroup, _opponentPlayerViewGroup, _diceViewPoolManager,
                          _chatPannel, _bannerAd, _receiveMessageAnimation, _onWinRoundVfx))
};

}  // namespace Tavrinomek::Common
