/*
 * Tells addresses in the internet from nearer ones, using fixed ranges together with the networks
 * of this machine's interfaces, read anew for each question. IsInInternet parses the text, unwraps
 * a fourth-version address held in a sixth-version one and then applies both checks; what it can't
 * read or compare counts as near. The other two functions walk the same interface list to tell
 * whether a network is there and which address the machines around can use.
 */
#include "platform/web/OwnNetwork.h"

#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/address.hpp>
#include <boost/asio/ip/network_v4.hpp>
#include <boost/asio/ip/network_v6.hpp>
#include <boost/asio/ip/udp.hpp>
#include <ifaddrs.h>
#include <net/if.h>
#include <netinet/in.h>

namespace Engine {

namespace {

namespace ip = boost::asio::ip;

// is_subnet_of wants a strictly smaller network, so a /32 address wouldn't lie in its own /32; the
// comparison adds that case.
bool IsIn(const ip::address_v4& address, const ip::network_v4& network) {
    return address == network.address() || ip::network_v4(address, 32).is_subnet_of(network);
}
bool IsIn(const ip::address_v6& address, const ip::network_v6& network) {
    return address == network.address() || ip::network_v6(address, 128).is_subnet_of(network);
}

using Interfaces = std::unique_ptr<ifaddrs, decltype(&freeifaddrs)>;

Interfaces FindInterfaces() {
    ifaddrs* all = nullptr;
    getifaddrs(&all);
    return {all, freeifaddrs};
}

ip::address_v4 ReadAddress(const sockaddr* from) {
    // The bytes come in network order, while address_v4 takes a number in the machine's order.
    return ip::address_v4(ntohl(reinterpret_cast<const sockaddr_in*>(from)->sin_addr.s_addr));
}

// Those of the interfaces, whatever their addresses are.
bool IsAround(const ip::address& address) {
    const auto all = FindInterfaces();
    // Without the list nothing can be ruled out, so the address counts as near and IsInInternet
    // refuses it.
    if (!all) return true;
    for (const ifaddrs* one = all.get(); one; one = one->ifa_next) {
        if (!one->ifa_addr || !one->ifa_netmask) continue;
        if (address.is_v4() && one->ifa_addr->sa_family == AF_INET) {
            if (IsIn(address.to_v4(), {ReadAddress(one->ifa_addr), ReadAddress(one->ifa_netmask)})) return true;
        } else if (address.is_v6() && one->ifa_addr->sa_family == AF_INET6) {
            const auto read = [](const sockaddr* from) {
                return std::to_array(reinterpret_cast<const sockaddr_in6*>(from)->sin6_addr.s6_addr);
            };
            int bits = 0;
            // A mask of ffff:ffff:ffff:ffff:: has eight bytes of 0xff, which makes 64 bits.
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

// Of the interface that leads to the rest of the world. Nothing is sent there.
std::string FindAddressOfRoute() {
    boost::asio::io_context io;
    ip::udp::socket socket(io, ip::udp::v4());
    boost::system::error_code isNone;
    // Connecting a UDP socket only makes the system choose a route and with it the local address;
    // no route gives an empty text.
    socket.connect({ip::make_address("192.0.2.1"), 9}, isNone);
    return isNone ? "" : socket.local_endpoint().address().to_string();
}

}  // namespace

bool IsInInternet(const std::string& text) {
    boost::system::error_code isNone;
    const auto given = ip::make_address(text, isNone);
    if (isNone) return false;
    const auto address = Unwrap(given);
    // Machines around may have public addresses, above all in the sixth version, which the fixed
    // ranges wouldn't catch.
    if (IsAround(address)) return false;
    if (address.is_v4()) return !IsReserved(address.to_v4());
    const bool isTunnel = IsIn(address.to_v6(), ip::make_network_v6("2002::/16"));
    return IsIn(address.to_v6(), ip::make_network_v6("2000::/3")) && !isTunnel;
}

bool IsAnyInterfaceUp() {
    const auto all = FindInterfaces();
    if (!all) return true;  // nobody knows: better try
    for (const ifaddrs* one = all.get(); one; one = one->ifa_next) {
        const bool hasAddress =
            one->ifa_addr && (one->ifa_addr->sa_family == AF_INET || one->ifa_addr->sa_family == AF_INET6);
        const bool isUp = (one->ifa_flags & IFF_UP) && (one->ifa_flags & IFF_RUNNING);
        if (hasAddress && isUp && !(one->ifa_flags & IFF_LOOPBACK)) return true;
    }
    return false;
}

// The tunnel of a VPN may lead to the rest of the world, but not to the machines around.
std::string FindAddressInNetwork() {
    const std::string ofRoute = FindAddressOfRoute();
    std::string first;
    const auto all = FindInterfaces();
    for (const ifaddrs* one = all.get(); one; one = one->ifa_next) {
        const bool leadsOut = (one->ifa_flags & IFF_RUNNING) && !(one->ifa_flags & (IFF_LOOPBACK | IFF_POINTOPOINT));
        if (!leadsOut || !one->ifa_addr || one->ifa_addr->sa_family != AF_INET) continue;
        const std::string address = ReadAddress(one->ifa_addr).to_string();
        if (address == ofRoute) return address;
        if (first.empty()) first = address;
    }
    return first.empty() ? ofRoute : first;
}

}  // namespace Engine
