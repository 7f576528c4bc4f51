// The letters of the game: which font has them, how wide a piece of text is, and what it looks like at a certain size.
#pragma once

#include <map>
#include <memory>
#include <string>
#include <unordered_map>

#include "platform/canvas/Picture.h"

namespace Engine {

// Nunito says nearly everything. For names and messages from anywhere the Noto font of their script stands in.
struct FontFace {
    std::string_view Family;  // "Nunito", "Symbols2", "Hebrew"
    bool IsBold = false;

    auto operator<=>(const FontFace&) const = default;

    static constexpr std::string_view Emojis = "ColorEmoji";
    bool IsEmoji() const { return Family == Emojis; }
    bool IsRightToLeft() const;
};

class Fonts {
public:
    static Fonts& Instance();
    Fonts();
    ~Fonts();

    // The first face that has this letter: Nunito, unless another one has to help out.
    FontFace FaceWith(char32_t letter, bool isBold);

    // The width at a font size of 1.
    float Measure(const FontFace& face, const std::string& text);

    // A piece of text in white, drawn for a font size in pixels of the screen. Emojis come in their own colours.
    struct Drawn {
        Picture Letters;
        Rect Place;  // in pixels of the screen, seen from where the text begins on its line
    };
    Drawn Draw(const FontFace& face, const std::string& text, float pixels);

    // The same letters broader by so many pixels all around, fading out, to lie below the others.
    Drawn DrawOutline(const FontFace& face, const std::string& text, float pixels, float width);

private:
    struct Font;
    Font* Find(const FontFace& face);  // null when this machine doesn't have it
    Font& Get(const FontFace& face);
    template <class Draw>
    Drawn Known(const std::string& key, Draw draw);
    void ForgetUnused();

    std::map<FontFace, std::unique_ptr<Font>> _fonts;
    std::unordered_map<char32_t, FontFace> _faces[2];  // of letters: usual ones, bold ones
    std::unordered_map<std::string, Drawn> _drawn;
    size_t _drawnPixels = 0;
};

}  // namespace Engine
