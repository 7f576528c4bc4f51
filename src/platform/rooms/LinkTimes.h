// How long the link between a room client and the room service may be silent. Both ends count for themselves, and each
// relies on what the other one does then.
#pragma once

#include <chrono>

namespace Engine {

struct LinkTimes {
    using Time = std::chrono::milliseconds;

    static constexpr Time LongestQuiet{2'000};     // on either side, before the client asks for a sign of life
    static constexpr Time LongestSilence{2'000};   // after the question: then the client opens another connection
    static constexpr Time LongestPause{3'000};     // then the service tells the others that the player is away
    static constexpr Time LongestAbsence{30'000};  // then it gives their place away

    // The client goes on without the link once its place is sure to be gone.
    static constexpr Time LongestWayBack = LongestPause + LongestAbsence;
};

}  // namespace Engine
