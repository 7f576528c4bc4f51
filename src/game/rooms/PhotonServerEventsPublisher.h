// How the room server tells its services what happens.
#pragma once

#include "base/flow/DataSource.h"
#include "game/rooms/EventsQueue.h"
#include "game/rooms/PhotonRoom.h"

namespace Tavrinomek::Common {

class PhotonGameServer;

// Something that rides on the room: it sends messages to the same service of the other players and follows the room.
class IPhotonService : public std::enable_shared_from_this<IPhotonService> {
public:
    virtual ~IPhotonService() = default;

    virtual void OnRegister(PhotonGameServer& server) = 0;  // lives longer than the service
    virtual void OnServerStart() = 0;
    virtual void OnServerShutdown() = 0;
    virtual void OnReceiveData(const PhotonMessage& message) = 0;  // also those of other services
    virtual void OnRoomChanged(const PhotonRoom& room) = 0;
    virtual void OnLocalPlayerChanged(const PhotonPlayer& player) = 0;
};

class PhotonServerEventsPublisher {
public:
    // Until the returned subscription is disposed or dropped.
    Subscription Subscribe(IPhotonService& service);

    void NotifyServerStart() { _onServerStart.Notify({}); }
    void NotifyServerShutdown() { _onServerShutdown.Notify({}); }
    void NotifyReceiveData(PhotonMessage message) { _onReceiveData.Notify(std::move(message)); }
    void NotifyRoomChanged(PhotonRoom room) { _onRoomChanged.Notify(std::move(room)); }
    void NotifyLocalPlayerChanged(PhotonPlayer player) { _onLocalPlayerChanged.Notify(std::move(player)); }

private:
    template <class T>
    struct Event {
        EventsSource<T> Source;
        EventsQueue<T> Queue;

        void Notify(T value) {
            Queue.Notify(std::move(value), [this](const T& next) { Source.Accept(next); });
        }
    };

    Event<Signal> _onServerStart;
    Event<Signal> _onServerShutdown;
    Event<PhotonMessage> _onReceiveData;
    Event<PhotonRoom> _onRoomChanged;
    Event<PhotonPlayer> _onLocalPlayerChanged;
};

}  // namespace Tavrinomek::Common
