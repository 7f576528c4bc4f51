// A place on the table that holds one thing, such as a tile, and can hand it to another place. Whoever gets it shows it
// where it was, until ResetContent lets it glide home.
#pragma once

#include "platform/canvas/Curve.h"
#include "ui/View.h"

namespace Tavrinomek::Common {

enum class ResettingMode { BySpeed = 0, ByTime = 1 };
BOOST_DESCRIBE_ENUM(ResettingMode, BySpeed, ByTime)

class ContentHolderView : public View {
public:
    bool IsEmpty() const { return !_holdedObject; }
    bool IsResetting() const { return _resettingAction.IsRunning(); }

    // With worldPositionStays, nothing moves on the screen.
    void Hold(Component& target, bool worldPositionStays = true);
    void Release(SceneObject& parent);  // gives the content away to that parent
    void Forget() { _holdedObject = nullptr; }
    void PassContent(ContentHolderView& targetHolder, bool worldPositionStays = true);  // what was there is destroyed

    // They move the whole place; with worldPositionStays, the content follows later.
    void SetPosition(Vector3 position, bool worldPositionStays);
    void SetAnchoredPosition(Vector2 position, bool worldPositionStays);
    void SetSiblingIndex(int index, bool worldPositionStays);

    void ResetContent(float delay = 0);
    void ResetContent(ResettingMode mode, float resettingValue, float delay = 0);
    void StopResetting() { _resettingAction.Stop(); }

    // Takes over what the scene file has put there, if nothing is held yet; returns whether the content is a T.
    template <class T>
    bool FindContent() {
        const auto& children = _contentHolder->Children();
        if (IsEmpty() && !children.empty()) _holdedObject = children.front()->Find<T>();
        return GetContent<T>();
    }
    template <class T>
    T* GetContent() const {
        return dynamic_cast<T*>(_holdedObject.Get());
    }

protected:
    SceneObject& ContentHolder() const { return *_contentHolder; }

private:
    template <class Change>
    void MoveView(bool worldPositionStays, Change change);

    Handle<SceneObject> _contentHolder;
    Curve _resettingCurve;
    ResettingMode _defaultResettingMode = ResettingMode::BySpeed;
    float _defaultResettingValue = 0;  // seconds, or canvas pixels a second

    RoutineHandle _resettingAction;
    Handle<Component> _holdedObject;

    BOOST_DESCRIBE_CLASS(ContentHolderView, (View), (), (),
                         (_contentHolder, _resettingCurve, _defaultResettingMode, _defaultResettingValue))
};

// The curve's value after that share of its length.
float Ease(const Curve& curve, float progress);

// Between two turns in degrees, the short way round.
Vector3 LerpAngles(Vector3 from, Vector3 to, float progress);

}  // namespace Tavrinomek::Common
