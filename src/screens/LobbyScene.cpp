#include "screens/LobbyScene.h"

#include "app/scenes/SceneManager.h"
#include "core/text/Localization.h"
#include "core/text/StringIds.h"
#include "core/text/Texts.h"
#include "platform/canvas/Layout.h"
#include "platform/scene/Fields.h"
#include "presentation/IDominoesNavigator.h"
#include "presentation/mappers/FriendPlaceWords.h"
#include "screens/MessageBoxDialogs.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(LobbyScene)
ENGINE_COMPONENT(LobbySettingsDialogScene)

namespace {

// Why there is no table, and what the player can do.
struct Reason {
    LobbyState State;
    StringId Title;
    StringId HowTo = StringId::NoText;
};
constexpr Reason Reasons[] = {
    {LobbyState::Ended, StringId::App_Lobby_Ended},
    {LobbyState::Offline, StringId::App_Lobby_Offline},
    {LobbyState::NotSetUp, StringId::App_Label_NoConnection},
    {LobbyState::Full, StringId::App_Lobby_Full, StringId::App_Lobby_FullHowTo},
    {LobbyState::Nobody, StringId::App_Lobby_Nobody, StringId::App_Lobby_NobodyHowTo},
};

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

// The presenter is on its way there.
void LobbyScene::OnInvitation() { Manager().CloseGlobalDialogs(); }

void LobbyScene::BindView() {
    _btnExitLobby->OnClickListener = [this] { Presenter().OnBtnExitLobbyClick(); };
    _btnGameSettings->OnClickListener = [this] { Presenter().OnBtnGameSettingsClick(); };
    _btnReturnToGame->OnClickListener = [this] { Presenter().OnBtnReturnToGameClick(); };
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
    _panelChat->SetActive(isReady && lobby.HasOpponentPlayer);
    _panelInvite->SetActive(isReady && !lobby.HasOpponentPlayer);
    _btnGameSettings->Object().SetActive(lobby.CanChooseGame());
    ShowReason(lobby);
    ShowSeat(lobby);
    ShowFriend(lobby);
    SetGame(lobby);
    HideTilesBehindWords();
}

void LobbyScene::ShowReason(const LobbyViewModel& lobby) {
    const auto reason = std::ranges::find(Reasons, lobby.State, &Reason::State);
    const bool isMissing = reason != std::end(Reasons);
    _contentEmpty->SetActive(isMissing);
    if (!isMissing) return;
    const bool isServerMissing = lobby.MissingServer && reason->HowTo == StringId::NoText;
    const bool isFriendMissing = lobby.State == LobbyState::Nobody && !lobby.OpponentName.empty();
    if (isFriendMissing)
        _reason->SetLocalizedText(ToTextAbout(StringId::App_Lobby_Friend_Unheard, lobby.OpponentName));
    else
        _reason->SetLocalizedText(reason->Title);
    _reasonHowTo->Object().SetActive(reason->HowTo != StringId::NoText);
    _reasonHowTo->SetLocalizedText(reason->HowTo);
    _missingServer->SetText(isServerMissing ? ToTextWith(StringId::App_Lobby_MissingServer, *lobby.MissingServer) : "");
    _btnReconnect->Object().SetActive(lobby.State == LobbyState::Ended && lobby.HasReconnectRoomId());
}

// Beside the player nobody sits. Whoever was there and has gone is still to be seen.
void LobbyScene::ShowSeat(const LobbyViewModel& lobby) {
    const bool isNobodyThere = lobby.OpponentPlace == FriendPlace::Nowhere;
    const StringId whoWasThere = WordsFor(lobby.OpponentPlace).InLobby;
    const bool isFree = whoWasThere == StringId::NoText;
    _opponentPlayerCard->Object().SetActive(lobby.HasOpponentPlayer || !isFree);
    _opponentPlayerCard->SetPlace(lobby.OpponentPlace);
    _freeSeat->SetActive(isFree);
    _seatSign->SetPicture(Picture::Named(isNobodyThere ? "Icons/Question" : "Icons/Invite"));
    _aboutSeat->SetText(!isFree         ? ToTextAbout(whoWasThere, lobby.OpponentName)
                        : isNobodyThere ? ToText(StringId::App_Lobby_Nobody)
                                        : ToText(StringId::App_Lobby_InviteDescription));
    _seatHowTo->SetLocalizedText(isNobodyThere        ? StringId::App_Lobby_NobodyHowTo
                                 : lobby.IsOnlyNearby ? StringId::App_Lobby_InviteNearby
                                 : !isFree            ? StringId::App_Lobby_Friend_HowTo
                                                      : StringId::App_Lobby_InviteHowTo);
}

void LobbyScene::ShowFriend(const LobbyViewModel& lobby) {
    const StringId whereTheyAre = WordsFor(lobby.OpponentPlace).InLobby;
    const bool isElsewhere = whereTheyAre != StringId::NoText;
    const bool canHear = lobby.OpponentPlace != FriendPlace::Offline && lobby.OpponentPlace != FriendPlace::Unheard;
    const bool canStart = lobby.CanChooseGame() && canHear;
    _cardStartGame->SetActive(canStart);
    _btnReturnToGame->Object().SetActive(lobby.IsGameStarted);
    _aboutFriend->Object().SetActive(isElsewhere || !(lobby.IsMaster || lobby.IsGameStarted));
    _aboutFriend->SetText(ToTextAbout(isElsewhere ? whereTheyAre : StringId::App_Lobby_HostStarts, lobby.OpponentName));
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
}

void LobbyScene::SubmitMessage(const std::string& message) {
    if (IsBlank(message)) return;
    Presenter().PostMessage(message);
    _inputMessage->SetText("");
}

void LobbyScene::SetChatMessages(const std::vector<ChatMessageViewModel>& messages) {
    _chatMessagesAdapter->SetData(messages);
    HideTilesBehindWords();
    Post([this] { _scrollMessages->ScrollTo(_chatMessagesAdapter->GetItemsCount() - 1); });
}

void LobbyScene::ShowChatMessage(const ChatMessageViewModel& message) {
    constexpr size_t most = 100;  // each one costs time in every frame
    auto messages = _chatMessagesAdapter->GetData();
    if (messages.size() == most) messages.erase(messages.begin());
    messages.push_back(message);

    // Whoever reads further up stays there, until they are back at the end or write something themselves.
    constexpr float aLine = 60;
    const auto findHidden = [this] { return _scrollMessages->Rect().Size().Y - _chat->Rect().Size().Y; };
    const float hiddenAbove = findHidden() * (1 - _chat->VerticalNormalizedPosition());
    const bool isAtEnd = findHidden() - hiddenAbove < aLine;
    if (isAtEnd || message.IsMe) return SetChatMessages(messages);
    _chatMessagesAdapter->SetData(messages);
    Layout::Instance().Finish();
    _chat->SetVerticalNormalizedPosition(1 - hiddenAbove / findHidden());
}

void LobbyScene::OpenPlayerCardDialog(bool me) { Navigator().OpenPlayerCardDialog(me); }
void LobbyScene::OpenLobbySettingsDialog(const LobbySettingsDialogViewModel& settings) {
    Navigator().OpenLobbySettingsDialog(*this, settings);
}
void LobbyScene::OpenGame(const DominoesGameViewModel& game) {
    LeaveFor("Game", [this, game] { Navigator().OpenGame(game); });
}
void LobbyScene::OpenGameResult(const GameResultViewModel& result) {
    LeaveFor("GameResult", [this, result] { Navigator().OpenGameResult(result); });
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
