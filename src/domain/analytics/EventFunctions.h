// What players do on the screens of the game, reported to the analytics services. A screen does it in one line:
//
//     HomeFragmentOpenHandlerFunction().Execute();
#pragma once

#include "domain/analytics/AnalyticsManager.h"
#include "game/records/ChatMessage.h"

namespace Tavrinomek::Common {

// Base of the small objects that report what a player does. A derived class adds an Execute that
// takes the values of its event and calls Log, which hands them to the manager. Nothing here is
// virtual, not even the destructor, so these objects must be held and destroyed by their own type.
// They have no state besides the manager, so one may be made for a single call or executed many
// times.
class EventFunction {
public:
    // The using declarations below don't bring this one along. Derived classes have a default
    // constructor because C++ generates it as long as they declare no constructor themselves; one
    // that does must add its own.
    EventFunction();  // reports to the usual services
    // Explicit, and inherited as such, so a manager is never turned into a function unasked.
    explicit EventFunction(std::shared_ptr<IAnalyticsManager> analyticsManager);

protected:
    // Const, so that each Execute can be const too: the pointer doesn't change, only what lies
    // behind it may. The arguments are taken by value and moved on, and may be left out for an
    // event that carries none.
    void Log(const std::string& eventName, EventArgs args = {}) const;
    // For derived classes that need more than a regular event, such as LogOneTimeEvent or the
    // counts, which Log doesn't reach.
    IAnalyticsManager& Analytics() const { return *_analyticsManager; }

private:
    // Shared, so copies of a function report through the same manager and keep it alive.
    std::shared_ptr<IAnalyticsManager> _analyticsManager;
};

// Reports these events, one after another, and nothing with them.
template <const char* const&... Events>
class PlainEventFunction : public EventFunction {
public:
    using EventFunction::EventFunction;
    // Calls Log once for each event, from left to right.
    // LeaderboardFragmentOpenHandlerFunction().Execute() thus reports three events:
    // TournamensOpen, LeaderboardOpen and then LeaderboardFragmentOpen. The order in the alias is
    // the order of the reports, and an exception out of one would keep the later ones from being
    // sent.
    void Execute() const { (Log(Events), ...); }
};

// Screens, dialogs and panels that open.
using AboutDialogOpenHandlerFunction = PlainEventFunction<DominoesEvents::AboutDialogOpen>;
using AchievementDialogOpenHandlerFunction = PlainEventFunction<DominoesEvents::AchievementDialogOpen>;
using AchievementsFragmentOpenHandlerFunction = PlainEventFunction<DominoesEvents::AchievementsFragmentOpen>;
using AdMiniGameOpenHandlerFunction = PlainEventFunction<DominoesEvents::AdMiniGameOpen>;
using AppodealConsentDialogOpenHandlerFunction = PlainEventFunction<DominoesEvents::AppodealConsentDialogOpen>;
using ChatPanelOpenHandlerFunction = PlainEventFunction<DominoesEvents::ChatPannelOpen>;
using EditMyProfileOpenHandlerFunction = PlainEventFunction<DominoesEvents::EditMyProfileOpen>;
using GameScoreMultiplierOpenHandlerFunction = PlainEventFunction<DominoesEvents::GameScoreMultiplierRouletteOpen>;
using HomeFragmentOpenHandlerFunction = PlainEventFunction<DominoesEvents::HomeFragmentOpen>;
using InventoryFragmentOpenHandlerFunction =
    PlainEventFunction<DominoesEvents::DesignDialogOpen, DominoesEvents::InventoryFragmentOpen>;
using JackpotOpenHandlerFunction = PlainEventFunction<DominoesEvents::JackpotOpen>;
using LeaderboardFragmentOpenHandlerFunction =
    PlainEventFunction<DominoesEvents::TournamensOpen, DominoesEvents::LeaderboardOpen,
                       DominoesEvents::LeaderboardFragmentOpen>;
using LeagueFragmentOpenHandlerFunction = PlainEventFunction<DominoesEvents::LeagueFragmentOpen>;
using LeagueTourneyFragmentOpenHandlerFunction = PlainEventFunction<DominoesEvents::LeagueTourneyFragmentOpen>;
using LobbyFragmentOpenHandlerFunction = PlainEventFunction<DominoesEvents::LobbyFragmentOpen>;
using LobbyOpenHandlerFunction = PlainEventFunction<DominoesEvents::LobbyOpen>;
using MainMenuOpenHandlerFunction = PlainEventFunction<DominoesEvents::MainMenuOpen>;
using MyProfileFragmentOpenHandlerFunction =
    PlainEventFunction<DominoesEvents::ProfileOpen, DominoesEvents::MyProfileFragmentOpen>;
using NotEnoughBalanceDialogOpenHandlerFunction = PlainEventFunction<DominoesEvents::NotEnoughBalanceDialogOpen>;
using ProfileCardOpenHandlerFunction = PlainEventFunction<DominoesEvents::ProfileCardOpen>;
using ProfileDialogOpenHandlerFunction = PlainEventFunction<DominoesEvents::ProfileDialogOpen>;
using QuitGameDialogOpenHandlerFunction =
    PlainEventFunction<DominoesEvents::PauseMenuOpen, DominoesEvents::QuitGameDialogOpen>;
using SettingsDialogOpenHandlerFunction = PlainEventFunction<DominoesEvents::SettingsDialogOpen>;
using ShopDialogOpenHandlerFunction = PlainEventFunction<DominoesEvents::ShopDialogOpen>;
using ShopFragmentOpenHandlerFunction = PlainEventFunction<DominoesEvents::ShopFragmentOpen>;

// What players do there.
using AdMiniGameRequestMoreHandlerFunction = PlainEventFunction<DominoesEvents::AdMiniGameRequestMore>;
using AdMiniGameWatchedAdHandlerFunction =
    PlainEventFunction<DominoesEvents::WatchAdsForCoins, DominoesEvents::AdMiniGameWatchedAd>;
using GameScoreMultiplierSkipFunction = PlainEventFunction<DominoesEvents::GameScoreMultiplierRouletteSkip>;
using GameScoreMultiplierSpinHandlerFunction = PlainEventFunction<DominoesEvents::GameScoreMultiplierRouletteSpin>;
using GameScoreMultiplierWatchAdsHandlerFunction =
    PlainEventFunction<DominoesEvents::GameScoreMultiplierRouletteWatchAds>;
using JackpotPlayHandlerFunction = PlainEventFunction<DominoesEvents::JackpotPlay>;
using JackpotWonJackpotHandlerFunction = PlainEventFunction<DominoesEvents::JackpotWonJackpot>;
using LobbyChatMessageSendHandlerFunction = PlainEventFunction<DominoesEvents::LobbyChatMessageSend>;
using LobbyInviteInstallHandlerFunction = PlainEventFunction<DominoesEvents::LobbyInviteInstall>;
using LobbyInviteSendHandlerFunction = PlainEventFunction<DominoesEvents::LobbyInviteSend>;
using LoginFacebookHandlerFunction = PlainEventFunction<DominoesEvents::LoginFacebook>;
using LogoutFacebookHandlerFunction = PlainEventFunction<DominoesEvents::LogoutFacebook>;
using NotEnoughBalanceDialogGoToShopClickHandlerFunction =
    PlainEventFunction<DominoesEvents::NotEnoughBalanceDialogGoToChopClick>;
using NotEnoughBalanceDialogWatchAdsClickHandlerFunction =
    PlainEventFunction<DominoesEvents::NotEnoughBalanceDialogWatchAdsClick>;
using ProfileUpdateHandlerFunction = PlainEventFunction<DominoesEvents::ProfileUpdate>;
using QuitGameDialogResultLeaveHandlerFunction = PlainEventFunction<DominoesEvents::QuitGameDialogResultLeave>;
using QuitGameDialogResultPlayHandlerFunction = PlainEventFunction<DominoesEvents::QuitGameDialogResultPlay>;

// Whether the player agreed to personalised ads.
class AppodealConsentDialogResultHandlerFunction : public EventFunction {
public:
    using EventFunction::EventFunction;
    // A refusal is reported under the same event as a consent; only the argument tells them apart.
    void Execute(bool personalizedAdsEnabled) const;
};

// Has a class of its own because the event carries two values, and the Execute of
// PlainEventFunction takes none.
class ChatPanelSendHandlerFunction : public EventFunction {
public:
    using EventFunction::EventFunction;
    // The type goes out as the text EnumName gives for it, the message just as it was handed over,
    // even when it is empty.
    void Execute(ChatMessageType messageType, const std::string& message) const;
};

// The player has put on another style, of the game or of the tiles.
template <const char* const& Event>
class DesignChangedFunction : public EventFunction {
public:
    using EventFunction::EventFunction;
    // The alias fixes the event, and only the name comes at run time. The template takes a
    // reference to the constant, so each event makes a type of its own.
    void Execute(const std::string& designName) const { Log(Event, {{DominoesEvents::Args::Design, designName}}); }
};
using DesignApplicationChangedHandlerFunction = DesignChangedFunction<DominoesEvents::DesignApplicationChanged>;
using DesignDiceChangedHandlerFunction = DesignChangedFunction<DominoesEvents::DesignDiceChanged>;

// Ads come and go, each at its placement.
template <const char* const& Event>
class AdFunction : public EventFunction {
public:
    using EventFunction::EventFunction;
    // One body serves three events: InterAdsOpenHandlerFunction().Execute("shop") reports
    // InterOpen with the placement "shop". An opening and its close can be matched by placement
    // only when both are given the same text.
    void Execute(const std::string& placement) const { Log(Event, {{DominoesEvents::Args::Placement, placement}}); }
};
using InterAdsOpenHandlerFunction = AdFunction<DominoesEvents::InterOpen>;
using InterAdsCloseHandlerFunction = AdFunction<DominoesEvents::InterClose>;
using RewardAdsOpenHandlerFunction = AdFunction<DominoesEvents::RewardedOpen>;

// Not an AdFunction like the opening of the same ads, because this event has a second argument
// beside the placement.
class RewardedAdsCloseHandlerFunction : public EventFunction {
public:
    using EventFunction::EventFunction;
    // An ad that was broken off is reported too, with false, so the number of these events alone
    // doesn't say how many were watched.
    void Execute(const std::string& placement, bool success) const;  // true when it was watched to the end
};

}  // namespace Tavrinomek::Common
