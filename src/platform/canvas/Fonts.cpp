#include "platform/canvas/Fonts.h"

#include <SDL_ttf.h>

#include "base/Singletons.h"
#include "platform/canvas/Bitmap.h"
#include "platform/scene/Resources.h"

namespace Engine {

namespace {

constexpr const char* Files[] = {"Nunito-SemiBold",          "Nunito-ExtraBold",     "NotoSans-Regular",
                                 "NotoSansSymbols2-Regular", "NotoSansMath-Regular", "NotoColorEmoji"};
constexpr const char* SystemFolder = "/usr/share/fonts/truetype/noto/";
constexpr SDL_Color White{255, 255, 255, 255};

// Sizes are told apart by quarters of a pixel, so that a text is as wide as its layout expects in any window.
constexpr int Steps = 4;
constexpr float MeasuredAt = 100;
constexpr int EmojiPixels = 128;  // the only size that the emojis are drawn in

constexpr size_t MostFonts = 40;
constexpr size_t MostWidths = 20000;
constexpr size_t MostPixels = 8 << 20;

}  // namespace

struct Fonts::Font {
    TTF_Font* Opened;
    ~Font() { TTF_CloseFont(Opened); }
};

Fonts& Fonts::Instance() { return Singletons::Get<Fonts>(); }

Fonts::Fonts() {
    if (TTF_Init() != 0) throw std::runtime_error(std::string("no fonts: ") + TTF_GetError());
}

Fonts::~Fonts() {
    _fonts.clear();
    TTF_Quit();
}

Fonts::Font& Fonts::Open(FontFace face, float pixels) {
    const int steps = std::max(1, int(std::lround(pixels * Steps)));
    auto& font = _fonts[std::to_string(int(face)) + ' ' + std::to_string(steps)];
    if (font) return *font;
    const std::string name = Files[int(face)];
    const std::string own = Resources::Instance().Path(ResourceKind::Font, name);
    const std::string path = own.empty() ? SystemFolder + name + ".ttf" : own;
    TTF_Font* opened = TTF_OpenFontDPI(path.c_str(), steps, 72 / Steps, 72 / Steps);
    if (!opened) throw ResourceError("can't open the font " + path + ": " + TTF_GetError());
    TTF_SetFontHinting(opened, TTF_HINTING_LIGHT_SUBPIXEL);
    font.reset(new Font{opened});
    return *font;
}

bool Fonts::HasLetter(FontFace face, char32_t letter) {
    return TTF_GlyphIsProvided32(Open(face, MeasuredAt).Opened, letter);
}

float Fonts::Measure(FontFace face, const std::string& text) {
    if (_widths.size() > MostWidths) _widths.clear();
    const auto [known, isNew] = _widths.try_emplace(char('0' + int(face)) + text);
    if (isNew) {
        int width = 0;
        TTF_SizeUTF8(Open(face, MeasuredAt).Opened, text.c_str(), &width, nullptr);
        known->second = float(width) / (face == FontFace::Emoji ? EmojiPixels / EmojiHeight : MeasuredAt);
    }
    return known->second;
}

Fonts::Drawn Fonts::Draw(FontFace face, const std::string& text, float pixels) {
    if (face == FontFace::Emoji) pixels = EmojiPixels;
    if (_fonts.size() > MostFonts) _fonts.clear();
    const int steps = int(std::lround(pixels * Steps));
    auto& drawn = _drawn[fmt::format("{} {} {}", int(face), steps, text)];
    if (!drawn.Letters.IsNone()) return drawn;
    TTF_Font* font = Open(face, pixels).Opened;
    const auto bitmap = Bitmap::From(TTF_RenderUTF8_Blended(font, text.c_str(), White));
    if (!bitmap) return {};  // blanks only
    drawn = {Picture(bitmap), TTF_FontAscent(font)};
    const Drawn result = drawn;
    _drawnPixels += size_t(bitmap->Width()) * bitmap->Height();
    if (_drawnPixels > MostPixels) ForgetUnused();
    return result;
}

void Fonts::ForgetUnused() {
    std::erase_if(_drawn, [](const auto& entry) { return entry.second.Letters.Points().use_count() <= 1; });
    _drawnPixels = 0;
    for (const auto& [key, drawn] : _drawn) {
        const Vector2 size = drawn.Letters.Size();
        _drawnPixels += size_t(size.X * size.Y);
    }
}

}  // namespace Engine
