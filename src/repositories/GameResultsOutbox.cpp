#include "repositories/GameResultsOutbox.h"

#include "base/Guard.h"
#include "base/Json.h"
#include "base/Singletons.h"
#include "base/UniqueId.h"
#include "cloud/ClientData.h"
#include "cloud/DominoesCloudServices.h"
#include "cloud/HttpException.h"
#include "core/Log.h"
#include "storage/stores/PlayerPrefsRepository.h"

namespace Tavrinomek::Common {

namespace {

constexpr double PauseBetweenTries = 20;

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
const KeptResult* FindNext(const Results& results) {
    const auto isOwn = [](const KeptResult& result) {
        return result.Form.userId.empty() || result.Form.userId == ClientData::UserId();
    };
    const auto found = std::ranges::find_if(results, isOwn);
    return found == results.end() ? nullptr : &*found;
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
    if (answer == Answer::None) KeepTrying().Forget();
    co_return answer == Answer::Taken;
}

Task<> GameResultsOutbox::SendKept() {
    while (true) {
        const auto kept = ReadKept();
        const auto* next = FindNext(kept);
        if (!next) co_return;
        if (co_await Deliver(next->Id, next->Form) == Answer::None) break;
    }
    KeepTrying().Forget();
}

Task<> GameResultsOutbox::KeepTrying() {
    if (std::exchange(_isTrying, true)) co_return;
    co_await Delay(PauseBetweenTries);
    _isTrying = false;
    co_await SendKept();
}

Task<GameResultsOutbox::Answer> GameResultsOutbox::Deliver(std::string id, SendGameResultForm result) {
    auto answer = Answer::None;
    try {
        const auto response = co_await _cloud.GameResults->SendGameResult(std::move(result), id);
        answer = response.IsSuccess() ? Answer::Taken : Answer::Refused;
    } catch (const HttpException& failure) {
        Log::Warning(failure);
        if (IsRefusal(failure.Code)) answer = Answer::Refused;
    } catch (const std::exception& failure) {
        Log::Warning(failure);
    }
    if (answer == Answer::None) co_return answer;
    auto kept = ReadKept();
    std::erase_if(kept, [&](const auto& other) { return other.Id == id; });
    Keep(kept);
    co_return answer;
}

}  // namespace Tavrinomek::Common
