/*
 * Builds the error for every Handle, naming the type that the handle was declared with.
 */
#include "base/Handle.h"

#include "base/TypeName.h"

namespace Engine {

void Detail::ThrowMissing(const std::type_info& type) {
    throw MissingObject("used a " + TypeName(type) + " that is missing or destroyed");
}

}  // namespace Engine
