// What the game reports to others about its players, written down line by line for whoever wants to see it. Such
// reports can hold what somebody wrote in a chat, so only the owner of the player's files can read them.
#pragma once

#include <string>
#include <utility>
#include <vector>

namespace Engine {

class EventsFile {
public:
    using Args = std::vector<std::pair<std::string, std::string>>;

    // In the player's folder. Without a name nothing is written.
    explicit EventsFile(std::string name) : _name(std::move(name)) {}

    void Write(const std::string& event, const Args& args) const;

private:
    std::string _name;
};

}  // namespace Engine
