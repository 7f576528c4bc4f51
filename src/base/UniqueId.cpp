#include "base/UniqueId.h"

#include <boost/uuid/random_generator.hpp>
#include <boost/uuid/uuid_io.hpp>

namespace Engine {

std::string NewUniqueId() { return to_string(boost::uuids::random_generator_pure()()); }

}  // namespace Engine
