// The bar at the foot of the menu: one button a page, of which one is selected.
#pragma once

#include "core/text/LocalizedText.h"
#include "platform/canvas/Canvas.h"
#include "ui/buttons/AbstractButton.h"

namespace Tavrinomek::Common {

// It has one face for when its page is open, and one for when it isn't.
class NavigationBarButtonView : public AbstractButton {
public:
    bool IsSelected() const { return _activeContent->IsActive(); }
    void SetSelected(bool isSelected);

    // Selects one of a row, or none. What marks the selected one slides along from the one before.
    static void Select(const std::vector<Handle<NavigationBarButtonView>>& row,
                       const NavigationBarButtonView* selected);
    void SetText(StringId text);

private:
    void PlayOnClickSfx() override { PlayAudio(AudioId::NavigationButtonClick); }

    void SlideFrom(float place);
    float PlaceOfTile() const;  // in the row
    void ShowTile(float besideButton, float opacityOfText);

    Handle<SceneObject> _activeContent;
    Handle<CanvasGroup> _activeText;
    Handle<SceneObject> _idleContent;
    RoutineHandle _slide;

    BOOST_DESCRIBE_CLASS(NavigationBarButtonView, (AbstractButton), (), (), (_activeContent, _activeText, _idleContent))
};

class NavigationBarView : public View {
public:
    Listener<int /*page*/> OnPageChangedListener;

    int SelectedButtonIndex() const;                       // −1: none
    void SetSelectedPage(int index, bool notify = false);  // one that isn't there: none

private:
    void OnCreateView() override;

    std::vector<Handle<NavigationBarButtonView>> _buttons;  // in the order of their pages

    BOOST_DESCRIBE_CLASS(NavigationBarView, (View), (), (), (_buttons))
};

}  // namespace Tavrinomek::Common
