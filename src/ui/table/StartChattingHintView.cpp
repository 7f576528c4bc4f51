#include "ui/table/StartChattingHintView.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(StartChattingHintView)

}  // namespace Tavrinomek::Common
