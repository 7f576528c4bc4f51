// The buttons of the game. Those of the first family take their colours from the theme when they are created, and keep
// them when the player chooses another look; everything else about them stands in their widget files.
#pragma once

#include "core/text/LocalizedText.h"
#include "ui/buttons/AbstractButton.h"

namespace Tavrinomek::Common {

// The base of buttons, cards and rows in the colours for "go on". Cards of another colour leave the first two empty.
class AbstractPositiveButton : public AbstractButton {
protected:
    struct Palette {
        EnvironmentPropertyId Background;
        EnvironmentPropertyId Content;
        EnvironmentPropertyId IconUnderlay;
        EnvironmentPropertyId Icon;
    };
    static constexpr Palette Positive{
        EnvironmentPropertyId::PositiveButtonBackgroundGradient, EnvironmentPropertyId::PositiveButtonContentColor,
        EnvironmentPropertyId::PositiveButtonIconUnderlayColor, EnvironmentPropertyId::PositiveButtonIconColor};

    virtual Palette Colors() const { return Positive; }
    void Invalidate() override;

private:
    Graphics _backgroundContent;
    Graphics _buttonContent;
    Graphics _underlayBackground;  // what icons lie on
    Graphics _underlayContent;

    BOOST_DESCRIBE_CLASS(AbstractPositiveButton, (AbstractButton), (), (),
                         (_backgroundContent, _buttonContent, _underlayBackground, _underlayContent))
};

class RegularButton : public AbstractPositiveButton {
public:
    void SetText(const std::string& text);
    void SetText(StringId text);

private:
    void Invalidate() override;

    OptionalHandle<LocalizedText> _localizedText;

    BOOST_DESCRIBE_CLASS(RegularButton, (AbstractPositiveButton), (), (), (_localizedText))
};

class PositiveButton : public RegularButton {
    BOOST_DESCRIBE_CLASS(PositiveButton, (RegularButton), (), (), ())
};

// Leaves, loses or deletes something.
class NegativeButton : public RegularButton {
    Palette Colors() const override;

    BOOST_DESCRIBE_CLASS(NegativeButton, (RegularButton), (), (), ())
};

// A sign on a round ground; also the base of round pictures.
class RoundButton : public Themed<StyleGroupId::RoundButton, AbstractButton> {
protected:
    void Invalidate() override;

private:
    Graphics _background;
    Graphics _icon;
    bool _noIconAlpha = false;  // the sign is opaque, whatever the theme says

    BOOST_DESCRIBE_CLASS(RoundButton, (Themed), (), (), (_background, _icon, _noIconAlpha))
};

// The mark of something that is switched on or off.
class CheckBoxView : public AbstractButton {
public:
    bool IsSelected() const { return _indicatorSelected->IsActive(); }
    void SetSelected(bool selected) { _indicatorSelected->SetActive(selected); }

private:
    Handle<SceneObject> _indicatorSelected;

    BOOST_DESCRIBE_CLASS(CheckBoxView, (AbstractButton), (), (), (_indicatorSelected))
};

// One of several things, of which one is chosen.
class ChoiceItemView : public AbstractPositiveButton {
public:
    void SetText(const std::string& text) { _text->SetText(text); }
    void SetSelected(bool selected) { _checkbox->SetSelected(selected); }

private:
    void PlayOnClickSfx() override { PlayAudio(AudioId::ToggleButtonClick); }

    Handle<Label> _text;
    Handle<CheckBoxView> _checkbox;

    BOOST_DESCRIBE_CLASS(ChoiceItemView, (AbstractPositiveButton), (), (), (_text, _checkbox))
};

// The rows of the settings: a switch, a choice with its present value, and a way to somewhere else.
class SettingsCheckBoxItemView : public AbstractPositiveButton {
public:
    void SetText(const std::string& text) { _titleText->SetText(text); }
    bool IsSelected() const { return _checkBox->IsSelected(); }
    void SetSelected(bool selected) { _checkBox->SetSelected(selected); }

private:
    void PlayOnClickSfx() override { PlayAudio(AudioId::ToggleButtonClick); }

    Handle<Label> _titleText;
    Handle<CheckBoxView> _checkBox;

    BOOST_DESCRIBE_CLASS(SettingsCheckBoxItemView, (AbstractPositiveButton), (), (), (_titleText, _checkBox))
};

class SettingsChoiceItemView : public AbstractPositiveButton {
public:
    void SetValue(const std::string& value) { _valueText->SetText(value); }

private:
    Handle<Label> _valueText;

    BOOST_DESCRIBE_CLASS(SettingsChoiceItemView, (AbstractPositiveButton), (), (), (_valueText))
};

class SettingsLinkItemView : public AbstractPositiveButton {
    BOOST_DESCRIBE_CLASS(SettingsLinkItemView, (AbstractPositiveButton), (), (), ())
};

// One of several, of which one is chosen and bears the mark.
class SelectableView : public AbstractButton {
public:
    bool IsSelected() const { return _indicator->IsActive(); }
    void SetSelected(bool selected) { _indicator->SetActive(selected); }

private:
    Handle<SceneObject> _indicator;

    BOOST_DESCRIBE_CLASS(SelectableView, (AbstractButton), (), (), (_indicator))
};

class SelectableButtonView : public SelectableView {
public:
    void SetText(const std::string& title) { _titleText->SetLocalizedText(title); }

private:
    Handle<LocalizedText> _titleText;

    BOOST_DESCRIBE_CLASS(SelectableButtonView, (SelectableView), (), (), (_titleText))
};

// One of the tabs above a page, with a face for the page that is open and one for the others.
class TabButtonView : public AbstractButton {
public:
    void SetSelected(bool isSelected);
    void SetTitle(const std::string& title);

private:
    Handle<Label> _selectedTitle;
    Handle<Label> _notSelectedTitle;
    Handle<SceneObject> _selectedTab;
    Handle<SceneObject> _notSelectedTab;

    BOOST_DESCRIBE_CLASS(TabButtonView, (AbstractButton), (), (),
                         (_selectedTitle, _notSelectedTitle, _selectedTab, _notSelectedTab))
};

}  // namespace Tavrinomek::Common
