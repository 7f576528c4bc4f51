/*
 * Makes ids as text, either random or computed from a given text.
 */
#include "base/UniqueId.h"

#include <boost/uuid/name_generator_sha1.hpp>
#include <boost/uuid/random_generator.hpp>
#include <boost/uuid/uuid_io.hpp>

namespace Engine {

std::string NewUniqueId() { return to_string(boost::uuids::random_generator_pure()()); }

std::string UniqueIdOf(const std::string& text) {
    // Another namespace here would change every id.
    return to_string(boost::uuids::name_generator_sha1(boost::uuids::ns::oid())(text));
}

}  // namespace Engine
