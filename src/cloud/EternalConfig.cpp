/*
 * Reads the library "Configuration" when the one LoadedConfig is made, and hands it out as a
 * constant EternalConfig.
 */
#include "cloud/EternalConfig.h"

#include "base/Singletons.h"
#include "core/Libraries.h"

namespace Tavrinomek::Common {

namespace {

struct LoadedConfig : EternalConfig {
    LoadedConfig() : EternalConfig(ReadLibrary<EternalConfig>("Configuration")) {}
};

}  // namespace

const EternalConfig& EternalConfig::Instance() { return Singletons::Get<LoadedConfig>(); }

}  // namespace Tavrinomek::Common
