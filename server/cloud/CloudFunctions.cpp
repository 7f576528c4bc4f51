#include "server/cloud/CloudFunctions.h"

#include <algorithm>
#include <chrono>

#include "cloud/CloudProtocol.h"
#include "cloud/CloudResponses.h"
#include "server/cloud/Accounts.h"
#include "server/cloud/MiniGames.h"
#include "server/cloud/Possessions.h"

namespace Tavrinomek::Common {

namespace {

using Request = HttpRouter::Request;
using Response = HttpRouter::Response;

constexpr size_t LongestBody = 64 * 1024;
constexpr ptrdiff_t LongestText = 1000;

int64_t SecondsOnTheWall() {
    return std::chrono::duration_cast<std::chrono::seconds>(std::chrono::system_clock::now().time_since_epoch())
        .count();
}

std::string HeaderOf(const Request& request, std::string name) {
    std::ranges::transform(name, name.begin(), [](unsigned char letter) { return std::tolower(letter); });
    const auto found = request.Headers.find(name);
    return found == request.Headers.end() ? "" : found->second;
}

// Null means the same as a missing key. Refuses texts that are longer than any real one.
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
        for (auto& item : *list) Tidy(item);
    } else if (const auto* text = json.if_string()) {
        const auto length = std::ranges::count_if(*text, [](char byte) { return (byte & 0xC0) != 0x80; });
        if (length > LongestText) throw Refusal();
    }
}

boost::json::value ReadBody(const Request& request) {
    if (request.Method != "POST") throw Refusal{404};
    if (request.Body.size() > LongestBody) throw Refusal();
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
    Cloud(const std::filesystem::path& folder, const CloudCatalog& catalog)
        : Database(folder),
          Money(Database),
          Players(Database, catalog, Money),
          Things(Database, catalog, Money),
          Chances(Database, catalog, Money) {}

    CloudDatabase Database;
    Wallets Money;
    Accounts Players;
    Possessions Things;
    MiniGames Chances;
};

class CloudFunctions : public std::enable_shared_from_this<CloudFunctions> {
public:
    explicit CloudFunctions(CloudSettings settings) : _settings(std::move(settings)) {
        if (!_settings.Now) _settings.Now = SecondsOnTheWall;
    }

    void AddTo(HttpRouter& router);

private:
    template <class Form, class Function>
    void Add(HttpRouter& router, const char* path, Function function);
    template <class Form, class Function>
    void AddPlain(HttpRouter& router, const char* path, Function function);
    void AddSignIn(HttpRouter& router);

    // Runs the action in a transaction; it gives the answer.
    template <class Action>
    Response Answer(Action action);

    Caller FindCaller(Cloud& cloud, const Request& request) const;

    CloudSettings _settings;
    const CloudCatalog _catalog;
    std::unique_ptr<Cloud> _cloud;
};

template <class Action>
Response CloudFunctions::Answer(Action action) {
    try {
        if (!_cloud) _cloud = std::make_unique<Cloud>(_settings.Folder, _catalog);
        Response response;
        _cloud->Database.InTransaction([&] { response.Body = action(*_cloud); });
        return response;
    } catch (const Refusal& refusal) {
        return {refusal.Status, "{}"};
    } catch (const JsonError&) {
        return {400, "{}"};
    } catch (const DatabaseError& failure) {
        if (failure.IsDamage()) _cloud.reset();  // the next request finds out what is left
        throw;
    }
}

Caller CloudFunctions::FindCaller(Cloud& cloud, const Request& request) const {
    const int64_t now = _settings.Now();
    return {cloud.Players.FindUser(HeaderOf(request, CloudHeaders::GameToken), now),
            HeaderOf(request, CloudHeaders::Language), now};
}

template <class Form, class Function>
void CloudFunctions::Add(HttpRouter& router, const char* path, Function function) {
    router.Add(path, [self = shared_from_this(), function](const Request& request) {
        return self->Answer([&](Cloud& cloud) {
            const Caller caller = self->FindCaller(cloud, request);
            const auto form = FromJson<Form>(DataOf(ReadBody(request)));
            return R"({"result":)" + ToJson(function(cloud, caller, form)) + "}";
        });
    });
}

template <class Form, class Function>
void CloudFunctions::AddPlain(HttpRouter& router, const char* path, Function function) {
    router.Add(path, [self = shared_from_this(), function](const Request& request) {
        return self->Answer([&](Cloud& cloud) {
            const Caller caller = self->FindCaller(cloud, request);
            function(cloud, caller, FromJson<Form>(ReadBody(request)));
            return ToJson(FirebaseResponse{"ok", ""});
        });
    });
}

void CloudFunctions::AddSignIn(HttpRouter& router) {
    router.Add(CloudPaths::CreateUser, [self = shared_from_this()](const Request& request) {
        return self->Answer([&](Cloud& cloud) {
            AuthorizationForm form;
            form.import.chips = Accounts::FirstChips;
            ReadJson(ReadBody(request), form);
            return ToJson(cloud.Players.SignIn(form, HeaderOf(request, CloudHeaders::Language), self->_settings.Now()));
        });
    });
}

void CloudFunctions::AddTo(HttpRouter& router) {
    AddSignIn(router);
    router.Add(CloudPaths::HealthCheck, [](const Request& request) -> Response {
        if (request.Method != "GET") return {404, "{}"};
        return {200, ToJson(FirebaseResponse{"ok", ""})};
    });
    AddPlain<UpdateUserForm>(router, CloudPaths::UpdateUser, [](Cloud& cloud, const Caller& caller, const auto& form) {
        cloud.Players.Update(caller, form);
    });

    using Form = FirebaseRequestForm;
    constexpr EmptyFunctionResult Done;
    const auto userOf = [](Cloud& cloud, const Caller& caller, const Form& form) {
        const bool isAboutThemselves = form.playerId.empty() || form.playerId == caller.User.PlayerId;
        return isAboutThemselves ? caller.User : cloud.Players.FindPlayer(form.playerId).value_or(UserRow());
    };
    Add<Form>(router, CloudPaths::GetPlayer, [=](Cloud& cloud, const Caller& caller, const Form& form) {
        return Accounts::Describe(userOf(cloud, caller, form));
    });
    Add<Form>(router, CloudPaths::GetInventory, [=](Cloud& cloud, const Caller& caller, const Form& form) {
        return cloud.Things.GetInventory(userOf(cloud, caller, form).UserId);
    });
    Add<Form>(router, CloudPaths::DeleteUser, [=](Cloud& cloud, const Caller& caller, const Form&) {
        cloud.Database.DeleteUser(caller.User.UserId);
        return Done;
    });
    Add<Form>(router, CloudPaths::GetWallet,
              [](Cloud& cloud, const Caller& caller, const Form&) { return cloud.Money.Get(caller); });
    Add<SpendMoneyForm>(router, CloudPaths::SpendMoney, [](Cloud& cloud, const Caller& caller, const auto& form) {
        return cloud.Money.SpendMoney(caller, form);
    });
    Add<GetShopDataForm>(router, CloudPaths::GetShopItems,
                         [](Cloud& cloud, const Caller&, const auto& form) { return cloud.Things.GetShopItems(form); });
    Add<BuyShopItemForm>(router, CloudPaths::BuyShopItem, [=](Cloud& cloud, const Caller& caller, const auto& form) {
        cloud.Things.BuyItem(caller, form);
        return Done;
    });
    Add<GetMiniGamesForm>(router, CloudPaths::GetMiniGames, [](Cloud& cloud, const Caller& caller, const auto& form) {
        return cloud.Chances.GetInfo(caller, form);
    });
    Add<PlayMiniGameForm>(router, CloudPaths::PlayMiniGame, [](Cloud& cloud, const Caller& caller, const auto& form) {
        return cloud.Chances.Play(caller, form);
    });
}

}  // namespace

void AddCloudFunctions(HttpRouter& router, CloudSettings settings) {
    std::make_shared<CloudFunctions>(std::move(settings))->AddTo(router);
}

}  // namespace Tavrinomek::Common
