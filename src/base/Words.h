// The words by which others name the values of an enumeration: a list of them, read in both directions.
#pragma once

#include <algorithm>
#include <string>
#include <string_view>

namespace Engine {

template <class Enum>
struct Word {
    Enum Value;
    std::string_view Text;
};

template <class Words, class Enum>
std::string FindWord(const Words& words, Enum value, std::string_view unknown = "") {
    const auto found = std::ranges::find(words, value, &Word<Enum>::Value);
    return std::string(found == std::end(words) ? unknown : found->Text);
}

// The first value of the enumeration, as a rule "none", for an unknown word.
template <class Enum, size_t Count>
Enum FindValue(const Word<Enum> (&words)[Count], std::string_view text) {
    const auto found = std::ranges::find(words, text, &Word<Enum>::Text);
    return found == std::end(words) ? Enum() : found->Value;
}

}  // namespace Engine
