#include "cloud/CloudRecords.h"

#include <charconv>

namespace Tavrinomek::Common {

namespace {

int32_t ParsePlace(std::string_view text) {
    int32_t place = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), place);
    const bool isNumber = error == std::errc() && end == text.data() + text.size();
    return isNumber ? place : 0;
}

}  // namespace

PlaceData PlaceData::Parse(const std::string& place) {
    const std::string_view text = place;
    const size_t comma = text.find(',');
    const int32_t start = ParsePlace(text.substr(0, comma));
    if (comma == std::string::npos) return {start, start};
    return {start, ParsePlace(text.substr(comma + 1, text.find(',', comma + 1) - comma - 1))};
}

}  // namespace Tavrinomek::Common
