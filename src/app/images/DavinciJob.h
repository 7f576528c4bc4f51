// Loads one picture from its network address: from the files kept of earlier downloads, or by one download that all who
// ask for the address at that time share. What was loaded lately is there at once. Somebody else may have chosen the
// address, so a download has its limits.
#pragma once

#include <functional>
#include <string>

#include "base/Task.h"
#include "platform/canvas/Picture.h"

namespace Tavrinomek::Core {

class DavinciJob {
public:
    explicit DavinciJob(std::string path) : Path(std::move(path)) {}

    const std::string Path;

    // Fails when the address is no absolute http or https one, or no picture comes from there. A download ends as soon
    // as nobody who has asked for it wants the picture any more.
    Task<Picture> Execute(std::function<bool()> isWanted = [] { return true; }) const;
};

}  // namespace Tavrinomek::Core
