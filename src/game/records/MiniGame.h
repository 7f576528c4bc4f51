// The mini games around the table: when one can be played, what it costs, what it pays out, what was won.
#pragma once

#include <optional>

#include "base/DateTime.h"
#include "game/records/ShopItem.h"

namespace Tavrinomek::Common {

enum class MiniGameId { Undefined = 0, DailyBonus = 1, AdGame = 2, Jackpot = 3, FreeChips = 4 };

struct MiniGamePrize {
    std::string Id;
    CurrencyId Currency = CurrencyId::None;
    int Amount = 0;
};

struct MiniGame : Nullable {
    MiniGameId Id = MiniGameId::Undefined;
    DateTime AvailableAt;
    bool IsSoonerAfterGame = false;     // of dominoes
    bool IsBeingPlayed = false;         // the cloud hasn't answered yet
    std::vector<ItemPayment> Payments;  // for one play; none when it is free
    std::vector<MiniGamePrize> Prizes;

    static MiniGame None() { return MakeNone<MiniGame>(); }

    bool IsAvailableToPlay() const;
    bool HasPrizes() const { return !Prizes.empty(); }
    bool HasPayment() const { return !Payments.empty(); }

    // The greatest prize in that currency, the first of equal ones.
    std::optional<MiniGamePrize> GetMaxPrize(CurrencyId currency) const;
};

enum class OperationResult { None = 0, Success = 1, ServerError = 2, Error = 3 };

struct MiniGamePlayResult {
    OperationResult Result = OperationResult::None;
    CurrencyId AddedCurrency = CurrencyId::None;
    int Amount = 0;

    bool IsSuccess() const { return Result == OperationResult::Success; }
};

// The prizes that were on offer, and the one that the player won.
struct DrawnPrizes {
    std::vector<MiniGamePrize> Prizes;
    int SelectedPrizeIndex = 0;

    bool IsEmpty() const { return Prizes.empty(); }
    const MiniGamePrize& SelectedPrize() const { return Prizes.at(SelectedPrizeIndex); }
};

struct AdGameResult : DrawnPrizes {
    static AdGameResult Empty() { return {}; }
};

struct JackpotGameResult : DrawnPrizes {
    bool JackpotWinner = false;  // they won the jackpot itself

    static JackpotGameResult Empty() { return {}; }
};

}  // namespace Tavrinomek::Common
