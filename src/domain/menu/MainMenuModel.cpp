#include "domain/menu/MainMenuModel.h"

#include "base/Clock.h"
#include "cloud/CloudNews.h"
#include "core/Log.h"
#include "core/async/Async.h"
#include "repositories/BalanceRepository.h"
#include "repositories/ConfigRepository.h"
#include "repositories/FirebaseRepository.h"
#include "repositories/InboxRepository.h"
#include "repositories/PlayersRepository.h"
#include "storage/stores/PlayerPrefsRepository.h"

namespace Tavrinomek::Common {

namespace {

constexpr double InboxRefreshSeconds = 5 * 60;

double Now() { return Clock::Instance().RealSinceStart(); }

}  // namespace

MainMenuModel::MainMenuModel()
    : MainMenuModel({std::make_shared<FirebaseRepository>(), std::make_shared<InboxRepository>(),
                     std::make_shared<BalanceRepository>(), std::make_shared<PlayersRepository>(),
                     std::make_shared<ConfigRepository>()}) {}

MainMenuModel::MainMenuModel(Services services) : _services(std::move(services)), _inboxReadAt(Now()) {}

const ISource<DynamicLinkPayload>& MainMenuModel::OnReceiveDynamicLink() const {
    return _services.Firebase->OnReceiveDynamicLink();
}

DynamicLinkPayload MainMenuModel::GetMissedDynamicLink() const { return _services.Firebase->LastReceivedDynamicLink(); }

void MainMenuModel::Initialize() {
    _services.Session.MainMenuOpenCounter.Edit([](int& counter) { ++counter; });
    _subscriptions.Add(_services.Balance->OnPlayerBalanceChanged().Subscribe(Bind(this, &MainMenuModel::ShowBalance)),
                       _services.Players->OnPlayerProfileChanged().Subscribe(
                           Bind(this, [this](const PlayerProfile& profile) { _profile.Set(profile); })),
                       CloudNews::Instance().OnAskAgain().Subscribe(Bind(this, [this] { LoadNews().Forget(); })));
    LoadAll().Forget();
}

Task<> MainMenuModel::LoadAll() {
    co_await LoadData(LoadingMode::Local);
    co_await LoadData(LoadingMode::Remote);
}

// Messages that came meanwhile are told of also when the player was asked for something before.
Task<> MainMenuModel::LoadNews() {
    const bool wasAskedForSomething = _isPromoRequestSent;
    co_await LoadData(LoadingMode::Remote);
    if (wasAskedForSomething) co_await CheckForInboxMessages(LoadingMode::Local);
}

Task<> MainMenuModel::LoadData(LoadingMode loadingMode) {
    try {
        const auto messages = _services.Inbox->GetInboxMessages(loadingMode);
        const auto profile = _services.Players->GetPlayerProfile(loadingMode, "");
        const auto balance = _services.Balance->GetPlayerBalance(loadingMode);
        const auto all = WhenAll({WithoutResult(messages), WithoutResult(profile), WithoutResult(balance)});
        co_await all.Settled();

        // The player may have done something while the slowest answer came.
        if (const auto known = co_await _services.Players->GetPlayerProfile(LoadingMode::Local, ""))
            _profile.Set(*known);
        ShowBalance(_services.Balance->GetPlayerBalance());
        co_await all;
        _inboxReadAt = Now();
        if (!_isPromoRequestSent) _isPromoRequestSent = SendPromoRequest(profile.Result(), messages.Result());
    } catch (const std::exception& failure) {
        Log::Warning(failure);
    }
}

void MainMenuModel::ShowBalance(const PlayerBalance& balance) {
    if (!balance.Currencies.empty()) _balance.Set(balance);  // else nobody knows it yet
}

bool MainMenuModel::SendPromoRequest(const std::optional<PlayerProfile>& profile,
                                     const std::vector<InboxMessage>& messages) {
    if (!profile) {
        Log::Info("SendPromoRequest failed: args is empty.");
        return false;
    }
    if (messages.empty()) return SendAuthRequest(*profile) || SendRateAppRequest();
    _onReceiveInboxMessage.Accept();
    return true;
}

// A newcomer's name matters once they have played under it, not on the way back from a mini game.
bool MainMenuModel::SendAuthRequest(const PlayerProfile& profile) {
    auto& session = _services.Session;
    const bool hasPlayed = PlayerPrefsRepository().GamesStarted.Get() > 0;
    const bool isNewHere = session.IsFirstSession() && (session.MainMenuOpenCounter.Get() < 2 || !hasPlayed);
    if (session.IsRequestedAuth.Get() || isNewHere || profile.HasCustomChanges()) return false;
    _onReceiveAuthRequest.Accept();
    session.IsRequestedAuth.Set(true);
    return true;
}

// Nobody is asked how they like the game right after a defeat.
bool MainMenuModel::SendRateAppRequest() {
    if (_services.Session.IsLastGameLost.Get()) return false;
    const PlayerPrefsRepository prefs;
    const int wins = prefs.GamesWon.Get();
    const int winsAtLastRequest = prefs.GamesWonOnLastAppReview.Get();
    if (wins == winsAtLastRequest || prefs.IsUserRatedApp.Get()) {
        Log::Info("rate app is not available right now");
        return false;
    }
    const auto& config = *_services.Config;
    const bool isGoodTime =
        wins == config.GetWinsThresholdToAppReview() || wins == winsAtLastRequest + config.GetWinsPeriodToAppReview();
    if (isGoodTime) _onReceiveRateAppRequest.Accept();
    return isGoodTime;
}

void MainMenuModel::RefreshInbox() {
    if (Now() - _inboxReadAt < InboxRefreshSeconds)
        Log::Info("IMainMenuModel.RefreshInbox is not availble.");
    else
        CheckForInboxMessages(LoadingMode::Remote).Forget();
}

Task<> MainMenuModel::CheckForInboxMessages(LoadingMode loadingMode) {
    _inboxReadAt = Now();  // a failed read waits as long as a good one
    try {
        const auto messages = co_await _services.Inbox->GetInboxMessages(loadingMode);
        if (!messages.empty()) _onReceiveInboxMessage.Accept();
    } catch (const std::exception& failure) {
        Log::Warning(failure);
    }
}

}  // namespace Tavrinomek::Common
