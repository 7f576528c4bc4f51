#include "platform/web/OwnNetwork.h"

#include <boost/asio/ip/address.hpp>
#include <boost/asio/ip/network_v4.hpp>
#include <boost/asio/ip/network_v6.hpp>
#include <ifaddrs.h>
#include <netinet/in.h>

namespace Engine {

namespace {

namespace ip = boost::asio::ip;

bool IsIn(const ip::address_v4& address, const ip::network_v4& network) {
    return address == network.address() || ip::network_v4(address, 32).is_subnet_of(network);
}
bool IsIn(const ip::address_v6& address, const ip::network_v6& network) {
    return address == network.address() || ip::network_v6(address, 128).is_subnet_of(network);
}

// Those of the interfaces, whatever their addresses are.
bool IsAround(const ip::address& address) {
    ifaddrs* all = nullptr;
    if (getifaddrs(&all) != 0) return true;
    const std::unique_ptr<ifaddrs, decltype(&freeifaddrs)> owner(all, freeifaddrs);
    for (const ifaddrs* one = all; one; one = one->ifa_next) {
        if (!one->ifa_addr || !one->ifa_netmask) continue;
        if (address.is_v4() && one->ifa_addr->sa_family == AF_INET) {
            const auto read = [](const sockaddr* from) {
                return ip::address_v4(ntohl(reinterpret_cast<const sockaddr_in*>(from)->sin_addr.s_addr));
            };
            if (IsIn(address.to_v4(), {read(one->ifa_addr), read(one->ifa_netmask)})) return true;
        } else if (address.is_v6() && one->ifa_addr->sa_family == AF_INET6) {
            const auto read = [](const sockaddr* from) {
                return std::to_array(reinterpret_cast<const sockaddr_in6*>(from)->sin6_addr.s6_addr);
            };
            int bits = 0;
            for (const uint8_t byte : read(one->ifa_netmask)) bits += std::popcount(byte);
            if (IsIn(address.to_v6(), {ip::address_v6(read(one->ifa_addr)), uint16_t(bits)})) return true;
        }
    }
    return false;
}

bool IsReserved(const ip::address_v4& address) {
    constexpr const char* reserved[] = {"0.0.0.0/8",    "10.0.0.0/8",     "100.64.0.0/10",
                                        "127.0.0.0/8",  "169.254.0.0/16", "172.16.0.0/12",
                                        "192.0.0.0/24", "192.168.0.0/16", "224.0.0.0/3"};
    return std::ranges::any_of(reserved,
                               [&](const char* network) { return IsIn(address, ip::make_network_v4(network)); });
}

// Some of the sixth version stand for one of the fourth, which is what counts then.
ip::address Unwrap(const ip::address& address) {
    if (address.is_v4()) return address;
    const auto bytes = address.to_v6().to_bytes();
    const bool isWrapped = address.to_v6().is_v4_mapped() || IsIn(address.to_v6(), ip::make_network_v6("64:ff9b::/96"));
    if (!isWrapped) return address;
    return ip::address_v4({bytes[12], bytes[13], bytes[14], bytes[15]});
}

}  // namespace

bool IsInInternet(const std::string& text) {
    boost::system::error_code isNone;
    const auto given = ip::make_address(text, isNone);
    if (isNone) return false;
    const auto address = Unwrap(given);
    if (IsAround(address)) return false;
    if (address.is_v4()) return !IsReserved(address.to_v4());
    const bool isTunnel = IsIn(address.to_v6(), ip::make_network_v6("2002::/16"));
    return IsIn(address.to_v6(), ip::make_network_v6("2000::/3")) && !isTunnel;
}

}  // namespace Engine
