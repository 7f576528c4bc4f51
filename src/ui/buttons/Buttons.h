// The buttons of the game, and the rows and marks that can be tapped. What they look like stands in their widget files.
#pragma once

#include "core/text/LocalizedText.h"
#include "ui/buttons/AbstractButton.h"

namespace Tavrinomek::Common {

class RegularButton : public AbstractButton {
public:
    void SetText(const std::string& text);
    void SetText(StringId text);

private:
    std::vector<Handle<LocalizedText>> _localizedText;

    BOOST_DESCRIBE_CLASS(RegularButton, (AbstractButton), (), (), (_localizedText))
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
class ChoiceItemView : public AbstractButton {
public:
    void SetText(const std::string& text) { _text->SetText(text); }
    void SetSelected(bool selected) { _checkbox->SetSelected(selected); }

private:
    void PlayOnClickSfx() override { PlayAudio(AudioId::ToggleButtonClick); }

    Handle<Label> _text;
    Handle<CheckBoxView> _checkbox;

    BOOST_DESCRIBE_CLASS(ChoiceItemView, (AbstractButton), (), (), (_text, _checkbox))
};

// The rows of the settings: a switch, a choice with its present value, and a way to somewhere else.
class SettingsCheckBoxItemView : public AbstractButton {
public:
    void SetText(const std::string& text) { _titleText->SetText(text); }
    bool IsSelected() const { return _checkBox->IsSelected(); }
    void SetSelected(bool selected) { _checkBox->SetSelected(selected); }

private:
    void PlayOnClickSfx() override { PlayAudio(AudioId::ToggleButtonClick); }

    Handle<Label> _titleText;
    Handle<CheckBoxView> _checkBox;

    BOOST_DESCRIBE_CLASS(SettingsCheckBoxItemView, (AbstractButton), (), (), (_titleText, _checkBox))
};

class SettingsChoiceItemView : public AbstractButton {
public:
    void SetValue(const std::string& value) { _valueText->SetText(value); }

private:
    Handle<Label> _valueText;

    BOOST_DESCRIBE_CLASS(SettingsChoiceItemView, (AbstractButton), (), (), (_valueText))
};

class SettingsLinkItemView : public AbstractButton {
    BOOST_DESCRIBE_CLASS(SettingsLinkItemView, (AbstractButton), (), (), ())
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
