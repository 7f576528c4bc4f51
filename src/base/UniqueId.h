// Ids that nobody can guess or meet twice.
#pragma once

#include <string>

namespace Engine {

// 32 lowercase hexadecimal digits in groups of 8-4-4-4-12, from the system's random source. Good as a key, too.
std::string NewUniqueId();

}  // namespace Engine
