// The bar at the foot of the menu: one button a page, of which one is selected.
#pragma once

#include "core/text/LocalizedText.h"
#include "ui/buttons/AbstractButton.h"

namespace Tavrinomek::Common {

// It has one face for when its page is open, and one for when it isn't.
class NavigationBarButtonView : public AbstractButton {
public:
    bool IsSelected() const { return _activeContent->IsActive(); }
    void SetSelected(bool isSelected);
    void SetText(StringId text);

private:
    void PlayOnClickSfx() override { PlayAudio(AudioId::NavigationButtonClick); }

    Handle<SceneObject> _activeContent;
    Handle<SceneObject> _idleContent;

    BOOST_DESCRIBE_CLASS(NavigationBarButtonView, (AbstractButton), (), (), (_activeContent, _idleContent))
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
