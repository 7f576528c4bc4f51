#include "domain/economy/AdGameModel.h"

#include "cloud/CloudNews.h"
#include "core/Collections.h"
#include "core/Log.h"
#include "domain/economy/Prizes.h"
#include "repositories/MiniGamesRepository.h"

namespace Tavrinomek::Common {

namespace {

constexpr int Cards = 3;

}  // namespace

AdGameModel::AdGameModel() : AdGameModel(std::make_shared<MiniGamesRepository>()) {}

Task<bool> AdGameModel::Initialize() {
    if (_initializationState.Get() != OperationState::None)
        co_return _initializationState.Get() == OperationState::Completed;
    _initializationState.Set(OperationState::InProgress);
    try {
        auto game = co_await _miniGames->GetMiniGame(LoadingMode::Local, MiniGameId::AdGame);
        if (!game) game = co_await _miniGames->GetMiniGame(LoadingMode::Remote, MiniGameId::AdGame);
        if (game) _adGame.Set(*game);
        _gameState.Set(OperationState::None);
        _initializationState.Set(game ? OperationState::Completed : OperationState::None);
        co_return game.has_value();
    } catch (...) {
        _initializationState.Set(OperationState::None);
        throw;
    }
}

AdGameResult AdGameModel::PickCard(AdType watchedAd, int card) {
    if (_initializationState.Get() != OperationState::Completed) throw std::logic_error("AdGame is not initialized!");
    if (card < 0 || card >= Cards) throw std::out_of_range("Index must be between [0;2]");
    if (!_gameResult.Get().IsEmpty()) {
        Log::Warning("Player already picked up a card");
        return _gameResult.Get();
    }
    const auto prizes = ChipsPrizes(_adGame.Get());
    if (prizes.empty()) return AdGameResult::Empty();  // there is nothing to deal

    AdGameResult result{{{}, card}};
    for (int i = 0; i < Cards; ++i) result.Prizes.push_back(GetRandomElement(prizes));
    const auto greatPrizes =
        Filter(prizes, [](const MiniGamePrize& prize) { return prize.Amount > MinimalRewardForNonSkippableAd; });
    const bool winsGreatPrize = watchedAd == AdType::Rewarded && !greatPrizes.empty();
    result.Prizes[card] = DrawFromWindow(winsGreatPrize ? greatPrizes : prizes);
    _wish = {};
    _gameResult.Set(result);
    _gameState.Set(OperationState::InProgress);
    return result;
}

MiniGamePrize AdGameModel::DrawFromWindow(const std::vector<MiniGamePrize>& prizes) const {
    const int count = int(prizes.size());
    const int start = std::clamp(_windowStart, 0, std::max(count - Cards, 0));
    return prizes[Random::Instance().Range(start, std::min(start + _windowSize, count))];
}

Task<MiniGamePlayResult> AdGameModel::Play() {
    const auto picked = _gameResult.Get();
    if (picked.IsEmpty()) throw std::logic_error("Player must pick a card!");
    const auto result =
        co_await _miniGames->PlayMiniGame(MiniGameId::AdGame, CurrencyId::None, 0, picked.SelectedPrize().Id, _wish);
    if (!result.IsSuccess()) co_return result;
    _gameState.Set(OperationState::Completed);
    _gameResult.Set(AdGameResult::Empty());
    MoveWindow();
    if (const auto game = co_await _miniGames->GetMiniGame(LoadingMode::Local, MiniGameId::AdGame)) _adGame.Set(*game);
    CloudNews::Instance().AskAgain();  // whoever offers the game shows now how long it has to wait
    co_return result;
}

void AdGameModel::MoveWindow() {
    if (--_winsToNextMove > 0) return;
    _winsToNextMove = ++_windowStart;
    _windowSize = std::min(_windowSize + 1, int(_adGame.Get().Prizes.size()));
}

}  // namespace Tavrinomek::Common
