/*
 * Finds the navigator that is registered as a singleton, and throws std::logic_error as long as
 * there is none.
 */
#include "presentation/IDominoesNavigator.h"

#include "base/Singletons.h"

namespace Tavrinomek::Common {

IDominoesNavigator& IDominoesNavigator::Instance() {
    if (const auto navigator = Singletons::Find<IDominoesNavigator>()) return *navigator;
    throw std::logic_error("there is no navigator yet: the application sets it when it starts");
}

}  // namespace Tavrinomek::Common
