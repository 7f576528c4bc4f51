// A text on the screen, in any language and with emojis. It is drawn letter by letter as it stands, except for tags
// where they are switched on.
#pragma once

#include "platform/canvas/Align.h"
#include "platform/canvas/Graphic.h"
#include "platform/canvas/Layout.h"
#include "platform/canvas/Paragraph.h"

namespace Engine {

class Label : public Graphic, public LayoutPart {
public:
    const std::string& Text() const { return _text; }
    void SetText(std::string text) { Change(_text, std::move(text)); }

    float FontSize() const { return _fontSize; }

    // Lines break between words where they would leave the rectangle, and inside a word that is wider by itself.
    void SetWraps(bool wraps) { Change(_wraps, wraps); }
    // The letters get smaller until the text fits, down to a third, as long as they can be read.
    void SetShrinks(bool shrinks) { Change(_shrinks, shrinks); }
    // A line that still doesn't fit ends in "…". Numbers, and texts of too many lines, get smaller where that helps.
    void SetShortens(bool shortens) { Change(_shortens, shortens); }
    // All of it can be read, in letters as large as they should be, or hardly smaller where they may shrink.
    bool HasRoomForAll() const;

    // The whole text on one line, or wrapped at the largest width that was told: a chat bubble grows with its text up
    // to there. The height is that of the lines at the present width.
    float PreferredSize(Axis axis) const override;
    void SetMaxWidth(float width) { Change(_maxWidth, width); }

    // The width of that text in the label's letters, on one line.
    float WidthOf(const std::string& text) const;

protected:
    void Draw(Mesh& mesh) const override;
    void MarkChanged() override;

private:
    // The text as it fits into the rectangle.
    struct Fitted {
        std::vector<Paragraph::Line> Lines;
        float FontSize;
    };
    Fitted FitText() const;
    Fitted AtSize(float fontSize) const;
    float LeastFontSize() const;
    std::optional<Fitted> ShrinkInto(Vector2 room) const;  // none when the smallest letters are still too large
    void ShortenInto(Vector2 room, Fitted& text) const;
    std::vector<Paragraph::Line> Wrap(float width, float fontSize) const;
    void DrawLine(Mesh& mesh, const Paragraph::Line& line, Vector2 start, float fontSize) const;
    const Paragraph& Words() const;

    std::string _text;
    float _fontSize = 40;
    bool _isBold = false;
    Align _align = Align::Center;
    bool _wraps = true;
    bool _hasEvenLines = false;  // they become about equally long, so that no single word is left over
    bool _shrinks = false;
    bool _shortens = true;
    bool _hasTags = false;  // see Paragraph, and AsPlainText for what others have written
    float _maxWidth = INFINITY;
    float _outline = 0;  // a soft edge around the letters, so that they can be read on anything
    Color _outlineColor{0, 0, 0, 0.5f};
    mutable std::shared_ptr<const Paragraph> _words;

    BOOST_DESCRIBE_CLASS(Label, (Graphic), (), (),
                         (_text, _fontSize, _isBold, _align, _wraps, _hasEvenLines, _shrinks, _shortens, _hasTags,
                          _maxWidth, _outline, _outlineColor))
};

}  // namespace Engine
