// Opens any screen of the game with sample content, as if a player had come there.
#pragma once

#include <string>
#include <vector>

namespace Tavrinomek::Common {

class SampleScreens {
public:
    // Every screen, dialog and page of samples that there is a file for.
    static std::vector<std::string> Names();

    // Returns when the screen has entered and stands still.
    static void Open(const std::string& name);
};

}  // namespace Tavrinomek::Common
