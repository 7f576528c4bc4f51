#include "cloud/CloudNews.h"

#include "base/Clock.h"
#include "base/Singletons.h"
#include "cloud/KeptAnswers.h"
#include "core/time/CloudClock.h"
#include "core/time/Dates.h"

namespace Tavrinomek::Common {

namespace {

const TimeSpan LongAbsence = TimeSpan::FromSeconds(5 * 60);
constexpr double LeastSetting = 1;  // in seconds; a clock is set by less all the time

// By the device's own clock. It changes only when somebody sets that.
DateTime DeviceStart() { return Clock::Instance().UtcNow() - Clock::Instance().Uptime(); }

}  // namespace

CloudNews& CloudNews::Instance() { return Singletons::Get<CloudNews>(); }

void CloudNews::AskAgain() {
    KeptAnswers::ForgetQuestions();
    _onAskAgain.Accept();
}

void CloudNews::AskAgainAt(DateTime end) {
    if (end <= _answeredAt.value_or(CloudClock::Now())) return;
    _ends.insert(end);
    if (!std::exchange(_isWaiting, true)) WaitForEnds().Forget();
}

// Looks at the clocks every second, since a device that sleeps doesn't count the time. When somebody sets the clock of
// this device, the cloud may be one that runs here and goes by it.
Task<> CloudNews::WaitForEnds() {
    DateTime deviceStart = DeviceStart();
    while (!_ends.empty()) {
        const double left = (*_ends.begin() - CloudClock::Now()).TotalSeconds();
        const DateTime startBefore = std::exchange(deviceStart, DeviceStart());
        const bool isClockSet = std::abs((deviceStart - startBefore).TotalSeconds()) > LeastSetting;
        if (left <= 0 || isClockSet) _onAskForTime.Accept();
        co_await Delay(left > 0 ? std::min(left, 1.0) : 1.0);
    }
    _isWaiting = false;
}

// What ends is over once an answer's own date says so: before, the cloud still tells of the old state.
void CloudNews::OnAnswer(int64_t timestamp, TimeSpan way) {
    const DateTime expected = CloudClock::Now();
    CloudClock::Learn(timestamp, way);
    const bool isClockSetBack = (expected - CloudClock::Now()).TotalSeconds() > LeastSetting;
    const DateTime date = ToDateTime(timestamp);
    _answeredAt = date;
    const bool isAnythingOver = std::erase_if(_ends, [date](DateTime end) { return end <= date; }) > 0;
    if (isAnythingOver) KeptAnswers::About(CloudTopic::Inbox).Change();  // it may tell of prizes now
    if (isAnythingOver || isClockSetBack) AskAgain();
}

void CloudNews::OnWindowFocus(bool hasFocus) {
    const TimeSpan now = Clock::Instance().Uptime();
    if (!hasFocus) {
        _leftAt = now;
    } else if (const auto leftAt = std::exchange(_leftAt, std::nullopt); leftAt && now - *leftAt > LongAbsence) {
        AskAgain();
    }
}

}  // namespace Tavrinomek::Common
