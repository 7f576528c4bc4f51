// The links that friends invite each other with, and what the app platform is told about the player.
#pragma once

#include "base/Task.h"
#include "base/flow/Source.h"
#include "game/records/DominoesEvents.h"
#include "game/records/DynamicLinkPayload.h"

namespace Tavrinomek::Common {

class IFirebaseRepository {
public:
    virtual ~IFirebaseRepository() = default;

    virtual Task<> Initialize() = 0;

    // None when the platform isn't there.
    virtual Task<std::optional<std::string>> CreateDynamicLink(DynamicLinkPayload payload) = 0;
    virtual const ISource<DynamicLinkPayload>& OnReceiveDynamicLink() const = 0;

    // The last one, until it is followed. One that is opened again counts again.
    virtual DynamicLinkPayload LastReceivedDynamicLink() const = 0;
    virtual void FollowDynamicLink(const std::string& lobbyRoomId) = 0;  // the player is on the way there, or has been

    virtual void SetAppFirstOpenTime(int64_t unixSeconds) = 0;
    virtual void SetUserProperty(const std::string& key, const std::string& value) = 0;
    virtual void LogEvent(const std::string& eventName, const EventArgs& args) = 0;
};

class FirebaseService;

class FirebaseRepository final : public IFirebaseRepository, public std::enable_shared_from_this<FirebaseRepository> {
public:
    FirebaseRepository();
    explicit FirebaseRepository(std::shared_ptr<FirebaseService> service);

    Task<> Initialize() override;
    Task<std::optional<std::string>> CreateDynamicLink(DynamicLinkPayload payload) override;
    const ISource<DynamicLinkPayload>& OnReceiveDynamicLink() const override { return _onReceiveDynamicLink; }
    DynamicLinkPayload LastReceivedDynamicLink() const override;
    void FollowDynamicLink(const std::string& lobbyRoomId) override;
    void SetAppFirstOpenTime(int64_t unixSeconds) override;
    void SetUserProperty(const std::string& key, const std::string& value) override;
    void LogEvent(const std::string& eventName, const EventArgs& args) override;

private:
    const std::shared_ptr<FirebaseService> _service;
    const Flow<DynamicLinkPayload> _onReceiveDynamicLink;
};

}  // namespace Tavrinomek::Common
