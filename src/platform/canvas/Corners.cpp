#include "platform/canvas/Corners.h"

namespace Engine {

void FieldOf<Corners>::Read(std::string_view text, Corners& value, const Elements&) {
    const auto radii = Detail::ParseNumbers(text, 1, 4);
    if (radii.size() != 1 && radii.size() != 4) throw FieldError("corners are one number or four");
    value = radii.size() == 1 ? Corners(radii[0]) : Corners(radii[0], radii[1], radii[2], radii[3]);
}

}  // namespace Engine
