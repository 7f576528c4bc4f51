// The game as an application: brings the services that exist once into being, in a fixed order, and ends them. What
// they then load is the business of the start-up that the launcher dialog shows.
#pragma once

#include "core/TKApplication.h"

namespace Tavrinomek::Common {

class DominoesApplication final : public IApplication {
public:
    void OnCreate() override;
    void OnDestroy() override;
};

}  // namespace Tavrinomek::Common
