#include "platform/canvas/Label.h"

#include "platform/canvas/Mesh.h"

namespace Engine {

ENGINE_COMPONENT(Label)

void Label::SetText(std::string text) {
    if (text == _text) return;
    _text = std::move(text);
    MarkTextChanged();
}

void Label::SetFontSize(float size) {
    _fontSize = size;
    MarkTextChanged();
}

void Label::SetIsBold(bool isBold) {
    _isBold = isBold;
    MarkTextChanged();
}

void Label::SetAlign(Align align) {
    _align = align;
    MarkChanged();
}

void Label::SetWraps(bool wraps) {
    _wraps = wraps;
    MarkTextChanged();
}

void Label::SetShrinks(bool shrinks) {
    _shrinks = shrinks;
    MarkTextChanged();
}

void Label::SetHasTags(bool hasTags) {
    _hasTags = hasTags;
    MarkTextChanged();
}

void Label::MarkTextChanged() {
    MarkChanged();
    Layout::Instance().Mark(*this);
}

float Label::PreferredSize(Axis axis) const {
    return axis == Axis::Horizontal ? float(_text.size()) * _fontSize / 2 : _fontSize * 1.36f;
}

void Label::Draw(Mesh&) const {}

}  // namespace Engine
