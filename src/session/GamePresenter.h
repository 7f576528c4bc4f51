// Drives the table of a running game. It enters the game, shows one event after another, each with the time that it
// needs, and turns the player's taps and drags into moves.
#pragma once

#include <optional>

#include "presentation/models/DominoesGameViewModel.h"
#include "session/IGameView.h"

namespace Tavrinomek::Common {

class GamePresenter final : public Presenter<IGameView> {
public:
    // The life of the screen: AttachView, OnCreateView, OnViewReady once it has entered, End, DetachView.
    void OnCreateView(const DominoesGameViewModel& dominoesGame);
    void OnViewReady();
    void OnViewFocus(bool focus);
    void End();

    // The player's hand on the tiles.
    void OnPlayerHandDiceSelectionChanged(const std::optional<PlayerDiceViewModel>& dice, bool confirmed);
    void OnPlayerHandDraggingDice(const PlayerDiceViewModel& dice, Vector3 position, bool thresholdPassed);
    void OnBoardConnectionDiceChanged(const std::optional<BoardDiceViewModel>& dice);  // the one below the drag
    void OnPlayerDropDice(const PlayerDiceViewModel& dice);                            // or tapped to play it
    void OnBoardDiceClick(const BoardDiceViewModel& dice);
    void OnPlayerBoneyardDiceSelectionChanged(const std::optional<BoneyardDiceViewModel>& dice, bool confirmed);
    void OnPlayerPickDice(const BoneyardDiceViewModel& dice);

    // The time for a turn is over.
    void OnMainPlayerMissTurnTimer();
    void OnOpponentPlayerMissTurnTimer();

    // Dialogs that have opened over the table, and what they answer.
    void OnRoundResultDialogOpen();
    void OnRoundResultDialogResult();
    void OnAdBreakDialogOpen();
    void OnAdBreakDialogResult();
    void OnQuitGameDialogOpen();
    void OnQuitGameDialogResult(bool leaveCurrentGame);
    void OnQuitSoloGameDialogResult(DialogResultVariant result);
    void OnSettingsDialogOpen();
    void OnSettingsDialogResult();

    // The chat.
    void OnBtnOpenChatClick();
    void OnBtnCloseChatClick();
    void OnStartChattingHintClick();
    void OnEmojiMessageClick(const EmojiMessageViewModel& message);
    void OnLocalizedMessageClick(const LocalizedMessageViewModel& message);
    void OnSubmitCustomMessage(const std::string& message);

    // Other buttons.
    void OnMainPlayerClick();
    void OnOpponentPlayerClick();
    void OnBtnHomeClick();
    void OnBtnLobbyClick();
    void OnBtnSettingsClick();
    void OnBtnSendGameLogClick();
};

}  // namespace Tavrinomek::Common
