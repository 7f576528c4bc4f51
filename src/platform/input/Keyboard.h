// The keys. While somebody types into a text field, all keys go there and nobody else sees them.
#pragma once

#include <functional>

#include "base/Handle.h"
#include "base/flow/DataSource.h"
#include "platform/canvas/InputEvents.h"

namespace Engine {

class Component;
class InputField;
class SceneObject;

class Keyboard {
public:
    static Keyboard& Instance();
    Keyboard();

    // A key went down while nobody typed. Escape is the device's back key.
    EventsSource<Key> OnKeyDown;

    // While that component is on, nobody else hears of the keys.
    void KeepFromOthers(Component& holder, std::function<void(Key)> onKeyDown = nullptr);

    // The text field that gets what is typed, or none.
    InputField* Typing() const;
    void SetTyping(InputField* field);

    // A finger went down on that object, or beside everything.
    void EndTypingOutside(const SceneObject* object);

private:
    Handle<InputField> _typing;
    Handle<Component> _holder;
    std::function<void(Key)> _onHeldKeyDown;
};

}  // namespace Engine
