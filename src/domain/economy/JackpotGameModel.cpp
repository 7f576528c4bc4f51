#include "domain/economy/JackpotGameModel.h"

#include "core/Collections.h"
#include "domain/economy/Prizes.h"
#include "repositories/BalanceRepository.h"
#include "repositories/MiniGamesRepository.h"

namespace Tavrinomek::Common {

JackpotGameModel::JackpotGameModel()
    : JackpotGameModel(std::make_shared<MiniGamesRepository>(), std::make_shared<BalanceRepository>()) {}

JackpotGameModel::JackpotGameModel(std::shared_ptr<IMiniGamesRepository> miniGames,
                                   std::shared_ptr<IBalanceRepository> balance)
    : _miniGames(std::move(miniGames)), _balance(std::move(balance)) {}

Task<bool> JackpotGameModel::Initialize(LoadingMode loadingMode) {
    if (_initializationState.Get() != OperationState::None)
        co_return _initializationState.Get() == OperationState::Completed;
    _initializationState.Set(OperationState::InProgress);
    try {
        const bool isReady = SetGame(co_await _miniGames->GetMiniGame(loadingMode, MiniGameId::Jackpot));
        _initializationState.Set(isReady ? OperationState::Completed : OperationState::None);
        co_return isReady;
    } catch (...) {
        _initializationState.Set(OperationState::None);
        throw;
    }
}

// False for a game that can't fill the board.
bool JackpotGameModel::SetGame(const std::optional<MiniGame>& game) {
    if (!game || game->Prizes.size() <= 3) return false;
    const auto chips = ChipsPrizes(*game);
    if (chips.size() < 3) return false;
    const auto& jackpot = chips.back();
    _jackpotGame.Set(*game);
    _jackpotPrize.Set(jackpot);
    _prizes.Set({chips[0], chips[1], chips[2], jackpot, chips[2], chips[1], chips[0]});
    if (game->HasPayment()) _playPrice.Set({game->Payments[0].Currency, game->Payments[0].Amount});
    return true;
}

// Only tickets count, whatever the price is called.
bool JackpotGameModel::IsEnoughBalanceToPlay() const {
    return _balance->GetPlayerBalance().GetCurrencyAmount(CurrencyId::Tickets) >= _playPrice.Get().Amount;
}

// Nobody gets out of a bad drop by closing the game: that brings the smallest prize, as in the outermost slots.
void JackpotGameModel::DropToken() {
    _wish = {};
    const auto price = _playPrice.Get();
    _miniGames->StartMiniGame(MiniGameId::Jackpot, price.Id, price.Amount, _prizes.Get().front().Id, _wish);
}

JackpotGameResult JackpotGameModel::PickPrize(int slot) {
    const auto prizes = _prizes.Get();
    if (slot < 0 || slot >= int(prizes.size())) throw std::out_of_range("the jackpot board has no such slot");
    JackpotGameResult result{{prizes, slot}};
    result.JackpotWinner = result.SelectedPrize().Id == _jackpotPrize.Get()->Id;
    _wish.MadeAt = KeptAnswers::Now();  // what was told while the token fell can't know of the prize
    _gameResult.Set(result);
    return result;
}

Task<MiniGamePlayResult> JackpotGameModel::Play() {
    const auto picked = _gameResult.Get();
    if (picked.IsEmpty()) throw std::logic_error("Player must pick a prize!");
    const auto price = _playPrice.Get();
    const auto result = co_await _miniGames->PlayMiniGame(MiniGameId::Jackpot, price.Id, price.Amount,
                                                          picked.SelectedPrize().Id, _wish);
    if (result.IsSuccess()) _gameResult.Set(JackpotGameResult::Empty());
    co_return result;
}

}  // namespace Tavrinomek::Common
