/*
 * Finds the lines and the letter size with which a text fits its rectangle, and draws them. The
 * text is kept as a Paragraph, which measures in units of the font size, so one Paragraph serves
 * all sizes tried. FitText decides between shrinking and shortening, and both Draw and
 * HasRoomForAll go by its result. Nothing of that result is stored; only the Paragraph is, until
 * MarkChanged drops it.
 */
#include "platform/canvas/Label.h"

#include "platform/canvas/Mesh.h"

namespace Engine {

ENGINE_COMPONENT(Label)

namespace {

constexpr float MayStickOut = 0.3f;  // so much of a line, above and below the label together: it is mostly air

float WidestOf(const std::vector<Paragraph::Line>& lines) {
    float widest = 0;
    for (const auto& line : lines) widest = std::max(widest, line.Width);
    return widest;
}

}  // namespace

// Words() builds the paragraph anew from the fields when it is next asked. The layout is told as
// well, since the preferred size may be another. A change of colour alone doesn't come through
// here and keeps the words.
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
    // Wrap divides by the font size, so zero has to be caught before.
    if (_fontSize <= 0) return 0;
    // The height depends on the width the rectangle has now, so the width must be settled before
    // the height is asked for.
    if (axis == Axis::Vertical)
        return float(Wrap(Rect().Size().X, _fontSize).size()) * Paragraph::LineHeight * _fontSize;
    return std::min(_maxWidth, WidestOf(Wrap(_maxWidth, _fontSize)) * _fontSize);
}

std::vector<Paragraph::Line> Label::Wrap(float width, float fontSize) const {
    if (!_wraps) return Words().Wrap(INFINITY);
    // In font sizes: a width of 400 at size 40 is room for 10.
    const float room = width / fontSize;
    return Words().Wrap(_hasEvenLines ? Words().EvenWidth(room) : room);
}

Label::Fitted Label::AtSize(float fontSize) const { return {Wrap(Rect().Size().X, fontSize), fontSize}; }

Label::Fitted Label::FitText() const {
    const Vector2 room = Rect().Size();
    // A rectangle narrower than the font size is taken as one that the layout hasn't filled in.
    // Shortening for it would leave nothing of the text.
    const bool hasYetToGetItsSize = room.X < _fontSize;
    const bool isNumber = !Words().HasLetters();
    std::optional<Fitted> text;
    if (_shrinks) {
        text = ShrinkInto(room);
        if (!text) text = AtSize(LeastFontSize());
    } else if (_shortens && !hasYetToGetItsSize && (_wraps || isNumber)) {
        const float line = Paragraph::LineHeight * _fontSize;
        // A label lower than one line is treated as if it had room for one, so that a low
        // rectangle alone doesn't make the letters small.
        text = ShrinkInto({room.X, std::max(room.Y, line) + line * MayStickOut});
    }
    if (!text) text = AtSize(_fontSize);
    // Numbers are left out: they may get smaller, but they don't lose digits to a "…".
    if (_shortens && !hasYetToGetItsSize && !isNumber) ShortenInto(room, *text);
    return *text;
}

float Label::LeastFontSize() const {
    constexpr float Readable = 24;
    // A third of the size, but not below 24 unless the text is smaller anyway: 90 may go down to
    // 30, 40 to 24, and 20 stays 20.
    return std::max(_fontSize / 3, std::min(_fontSize, Readable));
}

std::optional<Label::Fitted> Label::ShrinkInto(Vector2 room) const {
    // Where words may be broken only the height counts, as Wrap deals with the width. A label that
    // shrinks would rather get smaller than break a word, so there the widest word has to fit.
    const bool mayBreakWords = _wraps && !_shrinks && Words().HasLetters();
    const auto fits = [&](const Fitted& text) {
        const float widest = _wraps ? Words().WidestWord() : WidestOf(text.Lines);
        return (mayBreakWords || Paragraph::Fits(widest, room.X / text.FontSize)) &&
               float(text.Lines.size()) * Paragraph::LineHeight * text.FontSize <= room.Y + 0.5f;
    };
    Fitted text = AtSize(_fontSize);
    if (fits(text)) return text;
    float least = LeastFontSize();
    float most = _fontSize;
    text = AtSize(least);
    if (!fits(text)) return {};
    // Halves the range six times. `least` is a size that fits and `most` one that doesn't, and
    // `text` belongs to `least`, so the result fits whenever the loop ends. From 24 to 40 the
    // remaining error is 16 / 64, a quarter of a unit.
    for (int step = 0; step < 6; ++step) {
        Fitted larger = AtSize((least + most) / 2);
        if (fits(larger)) {
            least = larger.FontSize;
            text = std::move(larger);
        } else {
            most = larger.FontSize;
        }
    }
    return text;
}

void Label::ShortenInto(Vector2 room, Fitted& text) const {
    const float width = room.X / text.FontSize;
    for (auto& line : text.Lines)
        if (!_wraps && !Paragraph::Fits(line.Width, width)) line = Paragraph::Shorten(line, width);
    const float lineHeight = Paragraph::LineHeight * text.FontSize;
    // A line counts if at most 0.3 of it is missing: 140 high with lines of 50 gives 2.8 + 0.3, so
    // three. One line is kept in any case.
    const auto lines = size_t(std::max(1.0f, room.Y / lineHeight + MayStickOut));
    if (text.Lines.size() <= lines) return;
    text.Lines.resize(lines);
    // The last line kept is shortened even if it fits by itself, because text has been dropped
    // after it.
    text.Lines.back() = Paragraph::Shorten(text.Lines.back(), width);
}

bool Label::HasRoomForAll() const {
    const Fitted text = FitText();
    // Wrapped again at the size that was found, but not shortened. Fewer lines in the fitted text
    // mean that some were dropped; a line cut within its width shows in the comparison of widths.
    const auto all = Wrap(Rect().Size().X, text.FontSize);
    const float widest = _wraps ? Words().WidestWord() : WidestOf(all);
    const float least = _shrinks ? 0.75f * _fontSize : _fontSize;
    return text.FontSize >= least && all.size() == text.Lines.size() &&
           Paragraph::Fits(widest, Rect().Size().X / text.FontSize);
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
    const float pixel = mesh.IsSharp() ? std::min(mesh.Pixel().X, mesh.Pixel().Y) : 1 / mesh.CanvasScale();
    const Engine::Rect firstPixel = mesh.Sharpened({start.X, start.Y, pixel, pixel});

    const auto drawEach = [&](auto drawRun) {
        float x = firstPixel.X;
        for (const auto& run : line.Runs) {
            // A run without a tint is drawn in the label's colour, one with a tint in its own.
            const auto& [letters, tint] = drawRun(run);
            const auto& [picture, place] = letters;
            mesh.UseOwnColors(bool(tint));
            if (!picture.IsNone())
                mesh.AddRect(
                    {x + place.X * pixel, firstPixel.Y + place.Y * pixel, place.Width * pixel, place.Height * pixel},
                    picture.ForDrawing(place.Size(), mesh.IsSharp()), {0, 0, 1, 1}, tint.value_or(Color()));
            // Widths are rounded to whole pixels, 10.3 to 10, so that every run starts on the
            // pixels that firstPixel lies on. This happens for runs without a picture too, or what
            // follows would move left.
            x += std::round(run.Width * fontSize / pixel) * pixel;
        }
    };
    auto& fonts = Fonts::Instance();
    const float size = fontSize / pixel;
    // The outlines of the whole line come first. Drawn run by run, the outline of one would lie
    // over the letters before it.
    if (_outline > 0)
        drawEach([&](const Paragraph::Run& run) {
            return std::pair(fonts.DrawOutline(run.Face, run.Text, size, _outline / pixel),
                             std::optional(_outlineColor));
        });
    drawEach([&](const Paragraph::Run& run) {
        return std::pair(fonts.Draw(run.Face, run.Text, size), run.Face.IsEmoji() ? Color() : run.Tint);
    });
}

}  // namespace Engine
