// Small work on texts. All texts are UTF-8.
#pragma once

#include <string>
#include <string_view>

namespace Tavrinomek::Core {

std::string ToUpper(std::string_view text);
std::string ToLower(std::string_view text);

// The first letter large, the others small.
std::string FirstToUpper(std::string_view text);

// The text with "*" in place of emojis, symbols and control characters, two for those of the supplementary planes.
std::string EscapeEmoji(std::string_view text);

// A name as others may see it: on one line, without letters that have no width or turn the direction of the text. Empty
// when nothing is left to be seen.
std::string TidyName(std::string_view name);

bool IsBlank(std::string_view text);  // nothing of it can be seen

// What follows the last "/"; empty when there is none.
std::string GetFileName(std::string_view file);

// The number that is left when everything but digits and points is taken out, signs too. Throws std::invalid_argument
// when that is none.
double ToDouble(std::string_view value);

}  // namespace Tavrinomek::Core
