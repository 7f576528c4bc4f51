#include "game/rooms/PhotonServerEventsPublisher.h"

namespace Tavrinomek::Common {

Subscription PhotonServerEventsPublisher::Subscribe(IPhotonService& service) {
    return std::make_shared<CompositeDisposable>(std::vector<Subscription>{
        _onReceiveData.Source.Subscribe(Bind(&service, &IPhotonService::OnReceiveData)),
        _onServerShutdown.Source.Subscribe(Bind(&service, &IPhotonService::OnServerShutdown)),
        _onServerStart.Source.Subscribe(Bind(&service, &IPhotonService::OnServerStart)),
        _onRoomChanged.Source.Subscribe(Bind(&service, &IPhotonService::OnRoomChanged)),
        _onLocalPlayerChanged.Source.Subscribe(Bind(&service, &IPhotonService::OnLocalPlayerChanged))});
}

}  // namespace Tavrinomek::Common
