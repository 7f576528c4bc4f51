/*
 * Turns a host with an optional port into an address and back, keeping an IPv6 host bare in Host
 * and bracketing it only in text.
 */
#include "platform/rooms/ServerAddress.h"

#include <boost/url/parse.hpp>

#include "platform/web/WebAddress.h"

namespace Engine {

std::optional<ServerAddress> ServerAddress::Parse(const std::string& text) {
    const auto parts = boost::urls::parse_authority(text);
    if (!parts || parts->host().empty() || parts->has_userinfo()) return std::nullopt;
    ServerAddress address{parts->host_address()};
    if (parts->has_port()) address.Port = parts->port_number();
    // Host and port must also form an HTTP address that WebAddress accepts.
    return WebAddress::Parse(address.HttpAddress()) ? std::optional(address) : std::nullopt;
}

std::string ServerAddress::ToString() const {
    const bool isOfSixthVersion = Host.find(':') != std::string::npos;
    return (isOfSixthVersion ? "[" + Host + "]" : Host) + ":" + std::to_string(Port);
}

}  // namespace Engine
