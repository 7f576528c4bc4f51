// The player's language: what every text says in it, and how it writes numbers and dates.
//
//     _title->SetText(ToText(StringId::App_Header_Overview));
#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "base/DateTime.h"
#include "base/flow/DataSource.h"
#include "core/text/StringId.h"

namespace Tavrinomek::Core {

// Preferences keep these numbers.
enum class SystemLanguage {
    English = 10,
    French = 14,
    German = 15,
    Italian = 21,
    Portuguese = 28,
    Russian = 30,
    Spanish = 34,
    Unknown = 43
};

// A language that the game speaks.
struct Localization {
    SystemLanguage Language;
    std::string LanguageCode;     // "de": its file in assets/strings, and what the server is told
    std::string HumanLanguage;    // its own name
    std::string DateTimeFormat;   // such as "dd.MM.yyyy"
    std::string DigitsSeparator;  // between thousands
};

class LocalizationSystem {
public:
    static LocalizationSystem& Instance();

    LocalizationSystem();  // speaks the language chosen last, or that of the device

    // All languages, the default first.
    static const std::vector<Localization>& Localizations();

    const Localization& ActiveLocalization() const { return *_localization; }

    // Empty when the language has no such text.
    std::string GetString(StringId id) const;

    // Chooses a language for good. One that the game doesn't speak is remembered and the default spoken.
    void SetLanguage(SystemLanguage language);
    SystemLanguage CurrentLanguage() const;

    // Speaks a language without choosing it.
    void SetLocalization(SystemLanguage language);

    const ISource<>& OnLocalizationChanged() const { return _onLocalizationChanged; }

private:
    void Load(SystemLanguage language);

    const Localization* _localization;
    std::vector<std::string> _strings;  // by id
    EventsSource<> _onLocalizationChanged;
};

// The text in the player's language.
std::string ToText(StringId id);

// The text in any of the languages.
std::string ToTextIn(SystemLanguage language, StringId id);

// The text with a value in the place of its "[n]".
std::string ToTextWith(StringId id, const std::string& value);

// The text with somebody's name in the place of its "[name]". A long name is shortened, since the rest has to be read.
std::string ToTextAbout(StringId id, const std::string& name);

// 1,234,567 in English, 1.234.567 in German.
std::string ToReadableNumber(int64_t number);
inline std::string ToReadableNumber(int32_t number) { return ToReadableNumber(int64_t(number)); }
std::string ToReadableNumber(float number);  // without the fraction

// By how much a score is multiplied: x1.2 in English, x1,2 in German.
std::string ToReadableFactor(float factor);

// The language's separator between groups of so many characters, counted from the right; none after a leading minus
// sign.
std::string InsertDots(std::string_view text, int step);

// The date as the player's language writes it, or by a pattern such as "'at' HH:mm"; some texts are patterns.
std::string ToLocalizedFormat(DateTime date);
std::string ToLocalizedFormat(DateTime date, std::string_view pattern);

}  // namespace Tavrinomek::Core
