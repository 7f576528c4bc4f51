#include "storage/stores/SessionDataRepository.h"

#include "base/Singletons.h"

namespace Tavrinomek::Common {

SessionDataRepository& SessionDataRepository::Instance() { return Singletons::Get<SessionDataRepository>(); }

}  // namespace Tavrinomek::Common
