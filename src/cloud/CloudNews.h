// One piece of news for all who show what the cloud knows: ask again. It comes when the cloud answers again after a
// silence, when a period ends that it has told of, when it has taken the result of a game, and when the player comes
// back after a while. Nobody else has to look whether something is new.
//
//     Listen(CloudNews::Instance().OnAskAgain(), Bind(this, &HomeFragmentPresenter::LoadNews));
#pragma once

#include <set>

#include "base/DateTime.h"
#include "base/Task.h"
#include "base/flow/DataSource.h"

namespace Tavrinomek::Common {

class CloudNews final : public std::enable_shared_from_this<CloudNews> {
public:
    static CloudNews& Instance();

    const ISource<>& OnAskAgain() const { return _onAskAgain; }

    void AskAgain();
    void AskAgainAt(DateTime end);  // by the cloud's clock; never when that is over already
    void OnWindowFocus(bool hasFocus);

    // For whoever speaks with the cloud: what time it is there has to be asked, and what an answer says about that.
    const ISource<>& OnAskForTime() const { return _onAskForTime; }
    void OnAnswer(int64_t timestamp, TimeSpan way);

private:
    Task<> WaitForEnds();

    EventsSource<> _onAskAgain;
    EventsSource<> _onAskForTime;
    std::set<DateTime> _ends;
    std::optional<DateTime> _answeredAt;  // the date of the latest answer
    bool _isWaiting = false;
    std::optional<TimeSpan> _leftAt;  // while the player is away
};

}  // namespace Tavrinomek::Common
