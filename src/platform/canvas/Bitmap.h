// The points of a picture in memory, colours multiplied with their opacity, from the upper left on. They never change.
// Those of a drawing come into being when somebody asks for them, and for each size anew.
#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

struct SDL_Surface;

namespace Engine {

struct Drawing;

class Bitmap : public std::enable_shared_from_this<Bitmap> {
public:
    Bitmap(int width, int height, std::vector<uint32_t> pixels, std::string name = "");
    Bitmap(std::shared_ptr<const Drawing> drawing, std::string name);

    // Null when it is no picture.
    static std::shared_ptr<const Bitmap> Decode(std::string_view file, const std::string& name = "");
    static std::shared_ptr<const Bitmap> From(SDL_Surface* surface, const std::string& name = "");  // frees the surface

    int Width() const { return _width; }
    int Height() const { return _height; }
    const uint32_t* Pixels() const { return Drawn()._pixels.data(); }  // 0xAARRGGBB
    const std::string& Name() const { return _name; }
    bool IsOpaque() const { return Drawn()._isOpaque; }
    bool IsDrawing() const { return bool(_drawing); }

    // A smaller copy, each point the mean of those that it stands for. It is shared as long as somebody uses it.
    // Drawings may become larger, too; null while one isn't ready.
    std::shared_ptr<const Bitmap> Scaled(int width, int height) const;

    std::shared_ptr<const Bitmap> StandIn() const;  // a drawing in a size that is ready; or null

    // The same shape in white, to be tinted in one flat colour.
    std::shared_ptr<const Bitmap> Flat() const;

private:
    const Bitmap& Drawn() const;

    int _width;
    int _height;
    std::vector<uint32_t> _pixels;
    std::string _name;
    bool _isOpaque = false;
    std::shared_ptr<const Drawing> _drawing;
    mutable std::shared_ptr<const Bitmap> _drawn;  // in its natural size
    mutable std::vector<std::weak_ptr<const Bitmap>> _scaled;
    mutable std::weak_ptr<const Bitmap> _flat;
};

}  // namespace Engine
