#include "platform/input/Button.h"

#include "platform/scene/Fields.h"

namespace Engine {

ENGINE_COMPONENT(Button)

}  // namespace Engine
