// Texts without which a player would lose their accounts. Each has a small file of its own beside the preferences,
// which is written once and for good; either of the two is enough to have the text again.
#pragma once

#include <functional>
#include <string>

namespace Engine {

// Made at the first question. `name` is that of the file, too.
std::string GetKeptText(const std::string& name, const std::function<std::string()>& make);

}  // namespace Engine
