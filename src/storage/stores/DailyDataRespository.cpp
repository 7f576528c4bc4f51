/*
 * Drops the stored count of openings when the given day differs from the stored one or none was
 * stored yet.
 */
#include "storage/stores/DailyDataRespository.h"

#include "core/Log.h"

namespace Tavrinomek::Common {

void DailyDataRespository::SetActiveDay(int32_t day) const {
    const bool isSameDay = _activeDay.Exists() && _activeDay.Get() == day;
    if (isSameDay) {
        Log::Info("active day sill the same");
        return;
    }
    _appOpenCounter.Delete();
    _activeDay.Set(day);
}

}  // namespace Tavrinomek::Common
