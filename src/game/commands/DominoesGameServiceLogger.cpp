#include "game/commands/DominoesGameServiceLogger.h"

#include "core/Log.h"

namespace Tavrinomek::Common {

namespace {

const char* ToText(bool flag) { return flag ? "True" : "False"; }

std::string BuildLogHeader(const PhotonGameServer& server, const std::string& call, const std::string& result) {
    return fmt::format("GameService [master {} & online {}][{}]: {}{}{}", ToText(server.IsMaster()),
                       ToText(server.IsRoomOnline()), server.GetClientId(), call, result.empty() ? "" : " - ", result);
}

}  // namespace

void DominoesGameServiceLogger::Add(const PhotonGameServer& server, const std::string& call, const std::string& result,
                                    const std::function<std::string()>& details) {
    if (!Enabled) return;
    try {
        _log.emplace_back(BuildLogHeader(server, call, result), details());
    } catch (const std::exception& failure) {
        Log::Error(failure);
    }
}

}  // namespace Tavrinomek::Common
