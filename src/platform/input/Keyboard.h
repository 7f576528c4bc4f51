// The keys. While somebody types into a text field, all keys go there and nobody else sees them.
#pragma once

#include <set>

#include "platform/canvas/InputEvents.h"
#include "platform/scene/Handle.h"

namespace Engine {

class InputField;
class SceneObject;

class Keyboard {
public:
    static Keyboard& Instance();
    Keyboard();

    // True in the one frame in which the key went down. Escape is the device's back key.
    bool WentDown(Key key) const { return _wentDown.contains(key); }

    // The text field that gets what is typed, or none.
    InputField* Typing() const;
    void SetTyping(InputField* field);

    // A finger went down on that object, or beside everything.
    void EndTypingOutside(const SceneObject* object);

private:
    std::set<Key> _wentDown;
    Handle<InputField> _typing;
};

}  // namespace Engine
