/*
 * Runs the start as two tasks side by side: the real steps, and a clock that moves the progress
 * bar. Start goes on when the first of them ends, marks the state as completed and then tells the
 * subscribers; if the clock was first, the real steps carry on behind the open game. Steps that
 * pass through WaitFor draw on one budget, _patience, so what a slow one uses up is lost to those
 * after it. Local data has to be up before anything else, since it decides how large that budget
 * is.
 */
#include "domain/startup/ApplicationInitializationModel.h"

#include "base/Clock.h"
#include "base/Guard.h"
#include "core/Log.h"
#include "core/async/Async.h"
#include "domain/analytics/EventFunctions.h"
#include "repositories/AdsRepository.h"
#include "repositories/BalanceRepository.h"
#include "repositories/ConfigRepository.h"
#include "repositories/FirebaseRepository.h"
#include "repositories/HostSettingsRepository.h"
#include "repositories/PlayersRepository.h"
#include "repositories/gateways/AppsflyerRepository.h"
#include "storage/database/DatabaseRepository.h"
#include "storage/notifications/NotificationsRepository.h"
#include "storage/stores/EnvironmentRepository.h"
#include "storage/stores/LocalizationRepository.h"

namespace Tavrinomek::Common {

namespace {

constexpr double LongestStart = 30;
constexpr double ProgressStep = 0.25;

// How long the player waits for a part that they will see, and for one that they never miss.
constexpr double DataLimit = 10;
constexpr double LimitForKnownPlayers = 1.5;  // they see at once what they had, and the menu learns the rest
constexpr double ServiceLimit = 3;

}  // namespace

ApplicationInitializationModel::ApplicationInitializationModel(StartUpServices services)
    : _services(std::move(services)) {}

void ApplicationInitializationModel::InitializeApplication() {
    // The state leaves None before Start is called and never goes back, so a second call ends here
    // both during the start and after it.
    if (_state.GetValue().State != OperationState::None) return;
    _state.Edit([](InitializationState& state) {
        state.State = OperationState::InProgress;
        state.AddCompletedStep(InitializationStep::InitializationStarted);
    });
    Start().Forget();
}

Task<> ApplicationInitializationModel::Start() {
    const auto realInitialization = PerformAppRealInitialization();
    const auto expectedInitialization = PerformAppExpectedInitialization();
    realInitialization.Forget();  // goes on when the time is up
    co_await WhenAny({realInitialization, expectedInitialization});
    if (expectedInitialization.IsCompleted()) {
        Log::PublicWarning("AppInitialization: Expected Initialization Performed!");
        // The real steps may not have come to the link yet. Reading it here, before completion is
        // announced, lets subscribers find the room already set.
        Guarded("looking at the link that opened the game", [this] { HandleDynamicLink(); });
    }

    // The order matters to listeners: whoever hears the event finds the state completed and the
    // flag true. The flag also stops the progress loop at its next tick.
    _state.Edit([](InitializationState& state) {
        state.State = OperationState::Completed;
        state.NomarlizedInitializationProgress = 1;
        state.AddCompletedStep(InitializationStep::InitializationCompleted);
    });
    _isApplicationInitialized.Set(true);
    _onInitializationCompleted.Accept();
}

Task<> ApplicationInitializationModel::PerformAppExpectedInitialization() {
    // A quarter is exact in binary, so the sum meets 30 without drift: 120 turns, the last of
    // which sets the progress to 30 / 30 = 1.
    for (double time = ProgressStep; time <= LongestStart; time += ProgressStep) {
        co_await Delay(ProgressStep);
        // Without this check the bar would fall back after a quick start: done at 5 seconds it
        // stands at 1, and the next tick would write 5.25 / 30 = 0.175.
        if (_isApplicationInitialized.Get()) co_return;
        _state.Edit([time](InitializationState& state) {
            state.NomarlizedInitializationProgress = float(time) / float(LongestStart);
        });
    }
}

Task<> ApplicationInitializationModel::PerformAppRealInitialization() {
    InitializeAppLocalData();
    // Has to follow the local data, which IsPlayerKnown reads, and precede the first WaitFor,
    // which already spends from the budget.
    if (IsPlayerKnown()) _patience = LimitForKnownPlayers;
    co_await WaitFor(InitializeApplicationAnalyticsFunction::Execute(_services), ServiceLimit);
    CompleteStep(InitializationStep::CoreInitialization);

    StartApplicationSessionFunction::Execute(_services);
    // Started here and awaited only near the end, so it runs alongside the services. Its limit is
    // the patience left at this moment, and its time isn't taken off the budget a second time.
    const auto userData = SyncUserData();
    if (_services.Session.IsFirstSession()) DownloadCloudDataFunction::Execute(_services).Forget();

    // Comes before Ads->Initialize, so that an answer given now is there when the ads start.
    co_await AskForAdsConsent();
    const auto& config = *_services.Config;
    _services.Appsflyer->Initialize(config.GetAppsflyerDevKey(), config.GetAppStoreAppId());
    co_await WaitFor(PostAttributionDataHandlerFunction::Execute(_services), ServiceLimit);
    co_await WaitFor(InitializeConfig(), DataLimit);
    // The keywords name the cohort and the version of the configuration, hence the wait for it
    // above. If that wait ran out, they are built from what Config holds by then.
    PostUserPassportDataFunction::Execute(_services);
    const std::vector<AdType> adTypes = {AdType::Banner, AdType::Mrec, AdType::Interstitial, AdType::Rewarded};
    co_await WaitFor(_services.Ads->Initialize(config.GetAppodealAppId(), adTypes), ServiceLimit);

    co_await WaitFor(_services.Notifications->Initialize(), ServiceLimit);
    co_await userData;
    // An empty host means that the configuration names none, and the default host is then left
    // alone.
    if (const auto host = config.GetDefaultCloudHost(); !host.empty()) _services.HostSettings->SetDefaultHost(host);
    _services.Notifications->ScheduleLocalNotifications(_services.Ads->IsAdTestModeEnabled());
    HandleDynamicLink();
}

// The step itself goes on when its time is up, and nothing that it throws holds up the others.
Task<> ApplicationInitializationModel::WaitFor(Task<> step, double limit, std::source_location where) {
    // Forget comes first because the task is moved away below. The default argument for where is
    // evaluated at the call, so it points at the step's own line and not at this one.
    step.Forget(where);
    const double start = Clock::Instance().RealSinceStart();
    // The smaller limit wins. A new player starts with 10: if analytics takes its full 3 seconds,
    // 7 are left, and the config gets min(10, 7) = 7. A known player starts with 1.5, so a first
    // step of 1 second leaves min(3, 0.5) = 0.5 for the next.
    co_await Timeout(std::move(step), TimeSpan::FromSeconds(std::min(limit, _patience)));
    // A wait may overrun a little; the floor of 0 keeps the next limit from turning negative.
    _patience = std::max(0.0, _patience - (Clock::Instance().RealSinceStart() - start));
}

// A cache that can't be opened costs nothing but what it would have shown.
void ApplicationInitializationModel::InitializeAppLocalData() {
    try {
        _services.Database->Initialize();
    } catch (const std::exception& failure) {
        CriticalErrorHandlerFunction::Execute(*_services.Appmetrica, "database_initialization",
                                              std::current_exception());
        Log::Error(failure);
    }
    // These two stand outside the try, so what they throw ends the real initialization.
    _services.Environment->Initialize();
    _services.Localization->Initialize();
}

bool ApplicationInitializationModel::IsPlayerKnown() const {
    // Local reads are expected to be finished on return, as nothing is awaited here. One without a
    // result falls back to an empty value, so a player counts as known only with both a profile
    // and at least one currency on the device.
    const auto profile = _services.Players->GetPlayerProfile(LoadingMode::Local, "");
    const auto balance = _services.Balance->GetPlayerBalance(LoadingMode::Local);
    return GetResult(profile, {}) && !GetResult(balance, {}).Currencies.empty();
}

Task<> ApplicationInitializationModel::SyncUserData() {
    co_await Timeout(SyncUserDataFunction::Execute(_services), TimeSpan::FromSeconds(_patience));
    CompleteStep(InitializationStep::UserDataInitialization);
}

// A player may take their time to answer. When the question itself is slow to come, they are asked at the next start.
Task<> ApplicationInitializationModel::AskForAdsConsent() {
    const auto isReady = PrepareAdsConsent();
    // WaitFor takes a task without a result, so isReady is kept aside to be asked afterwards. If
    // it isn't finished by then, the fallback false skips the question for this start.
    co_await WaitFor(WithoutResult(isReady), ServiceLimit);
    if (!GetResult(isReady, false)) co_return;
    auto& ads = *_services.Ads;
    // Both subscriptions are made before the form is shown, so that its opening and its answer are
    // caught.
    ads.OnConsentFormOpen().Subscribe(
        Bind(this, [this] { AppodealConsentDialogOpenHandlerFunction(_services.Analytics).Execute(); }));
    ads.OnConsentFormResult().Subscribe(Bind(this, [this](bool isPersonalized) {
        AppodealConsentDialogResultHandlerFunction(_services.Analytics).Execute(isPersonalized);
    }));
    // Awaited directly and not through WaitFor, so the time the player takes to answer costs the
    // later steps nothing.
    co_await ads.SignConsentAgreement();
}

Task<bool> ApplicationInitializationModel::PrepareAdsConsent() {
    auto& ads = *_services.Ads;
    const bool isRequired = co_await ads.IsRequiredUserAdsAgreement(_services.Config->GetAppodealAppId());
    if (!isRequired) co_return false;
    co_return co_await ads.LoadConsentAgreementForm();
}

Task<> ApplicationInitializationModel::InitializeConfig() {
    co_await InitializeConfigFunction::Execute(_services);
    // Reached even when the configuration failed to load, since Execute gives Error for a
    // std::exception instead of throwing; the result isn't looked at.
    CompleteStep(InitializationStep::ConfigInitialization);
}

// Once, whoever comes first: the last step of the start, or the end of the player's patience.
void ApplicationInitializationModel::HandleDynamicLink() {
    // The flag is set before the link is read, so the second caller leaves even if the first found
    // no invitation.
    if (std::exchange(_isDynamicLinkHandled, true)) return;
    const auto link = _services.Firebase->LastReceivedDynamicLink();
    if (link.LinkType != DynamicLinkType::LobbyInvite || link.LobbyRoomId.empty()) return;
    if (_services.Session.IsFirstSession()) LobbyInviteInstallHandlerFunction(_services.Analytics).Execute();
    _lobbyInviteRoom.Set(link.LobbyRoomId);
}

void ApplicationInitializationModel::CompleteStep(InitializationStep step) {
    _state.Edit([step](InitializationState& state) { state.AddCompletedStep(step); });
}

}  // namespace Tavrinomek::Common
