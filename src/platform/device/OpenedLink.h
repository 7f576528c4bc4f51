// The link that the player has opened the game with. A game that runs already takes it over from the one that is
// started with it, by way of the player's folder.
#pragma once

#include <filesystem>
#include <string>

namespace Engine {

struct OpenedLink {
    static void Leave(const std::filesystem::path& dataFolder, const std::string& link);

    // Empty when no other link has been opened since the last call.
    static std::string Take();
};

}  // namespace Engine
