// The board of the jackpot: a token falls past pins into one of the slots below them.
#pragma once

#include "app/animation/AbstractAnimation.h"
#include "platform/canvas/Label.h"
#include "platform/canvas/ParticleBurst.h"
#include "platform/physics/PhysicsWorld.h"
#include "presentation/presenters/JackpotPresenter.h"
#include "ui/View.h"

namespace Tavrinomek::Common {

// It sparks and clicks on whatever it hits.
class JackpotTokenView : public View, public CollisionHandler {
public:
    void Drop() { _target->SetFixed(false); }
    void Freeze(Vector3 position);  // within its parent

private:
    void OnEnableView() override { _target->SetForce(_gravity.Flat() * PhysicsWorld::StepTime); }
    void OnCollision(Collider& other, float speed) override;

    Vector3 _gravity;
    Handle<Body> _target;
    Handle<ParticleBurst> _light;

    BOOST_DESCRIBE_CLASS(JackpotTokenView, (View), (), (), (_gravity, _target, _light))
};

// A pin that lights up when the token hits it.
class JackpotPinView : public Component, public CollisionHandler {
    void OnCollision(Collider&, float) override { _flash->Play(); }

    Handle<AbstractAnimation> _flash;

    BOOST_DESCRIBE_CLASS(JackpotPinView, (Component), (), (), (_flash))
};

class JackpotPrizeView : public View, public TriggerHandler {
public:
    Listener<> OnChipEnterAction;

    void SetPrizeValue(const std::string& value) { _valueText->SetText(value); }
    void SetSelected(bool selected);  // its light grows or goes out

private:
    void OnCreateView() override { _startScale = _light->Rect().LocalScale(); }
    void OnTriggerEnter(Collider& visitor) override;

    Handle<Label> _valueText;
    Handle<SceneObject> _light;
    bool _selected = false;
    Vector3 _startScale;
    RoutineHandle _selectionCoroutine;

    BOOST_DESCRIBE_CLASS(JackpotPrizeView, (View), (), (), (_valueText, _light))
};

class JackpotBoardView : public View {
public:
    Listener<int> OnTokenDrop;  // the slot, once for each drop

    void SetPrizes(const std::vector<JackpotPrizeViewModel>& prizes);
    void SetPrizesSelected(bool selected);
    void SetPrizeSelected(int slot) { _prizes.at(slot)->SetSelected(true); }

    void Drop();
    void Freeze();  // the token waits above the pins

private:
    void OnStartView() override;
    Routine Fall();
    void Report(int slot);

    Handle<JackpotTokenView> _token;
    Handle<AbstractAnimation> _tokenEnterAnimation;
    std::vector<Handle<JackpotPrizeView>> _prizes;
    Vector3 _tokenDropPosition;
    float _tokenTossHeight = 0;  // how far above that it begins to fall
    float _tokenDropSpread = 0;  // and how far aside, at most

    RoutineHandle _fall;

    BOOST_DESCRIBE_CLASS(JackpotBoardView, (View), (), (),
                         (_token, _tokenEnterAnimation, _prizes, _tokenDropPosition, _tokenTossHeight,
                          _tokenDropSpread))
};

// A light that blinks. Its neighbours do so a little later.
class DecorLightingBehaviour : public Component {
    void OnStart() override { StartRoutine(Blink()); }
    Routine Blink();

    Handle<Graphic> _spriteRenderer;
    Color _activeColor, _idleColor;
    float _fadeDuration = 0.5f;  // for which each colour stays, in seconds
    float _fadeOffset = 0;       // before the first one

    BOOST_DESCRIBE_CLASS(DecorLightingBehaviour, (Component), (), (),
                         (_spriteRenderer, _activeColor, _idleColor, _fadeDuration, _fadeOffset))
};

}  // namespace Tavrinomek::Common
