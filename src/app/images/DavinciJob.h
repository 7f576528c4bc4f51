// Loads one picture from its network address: from the files kept of earlier downloads, or by one download that all who
// ask for the address at that time share. What was loaded lately is there at once.
#pragma once

#include <string>

#include "base/Task.h"
#include "platform/canvas/Picture.h"

namespace Tavrinomek::Core {

class DavinciJob {
public:
    explicit DavinciJob(std::string path) : Path(std::move(path)) {}

    const std::string Path;

    // Fails when the address is no absolute http or https one, or no picture comes from there.
    Task<Picture> Execute() const;
};

}  // namespace Tavrinomek::Core
