// How often the game was opened today.
#pragma once

#include "storage/stores/Preference.h"

namespace Tavrinomek::Common {

class DailyDataRespository {
public:
    // The day of the year. Another day than the last one starts counting anew.
    void SetActiveDay(int32_t day) const;

    int32_t GetAppOpenCount() const { return _appOpenCounter.Get(); }
    void IncrementAppOpenCount() const { _appOpenCounter.Set(GetAppOpenCount() + 1); }

private:
    Preference<int32_t> _appOpenCounter{"tk-d-d-d-daily-counter"};
    Preference<int32_t> _activeDay{"tk-d-d-d-active-day"};
};

}  // namespace Tavrinomek::Common
