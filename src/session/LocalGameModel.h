// The game as the table shows it on this device: the tiles that have been presented so far, what the player has picked,
// what is switched on, and which dialogs lie over the table. It knows neither rules nor rooms. It is the only one who
// keeps this: GameEventController writes here what it presents, the table's presenters what the player does, and they
// draw what has changed.
#pragma once

#include <map>
#include <set>
#include <unordered_map>

#include "base/flow/DataSource.h"
#include "game/records/LogMessage.h"
#include "game/rules/GameState.h"
#include "storage/stores/SettingsOption.h"

namespace Tavrinomek::Common {

enum class GameDialog { RoundResult = 0, AdBreak = 1, Quit = 2, Settings = 3 };

class LocalGameModel {
public:
    using Hands = std::map<std::string, PlayerHand>;  // by the id of the player

    // The game.
    void SetGameMode(Common::GameMode gameMode) { _gameMode = gameMode; }
    void SetPlayersId(std::string mainPlayerId, std::string opponentPlayerId);
    void SetGame(GameId game);
    void SetRound(int round);
    void SetRoundResult(const GameState& gameState);  // the game after the round that has just been presented
    Common::GameMode GameMode() const { return _gameMode; }
    const std::string& MainPlayerId() const { return _mainPlayerId; }
    const std::string& OpponentPlayerId() const { return _opponentPlayerId; }
    GameId ActiveGame() const { return _activeGame; }
    int ActiveRound() const { return _activeRound; }
    const GameState& GetRoundResult() const { return _roundResult; }

    // The tiles on the table. A hand that was cleared is still there, as none.
    void SetBoardDices(const std::vector<BoardDice>& dices);
    void ClearBoardDices();
    void SetBoneyardDices(const std::vector<Dice>& dices, bool isAvailable);  // the player may draw from it now
    void SetPlayerHand(const std::string& playerId, const PlayerHand& hand);
    void SetPlayersHand(const std::vector<PlayerHand>& hands);
    void ClearPlayersHand();
    void SetResultPlayersHand(const std::vector<PlayerHand>& hands);  // what is left when a round is over
    const std::vector<BoardDice>& BoardDices() const { return _boardDices; }
    const std::vector<Dice>& BoneyardDices() const { return _boneyardDices; }
    int BoneyardDicesCount() const;  // without the empty slots
    bool IsBoneyardAvailable() const { return _isBoneyardAvailable; }
    const Hands& PlayersHand() const { return _playersHand; }
    const Hands& PlayersResultHand() const { return _playersResultHand; }

    // The tile of their hand that the player has picked, and the board tile to lay it against. Where it fits in one
    // place only, that one is chosen at once.
    void SetPlayerActiveHandDice(const PlayerDice& dice);
    void SetPlayerActiveDiceConfirmation(bool isConfirmed);
    void SetPlayerBoardConnectionDice(const Dice& dice);
    void ClearPlayerHandSelection();
    const PlayerDice& PlayerActiveHandDice() const { return _activeHandDice; }
    const Dice& PlayerBoardConnectionDice() const { return _boardConnectionDice; }
    const std::unordered_map<Dice, int>& PlayerActiveDiceConnections() const { return _activeDiceConnections; }
    bool IsPlayerActiveDiceConfirmed() const { return _isPlaceSettled && _isActiveDiceConfirmed; }

    // The tile of the boneyard that they have picked.
    void SetPlayerActiveBoneyardDice(const Dice& dice);
    void SetPlayerBoneyardDiceConfirmed(bool isConfirmed);
    void ClearPlayerBoneyardSelection();
    const Dice& PlayerActiveBoneyardDice() const { return _activeBoneyardDice; }
    bool IsPlayerBoneyardConfirmed() const { return _isBoneyardDiceConfirmed; }

    // What can be seen.
    void SetBoardVisible(bool isVisible);
    void SetBoneyardVisible(bool isVisible);
    void SetChatOpenBtnVisible(bool isVisible);
    void SetChatPannelVisible(bool isVisible);
    void SetBannerVisible(bool isVisible);
    void SetOption(SettingsOption option, bool isOn);
    bool IsBoardVisible() const { return _isBoardVisible; }
    bool IsBoneyardVisible() const { return _isBoneyardVisible; }
    bool IsChatOpenBtnVisible() const { return _isChatOpenBtnVisible && _gameMode != GameMode::Solo; }
    bool IsChatPannelVisible() const { return _isChatPannelVisible; }
    bool IsBannerVisible() const { return _isBannerWanted && IsClientReady(); }
    bool IsShowing(SettingsOption option) const;

    // The next event of the game can be presented: the table is there, and no dialog lies over it.
    bool IsClientReady() const { return _isGameSceneOpen && _openDialogs.empty(); }
    void SetGameSceneOpen(bool isOpen);
    void SetDialogOpen(GameDialog dialog, bool isOpen);

    // What has changed.
    const ISource<>& OnGameChanged() const { return _onGameChanged; }
    const ISource<>& OnRoundChanged() const { return _onRoundChanged; }
    const ISource<>& OnRoundResult() const { return _onRoundResult; }
    const ISource<>& OnBoardDicesChanged() const { return _onBoardDicesChanged; }  // or how they are marked
    const ISource<>& OnBoneyardChanged() const { return _onBoneyardChanged; }
    const ISource<PlayerHandChangedEventArgs>& OnPlayerHandChanged() const { return _onPlayerHandChanged; }
    const ISource<PlayerHandChangedEventArgs>& OnResultPlayerHandChanged() const { return _onResultPlayerHandChanged; }
    const ISource<>& OnBoardVisibilityChanged() const { return _onBoardVisibilityChanged; }
    const ISource<>& OnBoneyardVisibilityChanged() const { return _onBoneyardVisibilityChanged; }
    const ISource<>& OnChatOpenBtnVisibilityChanged() const { return _onChatOpenBtnVisibilityChanged; }
    const ISource<>& OnChatPannelVisibilityChanged() const { return _onChatPannelVisibilityChanged; }
    const ISource<>& OnBannerVisibilityChanged() const { return _onBannerVisibilityChanged; }

    std::vector<LogMessage> GetLog() const;

private:
    void NotifyPlayerHandChanged(const std::string& playerId);
    void NotifyMarksChanged();  // of the tiles on the board and in the player's hand

    Common::GameMode _gameMode = GameMode::None;
    std::string _mainPlayerId;
    std::string _opponentPlayerId;
    GameId _activeGame = GameId::None;
    int _activeRound = 0;
    GameState _roundResult = GameState::Empty();

    std::vector<BoardDice> _boardDices;
    std::vector<Dice> _boneyardDices;
    bool _isBoneyardAvailable = false;
    Hands _playersHand;
    Hands _playersResultHand;

    PlayerDice _activeHandDice;
    std::unordered_map<Dice, int> _activeDiceConnections;  // the score of each place
    Dice _boardConnectionDice;
    bool _isPlaceSettled = false;  // a place is chosen, or none needs to be
    bool _isActiveDiceConfirmed = false;
    Dice _activeBoneyardDice;
    bool _isBoneyardDiceConfirmed = false;

    bool _isBoardVisible = false;
    bool _isBoneyardVisible = false;
    bool _isChatOpenBtnVisible = false;
    bool _isChatPannelVisible = false;
    bool _isBannerWanted = false;
    std::set<SettingsOption> _options;  // that are on
    bool _isGameSceneOpen = false;
    std::set<GameDialog> _openDialogs;

    EventsSource<> _onGameChanged;
    EventsSource<> _onRoundChanged;
    EventsSource<> _onRoundResult;
    EventsSource<> _onBoardDicesChanged;
    EventsSource<> _onBoneyardChanged;
    EventsSource<PlayerHandChangedEventArgs> _onPlayerHandChanged;
    EventsSource<PlayerHandChangedEventArgs> _onResultPlayerHandChanged;
    EventsSource<> _onBoardVisibilityChanged;
    EventsSource<> _onBoneyardVisibilityChanged;
    EventsSource<> _onChatOpenBtnVisibilityChanged;
    EventsSource<> _onChatPannelVisibilityChanged;
    EventsSource<> _onBannerVisibilityChanged;
};

}  // namespace Tavrinomek::Common
