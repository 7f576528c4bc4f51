// Notes what has happened to the scenes since the last picture, so that the display looks only when there is something
// to see.
#pragma once

#include "base/Singletons.h"

namespace Engine {

struct SceneChanges {
    bool HasNewTree = true;  // objects or components came, went, changed places, were switched on or off
    bool HasNewLook = true;  // something moved, or is drawn differently

    static SceneChanges& Instance() { return Singletons::Get<SceneChanges>(); }
};

}  // namespace Engine
