/*
 * Turns calls on the parts of the cloud into requests for one shared FirebaseClient. A method
 * builds its request with Function or Change, or by hand where the body has another shape, and Ask
 * has the client execute it and read the answer as the wanted type. A body is written only when
 * its request is sent, from the credentials and language of that moment. Create has to run before
 * a part is used, since a CloudService throws until it is given one.
 */
#include "cloud/DominoesCloudServices.h"

#include "base/Singletons.h"
#include "base/UniqueId.h"
#include "cloud/CloudNews.h"
#include "cloud/CloudProtocol.h"
#include "cloud/FirebaseClient.h"
#include "core/text/Localization.h"

namespace Tavrinomek::Common {

namespace {

// What a form tells of the player who asks, besides the token.
struct Asking {
    bool PlayerId = false;
    bool UserId = false;
};
constexpr Asking AsPlayer{.PlayerId = true};
constexpr Asking AsUser{.UserId = true};

// The tests on asking are plain ifs, so a Form must have gametoken, playerId and userId to
// compile, even when it asks for neither id. With AsPlayer, a form that brings playerId "42" keeps
// "42", and an empty one takes the signed-in player's. A user id that is asked for is overwritten
// in any case.
template <class Form>
void FillIn(Form& form, const FirebaseClientCredentials& credentials, Asking asking) {
    form.gametoken = credentials.GameToken;
    // A form that names a player already asks about that one.
    if (asking.PlayerId && form.playerId.empty()) form.playerId = credentials.PlayerId;
    if (asking.UserId) form.userId = credentials.UserId;
}

// A form within {"data":…}, as the functions take it.
template <class Form = FirebaseRequestForm>
FirebaseRequest Function(const char* endpoint, Asking asking = {}, Form form = {}) {
    return {.Endpoint = endpoint,
            .Body = [=](const FirebaseClientCredentials& credentials, const std::string& language) {
                // The client may call this several times, so each call fills in a fresh copy. If
                // the kept form were filled in, its player id wouldn't be empty any more, and a
                // later sign-in as somebody else couldn't replace it.
                Form filledIn = form;
                FillIn(filledIn, credentials, asking);
                filledIn.lang = language;
                return "{\"data\":" + ToJson(filledIn) + "}";
            }};
}

// One that changes something, so that its answer is worth asking for again.
template <class Form>
FirebaseRequest Change(const char* endpoint, Asking asking, Form form, std::string id = NewUniqueId()) {
    auto request = Function(endpoint, asking, std::move(form));
    // Set once, outside the body writer, so that repeats of this request bear the same id. A
    // non-empty id also makes the client repeat the request after a lost answer and limits the
    // whole exchange to 12 seconds.
    request.Id = std::move(id);
    return request;
}

// The services derived from this share the client, and with it the credentials, the language and a
// sign-in under way.
class Api {
public:
    explicit Api(std::shared_ptr<FirebaseClient> client) : _client(std::move(client)) {}

protected:
    template <class Answer>
    Task<Answer> Ask(FirebaseRequest request) const {
        return _client->Execute<Answer>(std::move(request));
    }

private:
    const std::shared_ptr<FirebaseClient> _client;
};

class HostApi final : public Api, public IHostApi {
public:
    using Api::Api;
    Task<> CheckHostReachability() override {
        // Sent without waiting for a sign-in. With std::monostate the body of the answer is
        // ignored, but a status that isn't a success still fails the task.
        return WithoutResult(Ask<std::monostate>(
            {.Endpoint = CloudPaths::HealthCheck, .Body = {}, .Method = "GET", .IsAuthorized = false}));
    }
};

class UsersApi final : public Api, public IUsersApi {
public:
    using Api::Api;
    Task<GetUserInventoryResponse> GetInventory(GetUserDataForm form) override {
        return Ask<GetUserInventoryResponse>(Function(CloudPaths::GetInventory, AsPlayer, std::move(form)));
    }
    Task<GetUserStatsResponse> GetStats(GetUserDataForm form) override {
        return Ask<GetUserStatsResponse>(Function(CloudPaths::GetStats, AsPlayer, std::move(form)));
    }
    Task<FirebaseResponse> UpdateUser(UpdateUserForm form) override {
        // The form goes out as the caller filled it in, outside of "data" and with no ids or
        // language added. The token is sent in a header.
        return Ask<FirebaseResponse>(
            {.Endpoint = CloudPaths::UpdateUser,
             .Body = [form = std::move(form)](const auto&, const auto&) { return ToJson(form); },
             .Id = NewUniqueId()});
    }
    Task<EmptyFunctionResult> DeleteUser() override {
        return Ask<EmptyFunctionResult>(Function(CloudPaths::DeleteUser));
    }
};

class PlayersApi final : public Api, public IPlayersApi {
public:
    using Api::Api;
    Task<GetPlayerResponse> Get(GetPlayerDataForm form) override {
        return Ask<GetPlayerResponse>(Function(CloudPaths::GetPlayer, AsPlayer, std::move(form)));
    }
};

class WalletsApi final : public Api, public IWalletsApi {
public:
    using Api::Api;
    Task<GetWalletResponse> Get() override { return Ask<GetWalletResponse>(Function(CloudPaths::GetWallet)); }
    // The caller chooses the id: the same one again to repeat a payment whose outcome stayed
    // unknown, a new one for another payment.
    Task<GetWalletResponse> SpendMoney(SpendMoneyForm form, std::string id) override {
        return Ask<GetWalletResponse>(Change(CloudPaths::SpendMoney, {}, std::move(form), std::move(id)));
    }
};

class ShopApi final : public Api, public IShopApi {
public:
    using Api::Api;
    Task<GetShopItemsResponse> GetItems(GetShopDataForm form) override {
        auto request = Function(CloudPaths::GetShopItems, {}, std::move(form));
        // Puts the signed-in player's id into the address. The body gets no id from the
        // credentials, because the Asking above is empty.
        request.IsReqiredParamPlayerId = true;
        return Ask<GetShopItemsResponse>(std::move(request));
    }
    Task<EmptyFunctionResult> BuyItem(BuyShopItemForm form) override {
        // Asks for both ids. Each call makes a request id of its own, so two calls are two
        // purchases, while the client's repeats of one call stay one.
        return Ask<EmptyFunctionResult>(Change(CloudPaths::BuyShopItem, {true, true}, std::move(form)));
    }
};

class MiniGamesApi final : public Api, public IMiniGamesApi {
public:
    using Api::Api;
    Task<GetMiniGamesInfoResponse> GetInfo(GetMiniGamesForm form) override {
        return Ask<GetMiniGamesInfoResponse>(Function(CloudPaths::GetMiniGames, AsPlayer, std::move(form)));
    }
    Task<PlayMiniGameResponse> Play(PlayMiniGameForm form, std::string id) override {
        return Ask<PlayMiniGameResponse>(Change(CloudPaths::PlayMiniGame, AsPlayer, std::move(form), std::move(id)));
    }
};

class GameResultsApi final : public Api, public IGameResultsApi {
public:
    using Api::Api;
    Task<FirebaseResponse> SendGameResult(SendGameResultForm form, std::string id) override {
        // Function isn't used because this body has no "data" around it and gets no language. The
        // token and the user id are still filled in anew at each sending.
        const auto write = [form = std::move(form)](const FirebaseClientCredentials& credentials, const auto&) {
            SendGameResultForm filledIn = form;
            FillIn(filledIn, credentials, AsUser);
            return ToJson(filledIn);
        };
        return Ask<FirebaseResponse>({.Endpoint = CloudPaths::SendGameResult, .Body = write, .Id = std::move(id)});
    }
};

class LeaderboardApi final : public Api, public ILeaderboardApi {
public:
    using Api::Api;
    Task<GetLeaderboardResponse> GetLeaderboard() override {
        return Ask<GetLeaderboardResponse>(Function(CloudPaths::GetLeaderboard, AsUser));
    }
};

class LeaguesApi final : public Api, public ILeaguesApi {
public:
    using Api::Api;
    Task<GetLeagueScoreResponse> GetScore() override {
        return Ask<GetLeagueScoreResponse>(Function(CloudPaths::GetLeagueScore, AsUser));
    }
    Task<GetLeagueResultResponse> GetResult(GetLeagueResultForm form) override {
        return Ask<GetLeagueResultResponse>(Function(CloudPaths::GetLeagueResult, AsUser, std::move(form)));
    }
};

class GroupedLeaderboardsApi final : public Api, public IGroupedLeaderboardsApi {
public:
    using Api::Api;
    Task<EmptyFunctionResult> RegisterUser(RegisterGroupedLeaderboardUserForm form) override {
        return Ask<EmptyFunctionResult>(Function(CloudPaths::JoinTournaments, AsUser, std::move(form)));
    }
    Task<GetGroupedLeaderboardsResponse> GetLeaderboards() override {
        return Ask<GetGroupedLeaderboardsResponse>(Function(CloudPaths::GetTournaments, AsUser));
    }
    Task<GetGroupedLeaderboardResultResponse> GetResult(GetGroupedLeaderboardResultForm form) override {
        return Ask<GetGroupedLeaderboardResultResponse>(
            Function(CloudPaths::GetTournamentResult, AsUser, std::move(form)));
    }
};

class InboxApi final : public Api, public IInboxApi {
public:
    using Api::Api;
    Task<GetMessagesResponse> GetMessages() override {
        // No form is passed from which the type could be deduced, so without naming it the default
        // FirebaseRequestForm would be sent.
        return Ask<GetMessagesResponse>(Function<GetInboxForm>(CloudPaths::GetMessages));
    }
    Task<EmptyFunctionResult> MarkMessagesAsRead(std::vector<std::string> messageIds) override {
        // The first braces leave the leading part of the form at its defaults; the token and the
        // language are filled in when it is sent.
        return Ask<EmptyFunctionResult>(
            Change(CloudPaths::MarkMessagesAsRead, {}, ReadMessagesForm{{}, std::move(messageIds)}));
    }
};

}  // namespace

DominoesCloudServices& DominoesCloudServices::Instance() { return Singletons::Get<DominoesCloudServices>(); }

void DominoesCloudServices::Create(std::shared_ptr<IHostProvider> hostProvider,
                                   std::shared_ptr<IAuthPassportProvider> passportProvider) {
    // The client's constructor asks hostProvider for the host at once, to see whether the stored
    // credentials belong to it, so the provider must be able to name it by now.
    const auto client = std::make_shared<FirebaseClient>(std::move(hostProvider), std::move(passportProvider));
    CloudNews::Instance().OnAskForTime().Subscribe(Bind(client.get(), &FirebaseClient::AskForTime));
    Client = client;
    Host = std::make_shared<HostApi>(client);
    Users = std::make_shared<UsersApi>(client);
    Players = std::make_shared<PlayersApi>(client);
    Wallets = std::make_shared<WalletsApi>(client);
    Shop = std::make_shared<ShopApi>(client);
    MiniGames = std::make_shared<MiniGamesApi>(client);
    GameResults = std::make_shared<GameResultsApi>(client);
    Leaderboard = std::make_shared<LeaderboardApi>(client);
    Leagues = std::make_shared<LeaguesApi>(client);
    GroupedLeaderboards = std::make_shared<GroupedLeaderboardsApi>(client);
    Inbox = std::make_shared<InboxApi>(client);
}

void DominoesCloudServices::SignOut() {
    Client->Clear();
    // Has to come after Clear, which deletes the stored language and goes back to "en". Without
    // this the next requests, the new sign-in included, would ask for English.
    Client->SetLanguage(LocalizationSystem::Instance().ActiveLocalization().LanguageCode);
}

}  // namespace Tavrinomek::Common
