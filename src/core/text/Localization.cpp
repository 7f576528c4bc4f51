#include "core/text/Localization.h"

#include <boost/algorithm/string/replace.hpp>
#include <boost/algorithm/string/trim.hpp>
#include <unicode/smpdtfmt.h>

#include "base/Guard.h"
#include "base/Json.h"
#include "base/Singletons.h"
#include "platform/canvas/Paragraph.h"
#include "platform/device/Device.h"
#include "platform/device/Preferences.h"
#include "platform/scene/Resources.h"

namespace Tavrinomek::Core {
namespace {

constexpr const char* LanguageKey = "tk-c-l-lm-language";

const Localization& FindOrDefault(SystemLanguage language) {
    const auto& all = LocalizationSystem::Localizations();
    const auto found = std::ranges::find(all, language, &Localization::Language);
    return found == all.end() ? all.front() : *found;
}

// By id.
std::vector<std::string> ReadStrings(const Localization& localization) {
    std::vector<std::string> strings(AllStringIds().size() + 1);
    Guarded("strings/" + localization.LanguageCode, [&] {
        using Texts = std::map<std::string, std::string>;
        const auto file = Resources::Instance().Read(ResourceKind::Text, localization.LanguageCode);
        for (const auto& [name, text] : FromJson<Texts>(file))
            if (const auto id = FindStringId(name)) strings[size_t(*id)] = text;
    });
    return strings;
}

SystemLanguage DeviceLanguage() {
    const std::string code = Device::Instance().Language();
    for (const Localization& localization : LocalizationSystem::Localizations())
        if (localization.LanguageCode == code) return localization.Language;
    return SystemLanguage::Unknown;
}

}  // namespace

LocalizationSystem& LocalizationSystem::Instance() { return Singletons::Get<LocalizationSystem>(); }

LocalizationSystem::LocalizationSystem() { Load(CurrentLanguage()); }

const std::vector<Localization>& LocalizationSystem::Localizations() {
    constexpr const char* noBreakSpace = "\u00A0";
    constexpr const char* narrowNoBreakSpace = "\u202F";
    static const std::vector<Localization> all{
        {SystemLanguage::English, "en", "English", "MMM d, yyyy", ","},
        {SystemLanguage::French, "fr", "Français", "dd/MM/yyyy", narrowNoBreakSpace},
        {SystemLanguage::German, "de", "Deutsch", "dd.MM.yyyy", "."},
        {SystemLanguage::Italian, "it", "Italiano", "dd/MM/yyyy", "."},
        {SystemLanguage::Portuguese, "pt", "Português", "dd/MM/yyyy", "."},
        {SystemLanguage::Russian, "ru", "Русский", "dd.MM.yyyy", noBreakSpace},
        {SystemLanguage::Spanish, "es", "Español", "dd/MM/yyyy", "."},
    };
    return all;
}

std::string LocalizationSystem::GetString(StringId id) const {
    return size_t(id) < _strings.size() ? _strings[size_t(id)] : "";
}

void LocalizationSystem::SetLanguage(SystemLanguage language) {
    Preferences::Instance().SetInt(LanguageKey, int32_t(language));
    SetLocalization(language);
}

SystemLanguage LocalizationSystem::CurrentLanguage() const {
    return SystemLanguage(Preferences::Instance().GetInt(LanguageKey, int32_t(DeviceLanguage())));
}

void LocalizationSystem::SetLocalization(SystemLanguage language) {
    Load(language);
    _onLocalizationChanged.Accept();
}

void LocalizationSystem::Load(SystemLanguage language) {
    _localization = &FindOrDefault(language);
    _strings = ReadStrings(*_localization);
}

std::string ToText(StringId id) { return LocalizationSystem::Instance().GetString(id); }

std::string ToTextIn(SystemLanguage language, StringId id) { return ReadStrings(FindOrDefault(language))[size_t(id)]; }

std::string ToTextWith(StringId id, const std::string& value) {
    return boost::replace_all_copy(ToText(id), "[n]", value);
}

std::string ToTextAbout(StringId id, const std::string& name) {
    constexpr size_t mostLetters = 16;
    const auto bounds = Engine::LetterBounds(name);
    const bool isLong = bounds.size() > mostLetters + 1;
    const auto shown = isLong ? boost::trim_right_copy(name.substr(0, bounds[mostLetters])) + "…" : name;
    return boost::replace_all_copy(ToText(id), "[name]", shown);
}

std::string ToReadableNumber(int64_t number) { return InsertDots(std::to_string(number), 3); }

std::string ToReadableNumber(float number) {
    constexpr double Least = INT32_MIN, Greatest = INT32_MAX;
    return ToReadableNumber(std::isnan(number) ? 0 : int32_t(std::clamp(double(number), Least, Greatest)));
}

// Where the point divides thousands or nothing, the comma divides the fraction.
std::string ToReadableFactor(float factor) {
    std::string text = fmt::format("x{:g}", factor);
    const bool hasPoint = LocalizationSystem::Instance().ActiveLocalization().DigitsSeparator == ",";
    if (!hasPoint) std::ranges::replace(text, '.', ',');
    return text;
}

std::string InsertDots(std::string_view text, int step) {
    std::string grouped(text);
    if (step <= 0) return grouped;
    const std::string& separator = LocalizationSystem::Instance().ActiveLocalization().DigitsSeparator;
    const int first = text.starts_with('-') ? 1 : 0;
    for (int place = int(text.size()) - step; place > first; place -= step) grouped.insert(place, separator);
    return grouped;
}

std::string ToLocalizedFormat(DateTime date) {
    return ToLocalizedFormat(date, LocalizationSystem::Instance().ActiveLocalization().DateTimeFormat);
}

std::string ToLocalizedFormat(DateTime date, std::string_view pattern) {
    const icu::Locale language(LocalizationSystem::Instance().ActiveLocalization().LanguageCode.c_str());
    UErrorCode status = U_ZERO_ERROR;
    icu::SimpleDateFormat format(icu::UnicodeString::fromUTF8({pattern.data(), int32_t(pattern.size())}), language,
                                 status);
    format.setTimeZone(*icu::TimeZone::getGMT());
    const double sinceUnixEpoch = double(date.Ticks() - DateTime::UnixEpochTicks) / 10'000;
    icu::UnicodeString text;
    std::string utf8;
    return format.format(UDate(sinceUnixEpoch), text).toUTF8String(utf8);
}

}  // namespace Tavrinomek::Core
