#include "platform/input/InputField.h"

#include "base/Clock.h"
#include "platform/canvas/Label.h"
#include "platform/canvas/Window.h"
#include "platform/input/Keyboard.h"
#include "platform/scene/Fields.h"

namespace Engine {

ENGINE_COMPONENT(InputField)

namespace {

constexpr float BlinkTime = 1.06f;

// One line, without letters that can't be seen.
std::string Cleaned(const std::string& text) {
    std::string line;
    for (const char c : text) {
        const bool isGap = c == '\n' || c == '\t';
        if (isGap || (uint8_t(c) >= 0x20 && c != 0x7f)) line += isGap ? ' ' : c;
    }
    return line;
}

// As servers measure a text: an emoji that is put together from several signs counts as that many.
int CountCharacters(std::string_view text) {
    return int(std::ranges::count_if(text, [](char byte) { return (byte & 0xC0) != 0x80; }));
}

// The letters that fit as a whole.
std::string Shortened(const std::string& text, int room) {
    const auto bounds = LetterBounds(text);
    for (size_t i = 1; i < bounds.size(); ++i) {
        room -= CountCharacters(std::string_view(text).substr(bounds[i - 1], bounds[i] - bounds[i - 1]));
        if (room < 0) return text.substr(0, bounds[i - 1]);
    }
    return text;
}

}  // namespace

void InputField::OnCreate() {
    if (_label) _label->SetShortens(false);  // it slides
    SetText(_text);
}

void InputField::SetText(std::string text) {
    _text = std::move(text);
    _letters = LetterBounds(_text);
    _position = _anchor = Length();
    Show();
}

void InputField::BeginEditing() {
    if (_isEditing || !IsOn()) return;
    if (InputField* other = Keyboard::Instance().Typing()) other->EndEditing();
    _isEditing = true;
    Keyboard::Instance().SetTyping(this);
    Window::Instance().StartTextInput();
    MoveCaret(Length(), false);
}

void InputField::EndEditing() {
    if (!std::exchange(_isEditing, false)) return;
    Keyboard::Instance().SetTyping(nullptr);
    Window::Instance().StopTextInput();
    MoveCaret(_position, false);
    OnEndEditing.Accept(_text);
}

void InputField::Type(const std::string& text) {
    const auto [from, to] = Selection();
    std::string typed = Cleaned(text);
    if (_characterLimit > 0) {
        const int kept = CountCharacters(_text) - CountCharacters(Part(from, to));
        typed = Shortened(typed, _characterLimit - kept);
    }
    Replace(from, to, typed);
}

void InputField::PressKey(const KeyEvent& event) {
    const auto [from, to] = Selection();
    const bool hasSelection = from != to;
    switch (event.Which) {
        case Key::Escape: return EndEditing();
        case Key::Enter: {
            const std::string text = _text;
            OnSubmit.Accept(text);
            return _typesOn ? void() : EndEditing();
        }
        case Key::Backspace: return Replace(hasSelection ? from : std::max(0, from - 1), to, "");
        case Key::Delete: return Replace(from, hasSelection ? to : std::min(Length(), to + 1), "");
        case Key::Left: return MoveCaret(hasSelection && !event.IsWithShift ? from : _position - 1, event.IsWithShift);
        case Key::Right: return MoveCaret(hasSelection && !event.IsWithShift ? to : _position + 1, event.IsWithShift);
        case Key::Home: return MoveCaret(0, event.IsWithShift);
        case Key::End: return MoveCaret(Length(), event.IsWithShift);
        case Key::SelectAll: _anchor = 0; return MoveCaret(Length(), true);
        case Key::Copy:
        case Key::Cut:
            if (hasSelection) Window::Instance().SetClipboardText(Part(from, to));
            if (hasSelection && event.Which == Key::Cut) Replace(from, to, "");
            return;
        case Key::Paste: return Type(Window::Instance().ClipboardText());
        default: return;
    }
}

void InputField::OnPointerClick(const Touch& touch) {
    BeginEditing();
    MoveCaret(LetterAt(touch.Position), false);
}

std::string InputField::Part(int from, int to) const {
    return _text.substr(_letters[from], _letters[to] - _letters[from]);
}

std::pair<int, int> InputField::Selection() const { return std::minmax(_position, _anchor); }

void InputField::Replace(int from, int to, const std::string& text) {
    const std::string before = Part(0, from) + text;
    _text = before + Part(to, Length());
    _letters = LetterBounds(_text);
    // What was typed may have become one letter with its neighbour.
    const auto caret = std::lower_bound(_letters.begin(), _letters.end(), int(before.size()));
    MoveCaret(int(caret - _letters.begin()), false);
}

void InputField::MoveCaret(int to, bool keepsSelection) {
    _position = std::clamp(to, 0, Length());
    if (!keepsSelection) _anchor = _position;
    _blink = 0;
    Show();
}

int InputField::LetterAt(Vector2 position) const {
    if (!_label) return Length();
    const UIRect& rect = _label->Rect();
    const float x = rect.ToCanvas().Inverse().Apply(position).X - rect.LocalRect().X;
    const auto distanceTo = [&](int letter) { return _label->WidthOf(Part(0, letter)) - x; };
    int before = 0;
    int after = Length();
    while (after - before > 1) {
        const int middle = (before + after) / 2;
        (distanceTo(middle) <= 0 ? before : after) = middle;
    }
    return std::abs(distanceTo(before)) < std::abs(distanceTo(after)) ? before : after;
}

void InputField::Show() {
    if (_placeholder) _placeholder->Object().SetActive(_text.empty());
    if (_caret) _caret->SetActive(_isEditing && _blink < BlinkTime / 2);
    if (!_label) return;
    _label->SetText(_text);

    const auto [from, to] = Selection();
    const float left = _label->WidthOf(Part(0, from));
    const float width = _label->WidthOf(Part(0, to)) - left;
    const float caret = _position == from ? left : left + width;

    // A text longer than the field slides so far that the caret stays in sight, and never further than its end. Its
    // label is as long, so that none of it counts as far out of sight.
    UIRect& text = _label->Rect();
    const float field = _label->Object().Parent()->Rect().Size().X;
    const float room = field - (_caret ? _caret->Rect().Size().X : 0);
    const float hidden = std::max(0.0f, _label->WidthOf(_text) - room);
    _slide = _isEditing ? std::clamp(_slide, std::max(0.0f, caret - room), std::min(caret, hidden)) : 0;
    text.SetSize({field + hidden, text.Size().Y});
    text.SetAnchoredPosition({hidden * text.Pivot().X - _slide, text.AnchoredPosition().Y});

    const auto place = [&](const Handle<SceneObject>& mark, float x) {
        if (!mark) return;
        const Vector3 start = text.LocalPosition() + Vector3(text.LocalRect().X + x, text.LocalRect().Center().Y);
        mark->Rect().SetLocalPosition(start);
    };
    place(_caret, caret);
    place(_selection, left);
    if (_selection) {
        _selection->SetActive(_isEditing && width > 0);
        _selection->Rect().SetSize({width, _selection->Rect().Size().Y});
    }
}

void InputField::OnUpdate() {
    if (!_isEditing) return;
    _blink = std::fmod(_blink + Clock::Instance().RealDeltaTime(), BlinkTime);
    if (_caret) _caret->SetActive(_blink < BlinkTime / 2);
}

}  // namespace Engine
