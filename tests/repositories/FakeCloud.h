// A cloud that answers with the texts that a test gives it.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "base/Json.h"
#include "cloud/DominoesCloudServices.h"

namespace Tavrinomek::Common {

class FakeCloud : public IFirebaseClient,
                  public IHostApi,
                  public IUsersApi,
                  public IPlayersApi,
                  public IWalletsApi,
                  public IShopApi,
                  public IMiniGamesApi,
                  public IGameResultsApi,
                  public ILeaderboardApi,
                  public ILeaguesApi,
                  public IGroupedLeaderboardsApi,
                  public IInboxApi {
public:
    // By the name of the request. One that isn't here can't be reached.
    std::map<std::string, std::string> Answers;
    // What was asked, in that order: the name and what was sent along.
    std::vector<std::string> Asked;
    int Cleared = 0;

    static void PutInto(DominoesCloudServices& services, const std::shared_ptr<FakeCloud>& cloud) {
        services.Client = cloud;
        services.Host = cloud;
        services.Users = cloud;
        services.Players = cloud;
        services.Wallets = cloud;
        services.Shop = cloud;
        services.MiniGames = cloud;
        services.GameResults = cloud;
        services.Leaderboard = cloud;
        services.Leagues = cloud;
        services.GroupedLeaderboards = cloud;
        services.Inbox = cloud;
    }

    void SetLanguage(const std::string&) override {}
    void Clear() override { ++Cleared; }
    Task<> Authorize() override { return CompletedTask(); }
    std::string Person() const override { return "somebody"; }

    Task<> CheckHostReachability() override { return WithoutResult(Task<EmptyFunctionResult>(Answer("CheckHost"))); }
    Task<GetUserInventoryResponse> GetInventory(GetUserDataForm form) override { return Answer("GetInventory", form); }
    Task<GetUserStatsResponse> GetStats(GetUserDataForm form) override { return Answer("GetStats", form); }
    Task<FirebaseResponse> UpdateUser(UpdateUserForm form) override { return Answer("UpdateUser", form); }
    Task<EmptyFunctionResult> DeleteUser() override { return Answer("DeleteUser"); }
    Task<GetPlayerResponse> Get(GetPlayerDataForm form) override { return Answer("GetPlayer", form); }
    Task<GetWalletResponse> Get() override { return Answer("GetWallet"); }
    Task<GetWalletResponse> SpendMoney(SpendMoneyForm form, std::string) override { return Answer("SpendMoney", form); }
    Task<GetShopItemsResponse> GetItems(GetShopDataForm form) override { return Answer("GetItems", form); }
    Task<EmptyFunctionResult> BuyItem(BuyShopItemForm form) override { return Answer("BuyItem", form); }
    Task<GetMiniGamesInfoResponse> GetInfo(GetMiniGamesForm form) override { return Answer("GetInfo", form); }
    Task<PlayMiniGameResponse> Play(PlayMiniGameForm form, std::string) override { return Answer("Play", form); }
    Task<FirebaseResponse> SendGameResult(SendGameResultForm form, std::string) override {
        return Answer("SendGameResult", form);
    }
    Task<GetLeaderboardResponse> GetLeaderboard() override { return Answer("GetLeaderboard"); }
    Task<GetLeagueScoreResponse> GetScore() override { return Answer("GetScore"); }
    Task<GetLeagueResultResponse> GetResult(GetLeagueResultForm form) override { return Answer("GetLeague", form); }
    Task<EmptyFunctionResult> RegisterUser(RegisterGroupedLeaderboardUserForm form) override {
        return Answer("RegisterUser", form);
    }
    Task<GetGroupedLeaderboardsResponse> GetLeaderboards() override { return Answer("GetLeaderboards"); }
    Task<GetGroupedLeaderboardResultResponse> GetResult(GetGroupedLeaderboardResultForm form) override {
        return Answer("GetTournament", form);
    }
    Task<GetMessagesResponse> GetMessages() override { return Answer("GetMessages"); }
    Task<EmptyFunctionResult> MarkMessagesAsRead(std::vector<std::string> messageIds) override {
        return Answer("MarkMessagesAsRead", messageIds);
    }

private:
    // Becomes an answer of whatever type is asked for.
    struct AnyAnswer {
        const std::string* Text;

        template <class Response>
        operator Task<Response>() const {
            TaskCompletionSource<Response> answer;
            if (Text)
                answer.TrySetResult(FromJson<Response>(std::string_view(*Text)));
            else
                answer.TrySetException(std::make_exception_ptr(std::runtime_error("no network")));
            return answer.GetTask();
        }
    };

    template <class Form = FirebaseRequestForm>
    AnyAnswer Answer(const std::string& request, const Form& form = {}) {
        Asked.push_back(request + " " + ToJson(form));
        const auto answer = Answers.find(request);
        return {answer == Answers.end() ? nullptr : &answer->second};
    }
};

}  // namespace Tavrinomek::Common
