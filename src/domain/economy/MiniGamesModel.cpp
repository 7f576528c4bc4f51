#include "domain/economy/MiniGamesModel.h"

#include "core/Log.h"
#include "repositories/BalanceRepository.h"
#include "repositories/MiniGamesRepository.h"

namespace Tavrinomek::Common {

namespace {

int PriceIn(CurrencyId currency, const MiniGame& miniGame) {
    const auto payment = std::ranges::find(miniGame.Payments, currency, &ItemPayment::Currency);
    return payment == miniGame.Payments.end() ? 0 : payment->Amount;
}

}  // namespace

MiniGamesModel::MiniGamesModel()
    : MiniGamesModel(std::make_shared<MiniGamesRepository>(), std::make_shared<BalanceRepository>()) {}

MiniGamesModel::MiniGamesModel(std::shared_ptr<IMiniGamesRepository> miniGames,
                               std::shared_ptr<IBalanceRepository> balance)
    : _repository(std::move(miniGames)), _balance(std::move(balance)) {}

std::optional<MiniGame> MiniGamesModel::FindMiniGame(MiniGameId miniGame) const {
    for (const auto& loaded : _miniGames.Get())
        if (loaded.Id == miniGame) return loaded;
    return std::nullopt;
}

Task<> MiniGamesModel::LoadMiniGames(LoadingMode loadingMode) {
    if (_loadingState.Get() == OperationState::InProgress) co_return;
    _loadingState.Set(OperationState::InProgress);
    if (loadingMode == LoadingMode::Remote) _balance->RefreshPlayerBalance();
    const auto load = _repository->GetMiniGames(loadingMode);
    co_await load.Settled();
    if (load.IsCompletedSuccessfully()) _miniGames.Set(load.Result());
    _loadingState.Set(_miniGames.Get().empty() ? OperationState::None : OperationState::Completed);
    load.Result();
}

Task<MiniGamePlayResult> MiniGamesModel::Play(MiniGameId miniGame, CurrencyId paymentCurrency, std::string prizeId) {
    try {
        const auto game = FindMiniGame(miniGame);
        if (!game) throw std::runtime_error("!MiniGame not Loaded " + std::to_string(int(miniGame)));
        if (prizeId.empty()) prizeId = game->Prizes.at(0).Id;
        const auto result = co_await _repository->PlayMiniGame(miniGame, paymentCurrency,
                                                               PriceIn(paymentCurrency, *game), std::move(prizeId));
        if (result.IsSuccess()) {
            _balance->RefreshPlayerBalance();
            co_await RefreshMiniGame(miniGame);
        }
        co_return result;
    } catch (const std::exception& failure) {
        Log::Warning(failure);
        RefreshMiniGame(miniGame).Forget();  // it may have been played, and only the answer got lost
        co_return MiniGamePlayResult{.Result = OperationResult::ServerError};
    }
}

Task<> MiniGamesModel::RefreshMiniGame(MiniGameId miniGame) {
    try {
        const auto fresh = co_await _repository->GetMiniGame(LoadingMode::Remote, miniGame);
        if (!fresh) throw std::runtime_error("MiniGame is null");
        _miniGames.Edit([&](std::vector<MiniGame>& games) {
            std::erase_if(games, [&](const MiniGame& game) { return game.Id == miniGame; });
            games.push_back(*fresh);
        });
    } catch (const std::exception& failure) {
        Log::Warning(failure);
    }
}

}  // namespace Tavrinomek::Common
