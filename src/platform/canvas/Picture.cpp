/*
 * Gets pictures by name, from a picture file or from an emoji painted on a ground, and makes
 * versions of them in the size in which they are drawn. Named checks that the name exists and
 * leaves the rest to the cache of Resources, which calls Load; Load asks the emoji list first and
 * decodes a file otherwise. Failures are logged and end as a Picture without a bitmap, which the
 * methods here accept. Content from outside takes its own way through MakeHarmless and has neither
 * name nor cache entry.
 */
#include "platform/canvas/Picture.h"

#include <sstream>

#include "base/Log.h"
#include "platform/canvas/Bitmap.h"
#include "platform/canvas/Fonts.h"
#include "platform/canvas/MemoryPainter.h"
#include "platform/canvas/PictureHeader.h"
#include "platform/scene/Resources.h"

namespace Engine {

namespace {

constexpr const char* EmojiList = "emojis";

// What the list says of a picture: an emoji, and the ground that it lies on.
struct EmojiPicture {
    std::string Emoji;
    std::string Ground;  // "#RRGGBB" or nothing
};
using EmojiPictures = std::map<std::string, EmojiPicture>;

std::shared_ptr<const EmojiPictures> ReadEmojiList() {
    auto& resources = Resources::Instance();
    return resources.Cached<EmojiPictures>(EmojiList, [&] {
        auto pictures = std::make_shared<EmojiPictures>();
        // Without a list there are simply no emoji pictures; an empty map is a valid result.
        if (!resources.Has(ResourceKind::Picture, EmojiList)) return pictures;
        std::istringstream list(resources.Read(ResourceKind::Picture, EmojiList));
        for (std::string line; std::getline(list, line);) {
            std::istringstream words(line);
            std::string name;
            words >> name;
            // Words are parted by blanks, so a name can't contain one. If the third word is
            // missing, Ground stays empty and the emoji gets no square behind it.
            words >> (*pictures)[name].Emoji >> (*pictures)[name].Ground;
        }
        return pictures;
    });
}

// Paints a rectangle around the middle, shaded from above to below. With a bitmap, the side is its
// width and the height follows its proportions. The middle is taken from the painter's width for
// both directions, so the painter has to be a square.
void PaintSquare(Painter& painter, float side, Color above, Color below, const Bitmap* bitmap) {
    const float middle = float(painter.Width()) / 2;
    const float height = bitmap ? side * float(bitmap->Height()) / float(bitmap->Width()) : side;
    const auto corner = [&](int right, int down) {
        const Color color = down ? below : above;
        // Only the upper left corner is rounded, the others are a full side away from it. So a
        // bitmap painted in its own width has its points exactly on pixels. A 100 by 80 emoji on a
        // square of 139 starts at 20, 30.
        return PixelVertex{std::round(middle - side / 2) + float(right) * side,
                           std::round(middle - height / 2) + float(down) * height,
                           color.R * 255,
                           color.G * 255,
                           color.B * 255,
                           255,
                           bitmap ? float(right * bitmap->Width()) : 0,
                           bitmap ? float(down * bitmap->Height()) : 0};
    };
    const PixelVertex corners[] = {corner(0, 0), corner(1, 0), corner(1, 1), corner(0, 1)};
    constexpr uint32_t Triangles[] = {0, 1, 2, 0, 2, 3};
    painter.Draw(corners, Triangles, bitmap);
}

std::shared_ptr<const Bitmap> Paint(const EmojiPicture& picture, const std::string& name) {
    const Picture emoji = Fonts::Instance().Draw({FontFace::Emojis}, picture.Emoji, 0).Letters;
    // Load reports the null to the log.
    if (emoji.IsNone()) return nullptr;
    const float share = picture.Ground.empty() ? 1 : 0.72f;  // leaves room for round corners
    // Rounded up so that the emoji never sticks out: one 100 wide with a ground gets 100 / 0.72,
    // that is a square of 139.
    const int side = int(std::ceil(emoji.Size().X / share));
    MemoryPainter painter(side, side);
    painter.SetClip({0, 0, side, side});
    if (!picture.Ground.empty()) {
        const Color ground = ParseColor(picture.Ground);
        PaintSquare(painter, float(side), Lerp(ground, Color::White(), 0.2f), Lerp(ground, Color::Black(), 0.06f),
                    nullptr);
    }
    // After the ground, as it lies on top of it, and in its own size, so that it isn't scaled.
    PaintSquare(painter, emoji.Size().X, {}, {}, emoji.Points().get());
    return std::make_shared<Bitmap>(side, side, std::vector<uint32_t>(painter.Pixels(), painter.Pixels() + side * side),
                                    name);
}

std::shared_ptr<const Bitmap> Load(const std::string& name) {
    const auto emojis = ReadEmojiList();
    const auto emoji = emojis->find(name);
    // The list wins over a file of the same name.
    auto bitmap = emoji != emojis->end()
                      ? Paint(emoji->second, name)
                      : Bitmap::Decode(Resources::Instance().Read(ResourceKind::Picture, name), name);
    if (!bitmap) WriteLog(LogLevel::Error, "the picture \"" + name + "\" can't be read");
    return bitmap;
}

}  // namespace

Picture Picture::Named(const std::string& name) {
    if (Exists(name)) return Picture(Resources::Instance().Cached<Bitmap>(name, [&] { return Load(name); }));
    WriteLog(LogLevel::Error, "there is no picture \"" + name + "\"");
    return {};
}

bool Picture::Exists(const std::string& name) {
    return Resources::Instance().Has(ResourceKind::Picture, name) || ReadEmojiList()->contains(name);
}

Picture Picture::FromFileContent(std::string_view content) {
    constexpr int LargestSide = 2048;  // the time that a larger one takes would be seen in the frames
    // Has to come before decoding, and the decoder gets the copy that this returns, not the
    // content itself.
    const auto harmless = MakeHarmless(content, LargestSide);
    return harmless ? Picture(Bitmap::Decode(*harmless)) : Picture();
}

const std::string& Picture::Name() const {
    // Never destroyed, so the reference that callers hold stays valid even while the program shuts
    // down.
    static const auto& none = *new std::string;
    return _bitmap ? _bitmap->Name() : none;
}

Vector2 Picture::Size() const {
    return _bitmap ? Vector2{float(_bitmap->Width()), float(_bitmap->Height())} : Vector2();
}

Picture Picture::ForDrawing(Vector2 size, bool isExact) const {
    if (!_bitmap) return {};
    constexpr float Largest = 4096;  // however close one looks
    // At least 1, which also lets the halving below come to an end.
    const auto pixels = [&](float exact) { return int(std::lround(std::clamp(exact, 1.0f, Largest))); };
    int width = _bitmap->Width();
    int height = _bitmap->Height();
    // A drawing can be made in any size, even above its own. Other bitmaps are only made smaller;
    // enlarging them would add points without adding detail.
    if (isExact && _bitmap->IsDrawing()) {
        width = pixels(size.X);
        height = pixels(size.Y);
    } else if (isExact) {
        width = std::min(width, pixels(size.X));
        height = std::min(height, pixels(size.Y));
    }
    // Halves as long as the result is no smaller than asked for. 1000 by 600 for 200 by 120
    // becomes 500 by 300, then 250 by 150. That same version serves every width from 126 to 250 in
    // these proportions, so a picture that grows or shrinks needn't be scaled anew each frame.
    // After an exact size this does nothing.
    while (width >= 2 * pixels(size.X) && height >= 2 * pixels(size.Y)) {
        width = (width + 1) / 2;
        height = (height + 1) / 2;
    }
    return Picture(_bitmap->Scaled(width, height));
}

Picture Picture::Flat() const { return _bitmap ? Picture(_bitmap->Flat()) : Picture(); }

void FieldOf<Picture>::Read(std::string_view text, Picture& value, const Elements&) {
    const std::string name(text);
    // An empty text leaves the value as it was.
    if (name.empty()) return;
    // Checked here because Named would only log the mistake and return none, while the reader of
    // the fields should learn of it.
    if (!Picture::Exists(name)) throw FieldError("there is no picture \"" + name + "\"");
    value = Picture::Named(name);
}

}  // namespace Engine
