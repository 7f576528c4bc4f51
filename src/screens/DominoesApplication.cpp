#include "screens/DominoesApplication.h"

#include "cloud/DominoesAuthPassportProvider.h"
#include "cloud/DominoesCloudServices.h"
#include "cloud/FirebaseService.h"
#include "game/commands/DominoesPhotonServer.h"
#include "screens/DominoesNavigator.h"
#include "storage/stores/EnvironmentRepository.h"
#include "storage/stores/RuntimeConfig.h"

namespace Tavrinomek::Common {

void DominoesApplication::OnCreate() {
    DominoesNavigator::Create();
    DominoesPhotonServer::Create();
    DominoesEnvironment::Create();
    DominoesCloudServices::Instance().Create(DefaultHostProvider::Instance().shared_from_this(),
                                             std::make_shared<DominoesAuthPassportProvider>());
    RuntimeConfig::Create(FirebaseService::Instance().shared_from_this());
}

void DominoesApplication::OnDestroy() { DominoesEnvironment::Destroy(); }

}  // namespace Tavrinomek::Common
