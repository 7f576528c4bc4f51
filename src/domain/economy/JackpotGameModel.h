// The jackpot: a token falls through the pins into one of seven slots, and its prize is the player's. The jackpot
// itself lies in the middle.
#pragma once

#include "base/Task.h"
#include "base/flow/Property.h"
#include "cloud/Wish.h"
#include "game/records/MiniGame.h"
#include "game/records/Options.h"

namespace Tavrinomek::Common {

class IBalanceRepository;
class IMiniGamesRepository;

class IJackpotGameModel {
public:
    virtual ~IJackpotGameModel() = default;

    virtual const IProperty<OperationState>& InitializationState() const = 0;
    virtual Task<bool> Initialize(LoadingMode loadingMode) = 0;  // true once there is a game to play

    virtual const IProperty<MiniGame>& JackpotGame() const = 0;
    virtual const IProperty<std::vector<MiniGamePrize>>& Prizes() const = 0;  // from slot to slot
    virtual const IProperty<std::optional<MiniGamePrize>>& JackpotPrize() const = 0;
    virtual const IProperty<CurrencyAmount>& PlayPrice() const = 0;
    virtual bool IsEnoughBalanceToPlay() const = 0;

    // First the token falls, which is paid at once, then the prize is claimed. A claim that failed can be made again.
    virtual void DropToken() = 0;
    virtual JackpotGameResult PickPrize(int slot) = 0;
    virtual const IProperty<JackpotGameResult>& GameResult() const = 0;
    virtual Task<MiniGamePlayResult> Play() = 0;
};

class JackpotGameModel final : public IJackpotGameModel, public std::enable_shared_from_this<JackpotGameModel> {
public:
    JackpotGameModel();
    JackpotGameModel(std::shared_ptr<IMiniGamesRepository> miniGames, std::shared_ptr<IBalanceRepository> balance);

    const IProperty<OperationState>& InitializationState() const override { return _initializationState; }
    Task<bool> Initialize(LoadingMode loadingMode) override;

    const IProperty<MiniGame>& JackpotGame() const override { return _jackpotGame; }
    const IProperty<std::vector<MiniGamePrize>>& Prizes() const override { return _prizes; }
    const IProperty<std::optional<MiniGamePrize>>& JackpotPrize() const override { return _jackpotPrize; }
    const IProperty<CurrencyAmount>& PlayPrice() const override { return _playPrice; }
    bool IsEnoughBalanceToPlay() const override;

    void DropToken() override;
    JackpotGameResult PickPrize(int slot) override;
    const IProperty<JackpotGameResult>& GameResult() const override { return _gameResult; }
    Task<MiniGamePlayResult> Play() override;

private:
    bool SetGame(const std::optional<MiniGame>& game);

    const std::shared_ptr<IMiniGamesRepository> _miniGames;
    const std::shared_ptr<IBalanceRepository> _balance;
    BehaviorProperty<OperationState> _initializationState{OperationState::None};
    BehaviorProperty<JackpotGameResult> _gameResult{JackpotGameResult::Empty()};
    BehaviorProperty<std::vector<MiniGamePrize>> _prizes{{}};
    BehaviorProperty<std::optional<MiniGamePrize>> _jackpotPrize{std::nullopt};
    BehaviorProperty<MiniGame> _jackpotGame{MiniGame::None()};
    BehaviorProperty<CurrencyAmount> _playPrice{{CurrencyId::Tickets, 0}};
    Wish _wish;  // for the falling token and then for its prize
};

}  // namespace Tavrinomek::Common
