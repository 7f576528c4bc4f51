/*
 * Gives the readable name of a type without its namespaces.
 */
#include "base/TypeName.h"

#include <boost/core/demangle.hpp>

namespace Engine {

std::string TypeName(const std::type_info& type) {
    const std::string name = boost::core::demangle(type.name());
    // Searches only before the first '<': A::B<C::D> becomes B<C::D>.
    const size_t lastNamespace = name.substr(0, name.find('<')).rfind("::");
    return lastNamespace == std::string::npos ? name : name.substr(lastNamespace + 2);
}

}  // namespace Engine
