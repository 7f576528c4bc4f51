#include "core/Libraries.h"

#include <gmock/gmock.h>

#include "game/bots/BotsLibrary.h"
#include "game/rooms/ChatLibraries.h"
#include "platform/canvas/Picture.h"

namespace Tavrinomek::Common {
namespace {

using Kind = ResourceKind;

std::set<std::string> ReadList(const std::string& name) {
    std::istringstream text(Resources::Instance().Read(Kind::Library, name));
    std::set<std::string> entries;
    for (std::string entry; std::getline(text, entry, ';');) entries.insert(entry);
    return entries;
}

template <class Entries>
size_t CountIds(const Entries& entries) {
    std::set<std::string> ids;
    for (const auto& entry : entries) ids.insert(entry.Id);
    return ids.size();
}

TEST(Libraries, ComputerPlayersLookLikeEverybodyElse) {
    const auto library = BotsLibrary::Load().Result();
    ASSERT_TRUE(library);
    EXPECT_GE(library->Bots.size(), 24u);
    auto bots = library->Bots;
    bots.push_back(library->DefaultBot);
    std::set<std::string> names, ids, users;
    for (const auto& bot : bots) {
        EXPECT_TRUE(names.insert(bot.Name).second && !bot.Name.empty()) << bot.Name;
        EXPECT_TRUE(ids.insert(bot.FirebasePlayerId).second && !bot.FirebasePlayerId.empty()) << bot.Name;
        EXPECT_TRUE(users.insert(bot.FirebaseUserId).second && !bot.FirebaseUserId.empty()) << bot.Name;
        const bool isComputer = bot.Name == library->DefaultBot.Name;  // whose picture nobody else has
        EXPECT_THAT(ReadList("avatars-library"), testing::Contains(bot.Avatar).Times(isComputer ? 0 : 1)) << bot.Name;
        EXPECT_THAT(ReadList("countries-library"), testing::Contains(bot.Country)) << bot.Name;
        EXPECT_GT(bot.RegistrationDate, 0) << bot.Name;
        EXPECT_TRUE(Resources::Instance().Has(Kind::Theme, "Application/" + bot.ApplicationStyle)) << bot.Name;
        EXPECT_TRUE(Resources::Instance().Has(Kind::Theme, "DiceView/" + bot.DicesStyle)) << bot.Name;
    }
}

TEST(Libraries, AvatarsAndFlagsHavePictures) {
    for (const auto& avatar : ReadList("avatars-library")) EXPECT_TRUE(Picture::Exists("Avatars/" + avatar)) << avatar;
    for (const auto& country : ReadList("countries-library"))
        EXPECT_TRUE(Picture::Exists("Countries/" + country)) << country;
}

TEST(Libraries, QuickMessagesAndEmojisAreThere) {
    const auto emojis = EmojiLibrary::Load().Result();
    ASSERT_TRUE(emojis);
    EXPECT_GE(emojis->Entries.size(), 16u);
    EXPECT_EQ(CountIds(emojis->Entries), emojis->Entries.size());
    for (const auto& emoji : emojis->Entries) EXPECT_TRUE(Picture::Exists(emoji.Emoji)) << emoji.Id;

    const auto messages = MessagesLibrary::Load().Result();
    ASSERT_TRUE(messages);
    EXPECT_GE(messages->Entries.size(), 12u);
    EXPECT_EQ(CountIds(messages->Entries), messages->Entries.size());
}

TEST(Libraries, AMissingOneIsNoneAndABrokenOneFails) {
    EXPECT_FALSE(LoadLibrary<BotsLibrary>("nothing").Result());
    Resources::Instance().Define(Kind::Library, BotsLibrary::LibResName, "{");
    EXPECT_TRUE(BotsLibrary::Load().IsFaulted());
}

}  // namespace
}  // namespace Tavrinomek::Common
