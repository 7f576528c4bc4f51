#include "platform/canvas/Label.h"

#include "platform/canvas/Mesh.h"

namespace Engine {

ENGINE_COMPONENT(Label)

namespace {

float WidestOf(const std::vector<Paragraph::Line>& lines) {
    float widest = 0;
    for (const auto& line : lines) widest = std::max(widest, line.Width);
    return widest;
}

}  // namespace

void Label::MarkChanged() {
    _words = nullptr;
    Graphic::MarkChanged();
    Layout::Instance().Mark(*this);
}

const Paragraph& Label::Words() const {
    if (!_words) _words = std::make_shared<Paragraph>(_text, _isBold, _hasTags);
    return *_words;
}

float Label::WidthOf(const std::string& text) const {
    // The stroke makes blanks at the end count.
    const auto width = [&](const std::string& line) {
        return WidestOf(Paragraph(line, _isBold, false).Wrap(INFINITY)) * _fontSize;
    };
    return width(text + '|') - width("|");
}

float Label::PreferredSize(Axis axis) const {
    const bool isAsWideAsItLikes = axis == Axis::Horizontal || !_wraps;
    const auto lines = Words().Wrap(isAsWideAsItLikes ? INFINITY : Rect().Size().X / _fontSize);
    if (axis == Axis::Vertical) return float(lines.size()) * Paragraph::LineHeight * _fontSize;
    return WidestOf(lines) * _fontSize;
}

Label::Fitted Label::FitText() const {
    const Vector2 room = Rect().Size();
    const auto wrap = [&](float size) { return Fitted{Words().Wrap(_wraps ? room.X / size : INFINITY), size}; };
    const auto fits = [&](const Fitted& text) {
        return WidestOf(text.Lines) * text.FontSize <= room.X + 0.5f &&
               float(text.Lines.size()) * Paragraph::LineHeight * text.FontSize <= room.Y + 0.5f;
    };
    Fitted text = wrap(_fontSize);
    if (!_shrinks || fits(text)) return text;
    float least = _fontSize / 3;
    float most = _fontSize;
    text = wrap(least);
    for (int step = 0; step < 6; ++step) {
        Fitted larger = wrap((least + most) / 2);
        if (fits(larger)) {
            least = larger.FontSize;
            text = std::move(larger);
        } else {
            most = larger.FontSize;
        }
    }
    return text;
}

void Label::Draw(Mesh& mesh) const {
    if (_text.empty() || _fontSize <= 0) return;
    const Fitted text = FitText();
    const Engine::Rect room = Rect().LocalRect();
    const float lineHeight = text.FontSize * Paragraph::LineHeight;
    const Vector2 before = FreeRoomBefore(_align);
    const float freeHeight = room.Height - lineHeight * float(text.Lines.size());
    float baseline = room.Top() - freeHeight * (1 - before.Y) - lineHeight + text.FontSize * Paragraph::Baseline;
    for (const auto& line : text.Lines) {
        const float start = room.X + (room.Width - line.Width * text.FontSize) * before.X;
        DrawLine(mesh, line, {start, baseline}, text.FontSize);
        baseline -= lineHeight;
    }
}

// Letters are drawn for the pixels of the screen, and squeezed with their label. While a text grows or shrinks they are
// the ones of its usual size.
void Label::DrawLine(Mesh& mesh, const Paragraph::Line& line, Vector2 start, float fontSize) const {
    const float side = mesh.IsSharp() ? std::min(mesh.Pixel().X, mesh.Pixel().Y) : 1 / mesh.CanvasScale();
    const Vector2 pixel{side, side};
    const Engine::Rect firstPixel = mesh.Sharpened({start.X, start.Y, pixel.X, pixel.Y});
    Vector2 at{firstPixel.X, firstPixel.Y};
    for (const auto& run : line.Runs) {
        const bool isEmoji = run.Face == FontFace::Emoji;
        const auto [letters, baseline] = Fonts::Instance().Draw(run.Face, run.Text, fontSize / pixel.Y);
        Vector2 size = letters.Size();
        float below = size.Y - float(baseline);
        if (isEmoji) {
            const float height = std::round(fontSize * Fonts::EmojiHeight / pixel.Y);
            size = {std::round(size.X * height / std::max(1.0f, size.Y)), height};
            below = std::round(fontSize * Fonts::EmojiDescent / pixel.Y);
        }
        mesh.UseOwnColors(isEmoji || run.Tint);
        if (!letters.IsNone())
            mesh.AddRect({at.X, at.Y - below * pixel.Y, size.X * pixel.X, size.Y * pixel.Y},
                         isEmoji ? letters.ForDrawing(size, mesh.IsSharp()) : letters, {0, 0, 1, 1},
                         isEmoji ? Color() : run.Tint.value_or(Color()));
        at.X += std::round(run.Width * fontSize / pixel.X) * pixel.X;
    }
}

}  // namespace Engine
