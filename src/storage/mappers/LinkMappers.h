// What an invitation to a friend's room carries in its link.
#pragma once

#include <map>

#include "game/records/DynamicLinkPayload.h"

namespace Tavrinomek::Common {

using LinkArguments = std::map<std::string, std::string>;

struct DynamicLinkPayloadMapper {
    static DynamicLinkPayload Map(const LinkArguments& arguments);
};

struct DynamicLinkPayloadDictionaryMapper {
    static LinkArguments Map(const DynamicLinkPayload& payload);
};

}  // namespace Tavrinomek::Common
