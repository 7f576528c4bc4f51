#include "session/GamePresenter.h"

#include "core/Log.h"
#include "core/async/Async.h"
#include "core/text/Localization.h"
#include "core/text/StringIds.h"
#include "domain/settings/SettingsModel.h"
#include "game/rooms/PhotonRoom.h"
#include "presentation/PageEndpoints.h"
#include "presentation/mappers/RoundResultMappers.h"
#include "repositories/FirebaseRepository.h"
#include "repositories/GameRepository.h"
#include "session/GameEventController.h"
#include "session/GameHandlerModel.h"
#include "session/GameLogSender.h"
#include "session/LocalGameModel.h"
#include "session/MatchmakingModel.h"
#include "session/RemoteGameModel.h"
#include "session/SoloGameKeeper.h"
#include "session/TableChatPresenter.h"
#include "session/TableMappers.h"
#include "session/TablePlayersPresenter.h"
#include "session/TableTilesPresenter.h"
#include "session/TurnClock.h"
#include "storage/stores/PlayerPrefsRepository.h"

namespace Tavrinomek::Common {

GamePresenter::GamePresenter()
    : GamePresenter(PresenterGameModel::Create(), std::make_shared<MatchmakingModel>(),
                    std::make_shared<GameRepository>()) {}

GamePresenter::GamePresenter(PresenterGameModel model, std::shared_ptr<MatchmakingModel> matchmaking,
                             std::shared_ptr<IGameRepository> game)
    : _model(std::move(model)),
      _tiles(std::make_shared<TableTilesPresenter>(_model.Local, _model.Remote)),
      _players(std::make_shared<TablePlayersPresenter>(_model)),
      _chat(std::make_shared<TableChatPresenter>(_model.Chat, _model.Local)),
      _soloGames(std::make_shared<SoloGameKeeper>(_model, std::move(matchmaking), std::move(game))),
      _turnClock(std::make_shared<TurnClock>(_model.Remote)),
      _gameCoordinator(std::make_shared<GameEventController>(_model, _turnClock)) {}

// The life of the screen.

void GamePresenter::OnAttachView() {
    const Handle<IGameView>& view = AttachedView();
    _gameCoordinator->AttachView(view);
    _tiles->AttachView(view);
    _players->AttachView(view);
    _chat->AttachView(view->ChatView());
}

void GamePresenter::OnDetachView() {
    _gameCoordinator->DetachView();
    _tiles->DetachView();
    _players->DetachView();
    _chat->DetachView();
    _turnClock->Stop();
    Tell(&IGameView::DestroyBanner);
}

void GamePresenter::OnCreateView(const DominoesGameViewModel& dominoesGame) {
    _model.Local->SetGameMode(dominoesGame.GameMode);
    _model.GameHandler->SetGameMode(dominoesGame.GameMode);
    FollowTable();
    FollowSettings();
    FollowRoom();
    FollowFriends();
    if (dominoesGame.GameMode == GameMode::Online) FollowTurns();
    EnterGame(dominoesGame).Forget();
}

void GamePresenter::OnViewReady() {
    _model.Local->SetGameSceneOpen(true);
    TellOfInvitation();
}

void GamePresenter::OnViewFocus(bool focus) {
    if (!focus) _soloGames->UpdateSoloGameSave();
}

// A lobby stays: the friends go back there.
void GamePresenter::End() {
    _screen.Cancel();
    _model.Remote->Dispose();
    if (_model.Local->GameMode() == GameMode::Lobby) return;
    _soloGames->Disconnect();
    _model.Remote->Disconnect();
}

Task<> GamePresenter::EnterGame(DominoesGameViewModel dominoesGame) {
    co_await _chat->LoadMessages();
    try {
        if (dominoesGame.GameMode == GameMode::Solo) co_await _soloGames->CreateSoloGame(dominoesGame, _screen.Token());
    } catch (const OperationCancelled&) {
    } catch (const std::exception& failure) {
        Log::Error(failure);
    }
    if (_screen.Token().IsCancelled()) co_return Log::PublicInfo("Game Creation task was canceled!");
    _model.Remote->Connect();
}

// What the view follows, apart from tiles, players and chat.

void GamePresenter::FollowTable() {
    const auto& table = *_model.Local;
    Listen(table.OnRoundChanged(), Bind(this, [this] { Tell(&IGameView::SetRound, _model.Local->ActiveRound()); }));
    Listen(table.OnGameChanged(), Bind(this, [this] {
               Tell(&IGameView::SetGameName, DominoesGameNameMapper::Map(_model.Local->ActiveGame()));
           }));
    Listen(table.OnRoundResult(), Bind(this, [this] {
               Tell(&IGameView::ShowRoundResult, RoundResultViewModelMapper::MapLast(
                                                     _model.Local->GetRoundResult(), _model.Remote->MainPlayer().Get(),
                                                     _model.Remote->OpponentPlayer().Get()));
           }));
    Listen(table.OnBannerVisibilityChanged(), Bind(this, [this] {
               if (_model.Local->IsBannerVisible())
                   Tell(&IGameView::ShowBanner, AdPlacement::Banner::Game);
               else
                   Tell(&IGameView::HideBanner);
           }));
}

void GamePresenter::FollowSettings() {
    for (const auto& option : SettingsOptions)
        Listen(_model.Settings->IsEnabled(option.Value), Bind(this, [this, option](bool isOn) {
                   _model.Local->SetOption(option.Value, isOn);
                   Tell(&IGameView::SetOption, option.Value, isOn);
               }));
    Listen(_model.Settings->IsEnabled(SettingsOption::GameLogging),
           Bind(_model.Remote.get(), &RemoteGameModel::SetLoggingEnabled));
}

void GamePresenter::FollowRoom() {
    const auto& rooms = _model.Remote->RoomState();
    Listen(rooms.Filter([](const DominoesRoom& room) { return !room.IsUnreachable; }).Once(), Bind(this, [this] {
               const bool isLobby = _model.Local->GameMode() == GameMode::Lobby;
               Tell(isLobby ? &IGameView::ShowBtnLobby : &IGameView::ShowBtnHome);
           }));
    const auto isLostLobby = [](const DominoesRoom& room) {
        return room.Properties.RoomType == DominoesRoomType::Lobby && !room.IsOnline;
    };
    Listen(rooms.Filter(isLostLobby).Once(), Bind(this, &GamePresenter::OnLobbyRoomBecomeOffline));
    const auto hasNewcomer = [this](const DominoesRoom& room) {
        return IsGameOfOthers(room, _model.Remote->GameState().Get());
    };
    Listen(rooms.Filter(hasNewcomer).Once(), Bind(this, &GamePresenter::OnBtnLobbyClick));
    Listen(_model.Remote->IsConnected().Filter([](bool isConnected) { return isConnected; }),
           Bind(this, &GamePresenter::OnConnected));
    Listen(_model.Remote->GameState(), Bind(_soloGames.get(), &SoloGameKeeper::UpdateSoloGameSave));
    Listen(_model.Remote->OnGameEvent(), Bind(this, &GamePresenter::OnGameEvent));
}

void GamePresenter::FollowFriends() {
    // They were leaving as the game began: there is nobody to play with, and the lobby says why.
    const auto hasNeverPlayed = [this](const TableFriend& tableFriend) {
        const auto& table = *_model.Remote;
        const bool isUntouched = !table.IsConnected().Get() || IsUntouched(table.GameState().Get());
        return _model.Local->GameMode() == GameMode::Lobby && tableFriend.HasLeft() && isUntouched;
    };
    Listen(_model.Remote->Friend().Filter(hasNeverPlayed).Once(), Bind(this, &GamePresenter::OnBtnLobbyClick));
    // The host has called the game off and begins anew in the lobby. Whoever still sees how one ended stays for it.
    const auto isCalledOff = [this](const GameState& game) {
        const bool isOnlyChosen = !game.IsEmpty() && game.GameRunningState == TriggerState::None;
        return isOnlyChosen && !_model.GameHandler->GetResult();
    };
    Listen(_model.Remote->GameState().Filter(isCalledOff).Once(), Bind(this, &GamePresenter::OnBtnLobbyClick));
    Listen(_model.Links->OnReceiveDynamicLink(), Bind(this, &GamePresenter::TellOfInvitation));
}

// It is followed after the game, unless it is the new way to this very table, from which this player is cut off.
void GamePresenter::TellOfInvitation() {
    const std::string room = _model.Links->LastReceivedDynamicLink().LobbyRoomId;
    const std::string table = _model.Remote->FindPrivateTable();
    if (room.empty() || room == table) return;
    if (NameOfRoom(room) != NameOfRoom(table))
        Tell(&IGameView::ShowNotice, ToText(StringId::Game_Notice_Invitation));
    else if (_model.Remote->IsGameWaiting())
        GoLobby(room);
}

// Only strangers are held to a time.
void GamePresenter::FollowTurns() {
    _turnClock->OnMainPlayerMissTurnTimer = [this] { OnMainPlayerMissTurnTimer(); };
    _turnClock->OnOpponentPlayerMissTurnTimer = [this] { OnOpponentPlayerMissTurnTimer(); };
    Listen(_model.Remote->GameState(), Bind(_turnClock.get(), &TurnClock::Follow));
}

// The game.

void GamePresenter::OnConnected() {
    const auto game = _model.Remote->GameState().Get();
    _model.Local->SetPlayersId(_model.Remote->MainPlayerId(), _model.Remote->OpponentPlayerId());
    _model.GameHandler->SetGameStarted(game);
    const bool hasStarted = game.GameRunningState != TriggerState::None;
    if (hasStarted) _gameCoordinator->Post(GameEvent::StartRoundEvent("", game));
    const bool isOver = game.GameRunningState == TriggerState::Idle;  // a friend was quicker than this screen
    if (isOver) OnGameEvent(GameEvent::EndRoundEvent(true, "", game));
}

// A game that is over counts once: its result is kept in the same moment in which its save is gone.
void GamePresenter::OnGameEvent(const GameEvent& event) {
    Preferences::Instance().InOneStep([&] {
        _model.GameHandler->HandleGameEvent(event);
        if (event.Id == GameEventId::GameOver) _soloGames->DeleteSoloGameSave(event.DataSnapshot.Game);
    });
    _gameCoordinator->Post(event);
}

void GamePresenter::OnMainPlayerMissTurnTimer() {
    _model.Remote->CompleteMove();
    _tiles->LetGo();
}

void GamePresenter::OnOpponentPlayerMissTurnTimer() { _model.Remote->GoOfflineMode(); }

// Dialogs.

void GamePresenter::OnRoundResultDialogOpen() { _model.Local->SetDialogOpen(GameDialog::RoundResult, true); }
void GamePresenter::OnRoundResultDialogResult() { _model.Local->SetDialogOpen(GameDialog::RoundResult, false); }
void GamePresenter::OnAdBreakDialogOpen() { _model.Local->SetDialogOpen(GameDialog::AdBreak, true); }
void GamePresenter::OnAdBreakDialogResult() { _model.Local->SetDialogOpen(GameDialog::AdBreak, false); }
void GamePresenter::OnSettingsDialogOpen() { _model.Local->SetDialogOpen(GameDialog::Settings, true); }
void GamePresenter::OnSettingsDialogResult() { _model.Local->SetDialogOpen(GameDialog::Settings, false); }
void GamePresenter::OnQuitGameDialogOpen() { _model.Local->SetDialogOpen(GameDialog::Quit, true); }

void GamePresenter::OnQuitGameDialogResult(bool leaveCurrentGame) {
    _model.Local->SetDialogOpen(GameDialog::Quit, false);
    if (leaveCurrentGame) OpenMainMenu();
}

void GamePresenter::OnQuitSoloGameDialogResult(DialogResultVariant result) {
    _model.Local->SetDialogOpen(GameDialog::Quit, false);
    if (result == DialogResultVariant::Negative) OpenMainMenu();
    if (result == DialogResultVariant::Positive) RestartGame();
}

void GamePresenter::OnBtnSettingsClick() { Tell(&IGameView::OpenSettingsDialog, OpenSettingsDialogViewModel()); }

void GamePresenter::OnBtnHomeClick() {
    if (_model.Local->GameMode() == GameMode::Online)
        Tell(&IGameView::OpenQuitGameDialog, _players->HowToLeave());
    else
        Tell(&IGameView::OpenQuitSoloGameDialog);
}

// What lies over the board goes first. A boneyard from which the player has to draw stays: nothing would bring it back.
void GamePresenter::OnBackButtonPressed() {
    auto& table = *_model.Local;
    if (table.IsChatPannelVisible()) return _chat->OnBtnCloseChatClick();
    if (table.IsBoneyardVisible() && !table.IsBoneyardAvailable()) return table.SetBoneyardVisible(false);
    table.GameMode() == GameMode::Lobby ? OnBtnLobbyClick() : OnBtnHomeClick();
}

void GamePresenter::OnBtnSendGameLogClick() { SendGameLog(_model).Forget(); }

// Leaving, and playing again.

void GamePresenter::OnBtnLobbyClick() {
    if (_model.Local->GameMode() == GameMode::Lobby) GoLobby("");
}

void GamePresenter::OnLobbyRoomBecomeOffline(const DominoesRoom& room) {
    const bool isOver = _model.GameHandler->GetResult().has_value();
    if (!isOver) _model.Remote->Disconnect();  // else the result finds the way back by itself
    GoLobby(room.Id);
}

// The way there leads past the result of a game that is over. The friend may have laid the last tile just now.
void GamePresenter::GoLobby(const std::string& roomId) {
    LeaveTable([this, roomId](IGameView& view) {
        const auto result = _model.GameHandler->GetResult();
        return result ? view.OpenGameResult(*result) : view.GoLobby(roomId);
    }).Forget();
}

void GamePresenter::OpenMainMenu() {
    _soloGames->UpdateSoloGameSave();
    _model.GameHandler->PlayerQuitGame();
    _model.Remote->Disconnect();
    const auto page = PageOrHome(PlayerPrefsRepository().LastOpenedMainMenuPage.Get());
    LeaveTable([page](IGameView& view) { return view.GoHome(page); }).Forget();
}

// The next screen may not open while another one is still coming or going; then it is asked for again.
Task<> GamePresenter::LeaveTable(std::function<bool(IGameView&)> leave) {
    _gameCoordinator->Clear();
    while (IGameView* view = AttachedView().Get()) {
        if (leave(*view)) co_return;
        co_await NextFrame();
    }
}

void GamePresenter::RestartGame() {
    _gameCoordinator->Clear();
    _tiles->LetGo();
    _model.Remote->RestartGame();
}

}  // namespace Tavrinomek::Common
