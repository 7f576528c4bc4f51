// One value that outlives the process, under a key of its own.
//
//     Preference<int32_t> gamesWon("tk-d-d-r-games-won");
//     gamesWon.Set(gamesWon.Get() + 1);
#pragma once

#include <utility>

#include <boost/describe/enum_from_string.hpp>

#include "base/EnumName.h"
#include "core/PreferencesPlus.h"
#include "platform/device/Preferences.h"
#include "storage/mappers/CloudWords.h"

namespace Tavrinomek::Common {

template <class T>
class Preference {
public:
    // The fallback stands for a value that is missing or that nobody can read.
    explicit Preference(std::string key, T fallback = {}) : _key(std::move(key)), _fallback(std::move(fallback)) {}

    T Get() const;
    void Set(const T& value) const;

    bool Exists() const { return Preferences::Instance().Has(_key); }
    void Delete() const { Preferences::Instance().Delete(_key); }

private:
    static constexpr bool IsNumber = std::is_same_v<T, bool> || std::is_same_v<T, int32_t>;

    static std::string ToText(const T& value);
    T FromText(const std::string& text) const;

    std::string _key;
    T _fallback;
};

template <class T>
T Preference<T>::Get() const {
    if constexpr (std::is_same_v<T, bool>)
        return Preferences::Instance().GetInt(_key, _fallback) == 1;
    else if constexpr (std::is_same_v<T, int32_t>)
        return Preferences::Instance().GetInt(_key, _fallback);
    else if constexpr (std::is_same_v<T, float>)
        return Preferences::Instance().GetFloat(_key, _fallback);
    else if constexpr (std::is_same_v<T, int64_t>)
        return PreferencesPlus::GetLong(_key, _fallback);
    else if constexpr (std::is_same_v<T, std::set<int32_t>>)
        return PreferencesPlus::GetIntSet(_key);
    else if constexpr (std::is_same_v<T, std::set<std::string>>)
        return PreferencesPlus::GetStringSet(_key);
    else if constexpr (std::is_same_v<T, std::vector<std::string>>)
        return PreferencesPlus::GetStringList(_key);
    else
        return FromText(Preferences::Instance().GetText(_key));
}

template <class T>
void Preference<T>::Set(const T& value) const {
    if constexpr (IsNumber)
        Preferences::Instance().SetInt(_key, value);
    else if constexpr (std::is_same_v<T, float>)
        Preferences::Instance().SetFloat(_key, value);
    else if constexpr (std::is_same_v<T, int64_t>)
        PreferencesPlus::SetLong(_key, value);
    else if constexpr (requires { value.begin()->begin(); } || std::is_same_v<T, std::set<int32_t>>)
        PreferencesPlus::SetArray(_key, value);
    else
        Preferences::Instance().SetText(_key, ToText(value));
}

// Enumerations are kept by the words that the cloud has for them, the others by their names.
template <class T>
std::string Preference<T>::ToText(const T& value) {
    if constexpr (std::is_same_v<T, std::string>)
        return value;
    else if constexpr (NamedByCloud<T>)
        return ToCloudWord(value).value_or("");
    else
        return EnumName(value);
}

template <class T>
T Preference<T>::FromText(const std::string& text) const {
    if constexpr (std::is_same_v<T, std::string>) {
        return text.empty() ? _fallback : text;
    } else if constexpr (NamedByCloud<T>) {
        return FromCloudWord<T>(text);
    } else {
        T value = _fallback;
        boost::describe::enum_from_string(text.c_str(), value);
        return value;
    }
}

}  // namespace Tavrinomek::Common
