// What a room and a player tell about themselves, under the names by which all clients of the game know it. A property
// that is missing, of another type or out of range reads as empty: it comes from another player.
#pragma once

#include "platform/rooms/Room.h"

namespace Tavrinomek::Common {

struct SerializableDominoesRoomProperties {
    static constexpr const char* RoomVersionKey = "RoomVersion";
    static constexpr const char* GameTypeKey = "GameId";
    static constexpr const char* RoomTypeKey = "RoomType";
    static constexpr const char* MaxScoreKey = "MaxScore";
    static constexpr const char* InviteLinkKey = "InviteLink";

    std::string RoomVersion;
    std::string GameId;    // "all-fives", "draw" or "block"
    std::string RoomType;  // "matchmaking" or "lobby"
    int32_t MaxScore = 0;  // the score that ends the game
    std::string InviteLink;

    static SerializableDominoesRoomProperties From(const RoomProperties& properties);
    RoomProperties ToRoomProperties() const;
};

struct SerializableDominoesPlayerProperties {
    static constexpr const char* FirebasePlayerIdKey = "firebase-player-id";
    static constexpr const char* FirebaseUserIdKey = "firebase-user-id";
    static constexpr const char* AvatarKey = "avatar";
    static constexpr const char* CountryKey = "country";
    static constexpr const char* RegistrationDateKey = "registrationDate";
    static constexpr const char* DominoesStyleKey = "dominoes-style";
    static constexpr const char* ApplicationStyleKey = "application-style";

    std::string FirebasePlayerId;
    std::string FirebaseUserId;
    std::string Avatar;
    std::string Country;
    std::string DominoesStyle;
    std::string ApplicationStyle;
    int64_t RegistrationDate = 0;  // in seconds since 1970

    static SerializableDominoesPlayerProperties From(const RoomProperties& properties);
    RoomProperties ToRoomProperties() const;
};

}  // namespace Tavrinomek::Common
