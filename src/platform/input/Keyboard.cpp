#include "platform/input/Keyboard.h"

#include "base/Guard.h"
#include "base/Singletons.h"
#include "platform/input/InputField.h"
#include "platform/scene/SceneObject.h"

namespace Engine {

Keyboard& Keyboard::Instance() { return Singletons::Get<Keyboard>(); }

Keyboard::Keyboard() {
    InputEvents::Instance().Listen([this](const InputEvent& event) {
        const auto* key = std::get_if<KeyEvent>(&event);
        const auto* text = std::get_if<TextEvent>(&event);
        InputField* field = Typing();
        if (field && key) Guarded("typing", [&] { field->PressKey(*key); });
        if (field && text) Guarded("typing", [&] { field->Type(text->Text); });
        if (field || !key || key->IsRepeated) return;
        const bool isHeld = _holder && _holder->IsOn();
        if (!isHeld)
            OnKeyDown.Accept(key->Which);
        else if (_onHeldKeyDown)
            Guarded("a key", [&] { _onHeldKeyDown(key->Which); });
    });
}

void Keyboard::KeepFromOthers(Component& holder, std::function<void(Key)> onKeyDown) {
    _holder = holder;
    _onHeldKeyDown = std::move(onKeyDown);
}

InputField* Keyboard::Typing() const {
    InputField* field = _typing.Get();
    return field && field->IsOn() ? field : nullptr;
}

void Keyboard::SetTyping(InputField* field) { _typing = field; }

void Keyboard::EndTypingOutside(const SceneObject* object) {
    InputField* field = _typing.Get();
    if (!field) return;
    for (; object; object = object->Parent())
        if (object == &field->Object()) return;
    field->EndEditing();
}

}  // namespace Engine
