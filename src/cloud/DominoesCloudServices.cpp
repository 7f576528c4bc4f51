#include "cloud/DominoesCloudServices.h"

#include "base/Singletons.h"

namespace Tavrinomek::Common {

DominoesCloudServices& DominoesCloudServices::Instance() { return Singletons::Get<DominoesCloudServices>(); }

}  // namespace Tavrinomek::Common
