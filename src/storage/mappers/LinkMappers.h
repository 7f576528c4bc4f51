// What an invitation to a friend's room carries in its link.
#pragma once

#include <map>
#include <string>
#include <utility>
#include <vector>

#include "game/records/DynamicLinkPayload.h"

namespace Tavrinomek::Common {

using LinkArguments = std::map<std::string, std::string>;

struct DynamicLinkPayloadMapper {
    static DynamicLinkPayload Map(const LinkArguments& arguments);
};

// The room stands first: of a link that is pasted into a terminal without quotes, only that much arrives.
struct DynamicLinkPayloadDictionaryMapper {
    static std::vector<std::pair<std::string, std::string>> Map(const DynamicLinkPayload& payload);
};

}  // namespace Tavrinomek::Common
