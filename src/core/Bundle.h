// The arguments that travel with a scene or dialog: values of any type under text keys. Screens derive their own
// argument classes from it, with a constructor that stores its arguments under fixed keys.
//
//     args.Set("page", MainMenuPage::Home);
//     const auto page = args.Get<MainMenuPage>("page");
#pragma once

#include <any>
#include <map>
#include <memory>
#include <string>
#include <string_view>

namespace Tavrinomek::Core {

class Bundle {
public:
    using Data = std::map<std::string, std::any>;

    Bundle() = default;
    explicit Bundle(Data data) : _data(std::move(data)) {}
    virtual ~Bundle() = default;

    // Replaces what the key holds. A shared bag is kept as a Bundle, whatever its class, and a text of any kind as a
    // std::string.
    template <class T>
    void Set(const std::string& key, T value) {
        if constexpr (std::is_convertible_v<T, std::shared_ptr<Bundle>>)
            _data[key] = std::shared_ptr<Bundle>(std::move(value));
        else if constexpr (std::is_convertible_v<T, std::string_view>)
            _data[key] = std::string(std::string_view(value));
        else
            _data[key] = std::move(value);
    }
    void Set(const Data& entries) {
        for (const auto& [key, value] : entries) _data[key] = value;
    }

    // The default stands for a missing key. A value of another type throws std::bad_any_cast; a shared bag may be read
    // as its own class or as any of the bases.
    template <class T>
    T Get(const std::string& key, T defaultValue = {}) const {
        const auto found = _data.find(key);
        if (found == _data.end()) return defaultValue;
        if constexpr (std::is_convertible_v<T, std::shared_ptr<Bundle>>) {
            const auto bag = std::any_cast<std::shared_ptr<Bundle>>(found->second);
            auto typed = std::dynamic_pointer_cast<typename T::element_type>(bag);
            if (bag && !typed) throw std::bad_any_cast();
            return typed;
        } else {
            return std::any_cast<T>(found->second);
        }
    }

    void Remove(const std::string& key) { _data.erase(key); }
    void Clear() { _data.clear(); }

    Data& GetRawData() { return _data; }
    const Data& GetRawData() const { return _data; }

private:
    Data _data;
};

}  // namespace Tavrinomek::Core
