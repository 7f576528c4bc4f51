#include "repositories/ResourcesRepository.h"

#include "core/Libraries.h"

namespace Tavrinomek::Common {

Task<std::vector<std::string>> ResourcesRepository::GetAvatars() { co_return ReadList("avatars-library"); }
Task<std::vector<std::string>> ResourcesRepository::GetCountries() { co_return ReadList("countries-library"); }

}  // namespace Tavrinomek::Common
