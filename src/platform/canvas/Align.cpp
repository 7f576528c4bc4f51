#include "platform/canvas/Align.h"

namespace Engine {

void FieldOf<Align>::Read(std::string_view text, Align& value, const Elements&) {
    constexpr std::string_view Names[] = {"top-left", "top",         "top-right", "left",        "center",
                                          "right",    "bottom-left", "bottom",    "bottom-right"};
    const auto found = std::find(std::begin(Names), std::end(Names), text);
    if (found == std::end(Names)) throw FieldError("\"" + std::string(text) + "\" is no place such as top-left");
    value = Align(found - std::begin(Names));
}

}  // namespace Engine
