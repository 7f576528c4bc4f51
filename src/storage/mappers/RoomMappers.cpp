/*
 * Turns rooms and players of the room layer into the game's own records. A room is unpacked in two
 * steps: its raw properties first become a serializable struct, then typed values, and each of its
 * players goes through the player mapping. Only room properties are also mapped back, using the
 * same tables of words, so that what one side writes the other can read.
 */
#include "storage/mappers/RoomMappers.h"

#include "base/Words.h"
#include "core/Collections.h"
#include "core/time/Dates.h"
#include "game/DominoesVariants.h"
#include "storage/mappers/EntityMappers.h"

namespace Tavrinomek::Common {

namespace {

// Read in both directions, from word to type and from type to word, so each may stand here only
// once.
constexpr Word<DominoesRoomType> RoomTypes[] = {{DominoesRoomType::Matchmaking, "matchmaking"},
                                                {DominoesRoomType::Lobby, "lobby"}};

}  // namespace

// Draws on two sources: the id, the nickname and the states come from the player itself, the rest
// from the properties attached to it.
DominoesPlayer DominoesPlayerMapper::Map(const PhotonPlayer& gamePlayer) {
    const auto properties = SerializableDominoesPlayerProperties::From(gamePlayer.Properties);
    DominoesPlayer player;
    player.Id = gamePlayer.Id;
    player.FirebasePlayerId = properties.FirebasePlayerId;
    player.FirebaseUserId = properties.FirebaseUserId;
    player.Name = ToShownName(gamePlayer.Nickname);
    player.Avatar = properties.Avatar;
    player.Country = properties.Country;
    player.DicesStyle = properties.DominoesStyle;
    player.ApplicationStyle = properties.ApplicationStyle;
    player.IsMe = gamePlayer.IsMe;
    player.IsBot = gamePlayer.IsBot;
    player.IsOnline = gamePlayer.IsOnline;
    player.IsAway = gamePlayer.IsAway;
    player.RegistrationDate = ToDateTime(properties.RegistrationDate);
    return player;
}

// All bots share the one BotId, so it can't tell two of them apart; the Firebase ids come from the
// library entry. A custom name replaces the library's even if it is empty, and neither passes
// through ToShownName.
DominoesPlayer DominoesPlayerMapper::Map(const BotsLibraryEntry& entry, const std::optional<std::string>& customName) {
    DominoesPlayer player;
    player.Id = DominoesPlayer::BotId;
    player.FirebasePlayerId = entry.FirebasePlayerId;
    player.FirebaseUserId = entry.FirebaseUserId;
    player.Name = customName.value_or(entry.Name);
    player.Avatar = entry.Avatar;
    player.Country = entry.Country;
    player.DicesStyle = entry.DicesStyle;
    player.ApplicationStyle = entry.ApplicationStyle;
    player.IsBot = true;
    player.IsOnline = true;
    player.RegistrationDate = ToDateTime(entry.RegistrationDate);
    return player;
}

DominoesRoomProperties DominoesRoomPropertiesMapper::Map(const SerializableDominoesRoomProperties& properties) {
    DominoesRoomProperties mapped;
    mapped.MaxGameScore = properties.MaxScore;
    // The room carries the game as a word, which is looked up among the variants; the mapping
    // below writes the same RoomWord.
    mapped.ActiveGameId = FindVariant(&DominoesVariant::RoomWord, properties.GameId).Game;
    mapped.RoomVersion = properties.RoomVersion;
    mapped.RoomType = FindValue(RoomTypes, properties.RoomType);
    mapped.InviteLink = properties.InviteLink;
    return mapped;
}

SerializableDominoesRoomProperties SerializableDominoesRoomPropertiesMapper::Map(
    const DominoesRoomProperties& roomProperties) {
    return {.RoomVersion = roomProperties.RoomVersion,
            .GameId = std::string(VariantOf(roomProperties.ActiveGameId).RoomWord),
            .RoomType = FindWord(RoomTypes, roomProperties.RoomType),
            .MaxScore = roomProperties.MaxGameScore,
            .InviteLink = roomProperties.InviteLink};
}

DominoesRoom DominoesRoomMapper::Map(const PhotonRoom& gameRoom) {
    // Map is overloaded for bots, so its bare name couldn't be handed to MapTo; the lambda picks
    // the overload.
    const auto mapPlayer = [](const PhotonPlayer& player) { return DominoesPlayerMapper::Map(player); };
    const auto properties = SerializableDominoesRoomProperties::From(gameRoom.Properties);
    return {.Id = gameRoom.Id,
            .MaxPlayers = gameRoom.MaxPlayers,
            .CurrentPlayers = gameRoom.CurrentPlayers(),
            .IsMaster = gameRoom.IsMaster,
            .IsUnreachable = gameRoom.IsUnreachable,
            .IsOnline = gameRoom.IsOnline,
            .IsFilled = gameRoom.IsFilled(),
            .IsPublic = gameRoom.IsPublic,
            .IsOpen = gameRoom.IsOpen,
            .Players = MapTo(gameRoom.Players, mapPlayer),
            .Properties = DominoesRoomPropertiesMapper::Map(properties)};
}

}  // namespace Tavrinomek::Common
