// What the players in a room say to each other: who takes part, what has been said, and whom this player doesn't want
// to hear. What a line means is the business of those who write and read it.
#pragma once

#include "base/DateTime.h"
#include "base/flow/Property.h"
#include "game/rooms/PhotonServerEventsPublisher.h"

namespace Tavrinomek::Common {

struct RemoteChatMessage {
    std::string SenderId;
    bool IsMe = false;
    std::string Message;
    DateTime ReceivedAt;  // by the local clock
};

struct ReceiveMessageEventArgs {
    PhotonPlayer Instigator;  // Unknown when they don't take part
    RemoteChatMessage Message;
};

class ChatService final : public IPhotonService {
public:
    static constexpr uint8_t ChatServiceDataCode = 2;

    // Everybody who has been in the room, those who left as well, by id.
    using People = std::map<std::string, PhotonPlayer>;
    const IProperty<People>& Members() const { return _people; }

    // The latest two hundred, also of muted players.
    const IProperty<std::vector<RemoteChatMessage>>& Messages() const { return _messages; }
    const IProperty<std::map<std::string, bool>>& MutedPlayers() const { return _mutedPlayers; }
    const ISource<ReceiveMessageEventArgs>& OnReceiveMessage() const { return _receiveMessageEmitter; }

    // False when there is nobody to talk to, or far too much to say.
    bool PostMessage(const std::string& message);
    void SetPlayerMuted(const std::string& playerId, bool isMuted);  // in all rooms until the game ends

    void OnRegister(PhotonGameServer& server) override { _server = &server; }
    void OnServerStart() override { Flush(); }
    void OnServerShutdown() override { Flush(); }
    void OnReceiveData(const PhotonMessage& message) override;
    void OnRoomChanged(const PhotonRoom& room) override;
    void OnLocalPlayerChanged(const PhotonPlayer&) override {}

private:
    void Flush();

    PhotonGameServer* _server = nullptr;
    BehaviorProperty<People> _people{{}};
    BehaviorProperty<std::vector<RemoteChatMessage>> _messages{{}};
    BehaviorProperty<std::map<std::string, bool>> _mutedPlayers{{}};
    EventsSource<ReceiveMessageEventArgs> _receiveMessageEmitter;
};

}  // namespace Tavrinomek::Common
