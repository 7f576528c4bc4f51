#include "storage/mappers/LinkMappers.h"

#include "base/Words.h"
#include "core/Collections.h"

namespace Tavrinomek::Common {

namespace {

constexpr const char* LinkTypeKey = "link_type";
constexpr const char* LobbyRoomIdKey = "lobby_room_id";

constexpr Word<DynamicLinkType> LinkTypes[] = {{DynamicLinkType::LobbyInvite, "link_type"}};

}  // namespace

DynamicLinkPayload DynamicLinkPayloadMapper::Map(const LinkArguments& arguments) {
    DynamicLinkPayload payload;
    payload.LinkType = FindValue(LinkTypes, Get(arguments, LinkTypeKey));
    payload.LobbyRoomId = Get(arguments, LobbyRoomIdKey);
    return payload;
}

LinkArguments DynamicLinkPayloadDictionaryMapper::Map(const DynamicLinkPayload& payload) {
    LinkArguments arguments{{LinkTypeKey, FindWord(LinkTypes, payload.LinkType)}};
    if (!payload.LobbyRoomId.empty()) arguments[LobbyRoomIdKey] = payload.LobbyRoomId;
    return arguments;
}

}  // namespace Tavrinomek::Common
