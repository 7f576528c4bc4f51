#include "storage/mappers/RoomMappers.h"

#include <gtest/gtest.h>

#include "storage/mappers/ChatMappers.h"

namespace Tavrinomek::Common {
namespace {

TEST(RoomMappers, ARoomTellsWhatIsPlayedInIt) {
    auto wanted = DominoesRoomProperties::Matchmaking(GameId::AllFives, "1.0", 150);
    wanted.InviteLink = "https://example.org/room";
    PhotonRoom room{.Id = "home", .IsUnreachable = false, .MaxPlayers = 1, .Players = {{.Id = "ann", .IsMe = true}}};
    room.Properties = SerializableDominoesRoomPropertiesMapper::Map(wanted).ToRoomProperties();
    EXPECT_EQ(room.Properties, (RoomProperties{{"RoomVersion", "1.0"},
                                               {"GameId", "all-fives"},
                                               {"RoomType", "matchmaking"},
                                               {"MaxScore", 150},
                                               {"InviteLink", "https://example.org/room"}}));
    const auto mapped = DominoesRoomMapper::Map(room);
    EXPECT_TRUE(mapped.IsFilled && mapped.Players.front().IsMe);
    EXPECT_EQ(mapped.Properties.ActiveGameId, GameId::AllFives);
    EXPECT_EQ(mapped.Properties.RoomType, DominoesRoomType::Matchmaking);
    EXPECT_EQ(mapped.Properties.MaxGameScore, 150);
}

TEST(RoomMappers, StrangePropertiesReadAsMissing) {
    const PhotonRoom room{.Properties = {{"GameId", "ALL-FIVES"}, {"RoomType", 1}, {"MaxScore", int64_t(100)}}};
    const auto mapped = DominoesRoomMapper::Map(room).Properties;
    EXPECT_EQ(mapped.ActiveGameId, GameId::None);
    EXPECT_EQ(mapped.RoomType, DominoesRoomType::None);
    EXPECT_EQ(mapped.MaxGameScore, 0);

    const DateTime epoch(1970, 1, 1);
    for (const RoomProperty& date : {RoomProperty("1"), RoomProperty(1), RoomProperty(INT64_MAX),
                                     RoomProperty(INT64_MIN), RoomProperty(int64_t(0))})
        EXPECT_EQ(DominoesPlayerMapper::Map({.Properties = {{"registrationDate", date}}}).RegistrationDate, epoch);
    const std::string endless(1'001, 'x');  // which the cloud would refuse together with the game
    EXPECT_EQ(DominoesPlayerMapper::Map({.Properties = {{"firebase-player-id", endless}}}).FirebasePlayerId, "");
}

TEST(RoomMappers, ABotHasAFaceFromTheLibraryAndPerhapsAnotherName) {
    const BotsLibraryEntry entry{.Name = "Emma", .Avatar = "Fox", .RegistrationDate = 86400};
    const auto bot = DominoesPlayerMapper::Map(entry);
    EXPECT_EQ(bot.Id, "[bot]");
    EXPECT_EQ(bot.Name, "Emma");
    EXPECT_EQ(bot.RegistrationDate, DateTime(1970, 1, 2));
    EXPECT_TRUE(bot.IsBot && bot.IsOnline && !bot.IsMe);
    EXPECT_EQ(DominoesPlayerMapper::Map(entry, "").Name, "");
}

TEST(ChatMappers, LinesSayOfWhatKindTheyAre) {
    EXPECT_EQ(ChatServiceMessageMapper::Map(ChatMessageType::Emoji, "a:b"), "emoji:a:b");
    EXPECT_EQ(ChatServiceMessageMapper::Map(ChatMessageType::None, "x"), "none:x");
    struct {
        const char* Text;
        ChatMessageType Type;
        const char* Payload;
    } const cases[] = {
        {"emoji:a:b", ChatMessageType::Emoji, "a:b"}, {"localized:hello", ChatMessageType::Localized, "hello"},
        {"custom:", ChatMessageType::Custom, ""},     {":rest", ChatMessageType::None, "rest"},
        {"hello", ChatMessageType::None, ""},         {"", ChatMessageType::None, ""}};
    for (const auto& [text, type, payload] : cases) {
        const auto message = ChatMessageMapper::Map({.SenderId = "ann", .Message = text});
        EXPECT_EQ(message.MessageType, type) << text;
        EXPECT_EQ(message.Payload, payload) << text;
    }
}

}  // namespace
}  // namespace Tavrinomek::Common
