/*
 * Shows the time left until a date and starts over when the date, the end text or the enabling of
 * the view changes. Restart stops the running routine before it starts the next, so one at a time
 * writes the label. The cloud clock is asked anew at each step instead of counting down, so late
 * steps do not add up.
 */
#include "ui/views/TimerView.h"

#include "app/animation/AnimationsCouroutineHandler.h"
#include "core/text/Localization.h"
#include "core/text/StringIds.h"
#include "core/time/CloudClock.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(TimerView)

std::string ToCountdownText(const BeautifulTimeSpan& left) {
    return left.ToString({.Divider = " ",
                          .IncludeSeconds = false,
                          .DaysAbbreviation = ToText(StringId::aDay),
                          .HoursAbbreviation = ToText(StringId::aHour),
                          .MinutesAbbreviation = ToText(StringId::aMin),
                          .SecondsAbbreviation = ToText(StringId::aSec)});
}

void TimerView::SetEndDate(DateTime endDate) {
    _endDate = endDate;
    Restart();
}

void TimerView::SetEndString(StringId text) {
    _endString = text;
    Restart();
}

void TimerView::Restart() {
    StopTicker();
    if (!_endDate) return;
    _ticker = AnimationsCouroutineHandler::StartAnimationCoroutine(*this, Tick());
}

Routine TimerView::Tick() {
    // A second setter in the same frame stops the routine here, before it writes or calls the
    // action.
    co_await Wait::Frame();
    for (auto now = CloudClock::Now(); now <= *_endDate; now = CloudClock::Now()) {
        const BeautifulTimeSpan left(*_endDate - now);
        if (!left.IsEmpty()) _text->SetText(ToCountdownText(left));
        co_await Wait::RealSeconds(1);
    }
    _text->SetText(ToText(_endString));
    if (_onTimerEndsAction) _onTimerEndsAction();
}

}  // namespace Tavrinomek::Common
