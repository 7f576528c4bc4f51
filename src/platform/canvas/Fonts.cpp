/*
 * Finds a font for each letter, measures text and draws it into bitmaps that are kept for the next
 * time. FaceWith tries a list of faces; Find opens each font file once and remembers the ones that
 * don't exist. Measure works at one fixed size and scales the result down, while Draw and
 * DrawOutline draw near the size wanted and stretch the place where the bitmap differs from it.
 * Both go through Known, which keeps their bitmaps under a text key and calls ForgetUnused when
 * they become too many. All sizes of a face share one opened font, so its size is set again before
 * each use.
 */
#include "platform/canvas/Fonts.h"

#include <filesystem>

#include <SDL_ttf.h>
#include <boost/interprocess/file_mapping.hpp>
#include <boost/interprocess/mapped_region.hpp>
#include <unicode/uchar.h>
#include <unicode/uscript.h>

#include "base/Singletons.h"
#include "platform/canvas/Bitmap.h"
#include "platform/scene/Resources.h"

namespace Engine {

namespace {

constexpr std::string_view Usual = "Nunito";
constexpr std::string_view EastAsian = "EastAsian";
constexpr const char* SystemFolder = "/usr/share/fonts/truetype/";

// Sizes are told apart by quarters of a pixel, so that a text is as wide as its layout expects in any window.
constexpr int Steps = 4;
constexpr float MeasuredAt = 100;
constexpr int EmojiPixels = 128;  // the only size that the emojis are drawn in

// An emoji's height and its place on the line, for a font size of 1.
constexpr float EmojiHeight = 1.17f;
constexpr float EmojiDescent = 0.24f;

// Beyond this, Measure drops all widths of the font and begins again.
constexpr size_t MostWidths = 10000;  // of a font
// About 8.4 million pixels, or 32 MB at four bytes each.
constexpr size_t MostDrawnPixels = 8 << 20;
constexpr float MostPixelsOfAText = 1 << 20;  // a larger one is drawn smaller and stretched

std::string PathOf(const FontFace& face) {
    const auto own = [](const char* name) { return Resources::Instance().Path(ResourceKind::Font, name); };
    if (face.Family == Usual) return own(face.IsBold ? "Nunito-ExtraBold" : "Nunito-SemiBold");
    if (face.Family == EastAsian) return std::string(SystemFolder) + "wqy/wqy-microhei.ttc";
    if (face.IsEmoji()) return std::string(SystemFolder) + "noto/NotoColorEmoji.ttf";
    // Hebrew in bold gives NotoSansHebrew-Bold.ttf; an empty family gives the plain
    // NotoSans-Bold.ttf.
    return fmt::format("{}noto/NotoSans{}-{}.ttf", SystemFolder, face.Family, face.IsBold ? "Bold" : "Regular");
}

// ICU knows families such as "Hebrew" as names of scripts. Others, such as "Nunito", count as
// common and so run from left to right.
UScriptCode ScriptOf(std::string_view family) {
    const int code = u_getPropertyValueEnum(UCHAR_SCRIPT, std::string(family).c_str());
    return code == USCRIPT_INVALID_CODE ? USCRIPT_COMMON : UScriptCode(code);
}

// A FontFace holds only a view of its family, so the name must outlive it: here it is a constant
// or one of ICU's own static names.
std::string_view FamilyOf(char32_t letter) {
    UErrorCode error = U_ZERO_ERROR;
    const UScriptCode script = uscript_getScript(UChar32(letter), &error);
    switch (script) {
        case USCRIPT_HAN:
        case USCRIPT_HIRAGANA:
        case USCRIPT_KATAKANA:
        case USCRIPT_BOPOMOFO:
        case USCRIPT_HANGUL: return EastAsian;
        default: return U_SUCCESS(error) ? uscript_getName(script) : Usual;
    }
}

// Each point becomes the mean of its neighbours on both sides, along a line of `count` points.
void Blur(uint32_t* first, int count, ptrdiff_t step, int reach) {
    // With running sums each mean takes one subtraction, whatever the reach, and the points can be
    // overwritten in place. Points beyond the ends count as zero, because the divisor stays the
    // same: with a reach of 1, 0 300 0 becomes 100 100 100.
    std::vector<uint32_t> sums(count + 1);
    for (int i = 0; i < count; ++i) sums[i + 1] = sums[i] + first[i * step];
    for (int i = 0; i < count; ++i)
        first[i * step] = (sums[std::min(count, i + reach + 1)] - sums[std::max(0, i - reach)]) / (2 * reach + 1);
}

// The letters become broader by so many pixels on each side, with a soft edge.
std::shared_ptr<const Bitmap> Broadened(const Bitmap& letters, int by) {
    const int width = letters.Width() + 2 * by;
    const int height = letters.Height() + 2 * by;
    std::vector<uint32_t> pixels(size_t(width) * height);
    // Only the opacity is taken, with 8 more bits so that little is lost in the blurring.
    for (int y = 0; y < letters.Height(); ++y)
        for (int x = 0; x < letters.Width(); ++x)
            pixels[size_t(y + by) * width + x + by] = letters.Pixels()[size_t(y) * letters.Width() + x] >> 24 << 8;
    // Two passes spread the letters by twice the reach: for 5 pixels that is 4, which fits into
    // the margin.
    const int reach = std::max(1, by / 2);  // twice, so the corners are round
    for (int times = 0; times < 2; ++times) {
        for (int y = 0; y < height; ++y) Blur(&pixels[size_t(y) * width], width, 1, reach);
        for (int x = 0; x < width; ++x) Blur(&pixels[x], height, width, reach);
    }
    // Makes up for the thinning by the blur: a third of full opacity, 21760, times 3 and without
    // the extra bits is 255 again. The multiplication then copies the value into all four bytes,
    // which is white with its opacity multiplied in.
    constexpr uint32_t Strength = 3;
    for (auto& pixel : pixels) pixel = std::min(255u, pixel * Strength >> 8) * 0x01010101;
    return std::make_shared<Bitmap>(width, height, std::move(pixels));
}

Rect Scaled(Rect place, float by) { return {place.X * by, place.Y * by, place.Width * by, place.Height * by}; }

}  // namespace

bool FontFace::IsRightToLeft() const { return uscript_isRightToLeft(ScriptOf(Family)); }

// A font file, which lies in memory once for all sizes.
struct Fonts::Font {
    // Must stay declared before Opened: members are destroyed in reverse order, and the font reads
    // from this memory until it is closed.
    boost::interprocess::mapped_region File;
    std::unique_ptr<TTF_Font, decltype(&TTF_CloseFont)> Opened{nullptr, TTF_CloseFont};
    // Zero is never asked for, as At starts from 1, so the first call always sets a size.
    int Size = 0;  // in steps
    std::unordered_map<std::string, float> Widths;

    explicit Font(const FontFace& face) {
        using namespace boost::interprocess;
        const std::string path = PathOf(face);
        File = mapped_region(file_mapping(path.c_str(), read_only), read_only);
        auto* source = SDL_RWFromConstMem(File.get_address(), int(File.get_size()));
        // The 1 hands the source over to SDL_ttf, which closes it along with the font.
        Opened.reset(TTF_OpenFontRW(source, 1, int(MeasuredAt)));
        if (!Opened) throw ResourceError("can't read the font " + path + ": " + TTF_GetError());
        TTF_SetFontHinting(Opened.get(), TTF_HINTING_LIGHT_SUBPIXEL);
        if (!face.IsRightToLeft()) return;
        // Shaping needs the direction and the four-letter code of the script, "Hebr" for Hebrew.
        TTF_SetFontDirection(Opened.get(), TTF_DIRECTION_RTL);
        TTF_SetFontScriptName(Opened.get(), uscript_getShortName(ScriptOf(face.Family)));
    }

    TTF_Font* At(float pixels) {
        // At 18 dots per inch a point is a quarter of a pixel, so the steps can be passed as
        // points: 13.3 pixels become 53 steps, which is 13.25 pixels. The font returned keeps this
        // size only until the next call.
        const int size = std::max(1, int(std::lround(pixels * Steps)));
        if (std::exchange(Size, size) != size) TTF_SetFontSizeDPI(Opened.get(), size, 72 / Steps, 72 / Steps);
        return Opened.get();
    }
};

Fonts& Fonts::Instance() { return Singletons::Get<Fonts>(); }

Fonts::Fonts() {
    if (TTF_Init() != 0) throw std::runtime_error(std::string("no fonts: ") + TTF_GetError());
}

Fonts::~Fonts() {
    // The fonts must be closed while SDL_ttf is still running; left to the members' own
    // destruction, they would be closed after TTF_Quit.
    _fonts.clear();
    TTF_Quit();
}

Fonts::Font* Fonts::Find(const FontFace& face) {
    // A missing file leaves a null entry, so the disk is asked only once for each face.
    const auto [known, isNew] = _fonts.try_emplace(face);
    std::error_code error;
    if (isNew && std::filesystem::exists(PathOf(face), error)) known->second = std::make_unique<Font>(face);
    return known->second.get();
}

Fonts::Font& Fonts::Get(const FontFace& face) {
    if (Font* font = Find(face)) return *font;
    throw ResourceError("there is no font " + PathOf(face));
}

FontFace Fonts::FaceWith(char32_t letter, bool isBold) {
    // Nunito is entered beforehand and stays the answer when no font has the letter.
    const auto [known, isNew] = _faces[isBold].try_emplace(letter, FontFace{Usual, isBold});
    if (!isNew) return known->second;
    // The order is the preference: Nunito, plain Noto Sans, the font of the letter's script, then
    // symbols, East Asian and emojis. Each family is tried in the wanted weight first and then in
    // the regular one, so the answer to a bold request needn't be bold.
    for (const std::string_view family : {Usual, std::string_view(), FamilyOf(letter), std::string_view("Symbols2"),
                                          std::string_view("Math"), EastAsian, FontFace::Emojis})
        for (const FontFace face : {FontFace{family, isBold}, FontFace{family, false}})
            if (const Font* font = Find(face); font && TTF_GlyphIsProvided32(font->Opened.get(), letter))
                return known->second = face;
    return known->second;
}

float Fonts::Measure(const FontFace& face, const std::string& text) {
    Font& font = Get(face);
    // Cleared before the new entry is made, so that the reference to it stays valid.
    if (font.Widths.size() > MostWidths) font.Widths.clear();
    const auto [known, isNew] = font.Widths.try_emplace(text);
    if (isNew) {
        int width = 0;
        TTF_SizeUTF8(font.At(face.IsEmoji() ? EmojiPixels : MeasuredAt), text.c_str(), &width, nullptr);
        // 540 pixels at size 100 make 5.4. An emoji 128 pixels high belongs to a font size of 128
        // / 1.17, about 109.4, so one 136 pixels wide makes about 1.24.
        known->second = float(width) / (face.IsEmoji() ? EmojiPixels / EmojiHeight : MeasuredAt);
    }
    return known->second;
}

// Calls draw only when there are no letters under the key; blanks have none and are tried again
// each time. It returns its own copy, since ForgetUnused may erase the entry that `known` refers
// to.
template <class Draw>
Fonts::Drawn Fonts::Known(const std::string& key, Draw draw) {
    Drawn& known = _drawn[key];
    if (!known.Letters.IsNone()) return known;
    const Drawn drawn = draw();
    known = drawn;
    _drawnPixels += size_t(drawn.Place.Width * drawn.Place.Height);
    if (_drawnPixels > MostDrawnPixels) ForgetUnused();
    return drawn;
}

Fonts::Drawn Fonts::Draw(const FontFace& face, const std::string& text, float pixels) {
    // The area is about the width at size 1 times the size squared. For a width of 4 the limit is
    // 512 pixels, so a text of 800 is drawn at 512 and stretched by 1.5625.
    const float most = std::sqrt(MostPixelsOfAText / std::max(1.0f, Measure(face, text)));
    const float drawnAt = face.IsEmoji() ? EmojiPixels : std::min(pixels, most);
    // The text comes last, so blanks in it can't blur the parts of the key. An outline has a "+"
    // after its size and never meets the key of plain letters.
    const auto key = fmt::format("{}{} {} {}", face.Family, face.IsBold, std::lround(drawnAt * Steps), text);
    Drawn drawn = Known(key, [&]() -> Drawn {
        TTF_Font* font = Get(face).At(drawnAt);
        const auto bitmap = Bitmap::From(TTF_RenderUTF8_Blended(font, text.c_str(), {255, 255, 255, 255}));
        if (!bitmap) return {};  // blanks only
        const float height = float(bitmap->Height());
        // Y points upwards from the line: with an ascent of 40 and a height of 52 the bitmap
        // begins at -12.
        return {Picture(bitmap), {0, float(TTF_FontAscent(font)) - height, float(bitmap->Width()), height}};
    });
    // Only the copy is changed; the entry keeps the place for the size drawn, which other sizes
    // may share. An emoji for 40 pixels gets a height of 47 and begins at -10.
    Rect& place = drawn.Place;
    if (face.IsEmoji()) {
        const float height = std::round(pixels * EmojiHeight);
        place = {0, -std::round(pixels * EmojiDescent), std::round(place.Width * height / EmojiPixels), height};
    } else if (pixels > drawnAt) {
        place = Scaled(place, pixels / drawnAt);
    }
    return drawn;
}

Fonts::Drawn Fonts::DrawOutline(const FontFace& face, const std::string& text, float pixels, float width) {
    const Drawn letters = Draw(face, text, pixels);
    if (letters.Letters.IsNone()) return {};
    // Screen pixels for one pixel of the bitmap. The outline is made in the bitmap's pixels and
    // scaled back at the end: a width of 3 at a scale of 1.5 broadens by 2.
    const float scale = letters.Place.Height / letters.Letters.Size().Y;
    const int by = std::clamp(int(std::lround(width / scale)), 1, 100);
    const auto key = fmt::format("{}{} {}+{} {}", face.Family, face.IsBold, std::lround(pixels * Steps), by, text);
    Drawn outline = Known(key, [&]() -> Drawn {
        const Picture picture(Broadened(*letters.Letters.Points(), by));
        const Vector2 start = Vector2(letters.Place.X, letters.Place.Y) / scale - Vector2(float(by), float(by));
        return {picture, {start.X, start.Y, picture.Size().X, picture.Size().Y}};
    });
    outline.Place = Scaled(outline.Place, scale);
    return outline;
}

void Fonts::ForgetUnused() {
    // A count of one means that only this cache still holds the bitmap; entries for blanks go as
    // well. What is in use stays, so the total can remain above the limit.
    std::erase_if(_drawn, [](const auto& entry) { return entry.second.Letters.Points().use_count() <= 1; });
    _drawnPixels = 0;
    for (const auto& [key, drawn] : _drawn) _drawnPixels += size_t(drawn.Place.Width * drawn.Place.Height);
}

}  // namespace Engine
