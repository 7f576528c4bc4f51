// The wheel before an online game: what it stops at multiplies the winner's score. The first spin is free, further ones
// cost chips or an ad, and never win less than the one before.
#pragma once

#include "base/Task.h"
#include "base/flow/Property.h"
#include "game/records/PlayerBalance.h"
#include "game/records/ScoreMultiplierRoulette.h"
#include "storage/stores/SessionDataRepository.h"

namespace Tavrinomek::Common {

class IBalanceRepository;
class IConfigRepository;

class IGameScoreMultiplierRouletteModel {
public:
    using Prizes = std::vector<SpinScoreMultiplierRoulettePrize>;

    virtual ~IGameScoreMultiplierRouletteModel() = default;

    virtual const IProperty<SpinType>& ActiveSpin() const = 0;  // of the next spin; None after the greatest win
    virtual const IProperty<Prizes>& ActiveSpinPrizes() const = 0;
    virtual const IProperty<CurrencyAmount>& PlayerBalance() const = 0;  // in chips, as the next one; None: unknown
    virtual const IProperty<CurrencyAmount>& PaidSpinPrice() const = 0;

    virtual void Initialize() = 0;

    // Pays for a paid spin; the ad for the others has been watched before. Without success nothing has changed.
    virtual Task<SpinMultiplierRouletteResult> Spin() = 0;
};

class GameScoreMultiplierRouletteModel final : public IGameScoreMultiplierRouletteModel,
                                               public std::enable_shared_from_this<GameScoreMultiplierRouletteModel> {
public:
    GameScoreMultiplierRouletteModel();
    GameScoreMultiplierRouletteModel(std::shared_ptr<IBalanceRepository> balance,
                                     std::shared_ptr<IConfigRepository> config,
                                     SessionDataRepository& session = SessionDataRepository::Instance());

    const IProperty<SpinType>& ActiveSpin() const override { return _activeSpin; }
    const IProperty<Prizes>& ActiveSpinPrizes() const override { return _activePrizes; }
    const IProperty<CurrencyAmount>& PlayerBalance() const override { return _playerBalance; }
    const IProperty<CurrencyAmount>& PaidSpinPrice() const override { return _paidSpinPrice; }

    void Initialize() override;
    Task<SpinMultiplierRouletteResult> Spin() override;

private:
    void SetBalance(const Common::PlayerBalance& balance);
    bool CanPay() const;
    Task<bool> Pay();
    SpinScoreMultiplierRoulettePrize Draw() const;
    void NarrowWheel(float drawnMultiplier);
    SpinMultiplierRouletteResult Result(const SpinScoreMultiplierRoulettePrize& prize) const;

    const std::shared_ptr<IBalanceRepository> _balance;
    const std::shared_ptr<IConfigRepository> _config;
    SessionDataRepository& _session;
    BehaviorProperty<Prizes> _activePrizes{{}};
    BehaviorProperty<SpinType> _activeSpin{SpinType::Free};
    BehaviorProperty<CurrencyAmount> _paidSpinPrice{{CurrencyId::Chips, 0}};
    BehaviorProperty<CurrencyAmount> _playerBalance{{CurrencyId::None, 0}};
    float _lastMultiplier = 0;
    bool _isSpinning = false;
    CompositeDisposable _subscriptions;
};

}  // namespace Tavrinomek::Common
