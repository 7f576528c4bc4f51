// What the game knows of the machine that it runs on. Tests may set the fields to what they need.
#pragma once

#include <functional>
#include <string>

#include "base/Math.h"

namespace Engine {

class Device {
public:
    static Device& Instance();
    Device();  // asks the machine

    std::string Locale;           // "de_DE"
    std::string Model;            // the maker's name for it
    std::string OperatingSystem;  // "Debian GNU/Linux 12 (bookworm)"

    // The game always has a phone's screen, however large its window is, and that screen is as dense as a phone's.
    Vector2 ScreenSize{1080, 1920};
    float DotsPerInch = 420;

    // What a camera, round corners or a bar for gestures take of the real screen, in its pixels. A monitor has none.
    Margins CoveredEdges;

    std::function<bool()> HasNetwork;             // any but the one inside the machine
    std::function<std::string()> NetworkAddress;  // by which others there reach this machine; empty without one

    std::string Language() const { return Locale.substr(0, Locale.find('_')); }  // "de"

    // Whether it is worth asking that server: without a network only those on this machine answer.
    bool CanReach(const std::string& address) const;

    // Tells this player's device from all others. Made at the first question and kept with their files.
    static std::string Id();

    // Of the monitor, in pictures a second; 0 when there is none.
    static int RefreshRate();
};

}  // namespace Engine
