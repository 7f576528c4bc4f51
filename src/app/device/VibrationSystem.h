// What the player feels in the hand when a tile lands or a move scores, where the device can vibrate.
#pragma once

#include <boost/describe/enum.hpp>

namespace Tavrinomek::Core {

enum class VibrationId { Light = 0, Normal = 1, Hard = 2 };
BOOST_DESCRIBE_ENUM(VibrationId, Light, Normal, Hard)

class VibrationSystem {
public:
    static VibrationSystem& Instance();
    VibrationSystem() { Initialize(); }

    void Initialize();  // on or off, as was kept
    void SetVibroEnabled(bool isEnabled);

    // The kept choice; off until somebody has made it.
    bool IsVibroModeEnabled() const;
    void SetVibroModeEnabled(bool isEnabled);

    void Play(VibrationId id);
};

}  // namespace Tavrinomek::Core
