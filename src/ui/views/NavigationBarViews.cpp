#include "ui/views/NavigationBarViews.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(NavigationBarButtonView)
ENGINE_COMPONENT(NavigationBarView)

void NavigationBarButtonView::SetSelected(bool isSelected) {
    _activeContent->SetActive(isSelected);
    _idleContent->SetActive(!isSelected);
}

void NavigationBarButtonView::SetText(StringId text) {
    for (auto* label : Object().FindAllInChildren<LocalizedText>()) label->SetLocalizedText(text);
}

void NavigationBarView::OnCreateView() {
    for (int page = 0; page < int(_buttons.size()); ++page)
        _buttons[page]->OnClickListener = [this, page] {
            if (page != SelectedButtonIndex()) SetSelectedPage(page, true);
        };
}

int NavigationBarView::SelectedButtonIndex() const {
    const auto selected = std::ranges::find_if(_buttons, [](const auto& button) { return button->IsSelected(); });
    return selected == _buttons.end() ? -1 : int(selected - _buttons.begin());
}

void NavigationBarView::SetSelectedPage(int index, bool notify) {
    for (int page = 0; page < int(_buttons.size()); ++page) _buttons[page]->SetSelected(page == index);
    if (notify) OnPageChangedListener(index);
}

}  // namespace Tavrinomek::Common
