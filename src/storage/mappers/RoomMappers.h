// Rooms and players as the room layer has them, turned into those that the game knows, and back.
#pragma once

#include <optional>

#include "game/bots/BotsLibrary.h"
#include "game/records/DominoesRoom.h"
#include "game/rooms/PhotonRoom.h"
#include "game/rooms/SerializableProperties.h"

namespace Tavrinomek::Common {

struct DominoesPlayerMapper {
    static DominoesPlayer Map(const PhotonPlayer& gamePlayer);
    static DominoesPlayer Map(const BotsLibraryEntry& entry, const std::optional<std::string>& customName = {});
};

struct DominoesRoomPropertiesMapper {
    static DominoesRoomProperties Map(const SerializableDominoesRoomProperties& properties);
};

struct SerializableDominoesRoomPropertiesMapper {
    static SerializableDominoesRoomProperties Map(const DominoesRoomProperties& roomProperties);
};

struct DominoesRoomMapper {
    static DominoesRoom Map(const PhotonRoom& gameRoom);
};

}  // namespace Tavrinomek::Common
