#include "core/PreferencesPlus.h"

#include <charconv>

#include "platform/device/Preferences.h"

namespace Tavrinomek::Core {
namespace {

template <class T>
T ParseItem(std::string_view text) {
    if constexpr (std::is_integral_v<T>) {
        T number = 0;
        const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
        const bool isNumber = error == std::errc() && end == text.data() + text.size();
        return isNumber ? number : 0;
    } else {
        return T(text);
    }
}

template <class T>
std::vector<T> ReadItems(const std::string& key, char separator) {
    const std::string text = Preferences::Instance().GetText(key);
    std::vector<T> items;
    for (size_t start = 0; start < text.size();) {
        const size_t end = std::min(text.find(separator, start), text.size());
        if (end > start) items.push_back(ParseItem<T>(std::string_view(text).substr(start, end - start)));
        start = end + 1;
    }
    return items;
}

template <class T>
std::set<T> SetOf(const std::vector<T>& items) {
    return {items.begin(), items.end()};
}

}  // namespace

int64_t PreferencesPlus::GetLong(const std::string& key, int64_t defaultValue) {
    return ParseItem<int64_t>(Preferences::Instance().GetText(key, std::to_string(defaultValue)));
}

void PreferencesPlus::SetLong(const std::string& key, int64_t value) {
    Preferences::Instance().SetText(key, std::to_string(value));
}

std::vector<std::string> PreferencesPlus::GetStringList(const std::string& key) {
    return ReadItems<std::string>(key, Separator);
}
std::vector<int64_t> PreferencesPlus::GetLongList(const std::string& key) { return ReadItems<int64_t>(key, Separator); }
std::vector<int32_t> PreferencesPlus::GetIntList(const std::string& key) { return ReadItems<int32_t>(key, Separator); }
std::set<std::string> PreferencesPlus::GetStringSet(const std::string& key) { return SetOf(GetStringList(key)); }
std::set<int64_t> PreferencesPlus::GetLongSet(const std::string& key) { return SetOf(GetLongList(key)); }
std::set<int32_t> PreferencesPlus::GetIntSet(const std::string& key) { return SetOf(GetIntList(key)); }

void PreferencesPlus::SetItems(const std::string& key, const std::string& text) {
    Preferences::Instance().SetText(key, text);
}

void PreferencesPlus::AppendItem(const std::string& key, const std::string& text) {
    auto& preferences = Preferences::Instance();
    preferences.SetText(key, preferences.GetText(key) + text + Separator);
}

}  // namespace Tavrinomek::Core
