#include "domain/economy/GameScoreMultiplierRouletteModel.h"

#include "cloud/CloudNews.h"
#include "core/Collections.h"
#include "core/Log.h"
#include "repositories/BalanceRepository.h"
#include "repositories/ConfigRepository.h"

namespace Tavrinomek::Common {

GameScoreMultiplierRouletteModel::GameScoreMultiplierRouletteModel()
    : GameScoreMultiplierRouletteModel(std::make_shared<BalanceRepository>(), std::make_shared<ConfigRepository>()) {}

using Prize = SpinScoreMultiplierRoulettePrize;

GameScoreMultiplierRouletteModel::GameScoreMultiplierRouletteModel(std::shared_ptr<IBalanceRepository> balance,
                                                                   std::shared_ptr<IConfigRepository> config,
                                                                   SessionDataRepository& session)
    : _balance(std::move(balance)), _config(std::move(config)), _session(session) {}

void GameScoreMultiplierRouletteModel::Initialize() {
    Prizes prizes;
    for (const float multiplier : _config->GetGameScoreMuiltiplierCoefficients()) {
        Prize prize;
        prize.Id = int(prizes.size());
        prize.Multiplier = multiplier;
        prizes.push_back(prize);
    }
    if (!prizes.empty()) prizes.back().IsBigWin = true;
    Shuffle(prizes);

    _activeSpin.Set(SpinType::Free);
    _activePrizes.Set(prizes);
    _paidSpinPrice.Set({CurrencyId::Chips, _config->GetRouletteSpinPrice()});
    _subscriptions.Clear();
    _subscriptions.Add(
        _balance->OnPlayerBalanceChanged().Subscribe(Bind(this, &GameScoreMultiplierRouletteModel::SetBalance)),
        CloudNews::Instance().OnAskAgain().Subscribe(Bind(this, [this] { _balance->RefreshPlayerBalance(); })));
    SetBalance(_balance->GetPlayerBalance());
}

void GameScoreMultiplierRouletteModel::SetBalance(const Common::PlayerBalance& balance) {
    if (!balance.Currencies.empty())
        _playerBalance.Set({CurrencyId::Chips, balance.GetCurrencyAmount(CurrencyId::Chips)});
}

Task<SpinMultiplierRouletteResult> GameScoreMultiplierRouletteModel::Spin() {
    if (_isSpinning || _activeSpin.Get() == SpinType::None) co_return Result(Prize::None());
    if (_activeSpin.Get() == SpinType::Paid) {
        _isSpinning = true;
        const bool isPaid = co_await Pay();
        _isSpinning = false;
        if (!isPaid && !CanPay()) _activeSpin.Set(SpinType::Ad);  // the purse was spent elsewhere
        if (!isPaid) co_return Result(Prize::None());
    }

    const auto prize = Draw();
    SpinType nextSpin = SpinType::None;
    if (!prize.IsBigWin) {
        NarrowWheel(prize.Multiplier);
        nextSpin = CanPay() ? SpinType::Paid : SpinType::Ad;
    }
    _activeSpin.Set(nextSpin);
    _lastMultiplier = prize.Multiplier;
    _session.WinnerGameScoreMultiplier.Set(prize.Multiplier);
    co_return Result(prize);
}

bool GameScoreMultiplierRouletteModel::CanPay() const {
    return _playerBalance.Get().Amount >= _paidSpinPrice.Get().Amount;
}

Task<bool> GameScoreMultiplierRouletteModel::Pay() {
    const auto price = _paidSpinPrice.Get();
    try {
        SetBalance(co_await _balance->SpendPlayerBalance(price.Id, price.Amount, {}));
        co_return true;
    } catch (const std::exception& failure) {
        Log::Warning(failure);
        co_return false;
    }
}

Prize GameScoreMultiplierRouletteModel::Draw() const {
    const auto eligible =
        Filter(_activePrizes.Get(), [this](const Prize& prize) { return prize.Multiplier >= _lastMultiplier; });
    if (eligible.empty()) throw std::logic_error("there is nothing to win on the wheel");
    return GetRandomElement(eligible);
}

// Takes away an even number of the prizes below the drawn one, the greatest first.
void GameScoreMultiplierRouletteModel::NarrowWheel(float drawnMultiplier) {
    _activePrizes.Edit([drawnMultiplier](Prizes& prizes) {
        auto smaller = Filter(prizes, [&](const Prize& prize) { return prize.Multiplier < drawnMultiplier; });
        std::ranges::sort(smaller, std::greater(), &Prize::Multiplier);
        smaller.resize(smaller.size() / 2 * 2);
        std::erase_if(prizes, [&](const Prize& prize) { return std::ranges::count(smaller, prize.Id, &Prize::Id); });
    });
}

SpinMultiplierRouletteResult GameScoreMultiplierRouletteModel::Result(const Prize& prize) const {
    SpinMultiplierRouletteResult result;
    result.IsSuccess = !prize.IsNone();
    result.Prize = prize;
    result.NextSpinPrizes = _activePrizes.Get();
    result.NextSpinType = _activeSpin.Get();
    return result;
}

}  // namespace Tavrinomek::Common
