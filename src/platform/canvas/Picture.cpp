#include "platform/canvas/Picture.h"

#include "platform/base/Log.h"
#include "platform/canvas/Bitmap.h"
#include "platform/media/PictureHeader.h"
#include "platform/scene/Resources.h"

namespace Engine {

Picture Picture::Named(const std::string& name) {
    auto& resources = Resources::Instance();
    if (!Exists(name)) {
        WriteLog(LogLevel::Error, "there is no picture \"" + name + "\"");
        return {};
    }
    return Picture(resources.Cached<Bitmap>(name, [&] {
        auto bitmap = Bitmap::Decode(resources.Read(ResourceKind::Picture, name), name);
        if (!bitmap) WriteLog(LogLevel::Error, "the picture \"" + name + "\" can't be read");
        return bitmap;
    }));
}

bool Picture::Exists(const std::string& name) { return Resources::Instance().Has(ResourceKind::Picture, name); }

Picture Picture::FromFileContent(std::string_view content) {
    constexpr int largestSide = 4096;
    const auto size = ReadPictureSize(content);
    const bool isFit = size && size->Width <= largestSide && size->Height <= largestSide;
    return isFit ? Picture(Bitmap::Decode(content)) : Picture();
}

const std::string& Picture::Name() const {
    static const auto& none = *new std::string;
    return _bitmap ? _bitmap->Name() : none;
}

Vector2 Picture::Size() const {
    return _bitmap ? Vector2{float(_bitmap->Width()), float(_bitmap->Height())} : Vector2();
}

Picture Picture::ForDrawing(Vector2 size, bool isExact) const {
    if (!_bitmap) return {};
    const auto pixels = [](float exact) { return std::max(1, int(std::lround(exact))); };
    int width = _bitmap->Width();
    int height = _bitmap->Height();
    if (isExact) {
        width = std::min(width, pixels(size.X));
        height = std::min(height, pixels(size.Y));
    }
    while (width >= 2 * pixels(size.X) && height >= 2 * pixels(size.Y)) {
        width = (width + 1) / 2;
        height = (height + 1) / 2;
    }
    return Picture(_bitmap->Scaled(width, height));
}

void FieldOf<Picture>::Read(std::string_view text, Picture& value, const Elements&) {
    const std::string name(text);
    if (name.empty()) return;
    if (!Picture::Exists(name)) throw FieldError("there is no picture \"" + name + "\"");
    value = Picture::Named(name);
}

}  // namespace Engine
