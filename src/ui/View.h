// The base of every widget of the game. It gives the widget its look from the theme, or from a style of its own, lets
// it move things over time, and plays sounds.
//
//     class GameIconView : public Themed<StyleGroupId::Application> {
//         void Invalidate() override { _icon->SetPicture(GetEnvironmentSprite(…)); }
//
// Most widgets need no code for their colours: their files take them from the theme, see ThemedGraphic.h.
#pragma once

#include "app/audio/AudioId.h"
#include "app/themes/EnvironmentSystem.h"
#include "platform/canvas/Graphic.h"
#include "ui/Listener.h"

namespace Tavrinomek::Common {

class View : public Component {
public:
    // From now on the style's values come before those of the theme, for this view only.
    void SetStyle(StyleGroupId groupId, const std::string& styleId);
    void SetStyle(std::shared_ptr<const Style> style);

    Color GetEnvironmentColor(EnvironmentPropertyId id) const { return Environment(id).Get<Color>(); }
    const Gradient& GetEnvironmentGradient(EnvironmentPropertyId id) const { return Environment(id).Get<Gradient>(); }
    const Picture& GetEnvironmentSprite(EnvironmentPropertyId id) const { return Environment(id).Get<Picture>(); }
    float GetEnvironmentFloat(EnvironmentPropertyId id) const { return Environment(id).Get<float>(); }
    template <class T>
    const std::vector<T>& GetEnvironmentArray(EnvironmentPropertyId id) const {
        return Environment(id).Get<std::vector<T>>();
    }

protected:
    virtual void OnCreateView() {}
    virtual void Invalidate() {}  // takes the look from the theme, at the beginning and whenever it has changed
    virtual void OnStartView() {}
    virtual void OnEnableView() {}
    virtual void OnDisableView() {}
    virtual void OnDestroyView() {}
    virtual void OnEnvironmentChanged(const EnvironmentChangedEventArgs& /*change*/) {}

    // Calls back in every frame with a progress that ends at 1, then once more at the end. Stands still with game time.
    using ProgressCallback = std::function<void(float progress)>;
    RoutineHandle StartContinuesAction(float duration, float delay, ProgressCallback callback,
                                       std::function<void()> onComplete = {});
    // The same for a motion that only pleases: whoever saves power sees its end at once.
    RoutineHandle StartOrnament(float duration, float delay, ProgressCallback callback);
    static void StopContinuesAction(const RoutineHandle& action) { action.Stop(); }

    void PlayAudio(AudioId audio) const;

private:
    void OnCreate() final;
    void OnStart() final { OnStartView(); }
    void OnEnable() final { OnEnableView(); }
    void OnDisable() final { OnDisableView(); }
    void OnDestroy() final { OnDestroyView(); }

    const EnvironmentProperty& Environment(EnvironmentPropertyId id) const;
    Routine RunContinuesAction(float duration, float delay, ProgressCallback callback,
                               std::function<void()> onComplete);

    std::shared_ptr<const Style> _style;
    bool _manualEnvironmentHandling = false;  // the view itself asks the theme when it needs to

    BOOST_DESCRIBE_CLASS(View, (Component), (), (), (_style, _manualEnvironmentHandling))
};

// A view that follows when another look of the application is chosen, or one for its own kind of widget.
template <StyleGroupId Group, class Base = View>
class Themed : public Base {
protected:
    void OnEnvironmentChanged(const EnvironmentChangedEventArgs& change) override {
        if (change.GroupId == Group || change.GroupId == StyleGroupId::Application) this->Invalidate();
    }

    BOOST_DESCRIBE_CLASS(Themed, (Base), (), (), ())
};

}  // namespace Tavrinomek::Common
