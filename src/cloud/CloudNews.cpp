#include "cloud/CloudNews.h"

#include "base/Clock.h"
#include "base/Singletons.h"
#include "cloud/KeptAnswers.h"
#include "core/time/CloudClock.h"

namespace Tavrinomek::Common {

namespace {

const TimeSpan LongAbsence = TimeSpan::FromSeconds(5 * 60);

}  // namespace

CloudNews& CloudNews::Instance() { return Singletons::Get<CloudNews>(); }

void CloudNews::AskAgain() {
    KeptAnswers::ForgetQuestions();
    _onAskAgain.Accept();
}

void CloudNews::AskAgainAt(DateTime end) {
    if (end <= CloudClock::Now()) return;
    _ends.insert(end);
    if (!std::exchange(_isWaiting, true)) WaitForEnds().Forget();
}

// Looks at the clock every second, since a device that sleeps doesn't count the time.
Task<> CloudNews::WaitForEnds() {
    while (!_ends.empty()) {
        const DateTime now = CloudClock::Now();
        if (*_ends.begin() > now) {
            co_await Delay(std::min((*_ends.begin() - now).TotalSeconds(), 1.0));
        } else {
            _ends.erase(_ends.begin(), _ends.upper_bound(now));
            AskAgain();
        }
    }
    _isWaiting = false;
}

void CloudNews::OnWindowFocus(bool hasFocus) {
    const DateTime now = Clock::Instance().UtcNow();
    if (!hasFocus) {
        _leftAt = now;
    } else if (const auto leftAt = std::exchange(_leftAt, std::nullopt); leftAt && now - *leftAt > LongAbsence) {
        AskAgain();
    }
}

}  // namespace Tavrinomek::Common
