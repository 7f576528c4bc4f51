// The mini games that the player can play now or later, and playing them.
#pragma once

#include <map>

#include "base/flow/Property.h"
#include "cloud/Wish.h"
#include "game/records/MiniGame.h"
#include "game/records/Options.h"

namespace Tavrinomek::Common {

class IBalanceRepository;
class IMiniGamesRepository;

class IMiniGamesModel {
public:
    virtual ~IMiniGamesModel() = default;

    virtual const IProperty<OperationState>& LoadingState() const = 0;
    virtual const IProperty<std::vector<MiniGame>>& MiniGames() const = 0;
    virtual bool IsMiniGameLoaded(MiniGameId miniGame) const = 0;

    virtual Task<> LoadMiniGames(LoadingMode loadingMode) = 0;  // ends at once while another load runs

    // Without a prize: for the first one of the game. Never fails; the result tells what came of it, and None that the
    // player has got the prize before.
    virtual Task<MiniGamePlayResult> Play(MiniGameId miniGame, CurrencyId paymentCurrency, std::string prizeId) = 0;
};

class MiniGamesModel final : public IMiniGamesModel, public std::enable_shared_from_this<MiniGamesModel> {
public:
    MiniGamesModel();
    MiniGamesModel(std::shared_ptr<IMiniGamesRepository> miniGames, std::shared_ptr<IBalanceRepository> balance);

    const IProperty<OperationState>& LoadingState() const override { return _loadingState; }
    const IProperty<std::vector<MiniGame>>& MiniGames() const override { return _miniGames; }
    bool IsMiniGameLoaded(MiniGameId miniGame) const override { return FindMiniGame(miniGame).has_value(); }

    Task<> LoadMiniGames(LoadingMode loadingMode) override;
    Task<MiniGamePlayResult> Play(MiniGameId miniGame, CurrencyId paymentCurrency, std::string prizeId) override;

private:
    std::optional<MiniGame> FindMiniGame(MiniGameId miniGame) const;
    Task<MiniGamePlayResult> FindOutWhatCame(MiniGameId miniGame);
    Task<> RefreshMiniGame(MiniGameId miniGame, LoadingMode loadingMode);  // after it was played

    const std::shared_ptr<IMiniGamesRepository> _repository;
    const std::shared_ptr<IBalanceRepository> _balance;
    BehaviorProperty<OperationState> _loadingState{OperationState::None};
    BehaviorProperty<std::vector<MiniGame>> _miniGames{{}};
    std::map<MiniGameId, Wish> _undecided;  // until the cloud tells what came of it, another tap wants the same
};

}  // namespace Tavrinomek::Common
