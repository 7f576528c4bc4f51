// Saves power by showing half as many frames.
#pragma once

namespace Tavrinomek::Core {

class EcoSystem {
public:
    static EcoSystem& Instance();
    EcoSystem() { Initialize(); }

    void Initialize();  // on or off, as was kept
    void SetEcoEnabled(bool isEnabled);

    // The kept choice; off until somebody has made it.
    bool IsEcoModeEnabled() const;
    void SetEcoModeEnabled(bool isEnabled);
};

}  // namespace Tavrinomek::Core
