// What is kept of a secret: enough to know it again, and of no use to a thief.
#pragma once

#include <string>

namespace Tavrinomek::Common {

// 64 hexadecimal digits.
std::string DigestOf(const std::string& secret);

}  // namespace Tavrinomek::Common
