#include "domain/economy/MiniGamesModel.h"

#include "core/Log.h"
#include "core/async/Async.h"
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
    if (loadingMode == LoadingMode::Remote) {
        _balance->RefreshPlayerBalance();
        const auto known = _repository->GetMiniGames(LoadingMode::Local);  // one may have been played elsewhere
        if (known.IsCompletedSuccessfully()) _miniGames.Set(known.Result());
    }
    const auto load = _repository->GetMiniGames(loadingMode);
    co_await load.Settled();
    if (load.IsCompletedSuccessfully()) {
        _miniGames.Set(load.Result());
        if (loadingMode == LoadingMode::Remote) _undecided.clear();
    }
    _loadingState.Set(_miniGames.Get().empty() ? OperationState::None : OperationState::Completed);
    load.Result();
}

Task<MiniGamePlayResult> MiniGamesModel::Play(MiniGameId miniGame, CurrencyId paymentCurrency, std::string prizeId) {
    try {
        const auto game = FindMiniGame(miniGame);
        if (!game) throw std::runtime_error("!MiniGame not Loaded " + std::to_string(int(miniGame)));
        if (prizeId.empty()) prizeId = game->Prizes.at(0).Id;
        const auto wish = _undecided.try_emplace(miniGame).first->second;
        const auto result = co_await _repository->PlayMiniGame(
            miniGame, paymentCurrency, PriceIn(paymentCurrency, *game), std::move(prizeId), wish);
        _undecided.erase(miniGame);
        if (result.IsSuccess()) {
            _balance->RefreshPlayerBalance();
            co_await RefreshMiniGame(miniGame, LoadingMode::Local);
            RefreshMiniGame(miniGame, LoadingMode::Remote).Forget();
        }
        co_return result;
    } catch (const std::exception& failure) {
        Log::Warning(failure);
    }
    co_return co_await FindOutWhatCame(miniGame);
}

// A game that has to wait was played: the prize is there, and only the answer got lost.
Task<MiniGamePlayResult> MiniGamesModel::FindOutWhatCame(MiniGameId miniGame) {
    constexpr double patience = 3;
    co_await Timeout(RefreshMiniGame(miniGame, LoadingMode::Remote), TimeSpan::FromSeconds(patience));
    const auto game = FindMiniGame(miniGame);
    const bool isPlayed = game && !game->IsAvailableToPlay();
    co_return MiniGamePlayResult{.Result = isPlayed ? OperationResult::None : OperationResult::ServerError};
}

Task<> MiniGamesModel::RefreshMiniGame(MiniGameId miniGame, LoadingMode loadingMode) {
    try {
        const auto fresh = co_await _repository->GetMiniGame(loadingMode, miniGame);
        if (!fresh) throw std::runtime_error("MiniGame is null");
        if (loadingMode == LoadingMode::Remote) _undecided.erase(miniGame);
        _miniGames.Edit([&](std::vector<MiniGame>& games) {
            std::erase_if(games, [&](const MiniGame& game) { return game.Id == miniGame; });
            games.push_back(*fresh);
        });
    } catch (const std::exception& failure) {
        Log::Warning(failure);
    }
}

}  // namespace Tavrinomek::Common
