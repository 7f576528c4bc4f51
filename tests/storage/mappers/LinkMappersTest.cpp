#include "storage/mappers/LinkMappers.h"

#include <gtest/gtest.h>

namespace Tavrinomek::Common {
namespace {

TEST(LinkMappers, AnInvitationNamesTheRoom) {
    DynamicLinkPayload invitation;
    invitation.LinkType = DynamicLinkType::LobbyInvite;
    invitation.LobbyRoomId = "room";
    const auto arguments = DynamicLinkPayloadDictionaryMapper::Map(invitation);
    EXPECT_EQ(arguments, (LinkArguments{{"link_type", "link_type"}, {"lobby_room_id", "room"}}));
    EXPECT_EQ(DynamicLinkPayloadMapper::Map(arguments).LobbyRoomId, "room");
    EXPECT_EQ(DynamicLinkPayloadMapper::Map({{"link_type", "lobby"}}).LinkType, DynamicLinkType::None);
}

}  // namespace
}  // namespace Tavrinomek::Common
