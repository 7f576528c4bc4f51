#include "session/GamePresenter.h"

#include <boost/algorithm/string/replace.hpp>

#include "base/EnumName.h"
#include "base/Files.h"
#include "base/Guard.h"
#include "core/Collections.h"
#include "core/Log.h"
#include "core/async/Async.h"
#include "core/text/Localization.h"
#include "domain/analytics/EventFunctions.h"
#include "domain/settings/SettingsModel.h"
#include "platform/device/DataFolder.h"
#include "platform/services/ShareSheet.h"
#include "presentation/PageEndpoints.h"
#include "presentation/mappers/RoundResultMappers.h"
#include "repositories/GameRepository.h"
#include "session/ChatModel.h"
#include "session/GameEventController.h"
#include "session/GameHandlerModel.h"
#include "session/LocalGameModel.h"
#include "session/MatchmakingModel.h"
#include "session/RemoteGameModel.h"
#include "session/TableMappers.h"
#include "storage/stores/PlayerPrefsRepository.h"

namespace Tavrinomek::Common {

GamePresenter::GamePresenter()
    : GamePresenter(PresenterGameModel::Create(), std::make_shared<MatchmakingModel>(),
                    std::make_shared<GameRepository>()) {}

GamePresenter::GamePresenter(PresenterGameModel model, std::shared_ptr<MatchmakingModel> matchmaking,
                             std::shared_ptr<IGameRepository> game)
    : _model(std::move(model)),
      _matchmakingModel(std::move(matchmaking)),
      _gameRepository(std::move(game)),
      _gameCoordinator(std::make_shared<GameEventController>(_model)) {}

// The life of the screen.

void GamePresenter::OnAttachView() { _gameCoordinator->AttachView(AttachedView()); }

void GamePresenter::OnDetachView() {
    _gameCoordinator->DetachView();
    Tell(&IGameView::DestroyBanner);
}

void GamePresenter::OnCreateView(const DominoesGameViewModel& dominoesGame) {
    _model.Local->SetGameMode(dominoesGame.GameMode);
    FollowTable();
    FollowSettings();
    FollowPlayers();
    FollowChat();
    FollowRoom();
    EnterGame(dominoesGame).Forget();
}

void GamePresenter::OnViewReady() { _model.Local->SetGameSceneOpen(true); }

void GamePresenter::OnViewFocus(bool focus) {
    if (!focus) UpdateSoloGameSave();
}

// A lobby stays: the friends go back there.
void GamePresenter::End() {
    _screen.Cancel();
    _model.Remote->Dispose();
    if (_model.Local->GameMode() == GameMode::Lobby) return;
    _matchmakingModel->Disconnect();
    _model.Remote->Disconnect();
}

Task<> GamePresenter::EnterGame(DominoesGameViewModel dominoesGame) {
    try {
        co_await _model.Chat->Initialize();
    } catch (const std::exception& failure) {
        Log::Warning(failure);  // one can play without quick messages
    }
    try {
        if (dominoesGame.GameMode == GameMode::Solo) co_await CreateSoloGame(dominoesGame);
    } catch (const OperationCancelled&) {
    } catch (const std::exception& failure) {
        Log::Error(failure);
    }
    if (_screen.Token().IsCancelled()) co_return Log::PublicInfo("Game Creation task was canceled!");
    _model.Remote->Connect();
}

Task<> GamePresenter::CreateSoloGame(DominoesGameViewModel dominoesGame) {
    const auto screen = _screen.Token();
    screen.ThrowIfCancelled();
    const GameId game = dominoesGame.Id;
    _matchmakingModel->SetGameMode(GameMode::Solo);
    _matchmakingModel->Connect();
    _matchmakingModel->Login();
    _matchmakingModel->FindGame(game);
    co_await RunWithToken(_matchmakingModel->GameCreationTask(), screen);
    _matchmakingModel->Dispose();
    if (!dominoesGame.LoadSavedGame) co_return;
    if (const auto save = _gameRepository->GetGameSave(game)) _gameRepository->SetGameState(*save);
}

// What the view follows.

void GamePresenter::FollowTable() {
    // Also a game that ends without a word, by a power cut for instance, goes on after the last move.
    Listen(_model.Remote->GameState(), Bind(this, [this](const GameState&) { UpdateSoloGameSave(); }));

    const auto& table = *_model.Local;
    // What the view is given when something has changed.
    const auto show = [&](const ISource<>& changed, auto setter, auto read) {
        Listen(changed, Bind(this, [this, setter, read] { Tell(setter, read(*_model.Local)); }));
    };
    show(table.OnBoardDicesChanged(), &IGameView::SetBoardDices, &BoardDiceViewModelMapper::Map);
    show(table.OnBoneyardChanged(), &IGameView::SetBoneyard, &BoneyardViewModelMapper::Map);
    show(table.OnBoneyardChanged(), &IGameView::SetBoneyardDicesCount,
         [](const LocalGameModel& model) { return model.BoneyardDicesCount(); });
    show(table.OnBoneyardVisibilityChanged(), &IGameView::SetBoneyardVisible,
         [](const LocalGameModel& model) { return model.IsBoneyardVisible(); });
    show(table.OnBoardVisibilityChanged(), &IGameView::SetBoardVisible,
         [](const LocalGameModel& model) { return model.IsBoardVisible(); });
    show(table.OnRoundChanged(), &IGameView::SetRound, [](const LocalGameModel& model) { return model.ActiveRound(); });
    show(table.OnGameChanged(), &IGameView::SetGameName,
         [](const LocalGameModel& model) { return DominoesGameNameMapper::Map(model.ActiveGame()); });
    show(table.OnChatOpenBtnVisibilityChanged(), &IGameView::SetChatOpenBtnVisible,
         [](const LocalGameModel& model) { return model.IsChatOpenBtnVisible(); });

    Listen(table.OnPlayerHandChanged(), Bind(this, [this](const PlayerHandChangedEventArgs& hand) {
               Tell(hand.IsMainPlayerHand ? &IGameView::SetMainPlayerHand : &IGameView::SetOpponentPlayerHand,
                    PlayerHandViewModelMapper::Map(*_model.Local, hand.PlayerId));
           }));
    Listen(
        table.OnResultPlayerHandChanged(), Bind(this, [this](const PlayerHandChangedEventArgs& hand) {
            Tell(hand.IsMainPlayerHand ? &IGameView::SetMainPlayerResultHand : &IGameView::SetOpponentPlayerResultHand,
                 PlayerHandViewModelMapper::MapResult(*_model.Local, hand.PlayerId));
        }));
    Listen(table.OnRoundResult(), Bind(this, [this] {
               Tell(&IGameView::ShowRoundResult, RoundResultViewModelMapper::MapLast(
                                                     _model.Local->GetRoundResult(), _model.Remote->MainPlayer().Get(),
                                                     _model.Remote->OpponentPlayer().Get()));
           }));
    Listen(table.OnChatPannelVisibilityChanged(), Bind(this, [this] {
               const bool isVisible = _model.Local->IsChatPannelVisible();
               Tell(&IGameView::SetChatPannelVisible, isVisible);
               if (isVisible) ChatPanelOpenHandlerFunction().Execute();
           }));
    Listen(table.OnBannerVisibilityChanged(), Bind(this, [this] {
               if (_model.Local->IsBannerVisible())
                   Tell(&IGameView::ShowBanner, AdPlacement::Banner::Game);
               else
                   Tell(&IGameView::HideBanner);
           }));
    Listen(table.OnOptionChanged(), Bind(this, &GamePresenter::OnOptionChanged));
}

void GamePresenter::OnOptionChanged(SettingsOption option) {
    const bool isOn = _model.Local->IsShowing(option);
    if (option == SettingsOption::ShowActionHints) Tell(&IGameView::SetActionHintsEnabled, isOn);
    if (option == SettingsOption::ShowRoundNumber) Tell(&IGameView::SetRoundNumberVisible, isOn);
    if (option == SettingsOption::ShowBoneyardCount) Tell(&IGameView::SetBoneyardCounterVisible, isOn);
    if (option == SettingsOption::ShowGameName) Tell(&IGameView::SetGameNameVisible, isOn);
}

void GamePresenter::FollowSettings() {
    for (const auto option :
         {SettingsOption::HighlightSpinner, SettingsOption::ShowActionHints, SettingsOption::ShowBoneyardCount,
          SettingsOption::ShowGameName, SettingsOption::ShowRoundNumber, SettingsOption::ShowMatchingTiles,
          SettingsOption::ShowPins, SettingsOption::ShowScoringHints})
        Listen(_model.Settings->IsEnabled(option),
               Bind(this, [this, option](bool isOn) { _model.Local->SetOption(option, isOn); }));
    Listen(_model.Settings->IsEnabled(SettingsOption::GameLogging), Bind(this, [this](bool isOn) {
               _model.Remote->SetLoggingEnabled(isOn);
               Tell(&IGameView::SetSendGameLogBtnVisible, isOn);
           }));
}

void GamePresenter::FollowPlayers() {
    const auto& me = _model.Remote->MainPlayer();
    const auto& opponent = _model.Remote->OpponentPlayer();
    const auto books = _model.GameHandler;
    Listen(me, Bind(books.get(), &GameHandlerModel::HandleMainPlayer));
    Listen(opponent, Bind(books.get(), &GameHandlerModel::HandleOpponentPlayer));
    Show(me.Map(&DominoesPlayerViewModelMapper::Map), &IGameView::SetMainPlayerProfile);
    Show(opponent.Map(&DominoesPlayerViewModelMapper::Map), &IGameView::SetOpponentPlayerProfile);
    Listen(_model.Remote->Presence(), Bind(this, &GamePresenter::OnOpponentPresenceChanged));
    Show(books->WinScoreMultiplier().Once(), &IGameView::SetMainPlayerScoreMultiplier);
    Listen(_matchmakingModel->GameStartedEvent().Filter([](const GameEvent& event) { return !event.IsNone(); }),
           Bind(books.get(), &GameHandlerModel::HandleGameEvent));
}

// A friend is waited for. In a game against a stranger a bot plays on a moment later.
void GamePresenter::OnOpponentPresenceChanged(OpponentPresence presence) {
    const bool isBack =
        std::exchange(_isOpponentMissed, presence == OpponentPresence::Away) && presence == OpponentPresence::AtTable;
    const bool isFriend = _model.Local->GameMode() == GameMode::Lobby;
    const auto say = [this](StringId text) {
        return boost::replace_all_copy(ToText(text), "[name]", _model.Remote->OpponentPlayer().Get().Name);
    };
    std::string notice;
    switch (presence) {
        case OpponentPresence::AtTable:
            if (isBack) notice = say(StringId::Game_Notice_OpponentBack);
            break;
        case OpponentPresence::Away:
            notice = say(isFriend ? StringId::Game_Notice_OpponentAway : StringId::Game_Notice_OpponentReplaced);
            break;
        case OpponentPresence::Replaced: notice = say(StringId::Game_Notice_OpponentReplaced); break;
        case OpponentPresence::Cut:
            if (!isFriend) notice = say(StringId::Game_Notice_Offline);  // friends find each other again in the lobby
            break;
    }
    Tell(&IGameView::SetOpponentPresence, presence, notice);
}

void GamePresenter::FollowChat() {
    Show(_model.Chat->EmojiMessages().Map(
             [](const auto& messages) { return MapTo(messages, &EmojiMessageViewModelMapper::Map); }),
         &IGameView::SetChatEmojiMessages);
    Show(_model.Chat->LocalizedMessages().Map(
             [](const auto& messages) { return MapTo(messages, &LocalizedMessageViewModelMapper::Map); }),
         &IGameView::SetChatLocalizedMessages);
    Listen(_model.Chat->OnReceiveChatMessage(), Bind(this, &GamePresenter::OnReceiveChatMessage));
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
    Listen(_model.Remote->OnGameEvent(), Bind(this, &GamePresenter::OnGameEvent));
}

// The game.

void GamePresenter::OnConnected() {
    const auto game = _model.Remote->GameState().Get();
    _model.Local->SetPlayersId(_model.Remote->MainPlayerId(), _model.Remote->OpponentPlayerId());
    _model.GameHandler->SetGameStarted(game.Game, _model.Local->GameMode());
    const bool hasStarted = game.GameRunningState != TriggerState::None;
    if (hasStarted) _gameCoordinator->PostRoundStart(game);
}

void GamePresenter::OnGameEvent(const GameEvent& event) {
    _model.GameHandler->HandleGameEvent(event);
    const bool isSoloOver = event.Id == GameEventId::GameOver && _model.Local->GameMode() == GameMode::Solo;
    if (isSoloOver) _gameRepository->DeleteGameSave(event.DataSnapshot.Game);
    _gameCoordinator->Post(event);
}

void GamePresenter::MakeMove() {
    const PlayerDice& dice = _model.Local->PlayerActiveHandDice();
    Dice target = _model.Local->PlayerBoardConnectionDice();
    const bool hasOnlyPlace = dice.Connections.size() == 1;
    if (target.IsNone() && hasOnlyPlace) target = dice.Connections.front().Target;
    const auto error = _model.Remote->PlaceDiceOnBoard(dice, target);
    if (error == ErrorVariant::None)
        _model.Local->ClearPlayerHandSelection();
    else
        Log::Info("make move error: " + EnumName(error));
}

void GamePresenter::OnPlayerHandDiceSelectionChanged(const std::optional<PlayerDiceViewModel>& dice, bool confirmed) {
    _model.Local->SetPlayerActiveHandDice(dice ? dice->Dice : PlayerDice::None());
    _model.Local->SetPlayerActiveDiceConfirmation(confirmed);
}

void GamePresenter::OnPlayerHandDraggingDice(const PlayerDiceViewModel& /*dice*/, Vector3 position,
                                             bool thresholdPassed) {
    Tell(&IGameView::SetBoardCursorPosition, position, thresholdPassed);
}

void GamePresenter::OnBoardConnectionDiceChanged(const std::optional<BoardDiceViewModel>& dice) {
    _model.Local->SetPlayerBoardConnectionDice(dice ? dice->Dice : BoardDice::None());
}

void GamePresenter::OnPlayerDropDice(const PlayerDiceViewModel& /*dice*/) { MakeMove(); }

void GamePresenter::OnBoardDiceClick(const BoardDiceViewModel& dice) {
    _model.Local->SetPlayerBoardConnectionDice(dice.Dice);
    const bool isPlace = _model.Local->PlayerActiveDiceConnections().contains(dice.Dice);
    if (isPlace) MakeMove();
}

void GamePresenter::OnPlayerBoneyardDiceSelectionChanged(const std::optional<BoneyardDiceViewModel>& dice,
                                                         bool confirmed) {
    _model.Local->SetPlayerActiveBoneyardDice(dice ? dice->Dice : Dice::None());
    _model.Local->SetPlayerBoneyardDiceConfirmed(confirmed);
}

void GamePresenter::OnPlayerPickDice(const BoneyardDiceViewModel& dice) {
    const auto error = _model.Remote->PickBoneyardDice(dice.Dice);
    if (error == ErrorVariant::None)
        _model.Local->ClearPlayerBoneyardSelection();
    else
        Log::Info("make move error: " + EnumName(error));
}

void GamePresenter::OnMainPlayerMissTurnTimer() {
    _model.Remote->CompleteMove();
    _model.Local->ClearPlayerHandSelection();
    _model.Local->ClearPlayerBoneyardSelection();
}

void GamePresenter::OnOpponentPlayerMissTurnTimer() { _model.Remote->GoOfflineMode(); }

// The chat.

void GamePresenter::OnBtnOpenChatClick() {
    _model.Local->SetChatPannelVisible(true);
    _model.Local->SetChatOpenBtnVisible(false);
    Tell(&IGameView::HideStartChattingHint);
}

void GamePresenter::OnBtnCloseChatClick() {
    _model.Local->SetChatPannelVisible(false);
    _model.Local->SetChatOpenBtnVisible(true);
}

void GamePresenter::OnStartChattingHintClick() { Tell(&IGameView::HideStartChattingHint); }

void GamePresenter::SendChatMessage(ChatMessageType type, const std::string& message, const std::string& reported) {
    _model.Chat->SendMessage(type, message);
    PlayerPrefsRepository().HasSentMessages.Set(true);
    ChatPanelSendHandlerFunction().Execute(type, reported);
    OnBtnCloseChatClick();
}

void GamePresenter::OnEmojiMessageClick(const EmojiMessageViewModel& message) {
    SendChatMessage(ChatMessageType::Emoji, message.Id, message.Id);
}

void GamePresenter::OnLocalizedMessageClick(const LocalizedMessageViewModel& message) {
    SendChatMessage(ChatMessageType::Localized, message.Id, message.Id);
}

// What players write themselves is told to nobody else.
void GamePresenter::OnSubmitCustomMessage(const std::string& message) {
    SendChatMessage(ChatMessageType::Custom, message, "");
}

void GamePresenter::OnReceiveChatMessage(const OnReceiveChatMessageEventsArgs& args) {
    const auto message = ChatMessageViewModelMapper::Map(args.Message, args.Sender, _model.Chat->EmojiMessages().Get(),
                                                         _model.Chat->LocalizedMessages().Get());
    if (args.Message.IsMe) return Tell(&IGameView::ShowMainPlayerChatMessage, message);
    Tell(&IGameView::ShowOpponentPlayerChatMessage, message);

    const PlayerPrefsRepository prefs;
    const bool knowsHowToChat =
        prefs.HasSentMessages.Get() || prefs.IsUserSeenStartChattingHint.Get() || _model.Local->IsChatPannelVisible();
    if (knowsHowToChat) return;
    prefs.IsUserSeenStartChattingHint.Set(true);
    Tell(&IGameView::ShowStartChattingHint);
}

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

void GamePresenter::OnMainPlayerClick() { Tell(&IGameView::OpenPlayerCardDialog, true); }
void GamePresenter::OnOpponentPlayerClick() { Tell(&IGameView::OpenPlayerCardDialog, false); }
void GamePresenter::OnBtnSettingsClick() { Tell(&IGameView::OpenSettingsDialog, OpenSettingsDialogViewModel()); }

void GamePresenter::OnBtnHomeClick() {
    const bool isFreeToLeave = _model.Remote->RoomState().Get().IsUnreachable;
    if (_model.Local->GameMode() == GameMode::Online)
        Tell(&IGameView::OpenQuitGameDialog, QuitGameInfoViewModel{.IsFreeToLeave = isFreeToLeave});
    else
        Tell(&IGameView::OpenQuitSoloGameDialog);
}

// Leaving, and playing again.

void GamePresenter::OnBtnLobbyClick() {
    if (_model.Local->GameMode() != GameMode::Lobby) return;
    LeaveTable([](IGameView& view) { return view.GoLobby(""); }).Forget();
}

void GamePresenter::OnLobbyRoomBecomeOffline(const DominoesRoom& room) {
    _model.Remote->Disconnect();
    LeaveTable([id = room.Id](IGameView& view) { return view.GoLobby(id); }).Forget();
}

void GamePresenter::OpenMainMenu() {
    UpdateSoloGameSave();
    _model.GameHandler->PlayerQuitGame();
    _model.Remote->Disconnect();
    auto page = FindValue(MainMenuPageEndpoints, PlayerPrefsRepository().LastOpenedMainMenuPage.Get());
    if (page == MainMenuPage::None) page = MainMenuPage::Home;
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
    _model.Local->ClearPlayerHandSelection();
    _model.Local->ClearPlayerBoneyardSelection();
    _model.Remote->RestartGame();
}

void GamePresenter::UpdateSoloGameSave() {
    const auto game = _model.Remote->GameState().Get();
    const bool isSolo = _model.Local->GameMode() == GameMode::Solo && _model.Remote->IsConnected().Get();
    if (isSolo && game.GameRunningState == TriggerState::Active)
        Guarded("saving the game", [&] { _gameRepository->SaveGame(game); });
}

// The log of the game for those who help when something went wrong.

void GamePresenter::OnBtnSendGameLogClick() { SendGameLog().Forget(); }

namespace {

// A long log doesn't hold up a frame.
Task<std::string> GetReadableLog(std::vector<LogMessage> log) {
    std::string text;
    for (const auto& message : log) {
        text += message.ToString() + "\n\n";
        co_await NextFrame();
    }
    co_return text;
}

}  // namespace

Task<> GamePresenter::SendGameLog() {
    const auto game = _model.Remote->GetGameModelLog();
    const auto service = _model.Remote->GetGameServiceLog();
    auto history = game;
    history.insert(history.end(), service.begin(), service.end());
    std::ranges::sort(history, {}, &LogMessage::Id);

    std::string text = "[SUMMARY]:\n\n";
    text += "[LOCAL LOG]\n" + co_await GetReadableLog(_model.Local->GetLog());
    text += "\n[GAME LOG]\n" + co_await GetReadableLog(game);
    text += "\n[SERVICE LOG]\n" + co_await GetReadableLog(service);
    text += "\n\n\n[HISTORY]\n" + co_await GetReadableLog(history);
    const auto file = DataFolder::Path() / "game_log.txt";
    ReplaceFile(file, text);
    ShareSheet::Instance().ShareFile("Send game log", file);
}

}  // namespace Tavrinomek::Common
