#include "base/Json.h"

#include <boost/json.hpp>
#include <unicode/unistr.h>

namespace Engine {

namespace {

[[noreturn]] void Refuse(const boost::json::value& json, const char* wanted) {
    throw JsonError(fmt::format("expected {}, found {}", wanted, boost::json::to_string(json.kind())));
}

}  // namespace

boost::json::value ParseJson(std::string_view text) {
    boost::json::error_code error;
    auto value = boost::json::parse({text.data(), text.size()}, error);
    if (error) throw JsonError("not JSON: " + error.message());
    return value;
}

void WriteJson(std::string& out, std::string_view text) {
    // A text that was cut inside a letter would make the whole document unreadable.
    const bool hasLetterOfSeveralBytes =
        std::any_of(text.begin(), text.end(), [](char c) { return uint8_t(c) >= 0x80; });
    std::string repaired;
    if (hasLetterOfSeveralBytes) {
        icu::UnicodeString::fromUTF8({text.data(), int32_t(text.size())}).toUTF8String(repaired);
        text = repaired;
    }
    out += '"';
    for (const char c : text) {
        switch (c) {
            case '"': out += "\\\""; break;
            case '\\': out += "\\\\"; break;
            case '\n': out += "\\n"; break;
            case '\r': out += "\\r"; break;
            case '\t': out += "\\t"; break;
            default:
                if (uint8_t(c) < 0x20)
                    out += fmt::format("\\u{:04x}", c);
                else
                    out += c;
        }
    }
    out += '"';
}

void WriteJson(std::string& out, double number) {
    // JSON has no word for infinity or "not a number".
    out += std::isfinite(number) ? fmt::format("{}", number) : "0";
}

void WriteJson(std::string& out, int64_t number) { out += fmt::format_int(number).c_str(); }
void WriteJson(std::string& out, uint64_t number) { out += fmt::format_int(number).c_str(); }

int64_t ReadInteger(const boost::json::value& json, int64_t least, int64_t greatest) {
    boost::json::error_code error;
    const auto number = json.to_number<int64_t>(error);
    if (error || number < least || number > greatest) Refuse(json, "a whole number in range");
    return number;
}

uint64_t ReadUnsigned(const boost::json::value& json, uint64_t greatest) {
    boost::json::error_code error;
    const auto number = json.to_number<uint64_t>(error);
    if (error || number > greatest) Refuse(json, "a whole number in range");
    return number;
}

double ReadNumber(const boost::json::value& json) {
    if (!json.is_number()) Refuse(json, "a number");
    return json.to_number<double>();
}

bool ReadBool(const boost::json::value& json) {
    if (!json.is_bool()) Refuse(json, "true or false");
    return json.get_bool();
}

std::string ReadText(const boost::json::value& json) {
    if (json.is_null()) return {};
    if (!json.is_string()) Refuse(json, "a text");
    return std::string(json.get_string());
}

const boost::json::array& ReadArray(const boost::json::value& json) {
    if (!json.is_array()) Refuse(json, "a list");
    return json.get_array();
}

const boost::json::object& ReadObject(const boost::json::value& json) {
    if (!json.is_object()) Refuse(json, "an object");
    return json.get_object();
}

const boost::json::value* FindMember(const boost::json::object& object, std::string_view name) {
    return object.if_contains({name.data(), name.size()});
}

}  // namespace Engine
