// A picture that can be drawn: a file of assets/pictures, an emoji on a coloured ground, or one that came over the
// network. Copies share the same points.
#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "platform/scene/Fields.h"

namespace Engine {

class Bitmap;

class Picture {
public:
    Picture() = default;  // none

    // By its name in assets/pictures. The list emojis.txt there names further ones: "Icons/Music 🎵 #3070F0". A missing
    // one is logged and is none.
    static Picture Named(const std::string& name);
    static bool Exists(const std::string& name);

    // A PNG or JPEG file's content from outside. None when it can't be read or is larger than 2048 pixels.
    static Picture FromFileContent(std::string_view content);

    bool IsNone() const { return !_bitmap; }
    const std::string& Name() const;  // empty for one from outside
    Vector2 Size() const;             // in its own pixels

    bool operator==(const Picture&) const = default;

    // For those who make and draw them.
    explicit Picture(std::shared_ptr<const Bitmap> bitmap) : _bitmap(std::move(bitmap)) {}
    const std::shared_ptr<const Bitmap>& Points() const { return _bitmap; }

    // The picture made small enough to be drawn so large, in pixels of the screen: of exactly that size, or of a size
    // that also serves while it goes on growing or shrinking. None while a drawing isn't ready.
    Picture ForDrawing(Vector2 size, bool isExact) const;
    Picture Flat() const;  // the same shape in white

private:
    std::shared_ptr<const Bitmap> _bitmap;
};

template <>
struct FieldOf<Picture> : PlainField<Picture> {
    static void Read(std::string_view text, Picture& value, const Elements&);
};

}  // namespace Engine
