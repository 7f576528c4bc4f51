/*
 * Holds settings in three maps, one for each type of value, and keeps them together in one JSON
 * file. The file is read on construction; after that, reads are answered from memory, and a change
 * rewrites the whole file through Save. InOneStep holds these writes back, so that several changes
 * cost a single one.
 */
#include "platform/device/Preferences.h"

#include "base/Files.h"
#include "base/Guard.h"
#include "base/Json.h"
#include "base/Singletons.h"
#include "platform/device/DataFolder.h"

namespace Engine {

BOOST_DESCRIBE_STRUCT(Preferences::Values, (), (Texts, Integers, Floats))

namespace {

template <class T>
T Find(const std::map<std::string, T>& values, const std::string& key, const T& fallback) {
    const auto found = values.find(key);
    return found == values.end() ? fallback : found->second;
}

}  // namespace

Preferences& Preferences::Instance() { return Singletons::Get<Preferences>(); }

Preferences::Preferences() : _file(DataFolder::Path() / "preferences.json") {
    const bool isReadable = Guarded("preferences", [this] { Load(); });
    if (isReadable) return;
    // Load assigns the values only after parsing succeeded, so they are still empty here. The file
    // has to be moved before the next Save would replace it.
    const auto aside = _file.string() + ".damaged";
    std::error_code failure;
    std::filesystem::rename(_file, aside, failure);
    WriteLog(LogLevel::Warning, failure ? "preferences: the damaged file can't be kept: " + failure.message()
                                        : "preferences: starting anew, the damaged file is kept as " + aside);
}

std::string Preferences::GetText(const std::string& key, const std::string& fallback) const {
    return Find(_values.Texts, key, fallback);
}
int32_t Preferences::GetInt(const std::string& key, int32_t fallback) const {
    return Find(_values.Integers, key, fallback);
}
float Preferences::GetFloat(const std::string& key, float fallback) const {
    return Find(_values.Floats, key, fallback);
}

std::string Preferences::GetOrMakeText(const std::string& key, const std::function<std::string()>& make) {
    // An empty text counts as missing, so a key kept with one gets a new text here.
    if (GetText(key).empty()) SetText(key, make());
    return GetText(key);
}

void Preferences::SetText(const std::string& key, const std::string& value) { Set(&Values::Texts, key, value); }
void Preferences::SetInt(const std::string& key, int32_t value) { Set(&Values::Integers, key, value); }
void Preferences::SetFloat(const std::string& key, float value) { Set(&Values::Floats, key, value); }

bool Preferences::Has(const std::string& key) const {
    return _values.Texts.contains(key) || _values.Integers.contains(key) || _values.Floats.contains(key);
}

void Preferences::Delete(const std::string& key) {
    if (Forget(key)) Save();
}

template <class T>
void Preferences::Set(std::map<std::string, T> Values::* kind, const std::string& key, const T& value) {
    const auto found = (_values.*kind).find(key);
    const bool isUnchanged = found != (_values.*kind).end() && found->second == value;
    if (isUnchanged) return;
    // A key has one type at a time: SetInt on a key that held a float removes the float first.
    Forget(key);
    (_values.*kind)[key] = value;
    Save();
}

bool Preferences::Forget(const std::string& key) {
    // Adding the counts, rather than joining them with ||, makes sure that all three maps are
    // searched.
    return _values.Texts.erase(key) + _values.Integers.erase(key) + _values.Floats.erase(key) > 0;
}

void Preferences::Load() {
    // A missing file, as at the first start, is no failure: the values just stay empty.
    if (const auto text = ReadFile(_file)) _values = FromJson<Values>(*text);
}

void Preferences::InOneStep(const std::function<void()>& change) {
    // A step within a step simply runs; the outermost one saves for both.
    if (_isWithinStep) return change();
    _isWithinStep = true;
    // The guard catches what the change throws, so the flag is reset in any case. Values set
    // before the throw stay and are saved below; nothing is rolled back.
    Guarded("changing several preferences", change);
    _isWithinStep = false;
    if (std::exchange(_hasUnsaved, false)) Save();
}

void Preferences::Save() {
    if (_isWithinStep) {
        _hasUnsaved = true;
        return;
    }
    Guarded("preferences", [this] { ReplaceFile(_file, ToJson(_values)); });
}

}  // namespace Engine
