// What the cloud functions know of a request besides its form.
#pragma once

#include "server/cloud/CloudCatalog.h"
#include "server/cloud/CloudDatabase.h"

namespace Tavrinomek::Common {

struct Caller {
    UserRow User;
    const CloudCatalog* Catalog = nullptr;  // in their language
    int64_t Now = 0;
    bool IsRepeated = false;  // this request has been carried out already, but the player doesn't know
};

// Thrown by a function that doesn't do what it is asked to. Nothing has changed then.
struct Refusal {
    unsigned Status = 400;
};

}  // namespace Tavrinomek::Common
