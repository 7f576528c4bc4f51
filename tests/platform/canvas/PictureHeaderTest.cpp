/*
 * Hand-made byte strings check two functions that look at a picture file before it is decoded.
 * ReadPictureSize finds width and height in the header or gives nothing. MakeHarmless returns the
 * bytes worth decoding, or nullopt when the picture is too costly or malformed.
 */
#include "platform/canvas/PictureHeader.h"

#include <gtest/gtest.h>

namespace Engine {
namespace {

using namespace std::string_literals;

std::string SizeOf(const std::string& file) {
    const auto size = ReadPictureSize(file);
    return size ? fmt::format("{}x{}", size->Width, size->Height) : "none";
}

TEST(PictureHeader, TellsTheSizeWithoutDecoding) {
    // The s suffix keeps the zero bytes; a plain literal would end at the first. The length of a
    // JPEG segment counts its own two bytes, so 4 leaves room for XY.
    const std::string jpegStart = "\xff\xd8\xff\xe0\0\x04XY"s;
    const std::string jpegTables = "\xff\xc4\0\x03T"s;  // their kind lies among those that start a frame
    // PNG stores the width first, JPEG the height; 04 00 is 1024 and 03 00 is 768. A width of ff
    // ff ff ff comes out as 2147483647, not as a negative number.
    const std::pair<std::string, const char*> cases[] = {
        {"\x89PNG\r\n\x1a\n\0\0\0\rIHDR\0\0\x04\0\0\0\x03\0"s, "1024x768"},
        {"\x89PNG\r\n\x1a\n\0\0\0\rIHDR\xff\xff\xff\xff\0\0\0\x01"s, "2147483647x1"},
        {jpegStart + "\xff\xc0\0\x11\x08\x03\0\x04\0"s, "1024x768"},
        {jpegStart + jpegTables + "\xff\xff\xff\xc2\0\x11\x08\x03\0\x04\0"s, "1024x768"},
        {"\x89PNG\r\n\x1a\n\0\0\0\x08prVt\0\0\0\x02\0\0\0\x02"s, "none"},   // the size comes later
        {"\xff\xd8\xff\x01\0\x02\xff\xc0\0\x11\x08\0\x02\0\x02"s, "none"},  // 01 has no length, whatever follows
        {"\x89PNG\r\n\x1a\n", "none"},
        {jpegStart, "none"},
        {jpegStart + std::string(100, '\xff'), "none"},
        {jpegStart + "no segment", "none"},
        {"GIF89a", "none"},
        {"<svg width='1' height='1'/>", "none"},
        {"", "none"},
    };
    for (const auto& [file, size] : cases) EXPECT_EQ(SizeOf(file), size);
}

TEST(PictureHeader, WhatWouldKeepADecoderBusyIsTakenOutOrRefused) {
    const std::string png = "\x89PNG\r\n\x1a\n\0\0\0\x08IHDR\0\0\0\x02\0\0\0\x02-crc"s;
    const std::string text = "\0\0\0\x06zTXtpackedXcrc"s;
    const std::string end = "\0\0\0\0IENDXcrc"s;
    EXPECT_EQ(MakeHarmless(png + text + text + end + "rest", 2), png + end);
    EXPECT_EQ(MakeHarmless(png + end, 1), std::nullopt) << "too large";
    // The lengths are octal: \013 is 11 bytes and \021 is 17. The packed size thus says little
    // about what comes out.
    const std::string points = "\0\0\0\013IDATx\332c`@\007\000\000\022\000\001-crc"s;
    const std::string thousandBytes = "\0\0\0\021IDATx\332c`\030\005\243`\024\014w\000\000\003\350\000\001-crc"s;
    EXPECT_EQ(MakeHarmless(png + points + end, 2), png + points + end);
    EXPECT_EQ(MakeHarmless(png + thousandBytes + end, 2), std::nullopt) << "unfolds to more than is seen";
    EXPECT_EQ(MakeHarmless(png, 2), std::nullopt) << "without an end";
    EXPECT_EQ(MakeHarmless(png + "\xff\xff\xff\xffIDAT"s + end, 2), std::nullopt) << "longer than the file";

    // Each ff da starts a layer. Ten pass unchanged, 1010 are refused although the picture is only
    // 2x2.
    std::string jpeg = "\xff\xd8\xff\xc2\0\x11\x08\0\x02\0\x02"s;
    for (int layer = 0; layer < 10; ++layer) jpeg += "\xff\xda\0\x02"s;
    EXPECT_EQ(MakeHarmless(jpeg, 2), jpeg);
    for (int layer = 0; layer < 1000; ++layer) jpeg += "\xff\xda\0\x02"s;
    EXPECT_EQ(MakeHarmless(jpeg, 2), std::nullopt);
}

}  // namespace
}  // namespace Engine
