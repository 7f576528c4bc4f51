#include "storage/mappers/LinkMappers.h"

#include <gtest/gtest.h>

namespace Tavrinomek::Common {
namespace {

TEST(LinkMappers, AnInvitationNamesTheRoom) {
    DynamicLinkPayload invitation;
    invitation.LinkType = DynamicLinkType::LobbyInvite;
    invitation.LobbyRoomId = "room";
    const auto arguments = DynamicLinkPayloadDictionaryMapper::Map(invitation);
    EXPECT_EQ(arguments.front(), std::pair(std::string("lobby_room_id"), std::string("room")));
    for (const size_t arrived : {size_t(1), arguments.size()}) {
        const auto payload =
            DynamicLinkPayloadMapper::Map(LinkArguments(arguments.begin(), arguments.begin() + long(arrived)));
        EXPECT_EQ(payload.LinkType, DynamicLinkType::LobbyInvite);
        EXPECT_EQ(payload.LobbyRoomId, "room");
    }
    EXPECT_EQ(DynamicLinkPayloadMapper::Map({{"link_type", "lobby"}}).LinkType, DynamicLinkType::None);
}

}  // namespace
}  // namespace Tavrinomek::Common
