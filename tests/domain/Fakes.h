// The services behind the domain as a test wants them: each is fine, fails, or never answers. What they are asked to do
// stands in the journal.
#pragma once

#include "base/Singletons.h"
#include "base/flow/DataSource.h"
#include "core/Collections.h"
#include "domain/analytics/AnalyticsManager.h"
#include "repositories/AdsRepository.h"
#include "repositories/BalanceRepository.h"
#include "repositories/ConfigRepository.h"
#include "repositories/FacebookRepository.h"
#include "repositories/FirebaseRepository.h"
#include "repositories/InboxRepository.h"
#include "repositories/InventoryRepository.h"
#include "repositories/LeaguesRepository.h"
#include "repositories/MiniGamesRepository.h"
#include "repositories/PlayersRepository.h"
#include "repositories/ShopRepository.h"
#include "repositories/UsersRepository.h"
#include "repositories/gateways/AppmetricaRepositrory.h"
#include "repositories/gateways/AppsflyerRepository.h"

namespace Tavrinomek::Common {

// One list for all fakes, so it also shows the order of calls across services. It belongs to none
// of them, and its lines stay until they are taken.
struct Journal {
    std::vector<std::string> Lines;

    static std::vector<std::string>& All() { return Singletons::Get<Journal>().Lines; }
    // Hands over the lines and leaves an empty list, so the next Take tells only what came after.
    static std::vector<std::string> Take() { return std::exchange(All(), {}); }
    // Compares whole lines, so a part of one doesn't match, and removes nothing.
    static int Count(const std::string& line) { return int(std::ranges::count(All(), line)); }
};

// Fine answers at once, Failing throws or gives a failed task, and Silent leaves a task open until
// AnswerNow. A method without a task has nothing to leave open, so for it Silent is like Fine.
enum class Mood { Fine, Failing, Silent };

// Methods that return at once go through Note, those with a task through Answer. A method that
// uses neither ignores the mood and leaves no line in the journal.
class FakeService {
public:
    // The type needs its namespace here, because the member of the same name hides it inside the
    // class.
    Common::Mood Mood = Common::Mood::Fine;

protected:
    // Notes the line before it throws, so a failed call stands in the journal as well.
    void Note(const std::string& line) const {
        Journal::All().push_back(line);
        if (Mood == Common::Mood::Failing) throw std::runtime_error(line + " failed");
    }

    // The mood is read when the call is made; changing it later doesn't alter a task already
    // handed out. A silent answer keeps the value of that moment and a copy of the source, which
    // completes the same task, so later changes to the fake's fields don't show in it.
    template <class T>
    Task<T> Answer(const std::string& line, T value) {
        Journal::All().push_back(line);
        if (Mood == Common::Mood::Fine) return TaskFromResult(std::move(value));
        const TaskCompletionSource<T> source;
        if (Mood == Common::Mood::Failing)
            source.TrySetException(std::make_exception_ptr(std::runtime_error(line + " failed")));
        else
            _unanswered.push_back([source, value] { source.TrySetResult(value); });
        return source.GetTask();
    }
    // Answers true and drops the value, so tasks without a result follow the same moods.
    Task<> Answer(const std::string& line) { return WithoutResult(Answer(line, true)); }

public:
    // What was kept silent before.
    void AnswerNow() {
        // The list is emptied before the first answer runs. An answer may wake code that asks a
        // silent service again; that question goes into the fresh list and waits for the next
        // call. The kept answers succeed, whatever the mood is by now.
        for (const auto& answer : std::exchange(_unanswered, {})) answer();
    }

private:
    std::vector<std::function<void()>> _unanswered;
};

// Goes in front of a journal line, so a test can tell "local balance" from "remote balance".
inline std::string NameOf(LoadingMode mode) { return mode == LoadingMode::Local ? "local" : "remote"; }

// Writes the arguments in the order in which EventArgs yields them, so an expected line has to
// follow it, as in "game_end win=True game_type=Draw".
inline std::string ToText(const std::string& eventName, const EventArgs& args) {
    std::string text = eventName;
    for (const auto& [key, value] : args) text += " " + key + "=" + value;
    return text;
}

// Notes events as "game_end win=True …".
struct FakeAnalytics : IAnalyticsManager {
    // There is no mood here: unlike the services, this fake neither fails nor stays silent.
    void LogRegularEvent(const std::string& eventName, EventArgs args) override {
        Journal::All().push_back(ToText(eventName, args));
    }
    // Says true each time and remembers nothing, so a repeated event is noted again with its "
    // once". Sending it a single time is up to the real AnalyticsManager.
    bool LogOneTimeEvent(const std::string& eventName, EventArgs args) override {
        LogRegularEvent(eventName + " once", std::move(args));
        return true;
    }
    // Accumulated events are only counted; they leave no line in the journal.
    void AccumulateEvent(const std::string& eventName) override { ++Counts[eventName]; }
    int GetEventsCount(const std::string& eventName) const override { return Get(Counts, eventName); }

    std::map<std::string, int> Counts;
};

struct FakeAppsflyer : IAppsflyerRepository, FakeService {
    void Initialize(const std::string&, const std::string&) override { Note("attribution"); }
    Task<std::map<std::string, std::string>> GetConversationData() override {
        return Answer("attribution data", ConversionData);
    }
    std::string GetAppsflyerId() const override { return "attribution-id"; }
    void LogEvent(const std::string& eventName, const EventArgs& args) override { Note(ToText(eventName, args)); }

    std::map<std::string, std::string> ConversionData;
};

struct FakeAppmetrica : IAppmetricaRepository, FakeService {
    void Initialize(const std::string&) override { Note("analytics"); }
    // Drops the property, while FakeFirebase and FakeAds keep theirs for a test to read.
    void SetUserProperty(const std::string&, const std::string&) override {}
    void LogEvent(const std::string& eventName, const EventArgs& args) override { Note(ToText(eventName, args)); }
};

struct FakeFirebase : IFirebaseRepository, FakeService {
    Task<> Initialize() override { return Answer("platform"); }
    Task<std::optional<std::string>> CreateDynamicLink(DynamicLinkPayload) override {
        return Answer("link", std::optional<std::string>("https://play"));
    }
    const ISource<DynamicLinkPayload>& OnReceiveDynamicLink() const override { return Links; }
    DynamicLinkPayload LastReceivedDynamicLink() const override { return LastLink; }
    // Follows nothing: whatever text is given, the last link is forgotten and reads as None from
    // then on.
    void FollowDynamicLink(const std::string&) override { LastLink = DynamicLinkPayload::None(); }
    void SetAppFirstOpenTime(int64_t unixSeconds) override { Note("first open " + std::to_string(unixSeconds)); }
    void SetUserProperty(const std::string& key, const std::string& value) override { Properties[key] = value; }
    void LogEvent(const std::string& eventName, const EventArgs& args) override { Note(ToText(eventName, args)); }

    // A test sends a link with Accept on this source; that doesn't set LastLink, which is a field
    // of its own.
    EventsSource<DynamicLinkPayload> Links;
    DynamicLinkPayload LastLink = DynamicLinkPayload::None();
    std::map<std::string, std::string> Properties;
};

struct FakeFacebook : IFacebookRepository, FakeService {
    Task<> Initialize() override { return Answer("social"); }
    bool IsAvailable() const override { return true; }
    bool IsLoggedIn() const override { return IsIn; }
    // In a failing mood Note throws first, so IsIn stays as it was.
    void Logout() override {
        Note("logout");
        IsIn = false;
    }
    // IsIn changes at once, also when the answer fails or is kept back. With CanLogin off the task
    // can still succeed: its credentials then carry false in their first field, and the optional
    // isn't empty.
    Task<std::optional<FacebookCredentials>> Login() override {
        IsIn = CanLogin;
        return Answer("login", std::optional(FacebookCredentials{CanLogin, "", ""}));
    }
    Task<std::optional<FacebookCredentials>> GetFacebookAppLoginStatus() override {
        return Answer("login status", std::optional(FacebookCredentials{IsIn, "", ""}));
    }
    Task<std::optional<FacebookAccount>> GetAccount() override { return Answer("account", Account); }
    void LogEvent(const std::string& eventName, const EventArgs& args) override { Note(ToText(eventName, args)); }

    bool IsIn = false;
    bool CanLogin = true;
    std::optional<FacebookAccount> Account = FacebookAccount{"7", "Ann Social", "https://picture"};
};

struct FakePlayers : IPlayersRepository, FakeService {
    const ISource<PlayerProfile>& OnPlayerProfileChanged() const override { return Changes; }
    // The two modes read different fields, so a test can let the cache differ from the cloud. Both
    // begin as empty optionals, and an empty one is still a successful answer in a fine mood.
    Task<std::optional<PlayerProfile>> GetPlayerProfile(LoadingMode mode, std::string) override {
        return Answer(NameOf(mode) + " profile", mode == LoadingMode::Local ? Cached : Profile);
    }

    // Nothing in the fake raises this; a test does so with Accept.
    EventsSource<PlayerProfile> Changes;
    std::optional<PlayerProfile> Cached;
    std::optional<PlayerProfile> Profile;
};

inline PlayerProfile ProfileOf(const std::string& name, const std::string& avatar, const std::string& country) {
    PlayerProfile profile;
    profile.Nickname = name;
    profile.AvatarUrl = avatar;
    profile.Country = country;
    return profile;
}

struct FakeUsers : IUsersRepository, FakeService {
    Task<> UpdateUser(std::string name, std::string avatar, std::string country) override {
        return Answer("user " + name + "," + avatar + "," + country);
    }
    Task<> DeleteUser() override { return Answer("delete user"); }
};

struct FakeBalance : IBalanceRepository, FakeService {
    void RefreshPlayerBalance() override { Note("refresh balance"); }
    Task<PlayerBalance> GetPlayerBalance(LoadingMode mode) override {
        return Answer(NameOf(mode) + " balance", GetPlayerBalance());
    }
    // Built anew from Chips and Tickets at each call, so a test changes the purse by setting those
    // fields. Listeners hear of that only if the test also calls Accept on Changes.
    PlayerBalance GetPlayerBalance() override {
        PlayerBalance balance;
        balance.Currencies = {{CurrencyId::Chips, Chips}, {CurrencyId::Tickets, Tickets}};
        return balance;
    }
    // The purse changes only in a fine mood, and then at once: listeners of Changes hear of it
    // before the caller has the task. A silent payment takes nothing, not even when AnswerNow
    // completes it, and its result shows the purse as it was. A currency other than chips is taken
    // from the tickets.
    Task<PlayerBalance> SpendPlayerBalance(CurrencyId currency, int64_t amount, Wish) override {
        const bool isPaid = Mood == Common::Mood::Fine;
        // The choice yields the field itself and not a copy, so the subtraction lands in it.
        if (isPaid) (currency == CurrencyId::Chips ? Chips : Tickets) -= amount;
        if (isPaid) Changes.Accept(GetPlayerBalance());
        return Answer("spend " + std::to_string(amount), GetPlayerBalance());
    }
    const ISource<PlayerBalance>& OnPlayerBalanceChanged() const override { return Changes; }

    int64_t Chips = 0;
    int64_t Tickets = 0;
    EventsSource<PlayerBalance> Changes;
};

struct FakeInbox : IInboxRepository, FakeService {
    Task<std::vector<InboxMessage>> GetInboxMessages(LoadingMode mode) override {
        return Answer(NameOf(mode) + " inbox", Messages);
    }
    // Messages stays as it is; the journal line is all that reading leaves behind.
    Task<> ReadMessage(std::string id) override { return Answer("read " + id); }
    Task<> ReadAllMessages() override { return Answer("read all"); }

    std::vector<InboxMessage> Messages;
};

struct FakeLeagues : ILeaguesRepository, FakeService {
    Task<std::optional<LeagueInfo>> GetPlayerLeagueInfo(LoadingMode mode) override {
        return Answer(NameOf(mode) + " league", League);
    }
    // A Failure that is set goes before the mood and leaves no line in the journal. With it a test
    // chooses the exception, while a failing mood gives a runtime_error.
    Task<std::vector<LeaguePlayer>> GetPlayerLeagueResults(std::string, std::string, int, LoadingMode) override {
        if (!Failure) return Answer("league results", Members);
        const TaskCompletionSource<std::vector<LeaguePlayer>> failed;
        failed.TrySetException(Failure);
        return failed.GetTask();
    }
    std::vector<BaseLeagueInfo> GetLeagues() override { return {}; }
    void DeleteLeagueResults() override { Note("forget league"); }

    std::optional<LeagueInfo> League;
    std::vector<LeaguePlayer> Members;
    std::exception_ptr Failure;
};

struct FakeInventory : IInventoryRepository, FakeService {
    void RefreshPlayerInventory() override { Note("refresh inventory"); }
    Task<std::vector<PlayerInventoryItem>> GetPlayerInventory(LoadingMode mode, std::string) override {
        return Answer(NameOf(mode) + " inventory", Items);
    }

    std::vector<PlayerInventoryItem> Items;
};

struct FakeShop : IShopRepository, FakeService {
    Task<std::vector<ShopItem>> GetShopItems(LoadingMode mode, ShopItemGroup) override {
        return Answer(NameOf(mode) + " shop", Items);
    }
    // Keeps a copy of the task for IsBeingBought, the latest one for each item. The sale itself
    // changes neither Items nor an inventory.
    Task<bool> BuyShopItem(std::string itemId, CurrencyId) override {
        return Purchases[itemId] = Answer("buy " + itemId, true);
    }
    // True while a silent purchase waits for AnswerNow, false for an item that nobody has tried to
    // buy.
    bool IsBeingBought(const std::string& itemId) const override {
        const auto purchase = Purchases.find(itemId);
        return purchase != Purchases.end() && !purchase->second.IsCompleted();
    }

    std::vector<ShopItem> Items;
    std::map<std::string, Task<bool>> Purchases;
};

// A game with chips prizes of these amounts, which are also their ids.
inline MiniGame GameOf(MiniGameId id, const std::vector<int>& amounts) {
    MiniGame game;
    game.Id = id;
    // The amounts {5, 6} give the prizes "5" and "6" of 5 and 6 chips. Payments aren't filled
    // here; a test that needs a price adds it.
    for (const int amount : amounts) game.Prizes.push_back({std::to_string(amount), CurrencyId::Chips, amount});
    return game;
}

struct FakeMiniGames : IMiniGamesRepository, FakeService {
    Task<std::vector<MiniGame>> GetMiniGames(LoadingMode mode) override {
        return Answer(NameOf(mode) + " mini games", Games);
    }
    Task<std::optional<MiniGame>> GetMiniGame(LoadingMode mode, MiniGameId id) override {
        // A remote request finds any game in Games, a local one only with IsCached on. Otherwise
        // the answer is an empty optional, not a failure. The iterator is read only when isKnown
        // holds, as it may stand at the end.
        const auto found = std::ranges::find(Games, id, &MiniGame::Id);
        const bool isKnown = found != Games.end() && (mode == LoadingMode::Remote || IsCached);
        return Answer(NameOf(mode) + " mini game", isKnown ? std::optional(*found) : std::nullopt);
    }
    void StartMiniGame(MiniGameId, CurrencyId, int64_t payment, std::string leastPrizeId, const Wish&) override {
        Note("start for " + leastPrizeId + ", paid " + std::to_string(payment));
    }
    Task<MiniGamePlayResult> PlayMiniGame(MiniGameId, CurrencyId, int64_t payment, std::string prizeId,
                                          Wish wish) override {
        // Stored before the answer, so a test can compare the ids of plays that failed or are
        // still open.
        LastWish = wish.Id;
        // A refusal is a completed task whose result says ServerError; a failing mood gives a task
        // with an exception instead.
        const auto result = IsRefusing ? OperationResult::ServerError : OperationResult::Success;
        return Answer("play for " + prizeId + ", paid " + std::to_string(payment), MiniGamePlayResult{result});
    }

    std::vector<MiniGame> Games;
    bool IsCached = true;
    bool IsRefusing = false;
    std::string LastWish;
};

struct FakeAds : IAdsRepository, FakeService {
    Task<> Initialize(std::string, std::vector<AdType>) override { return Answer("ads"); }

    bool IsAdAvailable(AdType, const std::string&) const override { return IsAvailable; }
    bool IsAdRemoved(AdType) const override { return IsRemoved; }
    void RemoveAd(AdType, TimeSpan) override {}

    // Says whether the ad opened but raises no shown or closed event; a test does that through
    // Nothing and Consent.
    bool OpenInterstitialAd(const std::string&) override { return IsAvailable; }
    bool OpenRewardedAd(const std::string&) override { return IsAvailable; }
    bool OpenBannerAd(const std::string&) override { return IsAvailable; }
    bool OpenMrecAd(const std::string&, Vector2) override { return IsAvailable; }
    void HideBannerAd() override {}
    void HideMrecAd() override {}

    // The events without a value share one source, so a single Nothing.Accept() reaches the
    // listeners of shown, failed and closed ads and of the opened consent form alike.
    const ISource<>& OnRewardedVideoShown() const override { return Nothing; }
    const ISource<>& OnRewardedVideoAdShowFail() const override { return Nothing; }
    // Consent likewise stands behind the closing of both kinds of video ad and the result of the
    // consent form.
    const ISource<bool>& OnRewardedVideoClosed() const override { return Consent; }
    const ISource<>& OnInterstitialVideoShown() const override { return Nothing; }
    const ISource<>& OnInterstitialVideoAdShowFail() const override { return Nothing; }
    const ISource<bool>& OnInterstitialVideoClosed() const override { return Consent; }
    const ISource<>& OnBannerAdShown() const override { return Nothing; }
    const ISource<>& OnBannerAdClosed() const override { return Nothing; }
    const ISource<>& OnMrecAdShown() const override { return Nothing; }
    const ISource<>& OnMrecAdClosed() const override { return Nothing; }

    Task<bool> IsRequiredUserAdsAgreement(std::string) override { return Answer("consent", IsConsentNeeded); }
    Task<bool> LoadConsentAgreementForm() override { return Answer("consent form", true); }
    // Plays the form through at once: opened, then answered with false, both before the task is
    // handed out and in any mood. As the sources are shared, listeners of the ad events hear it
    // too.
    Task<> SignConsentAgreement() override {
        Nothing.Accept();
        Consent.Accept(false);
        return Answer("consent signed");
    }
    const ISource<>& OnConsentFormOpen() const override { return Nothing; }
    const ISource<bool>& OnConsentFormResult() const override { return Consent; }

    void SetUserProperty(const std::string& key, const std::string& value) override { Properties[key] = value; }
    // Kept as text, so both overloads fill the same map and 5 is read back as "5".
    void SetUserProperty(const std::string& key, int value) override { Properties[key] = std::to_string(value); }
    void PassAppsflyerAttributionId(const std::string& id) override { Properties["attribution"] = id; }
    void PassSearchKeywords(const std::string& keywords) override { Properties["keywords"] = keywords; }

    std::vector<AdNetwork> GetAdNetworks() const override { return Networks; }
    // The id has to be that of an entry in Networks, since the entry found is read directly. The
    // same holds for SetAdNetworkEnabled, which changes it in place.
    bool IsAdNetworkEnabled(const std::string& id) const override {
        return std::ranges::find(Networks, id, &AdNetwork::Id)->IsEnabled;
    }
    void SetAdNetworkEnabled(const std::string& id, bool enabled) override {
        std::ranges::find(Networks, id, &AdNetwork::Id)->IsEnabled = enabled;
    }
    bool IsAdTestModeEnabled() const override { return IsTesting; }
    void SetAdTestModeEnabled(bool enabled) override { IsTesting = enabled; }
    bool IsAdLoggingEnabled() const override { return false; }
    void SetAdLoggingEnabled(bool) override {}

    bool IsAvailable = false;
    bool IsRemoved = false;
    bool IsTesting = false;
    bool IsConsentNeeded = false;
    std::map<std::string, std::string> Properties;
    std::vector<AdNetwork> Networks;
    EventsSource<> Nothing;
    EventsSource<bool> Consent;
};

// Gives the fixed numbers that the tests calculate with. Its getters ignore the mood and leave no
// line; only Initialize goes by it.
struct FakeConfig : IConfigRepository, FakeService {
    Task<> Initialize() override { return Answer("config"); }
    std::string GetCohortName() const override { return "A"; }
    std::string GetConfigVersion() const override { return "7"; }
    std::string GetDefaultCloudHost() const override { return "https://cloud"; }

    // Grows with the value of the enum: a game with the value 2 scores 100.
    int GetGameWinScore(DominoesGameId game) const override { return 50 * int(game); }
    std::vector<int> GetLobbyWinScores() const override { return {25, 150, 100, 50}; }
    int GetMaxDoublesCount() const override { return 4; }
    // The Wheel tests count on this price: their 250 chips pay for two spins and leave 50.
    int GetRouletteSpinPrice() const override { return 100; }
    std::vector<float> GetGameScoreMuiltiplierCoefficients() const override {
        return {1.1f, 1.2f, 1.3f, 1.4f, 1.5f, 1.8f, 2.0f, 2.4f, 2.8f, 3.0f};
    }
    int GetGameStartsToScoreMultiplier() const override { return 3; }
    int GetOfflineGameSearchTimer() const override { return 5; }
    int GetOnlineGameSearchTimer() const override { return 15; }
    int GetOnlineOfflineGameSearchTimer() const override { return 15; }

    std::string GetDefaultApplicationStlye() const override { return "DefaultBlue"; }
    std::string GetDefaultDominoesStyle() const override { return "ClassicBlack"; }
    // Music is off by default and the other options are on. The empty optional, which the type
    // allows, isn't given for any of them.
    std::optional<bool> GetDefaultSetting(SettingsOption option) const override {
        return option != SettingsOption::Music;
    }

    int GetWinsThresholdToAppReview() const override { return 1; }
    int GetWinsPeriodToAppReview() const override { return 5; }
    std::string GetTermsOfUseUrl() const override { return "https://terms"; }
    std::string GetPrivacyPolicyUrl() const override { return "https://privacy"; }
    std::string GetContactUsEmail() const override { return "help@example.org"; }
    std::string GetCoreAppVersion() const override { return "v3"; }
    std::string GetApplicationInfo() const override { return "Dominoes 1.0"; }
    std::string GetSystemInfo() const override { return "a phone & more"; }
    std::string GetRemoteUserInfo() const override { return "42"; }

    std::string GetAppodealAppId() const override { return ""; }
    std::string GetAppmetricaApiKey() const override { return ""; }
    std::string GetAppsflyerDevKey() const override { return ""; }
    std::string GetAppStoreAppId() const override { return ""; }
    float GetPredictedEcpmMultiplier() const override { return 1; }
};

}  // namespace Tavrinomek::Common
