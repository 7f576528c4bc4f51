// What a room client and the room service say to each other. A message is one line of JSON that names its kind, such as
// {"join":{"Request":3,"Name":"lobby"}}; after the line of an event come its own bytes.
#pragma once

#include <string>
#include <string_view>
#include <variant>

#include "base/Json.h"
#include "platform/rooms/Room.h"

namespace Engine {

// The service ends the connection of a client that goes beyond one of these, and a client that of such a service.
struct RoomLimits {
    static constexpr size_t ServerMessageBytes = 256 * 1024;
    static constexpr size_t MessageBytes = 64 * 1024;
    static constexpr size_t PayloadBytes = 32 * 1024;
    static constexpr size_t Properties = 16;  // of a room or a player
    static constexpr size_t PropertyBytes = 8 * 1024;
    static constexpr size_t NameBytes = 128;  // any single text of a message
    static constexpr size_t Seats = 8;        // of a room: what one player says, all others have to be sent

    // Of a room: what it keeps for those who come later, unpacked. The longest of a thousand games between friends who
    // play at random needs 1,100 events and 270 KB.
    static constexpr size_t CachedEvents = 2'500;
    static constexpr size_t CachedBytes = 512 * 1024;
};

// A 64-bit number stands in an object of its own, so that it comes back as one.
template <>
struct JsonOf<RoomProperty> {
    static void Write(std::string& out, const RoomProperty& value);
    static void Read(const boost::json::value& json, RoomProperty& value);
};

// The first note of every connection: a client opens a link with a secret of its own, and by that secret takes it up
// again when the connection is lost. The service may not have heard yet of one that it has never answered.
struct LinkMessage {
    static constexpr std::string_view Kind = "link";
    std::string Secret;
    int TakeUp = 0;  // counts the times; 0 opens it
    bool IsAnswered = false;
};
BOOST_DESCRIBE_STRUCT(LinkMessage, (), (Secret, TakeUp, IsAnswered))

// From the client. The answer to a request carries its number.

struct LoginMessage {
    static constexpr std::string_view Kind = "login";
    std::string Version;
    std::string UserId;
    std::string Key;
    std::string Nickname;
    RoomProperties Properties;
};
BOOST_DESCRIBE_STRUCT(LoginMessage, (), (Version, UserId, Key, Nickname, Properties))

struct CreateRoomMessage {
    static constexpr std::string_view Kind = "create";
    int Request = 0;
    std::string Name;
    uint8_t Capacity = 0;
    bool IsVisible = true;
    RoomProperties Properties;
};
BOOST_DESCRIBE_STRUCT(CreateRoomMessage, (), (Request, Name, Capacity, IsVisible, Properties))

struct JoinRoomMessage {
    static constexpr std::string_view Kind = "join";
    int Request = 0;
    std::string Name;
};
BOOST_DESCRIBE_STRUCT(JoinRoomMessage, (), (Request, Name))

struct JoinRandomRoomMessage {
    static constexpr std::string_view Kind = "joinRandom";
    int Request = 0;
    RoomProperties Expected;
    uint8_t Capacity = 0;
};
BOOST_DESCRIBE_STRUCT(JoinRandomRoomMessage, (), (Request, Expected, Capacity))

struct LeaveRoomMessage {
    static constexpr std::string_view Kind = "leave";
};
BOOST_DESCRIBE_STRUCT(LeaveRoomMessage, (), ())

struct RaiseEventMessage {
    static constexpr std::string_view Kind = "raise";
    uint8_t Code = 0;
    bool IsCached = false;
    std::string Payload;  // after the line
};
BOOST_DESCRIBE_STRUCT(RaiseEventMessage, (), (Code, IsCached))

struct ClearEventsMessage {
    static constexpr std::string_view Kind = "clear";
    uint8_t Code = 0;
};
BOOST_DESCRIBE_STRUCT(ClearEventsMessage, (), (Code))

struct ProfileMessage {
    static constexpr std::string_view Kind = "profile";
    std::string Nickname;
    RoomProperties Properties;
};
BOOST_DESCRIBE_STRUCT(ProfileMessage, (), (Nickname, Properties))

// From the master, and on to the others.
struct RoomFlagsMessage {
    static constexpr std::string_view Kind = "flags";
    bool IsOpen = false;
    bool IsVisible = false;
};
BOOST_DESCRIBE_STRUCT(RoomFlagsMessage, (), (IsOpen, IsVisible))

using ClientMessage =
    std::variant<LoginMessage, CreateRoomMessage, JoinRoomMessage, JoinRandomRoomMessage, LeaveRoomMessage,
                 RaiseEventMessage, ClearEventsMessage, ProfileMessage, RoomFlagsMessage>;

// From the service.

struct WelcomeMessage {
    static constexpr std::string_view Kind = "welcome";
};
BOOST_DESCRIBE_STRUCT(WelcomeMessage, (), ())

struct RefusedMessage {
    static constexpr std::string_view Kind = "refused";
    int Request = 0;  // 0: the login
    RoomAnswer Reason = RoomAnswer::NoSuchRoom;
};
BOOST_DESCRIBE_STRUCT(RefusedMessage, (), (Request, Reason))

struct JoinedMessage {
    static constexpr std::string_view Kind = "joined";
    int Request = 0;
    int Me = 0;  // the receiver's number in the room
    Room State;
    int MissedEvents = 0;  // so many of those that the others have heard follow this message
};
BOOST_DESCRIBE_STRUCT(JoinedMessage, (), (Request, Me, State, MissedEvents))

struct PlayerEnteredMessage {
    static constexpr std::string_view Kind = "entered";
    RoomPlayer Player;
};
BOOST_DESCRIBE_STRUCT(PlayerEnteredMessage, (), (Player))

struct PlayerLeftMessage {
    static constexpr std::string_view Kind = "left";
    int Number = 0;
};
BOOST_DESCRIBE_STRUCT(PlayerLeftMessage, (), (Number))

struct PlayerChangedMessage {
    static constexpr std::string_view Kind = "changed";
    RoomPlayer Player;
};
BOOST_DESCRIBE_STRUCT(PlayerChangedMessage, (), (Player))

struct EventMessage {
    static constexpr std::string_view Kind = "event";
    uint8_t Code = 0;
    std::string SenderId;
    bool WasSenderMaster = false;
    std::string Payload;  // after the line
};
BOOST_DESCRIBE_STRUCT(EventMessage, (), (Code, SenderId, WasSenderMaster))

using ServerMessage = std::variant<WelcomeMessage, RefusedMessage, JoinedMessage, PlayerEnteredMessage,
                                   PlayerLeftMessage, PlayerChangedMessage, RoomFlagsMessage, EventMessage>;

size_t SizeOf(const RoomProperties& properties);

// Throws std::length_error when a part of the message is larger than the service takes.
template <class Message>
void CheckLimits(const Message& message) {
    const auto check = [](size_t size, size_t limit) {
        if (size > limit) throw std::length_error(fmt::format("{}: too large", Message::Kind));
    };
    boost::mp11::mp_for_each<MembersOf<Message>>([&](auto member) {
        const auto& field = message.*member.pointer;
        using Field = std::decay_t<decltype(field)>;
        if constexpr (std::is_same_v<Field, std::string>) check(field.size(), RoomLimits::NameBytes);
        if constexpr (std::is_same_v<Field, RoomProperties>) {
            check(field.size(), RoomLimits::Properties);
            check(SizeOf(field), RoomLimits::PropertyBytes);
        }
    });
    if constexpr (requires { message.Payload; }) check(message.Payload.size(), RoomLimits::PayloadBytes);
    if constexpr (requires { message.Capacity; }) check(message.Capacity, RoomLimits::Seats);
}

// The payload stands behind the JSON.
template <class Message>
    requires requires(Message message) { message.Payload; }
constexpr bool HasMoreThanJson<Message> = true;

template <class Message>
std::string EncodeMessage(const Message& message) {
    std::string bytes = fmt::format("{{\"{}\":{}}}", Message::Kind, ToJson(message));
    if constexpr (requires { message.Payload; }) bytes.append(1, '\n').append(message.Payload);
    return bytes;
}

// Reads a ClientMessage or a ServerMessage; throws JsonError when it is none.
template <class AnyMessage>
AnyMessage DecodeMessage(std::string_view bytes) {
    const size_t endOfLine = std::min(bytes.find('\n'), bytes.size());
    const auto json = ParseJson(bytes.substr(0, endOfLine));
    const auto& object = ReadObject(json);
    std::optional<AnyMessage> found;
    boost::mp11::mp_for_each<boost::mp11::mp_transform<std::type_identity, AnyMessage>>([&]<class Type>(Type) {
        using Message = typename Type::type;
        const auto* content = FindMember(object, Message::Kind);
        if (!content || found) return;
        auto message = FromJson<Message>(*content);
        if constexpr (requires { message.Payload; })
            message.Payload = bytes.substr(std::min(endOfLine + 1, bytes.size()));
        found = std::move(message);
    });
    if (!found) throw JsonError("a message of an unknown kind");
    return std::move(*found);
}

}  // namespace Engine
