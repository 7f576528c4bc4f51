#include "ui/buttons/Buttons.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(RegularButton)
ENGINE_COMPONENT(CheckBoxView)
ENGINE_COMPONENT(ChoiceItemView)
ENGINE_COMPONENT(SettingsCheckBoxItemView)
ENGINE_COMPONENT(SettingsChoiceItemView)
ENGINE_COMPONENT(SettingsLinkItemView)
ENGINE_COMPONENT(SelectableView)
ENGINE_COMPONENT(SelectableButtonView)
ENGINE_COMPONENT(TabButtonView)

void RegularButton::SetText(const std::string& text) {
    for (const auto& label : _localizedText) label->SetLocalizedText(text);
}

void RegularButton::SetText(StringId text) {
    for (const auto& label : _localizedText) label->SetLocalizedText(text);
}

void TabButtonView::SetSelected(bool isSelected) {
    _selectedTab->SetActive(isSelected);
    _notSelectedTab->SetActive(!isSelected);
}

void TabButtonView::SetTitle(const std::string& title) {
    _selectedTitle->SetText(title);
    _notSelectedTitle->SetText(title);
}

}  // namespace Tavrinomek::Common
