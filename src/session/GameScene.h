// The screen of a running game: it brings the table's widgets together, shows on them what the presenter says, and
// tells it what the player does. The chat and all that accompanies an event stand beside it, as components of their
// own.
#pragma once

#include "session/GamePresenter.h"
#include "session/IGameView.h"
#include "session/PlayerViewGroup.h"
#include "session/TableChatView.h"
#include "session/TableEffects.h"
#include "ui/ads/AdWidgets.h"
#include "ui/scenes/DominoesScene.h"
#include "ui/table/BoardView.h"
#include "ui/table/BoneyardView.h"
#include "ui/table/GameInfoView.h"

namespace Tavrinomek::Common {

class GameScene final : public DominoesScene<GamePresenter>, public IGameView {
public:
    TransitionOperation SceneIn(const std::string& fromScene) override;

    Handle<ITableChatView> ChatView() override { return _chat; }
    Handle<ITableEffects> Effects() override { return _effects; }

    void SetMainPlayerProfile(const DominoesPlayerViewModel& player) override;
    void SetOpponentPlayerProfile(const DominoesPlayerViewModel& player) override;
    void SetOpponentPresence(OpponentPresence presence, FriendPlace place, const std::string& notice) override;
    void ShowNotice(const std::string& notice) override;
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
    void ClearLastRound() override;

    void SetGameName(const std::string& name) override;
    void SetBoneyardDicesCount(int count) override;
    void SetRound(int round) override;
    void SetOption(SettingsOption option, bool isOn) override;

    void StartOpponentPlayerTurnTimer(float timerDuration, float passed) override;
    void StartMainPlayerTurnTimer(float timerDuration, float passed) override;
    void StopPlayerTurnTimer() override;

    void ShowAdBreak(const std::string& placement, const std::vector<CustomAdEvent>& events) override;
    void ShowBanner(const std::string& placement) override;
    void HideBanner() override;
    void DestroyBanner() override;

    void ShowBtnHome() override;
    void ShowBtnLobby() override;
    void ShowRoundResult(const RoundResultViewModel& result) override;
    bool OpenGameResult(const GameResultViewModel& result) override;
    void OpenPlayerCardDialog(bool me) override;
    void OpenQuitGameDialog(const QuitGameInfo& quitGameInfo) override;
    void OpenQuitSoloGameDialog() override;
    void OpenSettingsDialog(const OpenSettingsDialogViewModel& settings) override;
    bool GoHome(MainMenuPage page) override;
    bool GoLobby(const std::string& reconnectRoomId) override;

private:
    void OnCreateScene() override;
    void OnEnteredScene() override;
    void OnExitScene() override;
    void OnSceneFocus(bool hasFocus) override;
    void OnDialogResult(SceneController& dialog) override;
    void OnBackButtonPressed() override { Presenter().OnBackButtonPressed(); }
    void BindView() override;
    void BindTiles();
    void BindButtons();
    void LetResultLeave();

    void PlaceHints();
    void StartTurnTimer(const PlayerViewGroup& player, float duration, float passed);
    Routine RunTurnTimer(Handle<PlayerGameView> player, float duration, float passed);

    Handle<AbstractButton> _btnHome;
    Handle<AbstractButton> _btnSettings;
    Handle<AbstractButton> _btnLobby;
    Handle<AbstractButton> _btnSendGameLog;
    Handle<ConsoleMessageView> _connectionNotice;
    Handle<AbstractButton> _btnLeaveEmptyTable;  // below it, once the friend has left
    Handle<GameInfoView> _gameInfo;
    Handle<BoardView> _board;
    Handle<BoneyardView> _boneyard;
    PlayerViewGroup _mainPlayerViewGroup;
    PlayerViewGroup _opponentPlayerViewGroup;
    Handle<DiceViewPoolManager> _diceViewPoolManager;
    Handle<CanvasGroup> _result;  // what was left in the hands
    Handle<AbstractAnimation> _resultLeaves;
    Handle<BannerAdWidget> _bannerAd;
    Handle<TableChatView> _chat;
    Handle<GameTurnTimerView> _turnTimerOverChat;  // of this player
    Handle<TableEffects> _effects;

    RoutineHandle _playerTurnTimer;
    bool _isGameWaiting = false;  // for somebody who isn't there
    std::string _lastingNotice;   // stays as long as that
    RoutineHandle _noticeEnd;     // of one that covers it for a while

    BOOST_DESCRIBE_CLASS(GameScene, (DominoesScene), (), (),
                         (_btnHome, _btnSettings, _btnLobby, _btnSendGameLog, _connectionNotice, _btnLeaveEmptyTable,
                          _gameInfo, _board, _boneyard, _mainPlayerViewGroup, _opponentPlayerViewGroup,
                          _diceViewPoolManager, _result, _resultLeaves, _bannerAd, _chat, _turnTimerOverChat, _effects))
};

}  // namespace Tavrinomek::Common
