// What a player wants the cloud to do once, from the tap on which they want it. A lost answer is asked for again with
// the same wish, and the cloud doesn't carry it out twice.
#pragma once

#include "base/UniqueId.h"
#include "cloud/KeptAnswers.h"

namespace Tavrinomek::Common {

struct Wish {
    std::string Id = NewUniqueId();
    KeptAnswers::Moment MadeAt = KeptAnswers::Now();
};

}  // namespace Tavrinomek::Common
