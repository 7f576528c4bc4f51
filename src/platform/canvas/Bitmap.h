// The points of a picture in memory, colours multiplied with their opacity, from the upper left on. It never changes
// once it is made.
#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

class Bitmap {
public:
    Bitmap(int width, int height, std::vector<uint32_t> pixels, std::string name = "")
        : _width(width), _height(height), _pixels(std::move(pixels)), _name(std::move(name)) {}

    // Null when it is no picture or one too large to be meant well.
    static std::shared_ptr<const Bitmap> Decode(std::string_view file, const std::string& name = "");

    int Width() const { return _width; }
    int Height() const { return _height; }
    const uint32_t* Pixels() const { return _pixels.data(); }  // 0xAARRGGBB
    const std::string& Name() const { return _name; }

private:
    int _width;
    int _height;
    std::vector<uint32_t> _pixels;
    std::string _name;
};

}  // namespace Engine
