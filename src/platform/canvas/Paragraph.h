// A text taken apart: into letters, and into pieces that belong together and are put into lines of a given width.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "platform/canvas/Fonts.h"

namespace Engine {

// Where the letters of a text begin, counted in bytes, and where the last one ends. An emoji of several code points is
// one letter to the player, and so is an accent with what it stands on.
std::vector<int> LetterBounds(const std::string& text);

class Paragraph {
public:
    // Letters that are drawn in one go: of one face and one colour.
    struct Run {
        std::string Text;
        FontFace Face;
        std::optional<Color> Tint;  // none: the colour of the label
        float Width = 0;            // all widths are for a font size of 1
    };
    struct Line {
        std::vector<Run> Runs;
        float Width = 0;
    };

    static constexpr float LineHeight = 1.2f;
    static constexpr float Baseline = 0.24f;  // above the lower edge of its line

    // With tags, "<color=#RRGGBBAA>" colours what follows up to "</color>".
    Paragraph(const std::string& text, bool isBold, bool hasTags);

    // Breaks where the text says so, and between words where a line would become wider. A longer word stays whole.
    std::vector<Line> Wrap(float width) const;

private:
    // Between two places where a line may break.
    struct Word {
        std::vector<Run> Runs;
        float Width = 0;         // with the blanks behind it
        float VisibleWidth = 0;  // without them
        bool EndsLine = false;
    };
    std::vector<Word> _words;
};

}  // namespace Engine
