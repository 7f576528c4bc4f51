#include "game/rooms/SerializableProperties.h"

#include "core/time/Dates.h"

namespace Tavrinomek::Common {

namespace {

// Calls visit(key, field) for every property of the record.
template <class Properties, class Visitor>
    requires std::same_as<std::remove_const_t<Properties>, SerializableDominoesRoomProperties>
void EachProperty(Properties& properties, Visitor visit) {
    visit(Properties::RoomVersionKey, properties.RoomVersion);
    visit(Properties::GameTypeKey, properties.GameId);
    visit(Properties::RoomTypeKey, properties.RoomType);
    visit(Properties::MaxScoreKey, properties.MaxScore);
    visit(Properties::InviteLinkKey, properties.InviteLink);
}

template <class Properties, class Visitor>
    requires std::same_as<std::remove_const_t<Properties>, SerializableDominoesPlayerProperties>
void EachProperty(Properties& properties, Visitor visit) {
    visit(Properties::FirebasePlayerIdKey, properties.FirebasePlayerId);
    visit(Properties::FirebaseUserIdKey, properties.FirebaseUserId);
    visit(Properties::AvatarKey, properties.Avatar);
    visit(Properties::CountryKey, properties.Country);
    visit(Properties::DominoesStyleKey, properties.DominoesStyle);
    visit(Properties::ApplicationStyleKey, properties.ApplicationStyle);
    visit(Properties::RegistrationDateKey, properties.RegistrationDate);
}

template <class Properties>
Properties ReadProperties(const RoomProperties& values) {
    Properties properties;
    EachProperty(properties, [&]<class T>(const char* key, T& field) {
        const auto found = values.find(key);
        if (found == values.end()) return;
        if (const auto* value = std::get_if<T>(&found->second)) field = *value;
    });
    return properties;
}

template <class Properties>
RoomProperties WriteProperties(const Properties& properties) {
    RoomProperties values;
    EachProperty(properties, [&](const char* key, const auto& field) { values[key] = field; });
    return values;
}

constexpr size_t LongestId = 100;  // the cloud refuses a game whose opponent has a much longer one

bool IsDate(int64_t unixSeconds) {
    return unixSeconds >= ToUnixTimestamp(DateTime::MinValue()) && unixSeconds <= ToUnixTimestamp(DateTime::MaxValue());
}

}  // namespace

SerializableDominoesRoomProperties SerializableDominoesRoomProperties::From(const RoomProperties& properties) {
    return ReadProperties<SerializableDominoesRoomProperties>(properties);
}
RoomProperties SerializableDominoesRoomProperties::ToRoomProperties() const { return WriteProperties(*this); }

SerializableDominoesPlayerProperties SerializableDominoesPlayerProperties::From(const RoomProperties& properties) {
    auto read = ReadProperties<SerializableDominoesPlayerProperties>(properties);
    if (!IsDate(read.RegistrationDate)) read.RegistrationDate = 0;
    if (read.FirebasePlayerId.size() > LongestId) read.FirebasePlayerId.clear();
    return read;
}
RoomProperties SerializableDominoesPlayerProperties::ToRoomProperties() const { return WriteProperties(*this); }

}  // namespace Tavrinomek::Common
