// The player's own browser and mail program.
#pragma once

#include <string>

namespace Engine {

class Browser {
public:
    static Browser& Instance();

    // Takes http, https and mailto addresses; refuses everything else. Nothing opens where there is no screen.
    bool Open(const std::string& address);

    const std::string& LastOpened() const { return _lastOpened; }

private:
    std::string _lastOpened;
};

}  // namespace Engine
