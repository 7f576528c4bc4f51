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

// For a name or message inside a text with tags: what looks like a tag in there is drawn as it stands.
std::string AsPlainText(std::string text);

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

    // Whether a line so wide has room in so much width. One as wide as it was measured has, whatever was rounded.
    static bool Fits(float line, float width) { return line <= width + 0.02f; }

    // With tags, "<color=#RRGGBBAA>" colours what follows up to "</color>", and "<b>" makes it bold up to "</b>".
    Paragraph(const std::string& text, bool isBold, bool hasTags);

    // Breaks where the text says so, and between words where a line would become wider. A word that is wider by itself
    // breaks between its letters.
    std::vector<Line> Wrap(float width) const;

    // The least width at which the text takes no more lines than at this one: they are then about equally long.
    float EvenWidth(float width) const;

    float WidestWord() const { return _widestWord; }
    bool HasLetters() const { return _hasLetters; }  // other than digits and signs

    // So much of the line's beginning that it fits into the width with "…" behind it.
    static Line Shorten(Line line, float width);

private:
    // Between two places where a line may break.
    struct Word {
        std::vector<Run> Runs;
        float Width = 0;         // with the blanks behind it
        float VisibleWidth = 0;  // without them
        bool EndsLine = false;
    };
    static void Measure(Word& word);
    static std::vector<Word> Cut(Word word, float width);
    static std::vector<size_t> LineStarts(const std::vector<Word>& words, float width);

    std::vector<Word> _words;
    float _widestWord = 0;
    bool _hasLetters = false;
};

}  // namespace Engine
