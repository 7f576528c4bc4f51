// Ids that nobody can guess or meet twice.
#pragma once

#include <string>

namespace Engine {

// 32 lowercase hexadecimal digits in groups of 8-4-4-4-12, from the system's random source. Good as a key, too.
std::string NewUniqueId();

// Of that form, too, and for the same text always the same.
std::string UniqueIdOf(const std::string& text);

}  // namespace Engine
