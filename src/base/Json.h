// JSON of described records: keys in the order of the description, enumerations as numbers, an absent optional left
// out. Reading skips unknown keys and leaves missing ones at their defaults; what does not fit throws JsonError.
//
//     struct Move { int Side = 0; std::string Player; };
//     BOOST_DESCRIBE_STRUCT(Move, (), (Side, Player))
//     const std::string text = ToJson(move);
//     const auto move = FromJson<Move>(text);
#pragma once

#include <map>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include <boost/describe.hpp>
#include <boost/json/value.hpp>
#include <boost/pfr/tuple_size.hpp>

namespace Engine {

struct JsonError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

boost::json::value ParseJson(std::string_view text);

// For those who specialise JsonOf: how the parts of a value are written and read.
void WriteJson(std::string& out, std::string_view text);
void WriteJson(std::string& out, double number);
void WriteJson(std::string& out, int64_t number);
void WriteJson(std::string& out, uint64_t number);

int64_t ReadInteger(const boost::json::value& json, int64_t least, int64_t greatest);
uint64_t ReadUnsigned(const boost::json::value& json, uint64_t greatest);
double ReadNumber(const boost::json::value& json);
bool ReadBool(const boost::json::value& json);
std::string ReadText(const boost::json::value& json);
const boost::json::array& ReadArray(const boost::json::value& json);
const boost::json::object& ReadObject(const boost::json::value& json);
const boost::json::value* FindMember(const boost::json::object& object, std::string_view name);

template <class T>
concept Described = boost::describe::has_describe_members<T>::value;

template <class T>
using MembersOf =
    boost::describe::describe_members<T, boost::describe::mod_public | boost::describe::mod_private |
                                             boost::describe::mod_protected | boost::describe::mod_inherited>;

// True for records that mean to keep some fields out of their JSON.
template <class T>
constexpr bool HasMoreThanJson = false;

// Whether the description has every field. One that it lacks would be neither written nor read.
template <class T>
constexpr bool IsWhollyDescribed() {
    using Bases = boost::describe::describe_bases<T, boost::describe::mod_any_access>;
    constexpr bool isCountable = std::is_aggregate_v<T> && boost::mp11::mp_empty<Bases>::value;
    if constexpr (isCountable && !HasMoreThanJson<T>)
        return boost::pfr::tuple_size_v<T> == boost::mp11::mp_size<MembersOf<T>>::value;
    else
        return true;
}

// How a type is written and read. Types that JSON has no own form for specialise it.
template <class T>
struct JsonOf;

template <class T>
void WriteJson(std::string& out, const T& value) {
    JsonOf<T>::Write(out, value);
}

template <class T>
void ReadJson(const boost::json::value& json, T& value) {
    JsonOf<T>::Read(json, value);
}

template <class T>
struct JsonOf {
    static void Write(std::string& out, const T& value) {
        if constexpr (std::is_same_v<T, bool>) {
            out += value ? "true" : "false";
        } else if constexpr (std::is_enum_v<T>) {
            WriteJson(out, std::underlying_type_t<T>(value));
        } else if constexpr (std::is_floating_point_v<T>) {
            WriteJson(out, double(value));
        } else if constexpr (std::is_unsigned_v<T>) {
            WriteJson(out, uint64_t(value));
        } else if constexpr (std::is_integral_v<T>) {
            WriteJson(out, int64_t(value));
        } else {
            static_assert(Described<T>, "the type has no description: see BOOST_DESCRIBE_STRUCT");
            static_assert(IsWhollyDescribed<T>(), "the description lacks a field");
            out += '{';
            bool isFirst = true;
            boost::mp11::mp_for_each<MembersOf<T>>([&](auto member) {
                const auto& field = value.*member.pointer;
                if constexpr (requires { field.has_value(); })
                    if (!field.has_value()) return;
                if (!std::exchange(isFirst, false)) out += ',';
                WriteJson(out, std::string_view(member.name));
                out += ':';
                WriteJson(out, field);
            });
            out += '}';
        }
    }

    static void Read(const boost::json::value& json, T& value) {
        if constexpr (std::is_same_v<T, bool>) {
            value = ReadBool(json);
        } else if constexpr (std::is_enum_v<T>) {
            std::underlying_type_t<T> number{};
            ReadJson(json, number);
            value = T(number);
        } else if constexpr (std::is_floating_point_v<T>) {
            value = T(ReadNumber(json));
        } else if constexpr (std::is_unsigned_v<T>) {
            value = T(ReadUnsigned(json, std::numeric_limits<T>::max()));
        } else if constexpr (std::is_integral_v<T>) {
            value = T(ReadInteger(json, std::numeric_limits<T>::min(), std::numeric_limits<T>::max()));
        } else {
            static_assert(Described<T>, "the type has no description: see BOOST_DESCRIBE_STRUCT");
            const auto& object = ReadObject(json);
            boost::mp11::mp_for_each<MembersOf<T>>([&](auto member) {
                if (const auto* found = FindMember(object, member.name)) ReadJson(*found, value.*member.pointer);
            });
        }
    }
};

template <>
struct JsonOf<std::string> {
    static void Write(std::string& out, const std::string& value) { WriteJson(out, std::string_view(value)); }
    static void Read(const boost::json::value& json, std::string& value) { value = ReadText(json); }
};

template <class T>
struct JsonOf<std::vector<T>> {
    static void Write(std::string& out, const std::vector<T>& values) {
        out += '[';
        for (size_t i = 0; i < values.size(); ++i) {
            if (i) out += ',';
            WriteJson<T>(out, values[i]);
        }
        out += ']';
    }
    static void Read(const boost::json::value& json, std::vector<T>& values) {
        values.clear();
        if (json.is_null()) return;
        for (const auto& item : ReadArray(json)) {
            T value{};
            ReadJson(item, value);
            values.push_back(std::move(value));
        }
    }
};

template <class T>
struct JsonOf<std::optional<T>> {
    static void Write(std::string& out, const std::optional<T>& value) {
        if (value)
            WriteJson(out, *value);
        else
            out += "null";
    }
    static void Read(const boost::json::value& json, std::optional<T>& value) {
        value.reset();
        if (!json.is_null()) ReadJson(json, value.emplace());
    }
};

template <class T>
struct JsonOf<std::map<std::string, T>> {
    static void Write(std::string& out, const std::map<std::string, T>& values) {
        out += '{';
        bool isFirst = true;
        for (const auto& [key, value] : values) {
            if (!std::exchange(isFirst, false)) out += ',';
            WriteJson(out, std::string_view(key));
            out += ':';
            WriteJson(out, value);
        }
        out += '}';
    }
    static void Read(const boost::json::value& json, std::map<std::string, T>& values) {
        values.clear();
        if (json.is_null()) return;
        for (const auto& member : ReadObject(json)) ReadJson(member.value(), values[std::string(member.key())]);
    }
};

template <class T>
std::string ToJson(const T& value) {
    std::string out;
    WriteJson(out, value);
    return out;
}

template <class T>
T FromJson(const boost::json::value& json) {
    T value{};
    ReadJson(json, value);
    return value;
}

template <class T>
T FromJson(std::string_view text) {
    return FromJson<T>(ParseJson(text));
}

}  // namespace Engine
