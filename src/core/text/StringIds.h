// The name of every text that a player sees, for .cpp files. The names stand in StringIds.inc, the words in
// assets/strings.
#pragma once

#include "core/text/StringId.h"

namespace Tavrinomek::Core {

enum class StringId : int32_t {
    NoText,  // reads as an empty text
#define STRING_ID(Name) Name,
#include "core/text/StringIds.inc"
#undef STRING_ID
};

}  // namespace Tavrinomek::Core
