// The mini games: when they can be played, and playing them. The server draws the prize.
#pragma once

#include "base/Task.h"
#include "game/records/MiniGame.h"
#include "game/records/Options.h"

namespace Tavrinomek::Common {

class IMiniGamesRepository {
public:
    virtual ~IMiniGamesRepository() = default;

    virtual Task<std::vector<MiniGame>> GetMiniGames(LoadingMode loadingMode) = 0;
    virtual Task<std::optional<MiniGame>> GetMiniGame(LoadingMode loadingMode, MiniGameId miniGame) = 0;

    // The prize and the payment are in the balance as soon as the task ends. A play that the server refuses is a
    // result, too; the task fails when the server couldn't be asked.
    virtual Task<MiniGamePlayResult> PlayMiniGame(MiniGameId miniGame, CurrencyId paymentCurrency,
                                                  int64_t paymentAmount, std::string prizeId) = 0;
};

}  // namespace Tavrinomek::Common
