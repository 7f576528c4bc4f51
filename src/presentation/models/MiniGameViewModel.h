// The card of a mini game: when it can be played, what it costs and what can be won.
#pragma once

#include <string>
#include <vector>

#include "game/records/MiniGame.h"

namespace Tavrinomek::Common {

enum class MiniGameState { None = 0, Loading = 1, Ready = 2, Playing = 3, Completed = 4 };

struct PrizeViewModel {
    std::string Id;
    CurrencyId Currency = CurrencyId::None;
    std::string IconPath;
    int Amount = 0;
};

struct PaymentViewModel {
    CurrencyId Currency = CurrencyId::None;
    std::string IconPath;
    int Amount = 0;
};

struct MiniGameViewModel {
    MiniGameId Id = MiniGameId::Undefined;
    DateTime AvailableAt;
    bool IsSoonerAfterGame = false;  // of dominoes
    std::vector<PrizeViewModel> Prizes;
    std::vector<PaymentViewModel> Payments;

    bool HasPayments() const { return !Payments.empty(); }
    bool HasPrizes() const { return !Prizes.empty(); }
    bool IsAvailable() const;  // at this moment
};

struct PaymentViewModelMapper {
    static PaymentViewModel Map(const ItemPayment& payment);
};
struct PrizeViewStateMapper {
    static PrizeViewModel Map(const MiniGamePrize& prize);
};
struct MiniGameViewModelMapper {
    static MiniGameViewModel Map(const MiniGame& miniGame);
};

}  // namespace Tavrinomek::Common
