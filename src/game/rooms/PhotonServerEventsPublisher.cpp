#include "game/rooms/PhotonServerEventsPublisher.h"

namespace Tavrinomek::Common {

Core::Subscription PhotonServerEventsPublisher::Subscribe(IPhotonService& service) {
    using Core::Bind;
    return std::make_shared<Core::CompositeDisposable>(std::vector<Core::Subscription>{
        _onReceiveData.Source.Subscribe(Bind(&service, &IPhotonService::OnReceiveData)),
        _onServerShutdown.Source.Subscribe(Bind(&service, &IPhotonService::OnServerShutdown)),
        _onServerStart.Source.Subscribe(Bind(&service, &IPhotonService::OnServerStart)),
        _onRoomChanged.Source.Subscribe(Bind(&service, &IPhotonService::OnRoomChanged)),
        _onLocalPlayerChanged.Source.Subscribe(Bind(&service, &IPhotonService::OnLocalPlayerChanged))});
}

}  // namespace Tavrinomek::Common
