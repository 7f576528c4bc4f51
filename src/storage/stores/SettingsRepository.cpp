#include "storage/stores/SettingsRepository.h"

#include "base/Singletons.h"

namespace Tavrinomek::Common {

SettingsRepository& SettingsRepository::Instance() { return Singletons::Get<SettingsRepository>(); }

}  // namespace Tavrinomek::Common
