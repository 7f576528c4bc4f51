// What everything that can be tapped has in common: it sinks under the finger, clicks audibly, tells its one listener,
// and comes and goes with its animations. It is also a button of its own, whose scene file says what it looks like.
//
//     _btnShare->OnClickListener = [this] { Presenter().OnBtnShareClick(); };
//     _btnShare->SetVisible(_isShareable);
#pragma once

#include "platform/canvas/Shape.h"
#include "platform/input/Button.h"
#include "ui/HideableView.h"

namespace Tavrinomek::Common {

class AbstractButton : public HideableView {
public:
    AbstractButton() : HideableView(true) {}

    Listener<AbstractButton&> OnClickListener;

    // Switched off, it still keeps taps from what it lies on.
    bool IsInteractable() const { return _selfButton->IsInteractable(); }
    void SetInteractable(bool isInteractable);

protected:
    void OnCreateView() override;
    void OnStartView() override;
    void OnDisableView() override;
    virtual void PlayOnClickSfx() { PlayAudio(AudioId::AbstractButtonClick); }
    virtual bool HearsClicks() const { return true; }

private:
    void Click();
    void Press(bool isPressed);
    Routine MoveFace(bool isPressed);
    void SetSunk(float sunk);

    OptionalHandle<Button> _selfButton;  // that of its own object, unless the file names another one

    bool _interactable = true;  // as the file says; later SetInteractable has the word

    // What answers a finger: a slab and the face on it sink, with what lies around and on them; a light goes on.
    std::vector<Handle<Shape>> _slab;
    std::vector<Handle<SceneObject>> _face;
    OptionalHandle<SceneObject> _pressedLight;

    // Seen while it can be tapped, and while it can't.
    OptionalHandle<SceneObject> _usableContent;
    OptionalHandle<SceneObject> _unusableContent;

    RoutineHandle _faceMotion;
    float _sunk = 0;  // in canvas pixels

    BOOST_DESCRIBE_CLASS(AbstractButton, (HideableView), (), (),
                         (_selfButton, _interactable, _slab, _face, _pressedLight, _usableContent, _unusableContent))
};

}  // namespace Tavrinomek::Common
