#include "platform/canvas/Brushes.h"

namespace Engine::Brushes {

namespace {

// Two pixels, or the four channels of one, are worked on at a time.
using Bytes4 = uint8_t __attribute__((vector_size(4)));
using Bytes8 = uint8_t __attribute__((vector_size(8)));
using Words4 = uint16_t __attribute__((vector_size(8)));
using Words8 = uint16_t __attribute__((vector_size(16)));
using Integers4 = int32_t __attribute__((vector_size(16)));
using Pixels4 = uint32_t __attribute__((vector_size(16)));

template <class To, class From>
To As(const From& value) {
    static_assert(sizeof(To) == sizeof(From));
    To result;
    std::memcpy(&result, &value, sizeof result);
    return result;
}

Words8 Load(const uint32_t* pixels) {
    Bytes8 bytes;
    std::memcpy(&bytes, pixels, sizeof bytes);
    return __builtin_convertvector(bytes, Words8);
}

void Store(uint32_t* pixels, Words8 words) {
    const auto bytes = __builtin_convertvector(words, Bytes8);
    std::memcpy(pixels, &bytes, sizeof bytes);
}

// a * b / 255, rounded.
Words8 Times(Words8 a, Words8 b) {
    const Words8 product = a * b + 128;
    return (product + (product >> 8)) >> 8;
}

Words8 OpacityOf(Words8 pixels) { return __builtin_shufflevector(pixels, pixels, 3, 3, 3, 3, 7, 7, 7, 7); }

Words8 Twice(uint32_t pixel) {
    const uint32_t two[] = {pixel, pixel};
    return Load(two);
}

void Blend(uint32_t* pixels, Words8 source) { Store(pixels, source + Times(Load(pixels), 255 - OpacityOf(source))); }

// Only the first of the two.
void BlendOne(uint32_t* pixel, Words8 source) {
    uint32_t two[] = {*pixel, 0};
    Blend(two, source);
    *pixel = two[0];
}

Channels InRange(Channels color) {
    color = color < 0.0f ? Channels{} : color;
    return color > 255.0f ? Channels{255, 255, 255, 255} : color;
}

uint32_t Pack(Channels color) {
    const auto whole = __builtin_convertvector(InRange(color) + 0.5f, Integers4);
    return As<uint32_t>(__builtin_convertvector(whole, Bytes4));
}

// Two colours in which 128 count as one; shifted back by 7 they are rounded.
Words8 Finely(Channels first, Channels second) {
    const auto words = [](Channels color) {
        return __builtin_convertvector(__builtin_convertvector(color * 128.0f + 64.0f, Integers4), Words4);
    };
    return __builtin_shufflevector(words(first), words(second), 0, 1, 2, 3, 4, 5, 6, 7);
}

// The colour between four points, in the first half. Places count 65,536 for each point.
Words8 Between(const Texture& texture, int u, int v) {
    u = std::clamp(u, 0, (texture.Width - 1) << 16);
    v = std::clamp(v, 0, (texture.Height - 1) << 16);
    const int x = std::min(u >> 16, texture.Width - 2);
    const int y = std::min(v >> 16, texture.Height - 2);
    const auto right = uint16_t((u - (x << 16)) >> 8);
    const auto down = uint16_t((v - (y << 16)) >> 8);
    const auto left = uint16_t(256 - right);
    const auto up = uint16_t(256 - down);
    const uint32_t* upper = texture.Points + ptrdiff_t(y) * texture.Width + x;
    const Words8 columns = (Load(upper) * up + Load(upper + texture.Width) * down) >> 8;
    const Words8 shares = columns * Words8{left, left, left, left, right, right, right, right};
    return (shares + __builtin_shufflevector(shares, shares, 4, 5, 6, 7, 0, 1, 2, 3)) >> 8;
}

}  // namespace

void Fill(uint32_t* pixels, int count, Channels color) {
    const uint32_t packed = Pack(color);
    int i = 0;
    if (packed >> 24 == 255) {
        const Pixels4 four{packed, packed, packed, packed};
        for (; i + 4 <= count; i += 4) std::memcpy(pixels + i, &four, sizeof four);
        for (; i < count; ++i) pixels[i] = packed;
    } else if (packed) {
        const Words8 source = Twice(packed);
        for (; i + 2 <= count; i += 2) Blend(pixels + i, source);
        if (i < count) BlendOne(pixels + i, source);
    }
}

void Fill(uint32_t* pixels, int count, Channels color, Channels step) {
    // Reckoned exactly at both ends of a short piece, and by adding in between.
    constexpr int Piece = 16;
    for (; count > 2; pixels += Piece, count -= Piece, color += step * float(Piece)) {
        const int length = std::min(count, Piece);
        const Channels first = InRange(color);
        const Channels each = (InRange(color + step * float(length - 1)) - first) / float(length - 1);
        const Words8 further = Finely(each * 2.0f, each * 2.0f) - 64;
        Words8 fine = Finely(first, first + each);
        int i = 0;
        for (; i + 2 <= length; i += 2, fine += further) Blend(pixels + i, fine >> 7);
        if (i < length) BlendOne(pixels + i, fine >> 7);
    }
    for (int i = 0; i < count; ++i, color += step) BlendOne(pixels + i, Twice(Pack(color)));
}

void Copy(uint32_t* pixels, int count, const uint32_t* points, Channels tint, bool isOpaque) {
    const uint32_t packed = Pack(tint);
    const Words8 factor = Twice(packed);
    const bool isPlain = packed == 0xFFFFFFFF;
    if (isPlain && isOpaque) {
        std::memcpy(pixels, points, size_t(count) * sizeof *points);
        return;
    }
    const auto tinted = [&](Words8 two) { return isPlain ? two : Times(two, factor); };
    int i = 0;
    // Most points hide what is below them, or are clear.
    for (; isPlain && i + 4 <= count; i += 4) {
        const uint32_t* four = points + i;
        if ((four[0] & four[1] & four[2] & four[3]) >> 24 == 255) {
            std::memcpy(pixels + i, four, 4 * sizeof *four);
        } else if (four[0] | four[1] | four[2] | four[3]) {
            Blend(pixels + i, Load(four));
            Blend(pixels + i + 2, Load(four + 2));
        }
    }
    for (; i + 2 <= count; i += 2)
        if (points[i] | points[i + 1]) Blend(pixels + i, tinted(Load(points + i)));
    if (i < count) BlendOne(pixels + i, tinted(Twice(points[i])));
}

void Draw(uint32_t* pixels, int count, const Texture& texture, Way way, Channels tint, Channels tintStep) {
    if (texture.Width < 2 || texture.Height < 2) {
        const auto point = __builtin_convertvector(As<Bytes4>(texture.Points[0]), Channels) / 255.0f;
        return Fill(pixels, count, tint * point, tintStep * point);
    }
    const auto fine = [](float place) { return int(std::clamp(place, -16000.0f, 16000.0f) * 65536); };
    const int stepU = fine(way.StepU);
    const int stepV = fine(way.StepV);
    int u = fine(way.U - 0.5f);
    int v = fine(way.V - 0.5f);
    for (; count > 0; pixels += 2, count -= 2, u += 2 * stepU, v += 2 * stepV, tint += tintStep * 2.0f) {
        const Words8 points = __builtin_shufflevector(Between(texture, u, v), Between(texture, u + stepU, v + stepV), 0,
                                                      1, 2, 3, 8, 9, 10, 11);
        const Words8 source = Times(points, Finely(InRange(tint), InRange(tint + tintStep)) >> 7);
        count > 1 ? Blend(pixels, source) : BlendOne(pixels, source);
    }
}

}  // namespace Engine::Brushes
