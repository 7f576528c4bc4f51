// What the main menu shows of the player, and what it asks of them when it opens: to read their messages, to sign in,
// or to rate the game. At most one of these each time.
#pragma once

#include "base/Task.h"
#include "base/flow/Property.h"
#include "game/records/DynamicLinkPayload.h"
#include "game/records/InboxMessage.h"
#include "game/records/Options.h"
#include "game/records/Player.h"
#include "game/records/PlayerBalance.h"
#include "storage/stores/SessionDataRepository.h"

namespace Tavrinomek::Common {

class IBalanceRepository;
class IConfigRepository;
class IFirebaseRepository;
class IInboxRepository;
class IPlayersRepository;

class IMainMenuModel {
public:
    virtual ~IMainMenuModel() = default;

    virtual const IProperty<PlayerProfile>& Profile() const = 0;
    virtual const IProperty<PlayerBalance>& Balance() const = 0;

    virtual const ISource<>& OnReceiveInboxMessage() const = 0;
    virtual const ISource<>& OnReceiveAuthRequest() const = 0;
    virtual const ISource<>& OnReceiveRateAppRequest() const = 0;
    virtual const ISource<DynamicLinkPayload>& OnReceiveDynamicLink() const = 0;
    virtual DynamicLinkPayload GetMissedDynamicLink() const = 0;  // one that came during a game

    // Within this time a second press of "back" closes the game.
    virtual TimeSpan GetCloseGameTimerDuration() const = 0;

    virtual void Initialize() = 0;    // once, when the menu opens
    virtual void RefreshInbox() = 0;  // asks the server every five minutes at most
};

class MainMenuModel final : public IMainMenuModel, public std::enable_shared_from_this<MainMenuModel> {
public:
    struct Services {
        std::shared_ptr<IFirebaseRepository> Firebase;
        std::shared_ptr<IInboxRepository> Inbox;
        std::shared_ptr<IBalanceRepository> Balance;
        std::shared_ptr<IPlayersRepository> Players;
        std::shared_ptr<IConfigRepository> Config;
        SessionDataRepository& Session = SessionDataRepository::Instance();
    };
    MainMenuModel();
    explicit MainMenuModel(Services services);

    const IProperty<PlayerProfile>& Profile() const override { return _profile; }
    const IProperty<PlayerBalance>& Balance() const override { return _balance; }

    const ISource<>& OnReceiveInboxMessage() const override { return _onReceiveInboxMessage; }
    const ISource<>& OnReceiveAuthRequest() const override { return _onReceiveAuthRequest; }
    const ISource<>& OnReceiveRateAppRequest() const override { return _onReceiveRateAppRequest; }
    const ISource<DynamicLinkPayload>& OnReceiveDynamicLink() const override;
    DynamicLinkPayload GetMissedDynamicLink() const override;

    TimeSpan GetCloseGameTimerDuration() const override { return TimeSpan::FromSeconds(3); }

    void Initialize() override;
    void RefreshInbox() override;

private:
    Task<> LoadAll();
    Task<> LoadNews();
    Task<> LoadData(LoadingMode loadingMode);
    Task<> CheckForInboxMessages(LoadingMode loadingMode);
    void ShowBalance(const PlayerBalance& balance);

    // Each tells whether it has asked the player for something.
    bool SendPromoRequest(const std::optional<PlayerProfile>& profile, const std::vector<InboxMessage>& messages);
    bool SendAuthRequest(const PlayerProfile& profile);
    bool SendRateAppRequest();

    const Services _services;
    BehaviorProperty<PlayerProfile> _profile{PlayerProfile::None()};
    BehaviorProperty<PlayerBalance> _balance{PlayerBalance::None()};
    EventsSource<> _onReceiveInboxMessage;
    EventsSource<> _onReceiveAuthRequest;
    EventsSource<> _onReceiveRateAppRequest;
    bool _isPromoRequestSent = false;
    double _inboxReadAt;  // in seconds since the start of the game
    CompositeDisposable _subscriptions;
};

}  // namespace Tavrinomek::Common
