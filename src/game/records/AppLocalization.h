// A language that the player can choose.
#pragma once

#include "core/text/Localization.h"

namespace Tavrinomek::Common {

struct AppLocalization {
    SystemLanguage Language = SystemLanguage::English;
    std::string Name;  // in that language
};

}  // namespace Tavrinomek::Common
