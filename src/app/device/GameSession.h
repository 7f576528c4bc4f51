// Numbers the sessions of the game on this device, from 0 for the very first one.
#pragma once

#include <cstdint>

namespace Tavrinomek::Core {

class GameSession {
public:
    GameSession();  // reads the number, which then stays

    void StartSession() const;  // the next process is the next session
    int32_t GetSession() const { return _id; }
    bool IsFirstSession() const { return _id == 0; }

private:
    int32_t _id;
};

}  // namespace Tavrinomek::Core
