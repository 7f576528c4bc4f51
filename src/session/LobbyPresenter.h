// Drives a private table for two friends: sets it up or joins the one of an invitation, shares the link that leads
// there, carries the chat, and opens the game that its host starts.
#pragma once

#include <string>
#include <vector>

#include "base/Task.h"
#include "game/records/MiniGame.h"
#include "presentation/models/ChatViewModels.h"
#include "presentation/models/DialogViewModels.h"
#include "presentation/models/GameResultViewModel.h"
#include "presentation/models/LobbySettingsViewModels.h"
#include "presentation/models/LobbyViewModel.h"
#include "presentation/models/PlayerViewModels.h"
#include "presentation/presenters/Presenter.h"

namespace Tavrinomek::Common {

class ChatModel;
class DominoesGamesModel;
class GameHandlerModel;
class IFirebaseRepository;
class IHostRepository;
class LobbyModel;
struct DominoesRoom;
struct DynamicLinkPayload;
struct GameEvent;
struct GameState;

class ILobbyView : public IView {
public:
    virtual void SetLobby(const LobbyViewModel& lobby) = 0;
    virtual void ShowCreateLobbyError(const MessageBoxDialogViewModel& messageBox) = 0;
    virtual void SetMainPlayerProfile(const DominoesPlayerViewModel& player) = 0;
    virtual void SetOpponentPlayerProfile(const DominoesPlayerViewModel& player) = 0;
    virtual void SetChatMessages(const std::vector<ChatMessageViewModel>& messages) = 0;
    virtual void ShowChatMessage(const ChatMessageViewModel& message) = 0;
    virtual void OpenPlayerCardDialog(bool me) = 0;
    virtual void OpenLobbySettingsDialog(const LobbySettingsDialogViewModel& settings) = 0;
    virtual void OpenGame(const DominoesGameViewModel& game) = 0;
    virtual void OpenGameResult(const GameResultViewModel& result) = 0;
    virtual void Close() = 0;
};

class LobbyPresenter final : public Presenter<ILobbyView> {
public:
    static constexpr size_t MaxHistoryMessagesCount = 20;

    struct Models {
        std::shared_ptr<IHostRepository> Host;
        std::shared_ptr<LobbyModel> Lobby;
        std::shared_ptr<ChatModel> Chat;
        std::shared_ptr<DominoesGamesModel> DominoesGames;
        std::shared_ptr<GameHandlerModel> GameHandler;
        std::shared_ptr<IFirebaseRepository> Links;
    };
    LobbyPresenter();
    explicit LobbyPresenter(Models models) : _models(std::move(models)) {}

    // The life of the screen: AttachView, OnCreateView, DetachView, End.
    void OnCreateView(const std::string& inviteRoomId);  // empty: a table of their own
    void TrackLobbyOpen();
    void End();

    void OnBtnReconnectClick();
    void OnBtnNewLobbyClick() { ConnectOrJoinRoom(""); }
    void OnBtnExitLobbyClick();
    void OnBtnInviteClick() { Invite().Forget(); }
    void OnBtnGameSettingsClick();
    void OnBtnStartGameClick();
    void OnBtnReturnToGameClick();
    void OnMainPlayerCardClick() { Tell(&ILobbyView::OpenPlayerCardDialog, true); }
    void OnOpponentPlayerCardClick() { Tell(&ILobbyView::OpenPlayerCardDialog, false); }
    void PostMessage(const std::string& message);

    void OnLobbySettingsDialogResult(const LobbySettingsDialogResult& result);
    void OnMessageBoxDialogResult(const MessageBoxDialogResult& result);

private:
    void OnAttachView() override;

    void ConnectOrJoinRoom(const std::string& roomId);
    std::string FindWay(const std::string& inviteRoomId) const;
    void EnterRoom(const std::string& roomId);
    void SetOut(const std::string& roomId);
    void RememberTable(const std::string& nextRoomId);
    Task<> KeepEntering(std::string roomId, CancellationToken token);
    bool IsNobodyThere() const;
    Task<LobbyState> FindObstacle(OperationResult result, std::string roomId) const;
    Task<bool> IsOffline() const;
    Task<> ComeBack();
    void InvalidateLobbyState();
    void OnGameStateChanged(const GameState& game);
    void OnGameStarted(const GameEvent& event);
    void OpenGame();
    void ShowMissedEnd();
    void OnReceiveDynamicLink(const DynamicLinkPayload& link);
    Task<> Invite();

    void ShowChatHistory();
    void OnReceiveChatMessage(const OnReceiveChatMessageEventsArgs& args);

    const Models _models;
    BehaviorProperty<LobbyViewModel> _lobby{LobbyViewModel::Empty()};
    std::string _chatRoomId;  // whose chat is shown
    CancellationSource _entry;

    // The table that the player has left for an invitation, and how often to look for the friend before going back.
    struct FormerTable {
        std::string RoomId;
        int Looks = 0;
    };
    FormerTable _formerTable;
    LobbyState _obstacle = LobbyState::Ended;  // why there is no room
    bool _leaving = false;
};

}  // namespace Tavrinomek::Common
