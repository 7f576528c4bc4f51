#include "repositories/GameResultsOutbox.h"

#include "base/Guard.h"
#include "base/Json.h"
#include "base/Singletons.h"
#include "base/UniqueId.h"
#include "cloud/ClientData.h"
#include "cloud/CloudNews.h"
#include "cloud/DominoesCloudServices.h"
#include "cloud/HttpException.h"
#include "core/Collections.h"
#include "core/Log.h"
#include "storage/stores/PlayerPrefsRepository.h"

namespace Tavrinomek::Common {

namespace {

constexpr double PauseBetweenTries = 20;
constexpr int32_t LongestGame = 86'400;  // in seconds; a longer one lay open overnight

struct KeptResult {
    std::string Id;
    SendGameResultForm Form;  // with its player's user id
};
BOOST_DESCRIBE_STRUCT(KeptResult, (), (Id, Form))

using Results = std::vector<KeptResult>;

Results ReadKept() {
    const std::string text = PlayerPrefsRepository().UnsentGameResults.Get();
    Results results;
    if (!text.empty()) Guarded("reading the results to send", [&] { results = FromJson<Results>(text); });
    return results;
}

void Keep(const Results& results) {
    const PlayerPrefsRepository prefs;
    results.empty() ? prefs.UnsentGameResults.Delete() : prefs.UnsentGameResults.Set(ToJson(results));
}

// Another player of this device sends their own.
bool IsOwn(const KeptResult& result) {
    return result.Form.userId.empty() || result.Form.userId == ClientData::UserId();
}

// The cloud knows the request and will never accept it.
bool IsRefusal(int64_t status) {
    return status >= 400 && status < 500 && status != 401 && status != 408 && status != 429;
}

}  // namespace

GameResultsOutbox& GameResultsOutbox::Instance() { return Singletons::Get<GameResultsOutbox>(); }

GameResultsOutbox::GameResultsOutbox() : GameResultsOutbox(DominoesCloudServices::Instance()) {}

Task<bool> GameResultsOutbox::Send(SendGameResultForm result) {
    const std::string id = NewUniqueId();
    result.userId = ClientData::UserId();
    auto kept = ReadKept();
    kept.push_back({id, result});
    Keep(kept);
    const auto answer = co_await Deliver(id, std::move(result));
    const bool isKept = answer == Answer::Failed || answer == Answer::None;
    if (isKept) KeepTrying().Forget();
    co_return answer == Answer::Taken;
}

// One that the cloud can't take holds up no other.
Task<> GameResultsOutbox::SendKept() {
    bool isAnyKept = false;
    for (const auto& kept : Filter(ReadKept(), IsOwn)) {
        const auto answer = co_await Deliver(kept.Id, kept.Form);
        isAnyKept |= answer == Answer::Failed || answer == Answer::None;
        if (answer == Answer::None) break;
    }
    if (isAnyKept) KeepTrying().Forget();
}

Task<> GameResultsOutbox::KeepTrying() {
    if (std::exchange(_isTrying, true)) co_return;
    co_await Delay(PauseBetweenTries);
    _isTrying = false;
    co_await SendKept();
}

Task<GameResultsOutbox::Answer> GameResultsOutbox::Deliver(std::string id, SendGameResultForm result) {
    auto answer = Answer::None;
    result.gameDuration = std::min(result.gameDuration, LongestGame);
    try {
        const auto response = co_await _cloud.GameResults->SendGameResult(std::move(result), id);
        answer = response.IsSuccess() ? Answer::Taken : Answer::Refused;
    } catch (const HttpException& failure) {
        Log::Warning(failure);
        if (IsRefusal(failure.Code)) answer = Answer::Refused;
        if (failure.Code >= 500) answer = Answer::Failed;
    } catch (const std::exception& failure) {
        Log::Warning(failure);
    }
    if (answer == Answer::Failed || answer == Answer::None) co_return answer;
    auto kept = ReadKept();
    std::erase_if(kept, [&](const auto& other) { return other.Id == id; });
    Keep(kept);
    if (answer == Answer::Taken) CloudNews::Instance().AskAgain();
    co_return answer;
}

}  // namespace Tavrinomek::Common
