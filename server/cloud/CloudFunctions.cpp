#include "server/cloud/CloudFunctions.h"

#include <algorithm>
#include <chrono>

#include "cloud/CloudProtocol.h"
#include "cloud/CloudResponses.h"
#include "core/Libraries.h"
#include "core/text/Localization.h"
#include "server/Digest.h"
#include "server/Limits.h"
#include "server/cloud/Accounts.h"
#include "server/cloud/Competitions.h"
#include "server/cloud/Matches.h"
#include "server/cloud/MiniGames.h"
#include "server/cloud/Results.h"

namespace Tavrinomek::Common {

namespace {

using Request = HttpRouter::Request;
using Response = HttpRouter::Response;

constexpr std::chrono::seconds PauseAfterFailure{30};

int64_t SecondsOnTheWall() {
    return std::chrono::duration_cast<std::chrono::seconds>(std::chrono::system_clock::now().time_since_epoch())
        .count();
}

std::string HeaderOf(const Request& request, std::string name) {
    std::ranges::transform(name, name.begin(), [](unsigned char letter) { return std::tolower(letter); });
    const auto found = request.Headers.find(name);
    return found == request.Headers.end() ? "" : found->second;
}

// Null means the same as a missing key. Refuses texts and lists that are longer than any real one.
void Tidy(boost::json::value& json) {
    if (auto* object = json.if_object()) {
        for (auto member = object->begin(); member != object->end();) {
            if (member->value().is_null()) {
                member = object->erase(member);
            } else {
                Tidy(member->value());
                ++member;
            }
        }
    } else if (auto* list = json.if_array()) {
        if (list->size() > RequestLimits::ItemsOfList) throw Refusal();
        for (auto& item : *list) Tidy(item);
    } else if (const auto* text = json.if_string()) {
        const auto length = std::ranges::count_if(*text, [](char byte) { return (byte & 0xC0) != 0x80; });
        if (length > RequestLimits::LettersOfText) throw Refusal();
    }
}

boost::json::value ReadBody(const Request& request) {
    if (request.Method != "POST") throw Refusal{404};
    auto json = ParseJson(request.Body);
    Tidy(json);
    return json;
}

const boost::json::value& DataOf(const boost::json::value& body) {
    const auto* data = FindMember(ReadObject(body), "data");
    if (!data) throw Refusal();
    return *data;
}

// Everything that the functions work with, once the database is open.
struct Cloud {
    Cloud(const CloudSettings& settings, const std::vector<BotsLibraryEntry>& rivals,
          const RivalsLibrary& rivalsLibrary, const CloudCatalog& catalog, int64_t now)
        : Database(settings.Folder, now, SqlDatabase::Patience()),
          Others(rivals, rivalsLibrary, Database),
          Players(Database, Money, Things, settings.UsedAccounts) {
        Database.InTransaction([&] {
            for (const auto& rival : rivals)
                Things.GiveStyles(rival.FirebaseUserId, catalog, {rival.DicesStyle}, {rival.ApplicationStyle});
        });
    }

    CloudDatabase Database;
    Rivals Others;
    Wallets Money{Database};
    Possessions Things{Database, Money};
    Accounts Players;
    MiniGames Chances{Database, Money};
    Inbox News{Database};
    Matches Games{Database};
    Results Played{Database, Others};
    Competitions Contests{Database, Others, Money, Things, News};

    // The player whom a form names, else the one who asks; none for an id that nobody has.
    std::optional<UserRow> FindPlayer(const Caller& caller, const std::string& playerId) const {
        if (playerId.empty() || playerId == caller.User.PlayerId) return caller.User;
        const UserRow* rival = Others.FindPlayer(playerId);
        if (!rival) return Players.FindPlayer(playerId);
        UserRow player = *rival;
        player.League = caller.User.League;  // where they have met
        return player;
    }
};

class CloudFunctions : public std::enable_shared_from_this<CloudFunctions> {
public:
    explicit CloudFunctions(CloudSettings settings) : _settings(std::move(settings)) {
        if (!_settings.Now) _settings.Now = SecondsOnTheWall;
        for (const auto& language : LocalizationSystem::Localizations())
            _catalogs.emplace(language.LanguageCode, language.LanguageCode);
        Check(_rivalsLibrary, _rivals, _catalogs.at("en"));
        CheckCompetitions(_catalogs.at("en"));
    }

    void AddTo(HttpRouter& router);

private:
    template <class Form, class Function>
    void Add(HttpRouter& router, const char* path, Function function);
    template <class Form, class Function>
    void AddPlain(HttpRouter& router, const char* path, Function function);
    void AddSignIn(HttpRouter& router);
    void AddFunctionsOfPlayers(HttpRouter& router);
    void AddFunctionsOfEconomy(HttpRouter& router);
    void AddFunctionsOfContests(HttpRouter& router);

    // Runs the action in a transaction; it gives the answer.
    template <class Action>
    Response Answer(const Request& request, Action action);
    void OpenCloud();

    Caller FindCaller(Cloud& cloud, const Request& request);
    void CountCall(const std::string& userId, const Request& request);
    const CloudCatalog& CatalogFor(const Request& request) const;

    CloudSettings _settings;
    std::map<std::string, CloudCatalog> _catalogs;  // by language
    const std::vector<BotsLibraryEntry> _rivals = ReadLibrary<BotsLibrary>(BotsLibrary::LibResName).Bots;
    const RivalsLibrary _rivalsLibrary = ReadLibrary<RivalsLibrary>(RivalsLibrary::LibResName);
    std::unique_ptr<Cloud> _cloud;
    std::chrono::steady_clock::time_point _opensAgainAt;  // a file that can't be opened takes long each time
    Budgets _calls{PlayerLimits::Calls};
};

// While somebody else keeps the database locked, requests that write wait together, and hold up no other.
template <class Action>
Response CloudFunctions::Answer(const Request& request, Action action) {
    try {
        OpenCloud();
        Response response;
        _cloud->Database.InReadingTransaction([&] { response.Body = action(*_cloud); });
        return response;
    } catch (const Refusal& refusal) {
        return {refusal.Status, "{}"};
    } catch (const JsonError&) {
        return {400, "{}"};
    } catch (const DatabaseError& failure) {
        const bool mayWait = std::chrono::steady_clock::now() - request.ReceivedAt < RequestLimits::Patience;
        if (failure.IsLocked() && mayWait) return {.Status = 500, .Body = "{}", .ComesLater = true};
        if (failure.IsDamage() && _cloud) {
            const auto damaged = std::move(_cloud);  // the next request opens what is left
            damaged->Database.Repair();
        }
        throw;
    }
}

void CloudFunctions::OpenCloud() {
    const int64_t now = _settings.Now();
    const bool isClockSet = _cloud && !_cloud->Database.CanHaveOpened(now);
    if (isClockSet) _cloud.reset();
    if (_cloud) return;
    if (std::chrono::steady_clock::now() < _opensAgainAt) throw Refusal{500};
    try {
        _cloud = std::make_unique<Cloud>(_settings, _rivals, _rivalsLibrary, _catalogs.at("en"), now);
    } catch (const DatabaseError& failure) {
        if (!failure.IsLocked()) _opensAgainAt = std::chrono::steady_clock::now() + PauseAfterFailure;
        throw;
    }
}

Caller CloudFunctions::FindCaller(Cloud& cloud, const Request& request) {
    const int64_t now = _settings.Now();
    Caller caller{cloud.Players.FindUser(HeaderOf(request, CloudHeaders::GameToken), now), &CatalogFor(request), now};
    CountCall(caller.User.UserId, request);
    cloud.Contests.Settle(caller);
    const std::string requestId = HeaderOf(request, CloudHeaders::RequestId);
    if (!requestId.empty()) caller.RequestId = DigestOf(requestId);
    return caller;
}

void CloudFunctions::CountCall(const std::string& userId, const Request& request) {
    const bool isAllowed = request.IsAskedAgain || _calls.Spend(userId, double(_settings.Now()));
    if (!isAllowed) throw Refusal{429};
}

const CloudCatalog& CloudFunctions::CatalogFor(const Request& request) const {
    const auto found = _catalogs.find(HeaderOf(request, CloudHeaders::Language));
    return found == _catalogs.end() ? _catalogs.at("en") : found->second;
}

template <class Form, class Function>
void CloudFunctions::Add(HttpRouter& router, const char* path, Function function) {
    router.Add(path, [self = shared_from_this(), function](const Request& request) {
        return self->Answer(request, [&](Cloud& cloud) {
            const Caller caller = self->FindCaller(cloud, request);
            const auto form = FromJson<Form>(DataOf(ReadBody(request)));
            return cloud.Players.Serve(caller,
                                       [&] { return R"({"result":)" + ToJson(function(cloud, caller, form)) + "}"; });
        });
    });
}

template <class Form, class Function>
void CloudFunctions::AddPlain(HttpRouter& router, const char* path, Function function) {
    router.Add(path, [self = shared_from_this(), function](const Request& request) {
        return self->Answer(request, [&](Cloud& cloud) {
            const Caller caller = self->FindCaller(cloud, request);
            const auto form = FromJson<Form>(ReadBody(request));
            return cloud.Players.Serve(caller, [&] {
                function(cloud, caller, form);
                return ToJson(FirebaseResponse{"ok", ""});
            });
        });
    });
}

void CloudFunctions::AddSignIn(HttpRouter& router) {
    router.Add(CloudPaths::CreateUser, [self = shared_from_this()](const Request& request) {
        return self->Answer(request, [&](Cloud& cloud) {
            AuthorizationForm form;
            form.import.chips = Accounts::FirstChips;
            ReadJson(ReadBody(request), form);
            const auto player =
                cloud.Players.SignIn(form, self->CatalogFor(request), request.Address, self->_settings.Now());
            self->CountCall(player.userId, request);
            return ToJson(player);
        });
    });
}

void CloudFunctions::AddTo(HttpRouter& router) {
    router.SetClock(_settings.Now);
    AddSignIn(router);
    router.Add(CloudPaths::HealthCheck, [self = shared_from_this()](const Request& request) {
        return self->Answer(request, [&](Cloud& cloud) {
            if (request.Method != "GET") throw Refusal{404};
            cloud.Database.Execute("SELECT 1 FROM USERS LIMIT 1");
            return ToJson(FirebaseResponse{"ok", ""});
        });
    });
    AddFunctionsOfPlayers(router);
    AddFunctionsOfEconomy(router);
    AddFunctionsOfContests(router);
}

void CloudFunctions::AddFunctionsOfPlayers(HttpRouter& router) {
    using Form = FirebaseRequestForm;
    AddPlain<UpdateUserForm>(router, CloudPaths::UpdateUser, [](Cloud& cloud, const Caller& caller, const auto& form) {
        cloud.Players.Update(caller, form);
    });
    Add<Form>(router, CloudPaths::GetPlayer, [](Cloud& cloud, const Caller& caller, const Form& form) {
        const auto player = cloud.FindPlayer(caller, form.playerId);
        if (!player) throw Refusal();
        return Accounts::Describe(*player);
    });
    Add<Form>(router, CloudPaths::GetInventory, [](Cloud& cloud, const Caller& caller, const Form& form) {
        const auto player = cloud.FindPlayer(caller, form.playerId).value_or(UserRow());
        auto inventory = cloud.Things.GetInventory(caller, player.UserId);
        if (cloud.Others.FindPlayer(player.PlayerId))
            for (const auto& [badge, amount] : cloud.Others.BadgesOf(player.UserId, caller.Now))
                inventory.inventory->push_back({*caller.Catalog->FindItem(badge), amount});
        return inventory;
    });
    Add<Form>(router, CloudPaths::GetStats, [](Cloud& cloud, const Caller& caller, const Form& form) {
        return cloud.Played.GetStatistics(cloud.FindPlayer(caller, form.playerId).value_or(UserRow()), caller.Now);
    });
    Add<Form>(router, CloudPaths::DeleteUser, [](Cloud& cloud, const Caller& caller, const Form&) {
        cloud.Database.DeleteUser(caller.User.UserId);
        return EmptyFunctionResult();
    });
    Add<GetInboxForm>(router, CloudPaths::GetMessages, [](Cloud& cloud, const Caller& caller, const auto& form) {
        return cloud.News.GetMessages(caller, form);
    });
    Add<ReadMessagesForm>(router, CloudPaths::MarkMessagesAsRead,
                          [](Cloud& cloud, const Caller& caller, const auto& form) {
                              cloud.News.MarkAsRead(caller, form);
                              return EmptyFunctionResult();
                          });
}

void CloudFunctions::AddFunctionsOfEconomy(HttpRouter& router) {
    Add<FirebaseRequestForm>(router, CloudPaths::GetWallet,
                             [](Cloud& cloud, const Caller& caller, const auto&) { return cloud.Money.Get(caller); });
    Add<SpendMoneyForm>(router, CloudPaths::SpendMoney, [](Cloud& cloud, const Caller& caller, const auto& form) {
        return cloud.Money.SpendMoney(caller, form);
    });
    Add<GetShopDataForm>(router, CloudPaths::GetShopItems, [](Cloud& cloud, const Caller& caller, const auto& form) {
        return cloud.Things.GetShopItems(caller, form);
    });
    Add<BuyShopItemForm>(router, CloudPaths::BuyShopItem, [](Cloud& cloud, const Caller& caller, const auto& form) {
        cloud.Things.BuyItem(caller, form);
        return EmptyFunctionResult();
    });
    Add<GetMiniGamesForm>(router, CloudPaths::GetMiniGames, [](Cloud& cloud, const Caller& caller, const auto& form) {
        return cloud.Chances.GetInfo(caller, form);
    });
    Add<PlayMiniGameForm>(router, CloudPaths::PlayMiniGame, [](Cloud& cloud, const Caller& caller, const auto& form) {
        return cloud.Chances.Play(caller, form);
    });
}

void CloudFunctions::AddFunctionsOfContests(HttpRouter& router) {
    using Form = FirebaseRequestForm;
    AddPlain<SendGameResultForm>(
        router, CloudPaths::SendGameResult, [](Cloud& cloud, const Caller& caller, const auto& form) {
            if (!cloud.Database.Note(caller.Request()) || !cloud.Games.Book(caller, form)) return;
            cloud.Played.Add(caller, form);
            cloud.Contests.AddScore(caller, form.tournamentsClassParticipation, form.gameScore);
            const bool hasGivenUp = form.rounds == 0;
            if (!hasGivenUp) cloud.Chances.OnDominoesPlayed(caller);
        });
    Add<Form>(router, CloudPaths::GetLeaderboard,
              [](Cloud& cloud, const Caller& caller, const Form&) { return cloud.Played.GetTop(caller); });
    Add<Form>(router, CloudPaths::GetLeagueScore,
              [](Cloud& cloud, const Caller& caller, const Form&) { return cloud.Contests.GetLeagueScore(caller); });
    Add<GetLeagueResultForm>(router, CloudPaths::GetLeagueResult,
                             [](Cloud& cloud, const Caller& caller, const auto& form) {
                                 return cloud.Contests.GetLeagueResult(caller, form);
                             });
    Add<RegisterGroupedLeaderboardUserForm>(router, CloudPaths::JoinTournaments,
                                            [](Cloud& cloud, const Caller& caller, const auto& form) {
                                                cloud.Contests.Join(caller, form.tournamentsClassParticipation);
                                                return EmptyFunctionResult();
                                            });
    Add<Form>(router, CloudPaths::GetTournaments,
              [](Cloud& cloud, const Caller& caller, const Form&) { return cloud.Contests.GetTournaments(caller); });
    Add<GetGroupedLeaderboardResultForm>(router, CloudPaths::GetTournamentResult,
                                         [](Cloud& cloud, const Caller& caller, const auto& form) {
                                             return cloud.Contests.GetTournamentResult(caller, form);
                                         });
}

}  // namespace

void AddCloudFunctions(HttpRouter& router, CloudSettings settings) {
    std::make_shared<CloudFunctions>(std::move(settings))->AddTo(router);
}

}  // namespace Tavrinomek::Common
