// Tells what lies in the internet from this machine and the network around it, into which no stranger may send the
// game.
#pragma once

#include <string>

namespace Engine {

// The address as the resolver gives it, such as "192.168.0.7" or "fe80::1".
bool IsInInternet(const std::string& address);

// Whether there is a network besides the one inside this machine.
bool IsAnyInterfaceUp();

// By which the other machines around reach this one, such as "192.168.0.7"; empty when there is no network.
std::string FindAddressInNetwork();

}  // namespace Engine
