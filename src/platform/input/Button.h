// The plainest thing to click on. Views that look like a button put one on the object that is to be touched. It keeps
// the press from what it lies on, such as a dimmed ground that closes a dialog.
#pragma once

#include "base/flow/DataSource.h"
#include "platform/input/Pointer.h"
#include "platform/scene/Component.h"

namespace Engine {

class Button : public Component, public PressHandler, public ClickHandler {
public:
    EventsSource<> OnClick;
    EventsSource<bool> OnPress;  // true when a finger goes down on it, false when that ends

    // Switched off, it still catches the click and does nothing with it.
    bool IsInteractable() const { return _isInteractable; }
    void SetInteractable(bool isInteractable) { _isInteractable = isInteractable; }

    void OnPointerDown(const Touch&) override {
        if (_isInteractable) OnPress.Accept(true);
    }
    void OnPointerUp(const Touch&) override { OnPress.Accept(false); }
    void OnPointerClick(const Touch&) override {
        if (_isInteractable) OnClick.Accept();
    }

private:
    bool _isInteractable = true;

    BOOST_DESCRIBE_CLASS(Button, (Component), (), (), (_isInteractable))
};

}  // namespace Engine
