#include "screens/DominoesApplication.h"

#include "cloud/DominoesAuthPassportProvider.h"
#include "cloud/DominoesCloudServices.h"
#include "cloud/EternalConfig.h"
#include "game/rooms/DominoesPhotonServer.h"
#include "platform/rooms/RoomClient.h"
#include "screens/DominoesNavigator.h"
#include "storage/stores/EnvironmentRepository.h"

namespace Tavrinomek::Common {

namespace {

// The server on which the players meet, unless the build has one for the cloud functions alone.
std::string FindCloudHost() {
    const std::string& host = EternalConfig::Instance().FirebaseProductionHost;
    return host.empty() ? RoomClient::Instance().Server().HttpAddress() : host;
}

}  // namespace

void DominoesApplication::OnCreate() {
    DominoesNavigator::Create();
    DominoesPhotonServer::Create();
    DominoesEnvironment::Create();
    DefaultHostProvider::Create(FindCloudHost());
    DominoesCloudServices::Instance().Create(DefaultHostProvider::Instance(),
                                             std::make_shared<DominoesAuthPassportProvider>());
}

void DominoesApplication::OnDestroy() { DominoesEnvironment::Destroy(); }

}  // namespace Tavrinomek::Common
