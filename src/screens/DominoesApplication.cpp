#include "screens/DominoesApplication.h"

#include "game/rooms/DominoesPhotonServer.h"
#include "screens/DominoesNavigator.h"
#include "storage/stores/EnvironmentRepository.h"

namespace Tavrinomek::Common {

void DominoesApplication::OnCreate() {
    DominoesNavigator::Create();
    DominoesPhotonServer::Create();
    DominoesEnvironment::Create();
}

void DominoesApplication::OnDestroy() { DominoesEnvironment::Destroy(); }

}  // namespace Tavrinomek::Common
