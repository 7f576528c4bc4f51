// A countdown that ticks once a second, also while the game stands still.
//
//     _timer->SetOnTimerEndsAction([this] { OnTimerEnded(); });
//     _timer->SetEndDate(league.EndDate);
#pragma once

#include "base/DateTime.h"
#include "core/text/StringId.h"
#include "core/time/BeautifulTimeSpan.h"
#include "platform/canvas/Label.h"
#include "ui/View.h"

namespace Tavrinomek::Common {

class TimerView : public View {
public:
    // Each of the two starts it anew.
    void SetEndDate(DateTime endDate);
    void SetEndString(StringId text);  // what it says at the end

    // Called a frame after every start when the time is over already.
    void SetOnTimerEndsAction(std::function<void()> action) { _onTimerEndsAction = std::move(action); }
    void StopTicker() { _ticker.Stop(); }

private:
    void OnEnableView() override { Restart(); }
    void Restart();  // says nothing while there is no date
    Routine Tick();

    Handle<Label> _text;
    StringId _endString{};
    std::optional<DateTime> _endDate;
    std::function<void()> _onTimerEndsAction;
    RoutineHandle _ticker;

    BOOST_DESCRIBE_CLASS(TimerView, (View), (), (), (_text, _endString))
};

// What is left, such as "1d 02h 05m".
std::string ToCountdownText(const BeautifulTimeSpan& left);

}  // namespace Tavrinomek::Common
