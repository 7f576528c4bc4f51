/*
 * Sends each event to Appsflyer, Firebase and Facebook in turn, and remembers which one-time
 * events have been sent. All reports leave through LogRegularEvent; LogOneTimeEvent calls it and
 * then marks the name. AccumulateEvent and GetEventsCount only pass through to the stored counts.
 */
#include "domain/analytics/AnalyticsManager.h"

#include "base/Guard.h"
#include "core/Collections.h"
#include "repositories/FacebookRepository.h"
#include "repositories/FirebaseRepository.h"
#include "repositories/gateways/AppsflyerRepository.h"
#include "storage/stores/PlayerPrefsRepository.h"

namespace Tavrinomek::Common {

AnalyticsManager::AnalyticsManager()
    : AnalyticsManager(std::make_shared<AppsflyerRepository>(), std::make_shared<FirebaseRepository>(),
                       std::make_shared<FacebookRepository>()) {}

// The session is held by reference, so it must outlive the manager.
AnalyticsManager::AnalyticsManager(std::shared_ptr<IAppsflyerRepository> appsflyer,
                                   std::shared_ptr<IFirebaseRepository> firebase,
                                   std::shared_ptr<IFacebookRepository> facebook, SessionDataRepository& session)
    : _appsflyer(std::move(appsflyer)),
      _firebase(std::move(firebase)),
      _facebook(std::move(facebook)),
      _session(session) {}

void AnalyticsManager::LogRegularEvent(const std::string& eventName, EventArgs args) {
    // A session that the caller has put in is kept, not doubled.
    const bool hasSession = std::ranges::count(args, DominoesEvents::Args::Session, &EventArgs::value_type::first);
    if (!hasSession) {
        // An id of 0 is reported as session 1.
        const int session = _session.GetSessionId() + 1;
        args.emplace_back(DominoesEvents::Args::Session, std::to_string(session));
    }
    // A service that fails costs neither the others nor the game.
    const auto report = [&](const auto& service) {
        Guarded("reporting " + eventName, [&] { service->LogEvent(eventName, args); });
    };
    report(_appsflyer);
    report(_firebase);
    report(_facebook);
}

bool AnalyticsManager::LogOneTimeEvent(const std::string& eventName, EventArgs args) {
    // Binding the reference to a member of the temporary keeps the whole repository object alive
    // until the method ends.
    const auto& loggedOnce = PlayerPrefsRepository().LoggedOnce;
    const auto logged = loggedOnce.Get();
    // Names are compared exactly, so two spellings in different case are two events.
    if (std::ranges::count(logged, eventName)) return false;
    LogRegularEvent(eventName, std::move(args));
    // Marked only after the report, so an exception out of LogRegularEvent leaves the event to be
    // reported next time.
    loggedOnce.Set(With(logged, eventName));
    return true;
}

void AnalyticsManager::AccumulateEvent(const std::string& eventName) {
    PlayerPrefsRepository().AccumulateEvent(eventName);
}

int AnalyticsManager::GetEventsCount(const std::string& eventName) const {
    return PlayerPrefsRepository().GetEventsCount(eventName);
}

}  // namespace Tavrinomek::Common
