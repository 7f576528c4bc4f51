#include "presentation/models/MiniGameViewModel.h"

#include "core/Collections.h"
#include "core/time/CloudClock.h"
#include "presentation/mappers/ImagePathMappers.h"

namespace Tavrinomek::Common {

bool MiniGameViewModel::IsAvailable() const { return CloudClock::Now() >= AvailableAt; }

PaymentViewModel PaymentViewModelMapper::Map(const ItemPayment& payment) {
    return {payment.Currency, CurrencyImagePathMapper::Map(payment.Currency), payment.Amount};
}

PrizeViewModel PrizeViewStateMapper::Map(const MiniGamePrize& prize) {
    return {prize.Id, prize.Currency, CurrencyImagePathMapper::Map(prize.Currency), prize.Amount};
}

MiniGameViewModel MiniGameViewModelMapper::Map(const MiniGame& miniGame) {
    return {miniGame.Id, miniGame.AvailableAt, miniGame.IsSoonerAfterGame,
            MapTo(miniGame.Prizes, PrizeViewStateMapper::Map), MapTo(miniGame.Payments, PaymentViewModelMapper::Map)};
}

}  // namespace Tavrinomek::Common
