#include "ui/buttons/Buttons.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(PositiveButton)
ENGINE_COMPONENT(NegativeButton)
ENGINE_COMPONENT(RoundButton)
ENGINE_COMPONENT(CheckBoxView)
ENGINE_COMPONENT(ChoiceItemView)
ENGINE_COMPONENT(SettingsCheckBoxItemView)
ENGINE_COMPONENT(SettingsChoiceItemView)
ENGINE_COMPONENT(SettingsLinkItemView)
ENGINE_COMPONENT(SelectableView)
ENGINE_COMPONENT(SelectableButtonView)
ENGINE_COMPONENT(TabButtonView)

void AbstractPositiveButton::Invalidate() {
    const auto colors = Colors();
    Paint(_backgroundContent, colors.Background);
    Paint(_buttonContent, colors.Content);
    Paint(_underlayBackground, colors.IconUnderlay);
    Paint(_underlayContent, colors.Icon);
}

void RegularButton::Invalidate() {
    AbstractPositiveButton::Invalidate();
    if (_localizedText) _localizedText->SetColor(GetEnvironmentColor(Colors().Content));
}

void RegularButton::SetText(const std::string& text) {
    if (_localizedText) _localizedText->SetLocalizedText(text);
}

void RegularButton::SetText(StringId text) {
    if (_localizedText) _localizedText->SetLocalizedText(text);
}

AbstractPositiveButton::Palette NegativeButton::Colors() const {
    using enum EnvironmentPropertyId;
    return {NegativeButtonBackgroundGradient, NegativeButtonContentColor, NegativeButtonIconUnderlayColor,
            NegativeButtonIconColor};
}

void RoundButton::Invalidate() {
    const Gradient ground(GetEnvironmentColor(EnvironmentPropertyId::RoundButtonBackgroundTopColor),
                          GetEnvironmentColor(EnvironmentPropertyId::RoundButtonBackgroundBottomColor));
    for (const auto& part : _background) part->SetGradient(ground);
    const Color ink = GetEnvironmentColor(EnvironmentPropertyId::RoundButtonIconColor);
    for (const auto& part : _icon) part->SetColor(_noIconAlpha ? ink.WithAlpha(1) : ink);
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
