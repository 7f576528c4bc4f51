#include "platform/canvas/PictureHeader.h"

#define ZLIB_CONST
#include <zlib.h>

#include "base/SideWork.h"

namespace Engine {

namespace {

// A number of that many bytes, the highest first; 0 beyond the end.
int NumberAt(std::string_view file, size_t position, size_t bytes) {
    if (position + bytes > file.size()) return 0;
    uint32_t number = 0;
    for (size_t i = 0; i < bytes; ++i) number = number << 8 | uint8_t(file[position + i]);
    return int(std::min<uint32_t>(number, std::numeric_limits<int>::max()));
}

std::optional<PictureSize> ReadJpegSize(std::string_view file) {
    // A row of segments: FF, the kind, the length. The size stands in the one that starts a frame.
    for (size_t position = 2; position + 4 <= file.size();) {
        const int kind = NumberAt(file, position + 1, 1);
        if (uint8_t(file[position]) != 0xff) return std::nullopt;
        if (kind == 0xff) {
            ++position;  // a filler
            continue;
        }
        const bool hasLength = kind > 0x01 && (kind < 0xd0 || kind > 0xd9);
        if (!hasLength) return std::nullopt;
        const bool startsFrame = kind >= 0xc0 && kind <= 0xcf && kind != 0xc4 && kind != 0xc8 && kind != 0xcc;
        if (startsFrame) return PictureSize{NumberAt(file, position + 7, 2), NumberAt(file, position + 5, 2)};
        position += 2 + size_t(NumberAt(file, position + 2, 2));
    }
    return std::nullopt;
}

// Unpacks the points of a PNG file into nowhere, only to see how many there are. A decoder would unpack all of them, a
// thousand times what the file has, however small the picture is.
class PointCounter {
public:
    explicit PointCounter(PictureSize size) {
        constexpr uLong largestPoint = 8;
        constexpr uLong startsOfLines = 8;  // in all of its layers
        _most = uLong(size.Height) * (uLong(size.Width) * largestPoint + startsOfLines);
        inflateInit(&_stream);
    }
    ~PointCounter() { inflateEnd(&_stream); }
    PointCounter(const PointCounter&) = delete;
    PointCounter& operator=(const PointCounter&) = delete;

    void Add(std::string_view packed) {
        std::array<Bytef, 1 << 15> points;
        _stream.next_in = reinterpret_cast<const Bytef*>(packed.data());
        _stream.avail_in = uInt(packed.size());
        int result = Z_OK;
        while (result == Z_OK && !IsOverfull()) {
            ThrowIfSideWorkIsOver();
            _stream.next_out = points.data();
            _stream.avail_out = uInt(points.size());
            result = inflate(&_stream, Z_NO_FLUSH);
        }
    }
    bool IsOverfull() const { return _stream.total_out > _most; }  // more than a picture of that size can have

private:
    z_stream _stream{};
    uLong _most;
};

// Texts and colour profiles paint nothing, and each may be packed to a thousandth of its size. None when a part claims
// to be longer than the file, or the end is missing: a decoder might look for the rest for ever; or when there are more
// points than the picture has room for.
std::optional<std::string> KeepWhatPaints(std::string_view png, PictureSize size) {
    PointCounter points(size);
    constexpr std::string_view painting[] = {"IHDR", "PLTE", "tRNS", "IDAT", "IEND"};
    std::string kept(png.substr(0, 8));
    for (size_t position = 8; position + 12 <= png.size();) {
        const size_t length = 12 + size_t(NumberAt(png, position, 4));
        if (position + length > png.size()) return std::nullopt;
        const auto kind = png.substr(position + 4, 4);
        if (kind == "IDAT") points.Add(png.substr(position + 8, length - 12));
        if (points.IsOverfull()) return std::nullopt;
        if (std::ranges::count(painting, kind) > 0) kept += png.substr(position, length);
        if (kind == "IEND") return kept;
        position += length;
    }
    return std::nullopt;
}

// A photograph that sharpens while it loads is painted in ten layers or so; each costs time, however few bytes it has.
bool HasTooManyLayers(std::string_view jpeg) {
    constexpr std::string_view startOfLayer = "\xff\xda";
    constexpr int most = 50;
    int count = 0;
    for (size_t at = 0; (at = jpeg.find(startOfLayer, at)) != std::string_view::npos; ++at) ++count;
    return count > most;
}

}  // namespace

std::optional<PictureSize> ReadPictureSize(std::string_view file) {
    const auto start = file.substr(0, 16);
    const bool isPng = start.starts_with("\x89PNG\r\n\x1a\n") && start.ends_with("IHDR");
    if (isPng) return PictureSize{NumberAt(file, 16, 4), NumberAt(file, 20, 4)};
    if (file.starts_with("\xff\xd8")) return ReadJpegSize(file);
    return std::nullopt;
}

std::optional<std::string> MakeHarmless(std::string_view file, int largestSide) {
    const auto size = ReadPictureSize(file);
    if (!size || size->Width > largestSide || size->Height > largestSide) return std::nullopt;
    const bool isPng = file.starts_with('\x89');
    if (isPng) return KeepWhatPaints(file, *size);
    if (HasTooManyLayers(file)) return std::nullopt;
    return std::string(file);
}

}  // namespace Engine
