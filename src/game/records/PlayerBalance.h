// The currencies of the game, and how much of each a player has.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include <boost/describe/enum.hpp>

#include "game/Nullable.h"

namespace Tavrinomek::Common {

enum class CurrencyId { None = 0, Coins = 1, Crystals = 2, Tickets = 3, Chips = 4, Cash = 5, Undefined = 6 };
BOOST_DESCRIBE_ENUM(CurrencyId, None, Coins, Crystals, Tickets, Chips, Cash, Undefined)

struct CurrencyAmount {
    CurrencyId Id = CurrencyId::None;
    int64_t Amount = 0;
};

struct PlayerBalance : Nullable {
    std::string OwnerId;
    std::vector<CurrencyAmount> Currencies;

    static PlayerBalance None() { return MakeNone<PlayerBalance>(); }

    int64_t GetCurrencyAmount(CurrencyId currency) const;  // 0 for one that the player doesn't have
};

}  // namespace Tavrinomek::Common
