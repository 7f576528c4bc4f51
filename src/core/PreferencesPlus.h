// Preferences of more kinds: 64-bit numbers as decimal text, lists and sets as items that each end with "|". An item
// that itself holds a "|" reads as two.
#pragma once

#include <cstdint>
#include <set>
#include <string>
#include <type_traits>
#include <vector>

namespace Tavrinomek::Core {

class PreferencesPlus {
public:
    // The default stands for a missing key; a text that is no number reads as 0.
    static int64_t GetLong(const std::string& key, int64_t defaultValue);
    static void SetLong(const std::string& key, int64_t value);

    // Any collection of texts or whole numbers.
    template <class Items>
    static void SetArray(const std::string& key, const Items& items) {
        SetItems(key, ConvertArrayIntoString(items));
    }
    template <class Items>
    static std::string ConvertArrayIntoString(const Items& items) {
        std::string text;
        for (const auto& item : items) text += ItemText(item) + Separator;
        return text;
    }

    // Adds one item at the end.
    template <class Item>
    static void Append(const std::string& key, const Item& item) {
        AppendItem(key, ItemText(item));
    }

    // Empty when the key is missing. Items that are no numbers read as 0.
    static std::vector<std::string> GetStringList(const std::string& key);
    static std::vector<int64_t> GetLongList(const std::string& key);
    static std::vector<int32_t> GetIntList(const std::string& key);
    static std::set<std::string> GetStringSet(const std::string& key);
    static std::set<int64_t> GetLongSet(const std::string& key);
    static std::set<int32_t> GetIntSet(const std::string& key);

private:
    static constexpr char Separator = '|';

    template <class Item>
    static std::string ItemText(const Item& item) {
        if constexpr (std::is_integral_v<Item>)
            return std::to_string(item);
        else
            return std::string(item);
    }
    static void SetItems(const std::string& key, const std::string& text);
    static void AppendItem(const std::string& key, const std::string& text);
};

}  // namespace Tavrinomek::Core
