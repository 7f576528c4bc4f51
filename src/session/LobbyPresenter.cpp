#include "session/LobbyPresenter.h"

#include "core/Collections.h"
#include "core/Log.h"
#include "core/async/Async.h"
#include "core/text/Localization.h"
#include "core/text/StringIds.h"
#include "domain/analytics/EventFunctions.h"
#include "domain/menu/DominoesGamesModel.h"
#include "game/rooms/PhotonRoom.h"
#include "platform/device/Device.h"
#include "platform/services/ShareSheet.h"
#include "repositories/FirebaseRepository.h"
#include "repositories/HostRepository.h"
#include "session/ChatModel.h"
#include "session/GameHandlerModel.h"
#include "session/LobbyModel.h"

namespace Tavrinomek::Common {

namespace {

constexpr int InviteAgainRequestCode = 1;
constexpr double EntryPause = 2;

bool IsOnlineRoom(const DominoesRoom& room) { return !room.IsUnreachable && room.IsOnline; }

bool MayVanish(LobbyState obstacle) {
    return obstacle == LobbyState::Offline || obstacle == LobbyState::Full || obstacle == LobbyState::Nobody;
}

// What can be said with one tap belongs to the table; here people write.
ChatMessageViewModel MapWords(const ChatMessage& message, const DominoesPlayer& sender) {
    return ChatMessageViewModelMapper::Map(message, sender, {}, {});
}

}  // namespace

LobbyPresenter::LobbyPresenter()
    : LobbyPresenter({std::make_shared<HostRepository>(), std::make_shared<LobbyModel>(), std::make_shared<ChatModel>(),
                      std::make_shared<DominoesGamesModel>(), std::make_shared<GameHandlerModel>(),
                      std::make_shared<FirebaseRepository>()}) {}

// The life of the screen.

void LobbyPresenter::OnAttachView() {
    const auto& lobby = *_models.Lobby;
    Show(lobby.MainPlayer().Map(&DominoesPlayerViewModelMapper::Map), &ILobbyView::SetMainPlayerProfile);
    Show(lobby.OpponentPlayer().Map(&DominoesPlayerViewModelMapper::Map), &ILobbyView::SetOpponentPlayerProfile);
    Listen(lobby.MainPlayer(), Bind(_models.GameHandler.get(), &GameHandlerModel::HandleMainPlayer));
    Listen(lobby.OpponentPlayer(), Bind(_models.GameHandler.get(), &GameHandlerModel::HandleOpponentPlayer));
    Listen(lobby.GameStartedEvent().Filter([](const GameEvent& event) { return !event.IsNone(); }),
           Bind(this, &LobbyPresenter::OnGameStarted));
    Listen(_models.Links->OnReceiveDynamicLink(), Bind(this, &LobbyPresenter::OnReceiveDynamicLink));
    Listen(_models.Chat->OnReceiveChatMessage(), Bind(this, &LobbyPresenter::OnReceiveChatMessage));
    Listen(lobby.LastEnd(), Bind(this, &LobbyPresenter::ShowMissedEnd));
    Listen(lobby.ConnectingState(), Bind(this, &LobbyPresenter::ShowMissedEnd));
    Listen(lobby.ConnectingState(), Bind(this, &LobbyPresenter::InvalidateLobbyState));
    Listen(lobby.GameState(), Bind(this, &LobbyPresenter::OnGameStateChanged));
    Listen(lobby.ActiveRoom(), Bind(this, &LobbyPresenter::InvalidateLobbyState));
    Listen(lobby.Friend(), Bind(this, &LobbyPresenter::InvalidateLobbyState));
    Show(_lobby, &ILobbyView::SetLobby);
}

void LobbyPresenter::OnCreateView(const std::string& inviteRoomId) { ConnectOrJoinRoom(FindWay(inviteRoomId)); }

void LobbyPresenter::TrackLobbyOpen() { LobbyOpenHandlerFunction().Execute(); }

void LobbyPresenter::End() {
    _entry.Cancel();
    _models.Lobby->Dispose();
}

void LobbyPresenter::OnBtnExitLobbyClick() {
    _leaving = true;
    _entry.Cancel();
    _models.Lobby->Disconnect();
    Tell(&ILobbyView::Close);
}

// The room.

void LobbyPresenter::ConnectOrJoinRoom(const std::string& roomId) {
    _models.Lobby->Connect();
    _models.Lobby->Login();
    const auto room = _models.Lobby->ActiveRoom().Get();
    const bool isInvitedElsewhere = !roomId.empty() && roomId != room.Id;
    if (!IsOnlineRoom(room) || isInvitedElsewhere) EnterRoom(roomId);
}

// An invitation that was opened during the game comes first, then the table where the friend waits. It may also be the
// new way to that table.
std::string LobbyPresenter::FindWay(const std::string& inviteRoomId) const {
    const std::string missed = _models.Links->LastReceivedDynamicLink().LobbyRoomId;
    const bool leadsElsewhere = NameOfRoom(missed) != NameOfRoom(inviteRoomId);
    if (!inviteRoomId.empty() && leadsElsewhere) return inviteRoomId;
    return missed.empty() ? _models.Lobby->FindLostTable() : missed;
}

// Two friends who follow each other's invitation miss each other. One goes back soon, while the other one still looks.
void LobbyPresenter::RememberTable(const std::string& nextRoomId) {
    constexpr int looksOfOneWhoIsAwaited = 1;
    constexpr int looksOfOneWhoSeeks = 4;
    const auto room = _models.Lobby->ActiveRoom().Get();
    const bool isLeaving = IsOnlineRoom(room) && NameOfRoom(room.Id) != NameOfRoom(nextRoomId);
    const bool isAwaited = room.IsFilled || room.Id < nextRoomId;
    if (nextRoomId.empty())
        _formerTable = {};
    else if (isLeaving)
        _formerTable = {room.Id, isAwaited ? looksOfOneWhoIsAwaited : looksOfOneWhoSeeks};
}

void LobbyPresenter::EnterRoom(const std::string& roomId) {
    if (_leaving) return;
    _entry.Cancel();
    _entry = {};
    KeepEntering(roomId, _entry.Token()).Forget();
}

// Where an invitation can't be followed just now, the player can try again.
void LobbyPresenter::SetOut(const std::string& roomId) {
    RememberTable(roomId);
    const bool isSameTable = roomId == _lobby.Get().ReconnectRoomId;
    if (!isSameTable || !MayVanish(_obstacle)) _obstacle = LobbyState::Creating;  // until it's known
    if (!roomId.empty()) _lobby.Edit([&](LobbyViewModel& lobby) { lobby.ReconnectRoomId = roomId; });
}

// While this player or their friend has no network, the other one waits; and somebody may leave a full table. So it is
// tried until the player is there.
Task<> LobbyPresenter::KeepEntering(std::string roomId, CancellationToken token) {
    const auto& connecting = _models.Lobby->ConnectingState();
    try {
        while (connecting.Get() == OperationState::InProgress) co_await Delay(0.1, token);  // for an earlier wish
        SetOut(roomId);
        while (true) {
            const auto result = co_await _models.Lobby->CreateOrJoinLobby(roomId);
            const auto obstacle = co_await FindObstacle(result, roomId);
            token.ThrowIfCancelled();
            _obstacle = obstacle;
            InvalidateLobbyState();
            const std::string invitation = _models.Links->LastReceivedDynamicLink().LobbyRoomId;  // it has waited
            if (IsNobodyThere() && !invitation.empty()) co_return EnterRoom(invitation);
            const bool mayGoBack = IsNobodyThere() && !_formerTable.RoomId.empty();
            if (!mayGoBack && !MayVanish(obstacle)) break;
            co_await Delay(EntryPause, token);
            const bool isTimeToGoBack = mayGoBack && IsNobodyThere() && --_formerTable.Looks == 0;
            if (isTimeToGoBack) roomId = std::exchange(_formerTable, {}).RoomId;
            _models.Lobby->Connect();
        }
        _formerTable = {};
    } catch (const OperationCancelled&) {
        // Something else is wanted now.
    }
}

Task<LobbyState> LobbyPresenter::FindObstacle(OperationResult result, std::string roomId) const {
    const bool isRefused = result == OperationResult::ServerError;
    if (roomId.empty()) co_return result == OperationResult::Success ? LobbyState::Ended : LobbyState::NotSetUp;
    if (isRefused && co_await IsOffline()) co_return LobbyState::Offline;
    const auto place = _models.Lobby->Friend().Get().Place;
    if (isRefused && place == FriendPlace::NoSeat) co_return LobbyState::Full;
    if (isRefused && place == FriendPlace::Nowhere) co_return LobbyState::Nobody;
    co_return LobbyState::Ended;
}

bool LobbyPresenter::IsNobodyThere() const {
    return _obstacle != LobbyState::Offline && _models.Lobby->Friend().Get().Place == FriendPlace::Nowhere;
}

Task<bool> LobbyPresenter::IsOffline() const {
    const auto missing = _models.Lobby->FindMissingServer();
    const bool isFriendOutOfReach = missing && !Device::Instance().CanReach("http://" + *missing);
    if (isFriendOutOfReach) co_return true;
    const auto reachability = _models.Host->GetHostReachability();
    constexpr TimeSpan longestWait = TimeSpan::Of(0, 0, 0, 3);
    co_await Timeout(reachability, longestWait);
    co_return !GetResult(reachability, false);
}

void LobbyPresenter::OnBtnReconnectClick() {
    if (_lobby.Get().HasReconnectRoomId()) ConnectOrJoinRoom(_lobby.Get().ReconnectRoomId);
}

// Not while the old connection is still being taken down.
Task<> LobbyPresenter::ComeBack() {
    co_await NextFrame();
    if (!_leaving) OnBtnReconnectClick();
}

void LobbyPresenter::OnReceiveDynamicLink(const DynamicLinkPayload& link) {
    const bool isInvitation = link.LinkType == DynamicLinkType::LobbyInvite && !link.LobbyRoomId.empty();
    if (isInvitation) EnterRoom(link.LobbyRoomId);
}

void LobbyPresenter::InvalidateLobbyState() {
    if (_leaving) return Log::Info("Ignore InvalidateLobbyState Call - Leaving the Scene");
    const auto room = _models.Lobby->ActiveRoom().Get();
    const bool isConnecting = _models.Lobby->ConnectingState().Get() == OperationState::InProgress;
    const bool isActive = IsOnlineRoom(room);
    const bool isLost = _lobby.Get().State == LobbyState::Ready && !isConnecting && !isActive;
    const bool hasArrived = isActive && !isConnecting;
    if (hasArrived || isLost) _obstacle = isLost ? LobbyState::Offline : LobbyState::Ended;
    const bool isOnTheWay = isConnecting && !MayVanish(_obstacle);
    const auto place = _models.Lobby->Friend().Get().Place;
    const bool isGameOver = _models.Lobby->GameState().Get().GameRunningState != TriggerState::Active;
    const bool needsNewLink = place == FriendPlace::Offline && _models.Lobby->HasMoved();

    _lobby.Edit([&](LobbyViewModel& lobby) {
        if (hasArrived) lobby.ReconnectRoomId = room.Id;
        lobby.IsMaster = room.IsMaster;
        lobby.HasOpponentPlayer = room.IsFilled && !needsNewLink;
        const bool isFriendsTable = isActive || lobby.ReconnectRoomId == _models.Lobby->FindLostTable();
        lobby.OpponentName = isFriendsTable ? _models.Lobby->Friend().Get().Player.Name : "";
        lobby.OpponentPlace = isGameOver && place == FriendPlace::Table ? FriendPlace::Result : place;
        lobby.State = isOnTheWay ? LobbyState::Creating : isActive ? LobbyState::Ready : _obstacle;
        lobby.IsOnlyNearby = _models.Lobby->IsOnlyNearby();
        lobby.MissingServer = _models.Lobby->FindMissingServer();
    });
    if (isLost) ComeBack().Forget();
    if (isActive && std::exchange(_chatRoomId, room.Id) != room.Id) ShowChatHistory();
}

Task<> LobbyPresenter::Invite() {
    if (_models.Lobby->ActiveRoom().Get().IsUnreachable) co_return;
    _formerTable = {};  // whoever invites somebody here stays
    const auto link = co_await _models.Lobby->GetInviteLink();
    InvalidateLobbyState();
    if (link.empty())
        co_return Tell(
            &ILobbyView::ShowCreateLobbyError,
            MessageBoxDialogViewModel::CreateChoice(
                ToText(StringId::App_Error_Title), ToText(StringId::App_Error_Message),
                ToText(StringId::App_Button_TryAgain), ToText(StringId::App_Button_Later), InviteAgainRequestCode));
    ShareSheet::Instance().Share(ToText(StringId::App_Lobby_Action_Invite_Title),
                                 ToText(StringId::App_Lobby_Action_Invite_Message), link);
    LobbyInviteSendHandlerFunction().Execute();
}

void LobbyPresenter::OnMessageBoxDialogResult(const MessageBoxDialogResult& result) {
    if (result.RequestCode == InviteAgainRequestCode && result.IsPositive()) Invite().Forget();
}

// The game.

void LobbyPresenter::OnGameStateChanged(const GameState& game) {
    const auto chosen = _models.DominoesGames->GetDominoesGame(game.Game);
    const bool isRunning = !game.IsEmpty() && game.GameRunningState == TriggerState::Active;
    _lobby.Edit([&](LobbyViewModel& lobby) {
        const bool isBeginning = isRunning && lobby.IsGameCreated && !lobby.IsGameStarted;  // the table opens by itself
        lobby.ActiveGame =
            chosen ? DominoesGameViewModelMapper::Map(*chosen, GameMode::Lobby) : DominoesGameViewModel::None();
        lobby.IsGameCreated = !game.IsEmpty();
        lobby.IsGameStarted = isRunning && !isBeginning;
        lobby.WinGameScore = game.MaxScore;
    });
}

void LobbyPresenter::OnBtnGameSettingsClick() {
    const auto lobby = _lobby.Get();
    if (lobby.CanChooseGame())
        Tell(&ILobbyView::OpenLobbySettingsDialog,
             LobbySettingsDialogViewModel{lobby.ActiveGame.Id, lobby.WinGameScore});
}

void LobbyPresenter::OnLobbySettingsDialogResult(const LobbySettingsDialogResult& result) {
    if (result.IsNone() || !_lobby.Get().CanChooseGame()) return;
    std::ignore = _models.Lobby->CreateGame(result.SelectedGame.Id, result.SelectedWinScore.Value);
}

void LobbyPresenter::OnBtnStartGameClick() { std::ignore = _models.Lobby->StartGame(); }

void LobbyPresenter::OnBtnReturnToGameClick() {
    if (_lobby.Get().IsGameStarted) OpenGame();
}

void LobbyPresenter::OnGameStarted(const GameEvent& event) {
    _models.GameHandler->HandleGameEvent(event);
    OpenGame();
}

void LobbyPresenter::OpenGame() {
    _leaving = true;  // from now on the table tells what happens
    Tell(&ILobbyView::OpenGame, _lobby.Get().ActiveGame);
}

// It counts at once: before the player has come in, the host may have begun the next game.
void LobbyPresenter::ShowMissedEnd() {
    if (_leaving) return;
    _models.GameHandler->HandleMissedEnd(_models.Lobby->LastEnd().Get());
    const bool isComing = _models.Lobby->ConnectingState().Get() == OperationState::InProgress;
    const auto result = _models.GameHandler->GetResult();
    if (!result || isComing) return;
    _leaving = true;  // perhaps while this screen still opens
    Tell(&ILobbyView::OpenGameResult, *result);
}

// The chat.

void LobbyPresenter::ShowChatHistory() {
    std::vector<ChatMessageViewModel> lines;
    for (const auto& message : _models.Chat->GetMessagesHistory())
        if (message.MessageType == ChatMessageType::Custom)
            lines.push_back(MapWords(message, _models.Chat->GetChatMember(message.SenderId)));
    if (lines.size() > MaxHistoryMessagesCount) lines.erase(lines.begin(), lines.end() - MaxHistoryMessagesCount);
    Tell(&ILobbyView::SetChatMessages, lines);
}

void LobbyPresenter::PostMessage(const std::string& message) {
    LobbyChatMessageSendHandlerFunction().Execute();
    _models.Chat->SendMessage(ChatMessageType::Custom, message);
}

void LobbyPresenter::OnReceiveChatMessage(const OnReceiveChatMessageEventsArgs& args) {
    if (args.Message.MessageType == ChatMessageType::Custom)
        Tell(&ILobbyView::ShowChatMessage, MapWords(args.Message, args.Sender));
}

}  // namespace Tavrinomek::Common
