// Small values that outlive the process: settings, counters, saved games. A value is in its file as soon as it is set.
#pragma once

#include <cstdint>
#include <filesystem>
#include <functional>
#include <map>
#include <string>

namespace Engine {

class Preferences {
public:
    static Preferences& Instance();

    Preferences();

    // The fallback stands for a key that is missing or holds another type.
    std::string GetText(const std::string& key, const std::string& fallback = "") const;
    int32_t GetInt(const std::string& key, int32_t fallback = 0) const;
    float GetFloat(const std::string& key, float fallback = 0) const;
    // Made once and kept from then on, such as an id.
    std::string GetOrMakeText(const std::string& key, const std::function<std::string()>& make);

    void SetText(const std::string& key, const std::string& value);
    void SetInt(const std::string& key, int32_t value);
    void SetFloat(const std::string& key, float value);

    bool Has(const std::string& key) const;
    void Delete(const std::string& key);

    // What the function changes comes into the file together, so that it is never there by half.
    void InOneStep(const std::function<void()>& change);

    // What the file holds.
    struct Values {
        std::map<std::string, std::string> Texts;
        std::map<std::string, int32_t> Integers;
        std::map<std::string, float> Floats;
    };

private:
    template <class T>
    void Set(std::map<std::string, T> Values::* kind, const std::string& key, const T& value);
    bool Forget(const std::string& key);
    void Load();
    void Save();

    std::filesystem::path _file;
    Values _values;
    bool _isWithinStep = false;
    bool _hasUnsaved = false;  // from within the step
};

}  // namespace Engine
