#include "platform/canvas/Bitmap.h"

#include <SDL_image.h>

#include "base/SideWork.h"
#include "platform/canvas/Drawings.h"

namespace Engine {

namespace {

uint32_t Premultiplied(uint32_t argb) {
    const uint32_t alpha = argb >> 24;
    const auto times = [alpha](uint32_t channel) { return (channel * alpha + 127) / 255; };
    return alpha << 24 | times(argb >> 16 & 255) << 16 | times(argb >> 8 & 255) << 8 | times(argb & 255);
}

// For each point of a shorter line, where it begins on the longer one.
struct Shares {
    int First;
    std::vector<float> Weights;  // of the points from there on; together 1
};

std::vector<Shares> SharesOf(int from, int to) {
    std::vector<Shares> all;
    const double step = double(from) / to;
    for (int i = 0; i < to; ++i) {
        const double start = i * step;
        const double end = std::min<double>(from, start + step);
        Shares shares{int(start), {}};
        for (int point = shares.First; point < end; ++point)
            shares.Weights.push_back(float((std::min<double>(end, point + 1) - std::max<double>(start, point)) / step));
        all.push_back(std::move(shares));
    }
    return all;
}

using Channels = std::array<float, 4>;

void Add(Channels& sum, const Channels& color, float weight) {
    for (int i = 0; i < 4; ++i) sum[i] += color[i] * weight;
}

Channels Unpacked(uint32_t pixel) {
    return {float(pixel & 255), float(pixel >> 8 & 255), float(pixel >> 16 & 255), float(pixel >> 24)};
}

uint32_t Packed(const Channels& color) {
    uint32_t pixel = 0;
    for (int i = 0; i < 4; ++i) pixel |= uint32_t(std::clamp(color[i] + 0.5f, 0.0f, 255.0f)) << 8 * i;
    return pixel;
}

constexpr std::string_view PngStart = "\x89PNG";
constexpr std::string_view JpegStart = "\xff\xd8";

// The libraries can't be told to stop; they give up where the file ends.
size_t ReadWhileNeeded(SDL_RWops* source, void* to, size_t size, size_t count) {
    auto& file = source->hidden.mem;
    if (IsSideWorkOver()) file.here = file.stop;
    const size_t bytes = std::min(size * count, size_t(file.stop - file.here));
    std::memset(to, 0, size * count);  // not all of them look how much they have got
    std::memcpy(to, file.here, bytes);
    file.here += bytes;
    return bytes / std::max<size_t>(size, 1);
}

// Of the kind that its first bytes name. Left alone, the library tries all kinds that it knows on a damaged photograph,
// and a drawing hidden in there unfolds to any size.
SDL_Surface* Load(std::string_view file) {
    const std::unique_ptr<SDL_RWops, decltype(&SDL_RWclose)> source(SDL_RWFromConstMem(file.data(), int(file.size())),
                                                                    SDL_RWclose);
    if (!source) return nullptr;  // an empty file
    source->read = ReadWhileNeeded;
    // The library keeps the words of an error for each thread; of threads that aren't its own they would stay for ever.
    const std::unique_ptr<void, void (*)(void*)> atEnd(source.get(), [](void*) { SDL_TLSCleanup(); });
    if (file.starts_with(PngStart)) return IMG_LoadPNG_RW(source.get());
    if (file.starts_with(JpegStart)) return IMG_LoadJPG_RW(source.get());
    return IMG_Load_RW(source.get(), 0);
}

}  // namespace

Bitmap::Bitmap(int width, int height, std::vector<uint32_t> pixels, std::string name)
    : _width(width), _height(height), _pixels(std::move(pixels)), _name(std::move(name)) {
    _isOpaque = std::all_of(_pixels.begin(), _pixels.end(), [](uint32_t pixel) { return pixel >> 24 == 255; });
}

Bitmap::Bitmap(std::shared_ptr<const Drawing> drawing, std::string name)
    : _width(drawing->Width), _height(drawing->Height), _name(std::move(name)), _drawing(std::move(drawing)) {}

const Bitmap& Bitmap::Drawn() const {
    if (!_drawing) return *this;
    if (!_drawn) _drawn = _drawing->Draw(_width, _height, _name);
    return *_drawn;
}

std::shared_ptr<const Bitmap> Bitmap::Decode(std::string_view file, const std::string& name) {
    const bool isPhotograph = file.starts_with(PngStart) || file.starts_with(JpegStart);
    if (auto drawing = isPhotograph ? nullptr : Drawing::Read(file))
        return std::make_shared<Bitmap>(std::move(drawing), name);
    return From(Load(file), name);
}

// Line by line, so that a large picture takes no memory for a second copy, and can be given up in between.
std::shared_ptr<const Bitmap> Bitmap::From(SDL_Surface* given, const std::string& name) {
    using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;
    const Surface surface(given, SDL_FreeSurface);
    if (!surface) return nullptr;
    const Surface line(SDL_CreateRGBSurfaceWithFormat(0, surface->w, 1, 32, SDL_PIXELFORMAT_ARGB8888), SDL_FreeSurface);
    if (!line) return nullptr;
    SDL_SetSurfaceBlendMode(surface.get(), SDL_BLENDMODE_NONE);

    std::vector<uint32_t> pixels;
    pixels.reserve(size_t(surface->w) * surface->h);
    auto* const points = static_cast<uint32_t*>(line->pixels);
    for (int y = 0; y < surface->h; ++y) {
        ThrowIfSideWorkIsOver();
        SDL_Rect place{0, y, surface->w, 1};
        SDL_FillRect(line.get(), nullptr, 0);  // what is left out stays clear
        SDL_BlitSurface(surface.get(), &place, line.get(), nullptr);
        std::transform(points, points + surface->w, points, Premultiplied);
        pixels.insert(pixels.end(), points, points + surface->w);
    }
    return std::make_shared<Bitmap>(surface->w, surface->h, std::move(pixels), name);
}

std::shared_ptr<const Bitmap> Bitmap::Scaled(int width, int height) const {
    if (_drawing) return Drawings::Instance().Find(_drawing, width, height, _name);
    if (width == _width && height == _height) return shared_from_this();
    std::erase_if(_scaled, [](const auto& scaled) { return scaled.expired(); });
    for (const auto& known : _scaled)
        if (const auto scaled = known.lock(); scaled->Width() == width && scaled->Height() == height) return scaled;

    const auto columns = SharesOf(_width, width);
    const auto rows = SharesOf(_height, height);
    std::vector<Channels> narrow(size_t(width) * _height);
    for (int y = 0; y < _height; ++y) {
        ThrowIfSideWorkIsOver();
        for (int x = 0; x < width; ++x)
            for (size_t i = 0; i < columns[x].Weights.size(); ++i)
                Add(narrow[size_t(y) * width + x], Unpacked(_pixels[size_t(y) * _width + columns[x].First + i]),
                    columns[x].Weights[i]);
    }
    std::vector<uint32_t> pixels;
    pixels.reserve(size_t(width) * height);
    for (const auto& row : rows) {
        for (int x = 0; x < width; ++x) {
            Channels sum{};
            for (size_t i = 0; i < row.Weights.size(); ++i)
                Add(sum, narrow[(row.First + i) * width + x], row.Weights[i]);
            pixels.push_back(Packed(sum));
        }
    }
    const auto scaled = std::make_shared<Bitmap>(width, height, std::move(pixels), _name);
    _scaled.push_back(scaled);
    return scaled;
}

std::shared_ptr<const Bitmap> Bitmap::StandIn() const {
    return _drawing ? Drawings::Instance().FindInAnySize(_drawing) : nullptr;
}

std::shared_ptr<const Bitmap> Bitmap::Flat() const {
    if (auto flat = _flat.lock()) return flat;
    std::vector<uint32_t> pixels(Pixels(), Pixels() + ptrdiff_t(_width) * _height);
    for (uint32_t& pixel : pixels) pixel = (pixel >> 24) * 0x01010101;
    const auto flat = std::make_shared<Bitmap>(_width, _height, std::move(pixels), _name);
    _flat = flat;
    return flat;
}

}  // namespace Engine
