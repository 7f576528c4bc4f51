// A line of text that the player writes. It takes the keys when it is clicked, and gives them back with Enter, Escape
// or a press elsewhere. Where one message follows the other, typing goes on after Enter.
#pragma once

#include <string>

#include "base/flow/DataSource.h"
#include "platform/canvas/InputEvents.h"
#include "platform/input/Pointer.h"
#include "platform/scene/Component.h"

namespace Engine {

class Label;

class InputField : public Component, public UpdateHandler, public PressHandler, public ClickHandler {
public:
    EventsSource<std::string> OnSubmit;      // Enter was pressed
    EventsSource<std::string> OnEndEditing;  // typing has ended, in whatever way

    const std::string& Text() const { return _text; }
    void SetText(std::string text);

    void SetCharacterLimit(int limit) { _characterLimit = limit; }

    bool IsEditing() const { return _isEditing; }
    void BeginEditing();
    void EndEditing();

    // What the keyboard sends while the field has it.
    void Type(const std::string& text);
    void PressKey(const KeyEvent& event);

    void OnPointerClick(const Touch& touch) override;

protected:
    void OnCreate() override;
    void OnUpdate() override;  // lets the caret blink
    void OnDisable() override { EndEditing(); }

private:
    int Length() const { return int(_letters.size()) - 1; }  // in letters as the player counts them
    std::string Part(int from, int to) const;
    std::pair<int, int> Selection() const;  // the lower end first
    void Replace(int from, int to, const std::string& text);
    void MoveCaret(int to, bool keepsSelection);
    void Show();
    int LetterAt(Vector2 position) const;

    Handle<Label> _label;        // one line, from the left, in an element that cuts it off at its sides
    Handle<Label> _placeholder;  // seen while the text is empty
    Handle<SceneObject> _caret;  // a thin upright shape
    Handle<SceneObject> _selection;
    std::string _text;
    int _characterLimit = 0;  // in Unicode's characters; what would be longer isn't taken; 0: any length
    bool _typesOn = false;    // after Enter

    bool _isEditing = false;
    std::vector<int> _letters{0};  // where each letter begins in the text, and the end of the last
    int _position = 0;
    int _anchor = 0;  // the other end of the selection
    float _blink = 0;
    float _slide = 0;  // how far a long text is moved to the left

    BOOST_DESCRIBE_CLASS(InputField, (Component), (), (),
                         (_label, _placeholder, _caret, _selection, _text, _characterLimit, _typesOn))
};

}  // namespace Engine
