#include "storage/stores/SettingsRepository.h"

#include "base/Singletons.h"

namespace Tavrinomek::Common {

SettingsRepository& SettingsRepository::Instance() { return Singletons::Get<SettingsRepository>(); }

SettingsRepository::Option& SettingsRepository::Of(SettingsOption option) {
    switch (option) {
#define SETTINGS_OPTION(Name, ...) \
    case SettingsOption::Name: return Name;
#include "storage/stores/SettingsOptions.inc"
#undef SETTINGS_OPTION
    }
    throw std::out_of_range("there is no such setting");
}

}  // namespace Tavrinomek::Common
