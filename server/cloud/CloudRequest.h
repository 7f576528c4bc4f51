// What the cloud functions know of a request besides its form.
#pragma once

#include "server/cloud/CloudCatalog.h"
#include "server/cloud/CloudDatabase.h"

namespace Tavrinomek::Common {

struct Caller {
    UserRow User;
    const CloudCatalog* Catalog = nullptr;  // in their language
    int64_t Now = 0;
    std::string RequestId;  // its digest; none for what may be done any number of times

    RequestRow Request() const { return {User.UserId, RequestId, Now}; }
};

// Thrown by a function that doesn't do what it is asked to. Nothing has changed then.
struct Refusal {
    unsigned Status = 400;
};

}  // namespace Tavrinomek::Common
