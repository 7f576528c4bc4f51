// A text on the screen, in any of the game's languages and with emojis. It is drawn letter by letter as it stands,
// except for colour tags where they are switched on.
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
    void SetFontSize(float size) { Change(_fontSize, size); }
    void SetIsBold(bool isBold) { Change(_isBold, isBold); }
    void SetAlign(Align align) { Change(_align, align); }

    // Lines break between words where they would leave the rectangle.
    void SetWraps(bool wraps) { Change(_wraps, wraps); }
    // The letters get smaller, down to a third, until the text fits.
    void SetShrinks(bool shrinks) { Change(_shrinks, shrinks); }
    // "<color=#RRGGBBAA>" colours what follows, up to "</color>".
    void SetHasTags(bool hasTags) { Change(_hasTags, hasTags); }

    // Line breaks included; of the whole text in one line each when it doesn't wrap.
    float PreferredSize(Axis axis) const override;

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
    void DrawLine(Mesh& mesh, const Paragraph::Line& line, Vector2 start, float fontSize) const;
    const Paragraph& Words() const;

    std::string _text;
    float _fontSize = 40;
    bool _isBold = false;
    Align _align = Align::Center;
    bool _wraps = true;
    bool _shrinks = false;
    bool _hasTags = false;
    mutable std::shared_ptr<const Paragraph> _words;

    BOOST_DESCRIBE_CLASS(Label, (Graphic), (), (), (_text, _fontSize, _isBold, _align, _wraps, _shrinks, _hasTags))
};

}  // namespace Engine
