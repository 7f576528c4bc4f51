// A private table: two friends talk, and its host starts the game. As long as the second seat is free, somebody can be
// invited.
#pragma once

#include "core/text/LocalizedText.h"
#include "platform/canvas/Image.h"
#include "platform/canvas/Label.h"
#include "platform/input/InputField.h"
#include "platform/input/ScrollArea.h"
#include "presentation/presenters/LobbySettingsDialogPresenter.h"
#include "session/LobbyPresenter.h"
#include "ui/lists/Adapters.h"
#include "ui/lists/ItemsView.h"
#include "ui/scenes/DialogScene.h"

namespace Tavrinomek::Common {

class LobbyScene final : public DominoesScene<LobbyPresenter>, public ILobbyView {
    void BindView() override;
    void OnCreateScene() override;
    void OnExitScene() override;
    void OnDialogResult(SceneController& dialog) override;
    void OnInvitation() override;

    void SetLobby(const LobbyViewModel& lobby) override;
    void ShowCreateLobbyError(const MessageBoxDialogViewModel& messageBox) override;
    void SetMainPlayerProfile(const DominoesPlayerViewModel& player) override;
    void SetOpponentPlayerProfile(const DominoesPlayerViewModel& player) override;
    void SetChatMessages(const std::vector<ChatMessageViewModel>& messages) override;
    void ShowChatMessage(const ChatMessageViewModel& message) override;
    void OpenPlayerCardDialog(bool me) override;
    void OpenLobbySettingsDialog(const LobbySettingsDialogViewModel& settings) override;
    void OpenGame(const DominoesGameViewModel& game) override;
    void OpenGameResult(const GameResultViewModel& result) override;
    void Close() override;

    void ShowReason(const LobbyViewModel& lobby);
    void ShowSeat(const LobbyViewModel& lobby);
    void ShowFriend(const LobbyViewModel& lobby);
    void SetGame(const LobbyViewModel& lobby);
    void HideTilesBehindWords();
    void SubmitMessage(const std::string& message);

    Handle<AbstractButton> _btnExitLobby;
    Handle<AbstractButton> _btnGameSettings;
    Handle<AbstractButton> _btnReturnToGame;
    Handle<AbstractButton> _btnInviteFriend;
    Handle<StartGameButton> _btnStartGame;
    Handle<AbstractButton> _btnReconnect;
    Handle<AbstractButton> _btnNewLobby;
    Handle<PlayerPreviewCardView> _mainPlayerCard;
    Handle<PlayerPreviewCardView> _opponentPlayerCard;
    Handle<AbstractButton> _btnSendMessage;
    Handle<InputField> _inputMessage;
    Handle<SceneObject> _contentLobby;
    Handle<SceneObject> _contentLoading;
    Handle<SceneObject> _contentEmpty;
    Handle<LocalizedText> _reason;  // for there being no table
    Handle<LocalizedText> _reasonHowTo;
    Handle<Label> _missingServer;
    Handle<SceneObject> _waitingTiles;
    Handle<SceneObject> _panelChat;
    Handle<SceneObject> _panelInvite;
    Handle<SceneObject> _freeSeat;
    Handle<Image> _seatSign;
    Handle<Label> _aboutSeat;  // whose it was, or that it is still free
    Handle<LocalizedText> _seatHowTo;
    Handle<SceneObject> _cardStartGame;
    Handle<Label> _aboutFriend;  // that they start the game, or where they are
    Handle<ScrollArea> _chat;
    Handle<ItemsView> _scrollMessages;
    Handle<GameIconView> _headerGameIcon;
    Handle<Label> _headerSubtitle;
    const std::shared_ptr<ChatMessagesAdapter> _chatMessagesAdapter = std::make_shared<ChatMessagesAdapter>();

    BOOST_DESCRIBE_CLASS(LobbyScene, (DominoesScene), (), (),
                         (_btnExitLobby, _btnGameSettings, _btnReturnToGame, _btnInviteFriend, _btnStartGame,
                          _btnReconnect, _btnNewLobby, _mainPlayerCard, _opponentPlayerCard, _btnSendMessage,
                          _inputMessage, _contentLobby, _contentLoading, _contentEmpty, _reason, _reasonHowTo,
                          _missingServer, _waitingTiles, _panelChat, _panelInvite, _freeSeat, _seatSign, _aboutSeat,
                          _seatHowTo, _cardStartGame, _aboutFriend, _chat, _scrollMessages, _headerGameIcon,
                          _headerSubtitle))
};

// What is played there, and up to which score. A choice shows at once; closing the dialog keeps it.
class LobbySettingsDialogScene final : public DialogScene<LobbySettingsDialogPresenter>,
                                       public ILobbySettingsDialogView {
public:
    LobbySettingsDialogResult Result() const { return GetSceneResult<LobbySettingsDialogResult>(); }

private:
    void BindView() override;
    void OnCreateScene() override;
    void OnExitScene() override { Presenter().DetachView(); }
    void OnInvitation() override { CloseScene(); }  // it was about another table

    void SetGameModes(const std::vector<SelectableDominoesGameViewModel>& gameModes) override;
    void SetWinScores(const std::vector<SelectableLobbyWinScoreViewModel>& winScores) override;
    void Close(const LobbySettingsDialogResult& result) override { CloseWith(result); }

    Handle<ItemsView> _gamesRecycler;
    Handle<ItemsView> _winScoresRecycler;
    const std::shared_ptr<LobbyGameModesAdapter> _lobbyGameModesAdapter = std::make_shared<LobbyGameModesAdapter>();
    const std::shared_ptr<LobbyWinScoresAdapter> _lobbyWinScoresAdapter = std::make_shared<LobbyWinScoresAdapter>();

    BOOST_DESCRIBE_CLASS(LobbySettingsDialogScene, (DialogScene), (), (), (_gamesRecycler, _winScoresRecycler))
};

}  // namespace Tavrinomek::Common
