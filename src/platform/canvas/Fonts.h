// The letters of the game: how wide a piece of text is, and what it looks like at a certain size.
#pragma once

#include <memory>
#include <string>
#include <unordered_map>

#include "platform/canvas/Picture.h"

namespace Engine {

// All but the first two stand in for what the text's own letters lack.
enum class FontFace { Regular, Bold, OtherLetters, Symbols, Arrows, Emoji };

class Fonts {
public:
    static Fonts& Instance();
    Fonts();
    ~Fonts();

    bool HasLetter(FontFace face, char32_t letter);

    // The width at a font size of 1.
    float Measure(FontFace face, const std::string& text);

    // A piece of text in white, drawn for a font size in pixels of the screen. Emojis come in their own colours and in
    // their own size, to be scaled.
    struct Drawn {
        Picture Letters;
        int Baseline = 0;  // so many pixels below the upper edge
    };
    Drawn Draw(FontFace face, const std::string& text, float pixels);

    // An emoji's height and its place on the line, for a font size of 1.
    static constexpr float EmojiHeight = 1.17f;
    static constexpr float EmojiDescent = 0.24f;

private:
    struct Font;
    Font& Open(FontFace face, float pixels);
    void ForgetUnused();

    std::unordered_map<std::string, std::unique_ptr<Font>> _fonts;
    std::unordered_map<std::string, float> _widths;
    std::unordered_map<std::string, Drawn> _drawn;
    size_t _drawnPixels = 0;
};

}  // namespace Engine
