#include "ui/views/NavigationBarViews.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(NavigationBarButtonView)
ENGINE_COMPONENT(NavigationBarView)

void NavigationBarButtonView::SetSelected(bool isSelected) {
    _slide.Stop();
    ShowTile(0, 1);
    _activeContent->SetActive(isSelected);
    _idleContent->SetActive(!isSelected);
}

void NavigationBarButtonView::Select(const std::vector<Handle<NavigationBarButtonView>>& row,
                                     const NavigationBarButtonView* selected) {
    const auto former = std::ranges::find_if(row, [](const auto& button) { return button->IsSelected(); });
    const auto start = former == row.end() ? std::nullopt : std::optional((*former)->PlaceOfTile());
    for (const auto& button : row) {
        const bool isSelected = button.Get() == selected;
        if (isSelected == button->IsSelected()) continue;
        button->SetSelected(isSelected);
        if (isSelected && start) button->SlideFrom(*start);
    }
}

// The tile covers the idle face when it arrives, and only then says where it is.
void NavigationBarButtonView::SlideFrom(float place) {
    constexpr float duration = 0.24f;
    constexpr float arrival = 0.7f;
    const float way = place - PlaceOfTile();
    const auto show = [=, this](float progress) {
        const float left = 1 - Clamp01(progress / arrival);
        ShowTile(way * left * left, Clamp01((progress - arrival) / (1 - arrival)));
        _idleContent->SetActive(left > 0);
    };
    show(0);
    _slide = StartOrnament(duration, 0, show);
}

float NavigationBarButtonView::PlaceOfTile() const {
    return Rect().AnchoredPosition().X + _activeContent->Rect().AnchoredPosition().X;
}

void NavigationBarButtonView::ShowTile(float besideButton, float opacityOfText) {
    UIRect& tile = _activeContent->Rect();
    tile.SetAnchoredPosition({besideButton, tile.AnchoredPosition().Y});
    _activeText->SetOpacity(opacityOfText);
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
    const bool isThere = index >= 0 && index < int(_buttons.size());
    NavigationBarButtonView::Select(_buttons, isThere ? _buttons[index].Get() : nullptr);
    if (notify) OnPageChangedListener(index);
}

}  // namespace Tavrinomek::Common
