// Saves power by showing half as many frames, and no motions that only please.
#pragma once

namespace Tavrinomek::Core {

class EcoSystem {
public:
    static EcoSystem& Instance();
    EcoSystem() { Initialize(); }

    void Initialize();  // on or off, as was kept
    void SetEcoEnabled(bool isEnabled);

    // The kept choice; off until somebody has made it. Then motions that only please are left out, too.
    static bool IsEcoModeEnabled();
    void SetEcoModeEnabled(bool isEnabled);
};

}  // namespace Tavrinomek::Core
