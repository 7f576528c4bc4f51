// The vibration of a phone. No machine that the game runs on so far has one, so there is nothing to feel.
#pragma once

#include "base/Singletons.h"

namespace Engine {

enum class Impact { Light, Medium, Heavy };

class Haptics {
public:
    static Haptics& Instance() { return Singletons::Get<Haptics>(); }

    bool IsEnabled() const { return _isEnabled; }
    void SetEnabled(bool isEnabled) { _isEnabled = isEnabled; }

    void Play(Impact) const {}

private:
    bool _isEnabled = true;
};

}  // namespace Engine
