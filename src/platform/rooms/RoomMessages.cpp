#include "platform/rooms/RoomMessages.h"

#include <boost/json.hpp>

namespace Engine {

namespace {

constexpr std::string_view LongKey = "int64";

size_t SizeOf(const RoomProperty& value) {
    const auto* text = std::get_if<std::string>(&value);
    return text ? text->size() : sizeof(int64_t);
}

}  // namespace

size_t SizeOf(const RoomProperties& properties) {
    size_t size = 0;
    for (const auto& [key, value] : properties) size += key.size() + SizeOf(value);
    return size;
}

void JsonOf<RoomProperty>::Write(std::string& out, const RoomProperty& value) {
    if (const auto* number = std::get_if<int64_t>(&value))
        WriteJson(out, std::map<std::string, int64_t>{{std::string(LongKey), *number}});
    else if (const auto* small = std::get_if<int32_t>(&value))
        WriteJson(out, *small);
    else
        WriteJson(out, std::get<std::string>(value));
}

void JsonOf<RoomProperty>::Read(const boost::json::value& json, RoomProperty& value) {
    if (json.is_object()) {
        const auto* number = FindMember(json.get_object(), LongKey);
        if (!number) throw JsonError("a property of an unknown type");
        ReadJson(*number, value.emplace<int64_t>());
    } else if (json.is_string()) {
        ReadJson(json, value.emplace<std::string>());
    } else {
        ReadJson(json, value.emplace<int32_t>());
    }
}

}  // namespace Engine
