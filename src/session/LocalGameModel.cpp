#include "session/LocalGameModel.h"

#include "core/Log.h"
#include "game/DominoesVariants.h"

namespace Tavrinomek::Common {

namespace {

// The same tile, which can be laid in the same places as before.
bool IsSamePick(const PlayerDice& one, const PlayerDice& other) {
    const auto isSamePlace = [](const DiceConnection& a, const DiceConnection& b) {
        return a.Target == b.Target && a.Score == b.Score;
    };
    return one == other && one.CanBePlaced == other.CanBePlaced &&
           std::ranges::equal(one.Connections, other.Connections, isSamePlace);
}

}  // namespace

// The game.

void LocalGameModel::SetPlayersId(std::string mainPlayerId, std::string opponentPlayerId) {
    _mainPlayerId = std::move(mainPlayerId);
    _opponentPlayerId = std::move(opponentPlayerId);
}

void LocalGameModel::SetGame(GameId game) {
    if (std::exchange(_activeGame, game) == game) return;
    _onGameChanged.Accept();
    _onBoardDicesChanged.Accept();
}

void LocalGameModel::SetRound(int round) {
    if (std::exchange(_activeRound, round) != round) _onRoundChanged.Accept();
}

void LocalGameModel::SetRoundResult(const GameState& gameState) {
    _roundResult = gameState;
    _onRoundResult.Accept();
}

// Tiles.

void LocalGameModel::SetBoardDices(const std::vector<BoardDice>& dices) {
    const bool isSameBoard = std::ranges::equal(_boardDices, dices);
    _boardDices = dices;
    if (isSameBoard) return;
    if (!std::ranges::count(_boardDices, _boardConnectionDice)) _boardConnectionDice = Dice::None();
    _onBoardDicesChanged.Accept();
}

void LocalGameModel::ClearBoardDices() {
    _boardDices.clear();
    _onBoardDicesChanged.Accept();
}

void LocalGameModel::SetBoneyardDices(const std::vector<Dice>& dices, bool isAvailable) {
    const bool isSame = std::ranges::equal(_boneyardDices, dices) && _isBoneyardAvailable == isAvailable;
    _boneyardDices = dices;
    _isBoneyardAvailable = isAvailable;
    const bool hasLostItsPick = !isAvailable && !_activeBoneyardDice.IsNone();
    if (hasLostItsPick) _activeBoneyardDice = Dice::None();
    if (hasLostItsPick || !isSame) _onBoneyardChanged.Accept();
}

int LocalGameModel::BoneyardDicesCount() const {
    return int(std::ranges::count_if(_boneyardDices, [](const Dice& dice) { return !dice.IsNone(); }));
}

void LocalGameModel::NotifyPlayerHandChanged(const std::string& playerId) {
    if (_playersHand.contains(playerId)) _onPlayerHandChanged.Accept({playerId, playerId == _mainPlayerId});
}

void LocalGameModel::SetPlayerHand(const std::string& playerId, const PlayerHand& hand) {
    _playersHand[playerId] = hand;
    NotifyPlayerHandChanged(playerId);
    _onBoardDicesChanged.Accept();  // other ends take a tile now
}

void LocalGameModel::SetPlayersHand(const std::vector<PlayerHand>& hands) {
    _playersHand.clear();
    for (const auto& hand : hands) _playersHand[hand.OwnerId] = hand;
    for (const auto& hand : hands) NotifyPlayerHandChanged(hand.OwnerId);
    _onBoardDicesChanged.Accept();
}

void LocalGameModel::ClearPlayersHand() {
    for (const auto& [playerId, hand] : Hands(_playersHand)) SetPlayerHand(playerId, PlayerHand::None());
}

void LocalGameModel::SetResultPlayersHand(const std::vector<PlayerHand>& hands) {
    _playersResultHand.clear();
    for (const auto& hand : hands) {
        _playersResultHand[hand.OwnerId] = hand;
        _onResultPlayerHandChanged.Accept({hand.OwnerId, hand.OwnerId == _mainPlayerId});
    }
}

// The player's picks.

void LocalGameModel::NotifyMarksChanged() {
    _onBoardDicesChanged.Accept();
    NotifyPlayerHandChanged(_mainPlayerId);
}

void LocalGameModel::SetPlayerActiveHandDice(const PlayerDice& dice) {
    if (IsSamePick(_activeHandDice, dice)) return;
    _activeHandDice = dice;
    _activeDiceConnections = dice.ConnectionsDictionary();
    const bool hasOnlyPlace = dice.CanBePlaced && dice.Connections.size() == 1;
    _boardConnectionDice = hasOnlyPlace ? dice.Connections.front().Target : Dice::None();
    _isPlaceSettled = dice.CanBePlaced && dice.Connections.size() < 2;
    _isActiveDiceConfirmed = true;
    NotifyMarksChanged();
}

void LocalGameModel::SetPlayerActiveDiceConfirmation(bool isConfirmed) {
    if (std::exchange(_isActiveDiceConfirmed, isConfirmed) != isConfirmed) NotifyMarksChanged();
}

void LocalGameModel::SetPlayerBoardConnectionDice(const Dice& dice) {
    if (_activeHandDice.IsNone()) return Log::Warning("first of all player must pick a dice!");
    const bool isPlace = _activeDiceConnections.contains(dice);
    const Dice target = isPlace ? dice : Dice::None();
    const bool isSame = target == _boardConnectionDice && isPlace == _isPlaceSettled;
    _boardConnectionDice = target;
    _isPlaceSettled = isPlace;
    if (!isSame) NotifyMarksChanged();
}

void LocalGameModel::ClearPlayerHandSelection() {
    _activeDiceConnections.clear();
    _boardConnectionDice = Dice::None();
    _activeHandDice = PlayerDice::None();
    _isPlaceSettled = _isActiveDiceConfirmed = false;
    NotifyPlayerHandChanged(_mainPlayerId);
    _onBoardDicesChanged.Accept();
}

void LocalGameModel::SetPlayerActiveBoneyardDice(const Dice& dice) {
    if (!(std::exchange(_activeBoneyardDice, dice) == dice)) _onBoneyardChanged.Accept();
}

void LocalGameModel::SetPlayerBoneyardDiceConfirmed(bool isConfirmed) {
    if (std::exchange(_isBoneyardDiceConfirmed, isConfirmed) != isConfirmed) _onBoneyardChanged.Accept();
}

void LocalGameModel::ClearPlayerBoneyardSelection() {
    _activeBoneyardDice = Dice::None();
    _isBoneyardDiceConfirmed = false;
    _onBoneyardChanged.Accept();
}

// What can be seen.

void LocalGameModel::SetBoardVisible(bool isVisible) {
    _isBoardVisible = isVisible;
    _onBoardVisibilityChanged.Accept();
}

void LocalGameModel::SetBoneyardVisible(bool isVisible) {
    if (std::exchange(_isBoneyardVisible, isVisible) != isVisible) _onBoneyardVisibilityChanged.Accept();
}

void LocalGameModel::SetChatOpenBtnVisible(bool isVisible) {
    _isChatOpenBtnVisible = isVisible;
    _onChatOpenBtnVisibilityChanged.Accept();
}

void LocalGameModel::SetChatPannelVisible(bool isVisible) {
    _isChatPannelVisible = isVisible;
    _onChatPannelVisibilityChanged.Accept();
}

void LocalGameModel::SetBannerVisible(bool isVisible) {
    const bool wasVisible = IsBannerVisible();
    _isBannerWanted = isVisible;
    if (IsBannerVisible() != wasVisible) _onBannerVisibilityChanged.Accept();
}

bool LocalGameModel::IsShowing(SettingsOption option) const {
    const bool hasScores = option != SettingsOption::ShowScoringHints || VariantOf(_activeGame).CountsFives;
    return _options.contains(option) && hasScores;
}

void LocalGameModel::SetOption(SettingsOption option, bool isOn) {
    const bool isChanged = isOn ? _options.insert(option).second : _options.erase(option) > 0;
    if (isChanged) NotifyMarksChanged();
}

void LocalGameModel::SetGameSceneOpen(bool isOpen) {
    _isGameSceneOpen = isOpen;
    _onBannerVisibilityChanged.Accept();
}

void LocalGameModel::SetDialogOpen(GameDialog dialog, bool isOpen) {
    if (isOpen)
        _openDialogs.insert(dialog);
    else
        _openDialogs.erase(dialog);
    _onBannerVisibilityChanged.Accept();
}

std::vector<LogMessage> LocalGameModel::GetLog() const {
    const auto say = [](bool yes) { return yes ? "True" : "False"; };
    std::string details = fmt::format("Local game details:\nclientReady: {}\ngameSceneOpen: {}", say(IsClientReady()),
                                      say(_isGameSceneOpen));
    const std::pair<const char*, GameDialog> dialogs[] = {{"roundResultDialogOpen", GameDialog::RoundResult},
                                                          {"adBreakDialogOpen", GameDialog::AdBreak},
                                                          {"quitDialogOpen", GameDialog::Quit},
                                                          {"settingsDialogOpen", GameDialog::Settings}};
    for (const auto& [name, dialog] : dialogs)
        details += fmt::format("\n{}: {}", name, say(_openDialogs.contains(dialog)));
    return {{"LocalGameModel", details}};
}

}  // namespace Tavrinomek::Common
