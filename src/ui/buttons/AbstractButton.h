// What everything that can be tapped has in common: it sinks under the finger, clicks audibly, tells its one listener,
// and comes and goes with its animations.
//
//     _btnShare->OnClickListener = [this] { Presenter().OnBtnShareClick(); };
//     _btnShare->SetVisible(_isShareable);
#pragma once

#include "app/animation/AbstractAnimation.h"
#include "platform/input/Button.h"
#include "ui/View.h"

namespace Tavrinomek::Common {

class AbstractButton : public View {
public:
    Listener<AbstractButton&> OnClickListener;

    bool IsVisible() const { return _visible; }  // as it was last asked for
    void SetVisible(bool visible);
    void Show() { SetVisible(true); }
    void Hide() { SetVisible(false); }

    // Switched off, it still keeps taps from what it lies on.
    bool IsInteractable() const { return _selfButton->IsInteractable(); }
    void SetInteractable(bool isInteractable);

    void CheckFields() const override;

protected:
    void OnCreateView() override;
    void OnStartView() override;
    void OnDisableView() override;
    virtual void PlayOnClickSfx() { PlayAudio(AudioId::AbstractButtonClick); }

private:
    void Click();
    void Press(bool isPressed);
    Routine MoveFace(bool isPressed);
    void SetSunk(float sunk);

    OptionalHandle<Button> _selfButton;  // that of its own object, unless the file names another one
    OptionalHandle<SceneObject> _face;   // sinks into its edge while it is pressed
    OptionalHandle<SceneObject> _content;
    OptionalHandle<AbstractAnimation> _enterAnimation;  // these two switch the content themselves
    OptionalHandle<AbstractAnimation> _exitAnimation;
    bool _visible = true;

    RoutineHandle _faceMotion;
    float _sunk = 0;  // in canvas pixels

    BOOST_DESCRIBE_CLASS(AbstractButton, (View), (Show, Hide), (),
                         (_selfButton, _face, _content, _enterAnimation, _exitAnimation, _visible))
};

}  // namespace Tavrinomek::Common
