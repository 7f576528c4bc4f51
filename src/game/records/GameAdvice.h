// A card with a tip for the player.
#pragma once

#include <string>

namespace Tavrinomek::Common {

struct GameAdvice {
    std::string Title;
    std::string Text;
};

}  // namespace Tavrinomek::Common
