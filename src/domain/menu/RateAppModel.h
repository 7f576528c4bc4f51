// Remembers whether the player has rated the game, and when they were asked.
#pragma once

namespace Tavrinomek::Common {

struct RateAppModel {
    static bool IsUserRatedApp();
    static void SetUserRatedApp(bool isRated);

    static void UpdateReviewState();  // the player was asked just now: the next question waits for further wins
};

}  // namespace Tavrinomek::Common
