// What the game service did and with what result, for the file that a player can send when a game went wrong.
#pragma once

#include <functional>
#include <vector>

#include "game/records/LogMessage.h"
#include "game/rooms/PhotonGameServer.h"

namespace Tavrinomek::Common {

class DominoesGameServiceLogger {
public:
    bool Enabled = false;

    // `result` follows the name of the call in the header. The details are asked for only while the log is enabled.
    void Add(const PhotonGameServer& server, const std::string& call, const std::string& result,
             const std::function<std::string()>& details);

    const std::vector<LogMessage>& GetLog() const { return _log; }
    void Clear() { _log.clear(); }

private:
    std::vector<LogMessage> _log;
};

}  // namespace Tavrinomek::Common
