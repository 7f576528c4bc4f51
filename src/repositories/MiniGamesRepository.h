// The mini games: when they can be played, and playing them. The server draws the prize.
#pragma once

#include "cloud/Wish.h"
#include "game/records/MiniGame.h"
#include "game/records/Options.h"
#include "repositories/CachedRepository.h"

namespace Tavrinomek::Common {

struct BaseMiniGameEntry;
struct MiniGameData;

class IMiniGamesRepository {
public:
    virtual ~IMiniGamesRepository() = default;

    virtual Task<std::vector<MiniGame>> GetMiniGames(LoadingMode loadingMode) = 0;
    virtual Task<std::optional<MiniGame>> GetMiniGame(LoadingMode loadingMode, MiniGameId miniGame) = 0;

    // Pays for a game that begins now and ends with a call of the next function. Should the player close the program
    // meanwhile, it is played at the next start, for this prize.
    virtual void StartMiniGame(MiniGameId miniGame, CurrencyId paymentCurrency, int64_t paymentAmount,
                               std::string leastPrizeId, const Wish& wish) = 0;

    // It is paid from now on. The prize is in the balance as soon as the task ends, and the game has to wait from then
    // on. A play that the server refuses is a result, too; the task fails when the server couldn't be asked. The same
    // wish is played for once.
    virtual Task<MiniGamePlayResult> PlayMiniGame(MiniGameId miniGame, CurrencyId paymentCurrency,
                                                  int64_t paymentAmount, std::string prizeId, Wish wish) = 0;
};

class MiniGamesRepository : public IMiniGamesRepository,
                            public CachedRepository,
                            public std::enable_shared_from_this<MiniGamesRepository> {
public:
    using CachedRepository::CachedRepository;

    Task<std::vector<MiniGame>> GetMiniGames(LoadingMode loadingMode) override;
    Task<std::optional<MiniGame>> GetMiniGame(LoadingMode loadingMode, MiniGameId miniGame) override;
    void StartMiniGame(MiniGameId miniGame, CurrencyId paymentCurrency, int64_t paymentAmount, std::string leastPrizeId,
                       const Wish& wish) override;
    Task<MiniGamePlayResult> PlayMiniGame(MiniGameId miniGame, CurrencyId paymentCurrency, int64_t paymentAmount,
                                          std::string prizeId, Wish wish) override;

private:
    void SaveMiniGames(const std::vector<MiniGameData>& miniGames) const;
    MiniGame ToMiniGame(const BaseMiniGameEntry& entry) const;
};

}  // namespace Tavrinomek::Common
