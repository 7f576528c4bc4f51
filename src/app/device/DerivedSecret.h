// What a server on another machine may know of this device in place of its secrets.
#pragma once

#include <string>

namespace Tavrinomek::Core {

// Always the same for that purpose. It tells nothing of the secret, and nobody else can make it.
std::string DeriveSecret(const std::string& secret, const std::string& purpose);

}  // namespace Tavrinomek::Core
