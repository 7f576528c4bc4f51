// What the table of a running game shows, as the presenter asks it to.
#pragma once

#include <limits>
#include <string>
#include <vector>

#include "base/Math.h"
#include "presentation/IDominoesNavigator.h"
#include "presentation/models/DialogViewModels.h"
#include "presentation/models/GameResultViewModel.h"
#include "presentation/models/PlayerViewModels.h"
#include "presentation/models/RoundResultViewModel.h"
#include "presentation/models/TableViewModels.h"
#include "presentation/presenters/Presenter.h"

namespace Tavrinomek::Common {

class ITableChatView;
class ITableEffects;
enum class FriendPlace;
enum class OpponentPresence;
enum class SettingsOption;

class IGameView : public IView {
public:
    // The duration of a turn that never ends by itself.
    static constexpr float NoTurnLimit = std::numeric_limits<float>::max();

    // Parts of the table that are told by themselves.
    virtual Handle<ITableChatView> ChatView() = 0;
    virtual Handle<ITableEffects> Effects() = 0;  // whatever happens is shown and sounded there

    // The players.
    virtual void SetMainPlayerProfile(const DominoesPlayerViewModel& player) = 0;
    virtual void SetOpponentPlayerProfile(const DominoesPlayerViewModel& player) = 0;
    // The opponent has gone somewhere, is back, or a bot plays on for them. The notice says so in words, if there is
    // something to say.
    virtual void SetOpponentPresence(OpponentPresence presence, FriendPlace place, const std::string& notice) = 0;
    virtual void ShowNotice(const std::string& notice) = 0;  // for a while
    virtual void SetMainPlayerScoreMultiplier(float multiplier) = 0;
    virtual void SetMainPlayerScore(int score) = 0;
    virtual void SetOpponentPlayerScore(int score) = 0;

    // The tiles.
    virtual void SetBoardVisible(bool isVisible) = 0;
    virtual void SetBoardDices(const std::vector<BoardDiceViewModel>& dices) = 0;
    // While a tile of the hand is dragged; the flag tells whether it has left the hand.
    virtual void SetBoardCursorPosition(Vector3 position, bool thresholdPassed) = 0;
    virtual void SetMainPlayerHand(const PlayerHandViewModel& hand) = 0;
    virtual void SetOpponentPlayerHand(const PlayerHandViewModel& hand) = 0;
    virtual void SetMainPlayerResultHand(const PlayerHandViewModel& hand) = 0;  // what is left at a round's end
    virtual void SetOpponentPlayerResultHand(const PlayerHandViewModel& hand) = 0;
    virtual void SetBoneyardVisible(bool isVisible) = 0;
    virtual void SetBoneyard(const BoneyardViewModel& boneyard) = 0;
    virtual void Recycle() = 0;         // tiles that nobody shows any more may be used again
    virtual void Clear() = 0;           // no hands, no board, no boneyard, no reason why the round has ended
    virtual void ClearLastRound() = 0;  // the same, but the hands of the next round stay

    // The line above the board, and the hints.
    virtual void SetGameName(const std::string& name) = 0;
    virtual void SetBoneyardDicesCount(int count) = 0;
    virtual void SetRound(int round) = 0;

    // What the player has switched on or off. How the tiles are marked comes with the tiles.
    virtual void SetOption(SettingsOption option, bool isOn) = 0;

    // Whose turn it is, and how much of its time has passed. The time runs on the wall.
    virtual void StartOpponentPlayerTurnTimer(float timerDuration, float passed) = 0;
    virtual void StartMainPlayerTurnTimer(float timerDuration, float passed) = 0;
    virtual void StopPlayerTurnTimer() = 0;

    // Ads.
    virtual void ShowAdBreak(const std::string& placement, const std::vector<CustomAdEvent>& events) = 0;
    virtual void ShowBanner(const std::string& placement) = 0;
    virtual void HideBanner() = 0;
    virtual void DestroyBanner() = 0;

    // Dialogs and other screens. The view tells with On…DialogOpen when a dialog has really opened.
    virtual void ShowBtnHome() = 0;
    virtual void ShowBtnLobby() = 0;
    virtual void ShowRoundResult(const RoundResultViewModel& result) = 0;
    virtual void OpenPlayerCardDialog(bool me) = 0;
    virtual void OpenQuitGameDialog(const QuitGameInfo& quitGameInfo) = 0;
    virtual void OpenQuitSoloGameDialog() = 0;
    virtual void OpenSettingsDialog(const OpenSettingsDialogViewModel& settings) = 0;

    // Leaving the table. False when no other screen can open at this moment; then it is asked again in the next frame.
    virtual bool OpenGameResult(const GameResultViewModel& result) = 0;
    virtual bool GoHome(MainMenuPage page) = 0;
    virtual bool GoLobby(const std::string& reconnectRoomId) = 0;  // empty: to no certain room
};

}  // namespace Tavrinomek::Common
