// The player's own browser and mail program.
#pragma once

#include <string>

#include "base/Task.h"

namespace Engine {

class Browser {
public:
    static Browser& Instance();

    // Whether the device has a program for it. Takes http, https and mailto addresses; refuses everything else. Nothing
    // opens where there is no screen.
    Task<bool> Open(std::string address);

    const std::string& LastOpened() const { return _lastOpened; }

private:
    std::string _lastOpened;
};

}  // namespace Engine
