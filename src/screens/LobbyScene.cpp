#include "screens/LobbyScene.h"

#include "app/scenes/SceneManager.h"
#include "core/text/Localization.h"
#include "core/text/StringIds.h"
#include "platform/scene/Fields.h"
#include "presentation/IDominoesNavigator.h"
#include "screens/MessageBoxDialogs.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(LobbyScene)
ENGINE_COMPONENT(LobbySettingsDialogScene)

namespace {

StringId WhyThereIsNoTable(LobbyState state) {
    switch (state) {
        case LobbyState::Ended: return StringId::App_Lobby_Ended;
        case LobbyState::Offline: return StringId::App_Lobby_Offline;
        case LobbyState::NotSetUp: return StringId::App_Label_NoConnection;
        default: return StringId::NoText;  // there is one, or will be
    }
}

}  // namespace

// The table.

void LobbyScene::OnCreateScene() {
    DominoesScene::OnCreateScene();
    Navigator().ClearHistory();
    Manager().CloseGlobalDialogs();  // an invitation may have come while one was open
    Presenter().AttachView(this);
    Presenter().OnCreateView(Argument<std::string>());
    Presenter().TrackLobbyOpen();
}

void LobbyScene::OnExitScene() {
    Presenter().DetachView();
    Presenter().End();
}

void LobbyScene::OnDialogResult(SceneController& dialog) {
    if (const auto* settings = dynamic_cast<LobbySettingsDialogScene*>(&dialog))
        Presenter().OnLobbySettingsDialogResult(settings->Result());
    if (const auto* messageBox = dynamic_cast<MessageBoxDialogScene*>(&dialog))
        Presenter().OnMessageBoxDialogResult(messageBox->Result());
}

void LobbyScene::BindView() {
    _btnExitLobby->OnClickListener = [this] { Presenter().OnBtnExitLobbyClick(); };
    _btnGameSettings->OnClickListener = [this] { Presenter().OnBtnGameSettingsClick(); };
    for (const auto& button : _btnReturnToGame)
        button->OnClickListener = [this] { Presenter().OnBtnReturnToGameClick(); };
    _btnInviteFriend->OnClickListener = [this] { Presenter().OnBtnInviteClick(); };
    _btnStartGame->OnClickListener = [this] { Presenter().OnBtnStartGameClick(); };
    _btnReconnect->OnClickListener = [this] { Presenter().OnBtnReconnectClick(); };
    _btnNewLobby->OnClickListener = [this] { Presenter().OnBtnNewLobbyClick(); };
    _mainPlayerCard->OnClickListener = [this] { Presenter().OnMainPlayerCardClick(); };
    _opponentPlayerCard->OnClickListener = [this] { Presenter().OnOpponentPlayerCardClick(); };
    _btnSendMessage->OnClickListener = [this] { SubmitMessage(_inputMessage->Text()); };
    Subscriptions().Add(_inputMessage->OnSubmit.Subscribe(Bind(this, &LobbyScene::SubmitMessage)));
    _scrollMessages->SetAdapter(_chatMessagesAdapter);
}

void LobbyScene::SetLobby(const LobbyViewModel& lobby) {
    const bool isReady = lobby.State == LobbyState::Ready;
    _contentLoading->SetActive(lobby.State == LobbyState::Creating);
    _contentLobby->SetActive(isReady);
    const StringId reason = WhyThereIsNoTable(lobby.State);
    _contentEmpty->SetActive(reason != StringId::NoText);
    _reason->SetLocalizedText(reason);
    _missingServer->SetText(lobby.MissingServer ? ToTextWith(StringId::App_Lobby_MissingServer, *lobby.MissingServer)
                                                : "");

    const bool canChooseGame = lobby.IsMaster && !lobby.IsGameStarted;
    _btnReconnect->Object().SetActive(lobby.HasReconnectRoomId());
    _panelChat->SetActive(isReady && lobby.HasOpponentPlayer);
    _panelInvite->SetActive(isReady && !lobby.HasOpponentPlayer);
    _opponentPlayerCard->Object().SetActive(lobby.HasOpponentPlayer);
    _cardStartGame->SetActive(isReady && canChooseGame && lobby.HasOpponentPlayer);
    _btnGameSettings->Object().SetActive(canChooseGame);
    _hostStarts->Object().SetActive(!lobby.IsMaster && !lobby.IsGameStarted);
    for (const auto& button : _btnReturnToGame) button->Object().SetActive(lobby.IsGameStarted);
    SetGame(lobby);
    HideTilesBehindWords();
}

void LobbyScene::HideTilesBehindWords() {
    const bool areWordsThere = _panelChat->IsActive() && _chatMessagesAdapter->GetItemsCount() > 0;
    _waitingTiles->SetActive(!areWordsThere);
}

void LobbyScene::SetGame(const LobbyViewModel& lobby) {
    const auto& game = lobby.ActiveGame;
    _headerGameIcon->SetIconVariant(game.Id);
    _headerSubtitle->SetText(game.IsNone() ? ToText(StringId::App_Label_PlayWithFriends)
                                           : game.Name + " " + std::to_string(lobby.WinGameScore));
    auto start = game;
    start.Description = std::exchange(start.Name, ToText(StringId::App_Button_StartGame));
    _btnStartGame->SetModel(start);
}

void LobbyScene::ShowCreateLobbyError(const MessageBoxDialogViewModel& messageBox) {
    Navigator().OpenMessageBoxDialog(*this, messageBox);
}
void LobbyScene::SetMainPlayerProfile(const DominoesPlayerViewModel& player) { _mainPlayerCard->SetModel(player); }
void LobbyScene::SetOpponentPlayerProfile(const DominoesPlayerViewModel& player) {
    _opponentPlayerCard->SetModel(player);
    _hostStarts->SetText(ToTextAbout(StringId::App_Lobby_HostStarts, player.Name));
}

void LobbyScene::SubmitMessage(const std::string& message) {
    if (message.empty()) return;
    Presenter().PostMessage(message);
    _inputMessage->SetText("");
}

void LobbyScene::SetChatMessages(const std::vector<ChatMessageViewModel>& messages) {
    _chatMessagesAdapter->SetData(messages);
    HideTilesBehindWords();
    Post([this] { _scrollMessages->ScrollTo(_chatMessagesAdapter->GetItemsCount() - 1); });
}

void LobbyScene::ShowChatMessage(const ChatMessageViewModel& message) {
    auto messages = _chatMessagesAdapter->GetData();
    messages.push_back(message);
    SetChatMessages(messages);
}

void LobbyScene::OpenPlayerCardDialog(bool me) { Navigator().OpenPlayerCardDialog(me); }
void LobbyScene::OpenLobbySettingsDialog(const LobbySettingsDialogViewModel& settings) {
    Navigator().OpenLobbySettingsDialog(*this, settings);
}
void LobbyScene::OpenGame(const DominoesGameViewModel& game) {
    LeaveFor("Game", [this, game] { Navigator().OpenGame(game); });
}
void LobbyScene::Close() {
    LeaveFor("MainMenu", [this] { Navigator().OpenMainMenu(MainMenuPage::Lobby, false); });
}

// Its settings.

void LobbySettingsDialogScene::OnCreateScene() {
    DialogScene::OnCreateScene();
    Presenter().AttachView(this);
    Presenter().Initialize(Argument<LobbySettingsDialogViewModel>());
}

void LobbySettingsDialogScene::BindView() {
    _lobbyGameModesAdapter->OnClickListener = [this](const SelectableDominoesGameViewModel& gameMode) {
        Presenter().OnGameModeClick(gameMode);
    };
    _lobbyWinScoresAdapter->OnClickListener = [this](const SelectableLobbyWinScoreViewModel& winScore) {
        Presenter().OnWinScoreClick(winScore);
    };
    _gamesRecycler->SetAdapter(_lobbyGameModesAdapter);
    _winScoresRecycler->SetAdapter(_lobbyWinScoresAdapter);
}

void LobbySettingsDialogScene::SetGameModes(const std::vector<SelectableDominoesGameViewModel>& gameModes) {
    _lobbyGameModesAdapter->SetData(gameModes);
}
void LobbySettingsDialogScene::SetWinScores(const std::vector<SelectableLobbyWinScoreViewModel>& winScores) {
    _lobbyWinScoresAdapter->SetData(winScores);
}

}  // namespace Tavrinomek::Common
