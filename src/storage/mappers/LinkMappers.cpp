/*
 * Translates between the arguments of a link and the payload that the game reads, with the same
 * two keys in both directions. Reading ignores the order of the arguments, while writing fixes it.
 */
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
    // Has to come after the lookup of the type, which would otherwise overwrite it. A room id
    // alone is enough to make an invitation.
    if (!payload.LobbyRoomId.empty()) payload.LinkType = DynamicLinkType::LobbyInvite;  // whatever follows
    return payload;
}

std::vector<std::pair<std::string, std::string>> DynamicLinkPayloadDictionaryMapper::Map(
    const DynamicLinkPayload& payload) {
    std::vector<std::pair<std::string, std::string>> arguments;
    if (!payload.LobbyRoomId.empty()) arguments.emplace_back(LobbyRoomIdKey, payload.LobbyRoomId);
    arguments.emplace_back(LinkTypeKey, FindWord(LinkTypes, payload.LinkType));
    return arguments;
}

}  // namespace Tavrinomek::Common
