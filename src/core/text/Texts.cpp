#include "core/text/Texts.h"

#include <charconv>

#include <unicode/locid.h>
#include <unicode/uchar.h>
#include <unicode/unistr.h>

namespace Tavrinomek::Core {
namespace {

icu::UnicodeString FromUtf8(std::string_view text) {
    return icu::UnicodeString::fromUTF8(icu::StringPiece(text.data(), int32_t(text.size())));
}

std::string ToUtf8(const icu::UnicodeString& text) {
    std::string utf8;
    return text.toUTF8String(utf8);
}

// The same rules for everybody: those of a Turkish device would turn the i of an English text into another letter.
const icu::Locale& Rules() { return icu::Locale::getRoot(); }

}  // namespace

std::string ToUpper(std::string_view text) { return ToUtf8(FromUtf8(text).toUpper(Rules())); }
std::string ToLower(std::string_view text) { return ToUtf8(FromUtf8(text).toLower(Rules())); }

std::string FirstToUpper(std::string_view text) {
    const icu::UnicodeString letters = FromUtf8(text);
    const int32_t second = letters.moveIndex32(0, 1);
    return ToUtf8(letters.tempSubString(0, second).toUpper(Rules()) + letters.tempSubString(second).toLower(Rules()));
}

std::string EscapeEmoji(std::string_view text) {
    constexpr char16_t EnclosingKeycap = 0x20E3;
    icu::UnicodeString letters = FromUtf8(text);
    for (int32_t i = 0; i < letters.length(); ++i) {
        const char16_t unit = letters[i];
        const bool isMasked = (U_GET_GC_MASK(unit) & (U_GC_C_MASK | U_GC_SO_MASK)) || unit == EnclosingKeycap;
        if (isMasked) letters.setCharAt(i, u'*');
    }
    return ToUtf8(letters);
}

std::string TidyName(std::string_view name) {
    constexpr UChar32 EmptyBraille = 0x2800;
    const icu::UnicodeString letters = FromUtf8(name);
    icu::UnicodeString tidy;
    icu::UnicodeString between;  // what counts only if something follows that can be seen
    for (int32_t i = 0; i < letters.length(); i = letters.moveIndex32(i, 1)) {
        const UChar32 letter = letters.char32At(i);
        const bool isBlank = u_isUWhiteSpace(letter) || u_charType(letter) == U_CONTROL_CHAR || letter == EmptyBraille;
        const bool isJoiner = letter == 0x200C || letter == 0x200D;
        const bool isOfFlag = letter >= 0xE0020 && letter <= 0xE007F;
        const bool belongsToLast = (U_GET_GC_MASK(letter) & U_GC_M_MASK) || isOfFlag || isJoiner;
        const bool isAlone = tidy.isEmpty() || between == u" ";
        if (isBlank) {
            between = tidy.isEmpty() ? u"" : u" ";
        } else if (isJoiner && !isAlone) {
            between = letter;
        } else if (belongsToLast ? !isAlone : !u_hasBinaryProperty(letter, UCHAR_DEFAULT_IGNORABLE_CODE_POINT)) {
            tidy.append(between).append(letter);
            between.remove();
        }
    }
    return ToUtf8(tidy);
}

bool IsBlank(std::string_view text) { return TidyName(text).empty(); }

std::string GetFileName(std::string_view file) {
    const size_t slash = file.rfind('/');
    return slash == std::string_view::npos ? "" : std::string(file.substr(slash + 1));
}

double ToDouble(std::string_view value) {
    std::string digits(value);
    std::erase_if(digits, [](char letter) { return letter != '.' && (letter < '0' || letter > '9'); });
    double number = 0;
    const auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), number);
    const bool isNumber = error == std::errc() && end == digits.data() + digits.size();
    if (!isNumber) throw std::invalid_argument("no number: " + std::string(value));
    return number;
}

}  // namespace Tavrinomek::Core
