// What this device remembers of its player besides the settings: how much was played, which hints were seen, what was
// reported. Everything is kept as soon as it is set; any number of these objects show the same values.
//
//     prefs.GamesWon.Set(prefs.GamesWon.Get() + 1);
#pragma once

#include "storage/stores/Preference.h"

namespace Tavrinomek::Common {

struct PlayerPrefsRepository {
    Preference<int64_t> AppFirstOpenTime{"tk-d-d-r-first-open-time"};  // in seconds since 1970

    // The profile as it was saved last on this device.
    Preference<std::string> UserName{"tk-d-d-r-user-name"};
    Preference<std::string> UserCountry{"tk-d-d-r-user-country"};
    Preference<std::string> UserAvatar{"tk-d-d-r-user-avatar"};

    Preference<int32_t> GamesStarted{"tk-d-d-r-games-started"};
    Preference<int32_t> GamesPlayed{"tk-d-d-r-games-played"};
    Preference<int32_t> RoundsPlayed{"tk-d-d-r-rounds-played"};
    Preference<int32_t> GamesWon{"tk-d-d-r-games-won"};
    Preference<int32_t> GamesLost{"tk-d-d-r-games-lost"};

    Preference<std::string> OpenGames{"tk-d-d-r-open-games"};                     // with friends, as JSON
    Preference<std::string> UnsentGameResults{"tk-d-d-r-unsent-game-results"};    // as JSON
    Preference<std::vector<std::string>> ReadMessages{"tk-d-d-r-read-messages"};  // of which the cloud doesn't know yet

    Preference<bool> HasSentMessages{"tk-c-d-r-has-sent-messages"};
    Preference<bool> IsUserSeenStartChattingHint{"tk-c-d-r-seen-chatting-hint"};
    Preference<bool> IsUserRatedApp{"tk-d-d-r-user-rated-app"};
    Preference<int32_t> GamesWonOnLastAppReview{"tk-d-d-r-games-won-on-last-app-review", -1};

    Preference<std::string> LastOpenedMainMenuPage{"tk-d-d-r-last-opened-main-menu-page"};
    Preference<std::string> OpenedOnlineTournamentsPage{"tk-c-d-r-opened-online-tournaments-page"};
    Preference<TournamentClass> LastPlayedTournamentClass{"tk-c-d-r-last-played-tournament-class"};

    // What the analytics services have been told already: on which days players came back, and what happens only once.
    Preference<std::set<int32_t>> LoggedNDays{"dca-am-n-days"};
    Preference<std::set<int32_t>> LoggedRDays{"dca-am-r-days"};
    Preference<std::set<int32_t>> LoggedSDays{"dca-am-s-days"};
    Preference<std::vector<std::string>> LoggedOnce{"dca-am-logged-once"};

    // Counts how often something happened; the name may be written in any case.
    void AccumulateEvent(const std::string& eventName) const;
    int32_t GetEventsCount(const std::string& eventName) const;
};

}  // namespace Tavrinomek::Common
