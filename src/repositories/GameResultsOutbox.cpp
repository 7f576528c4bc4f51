#include "repositories/GameResultsOutbox.h"

#include "base/Clock.h"
#include "base/Guard.h"
#include "base/Json.h"
#include "base/Singletons.h"
#include "base/UniqueId.h"
#include "cloud/ClientData.h"
#include "cloud/CloudNews.h"
#include "cloud/CloudProtocol.h"
#include "cloud/DominoesCloudServices.h"
#include "cloud/HttpException.h"
#include "cloud/KeptAnswers.h"
#include "core/Log.h"
#include "core/time/Dates.h"
#include "platform/device/Preferences.h"
#include "storage/stores/PlayerPrefsRepository.h"

namespace Tavrinomek::Common {

namespace {

constexpr double PauseBetweenTries = 20;
constexpr int32_t LongestGame = 86'400;  // in seconds; a longer one lay open overnight
constexpr int64_t LongestDoubt = 3'600;  // in seconds; the opponent has finished the game by then, or never will

struct KeptResult {
    std::string Id;
    SendGameResultForm Form;  // with its player's user id
    int64_t EndedAt = 0;      // in seconds since 1970
    std::string Person;       // who has played, should they have another user id by now
};
BOOST_DESCRIBE_STRUCT(KeptResult, (), (Id, Form, EndedAt, Person))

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

// In place of the one with this id, if there is one.
void Keep(const KeptResult& result) {
    auto results = ReadKept();
    std::erase_if(results, [&](const KeptResult& other) { return other.Id == result.Id; });
    results.push_back(result);
    Keep(results);
}

void Forget(const std::string& id) {
    auto results = ReadKept();
    if (std::erase_if(results, [&](const KeptResult& result) { return result.Id == id; }) > 0) Keep(results);
}

int64_t Now() { return ToUnixTimestamp(Clock::Instance().UtcNow()); }

// Another player of this device sends their own.
bool IsOf(const std::string& person, const KeptResult& result) {
    const auto& userId = result.Form.userId;
    return userId.empty() || userId == ClientData::UserId() || result.Person == person;
}

// The cloud knows the request and will never accept it.
bool IsRefusal(int64_t status) {
    return status >= 400 && status < 500 && status != 401 && status != 408 && status != 429;
}

}  // namespace

GameResultsOutbox& GameResultsOutbox::Instance() { return Singletons::Get<GameResultsOutbox>(); }

GameResultsOutbox::GameResultsOutbox() : GameResultsOutbox(DominoesCloudServices::Instance()) {}

Task<bool> GameResultsOutbox::Send(SendGameResultForm form, Task<bool> delivery) {
    KeptResult result{NewUniqueId(), std::move(form), Now(), _cloud.Client->Person()};
    result.Form.userId = ClientData::UserId();
    Preferences::Instance().InOneStep([&] {
        SetLossByLeaving(std::nullopt);
        Keep(result);
    });
    result.Form.isConfirmed = co_await delivery;
    Keep(result);
    const auto answer = co_await Deliver(result.Id, std::move(result.Form), result.EndedAt);
    const bool isKept = answer == Answer::Failed || answer == Answer::None;
    if (isKept) KeepTrying().Forget();
    co_return answer == Answer::Taken;
}

void GameResultsOutbox::SetLossByLeaving(std::optional<SendGameResultForm> loss) {
    if (!_lossByLeaving.empty()) Forget(std::exchange(_lossByLeaving, ""));
    if (!loss) return;
    _lossByLeaving = NewUniqueId();
    loss->userId = ClientData::UserId();
    loss->isConfirmed = true;
    Keep(KeptResult{_lossByLeaving, *loss, Now(), _cloud.Client->Person()});
}

// One that the cloud can't take holds up no other.
Task<> GameResultsOutbox::SendKept() {
    if (ReadKept().empty()) co_return;
    const auto signIn = _cloud.Client->Authorize();  // before that nobody knows who plays here
    co_await signIn.Settled();
    if (signIn.IsFaulted()) {
        KeepTrying().Forget();
        co_return;
    }
    bool isAnyKept = false;
    for (const auto& kept : ReadKept()) {
        if (kept.Id == _lossByLeaving || !IsOf(_cloud.Client->Person(), kept)) continue;
        const auto answer = co_await Deliver(kept.Id, kept.Form, kept.EndedAt);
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

Task<GameResultsOutbox::Answer> GameResultsOutbox::Deliver(std::string id, SendGameResultForm result, int64_t endedAt) {
    auto answer = Answer::None;
    result.gameDuration = std::min(result.gameDuration, LongestGame);
    try {
        const auto response = co_await _cloud.GameResults->SendGameResult(std::move(result), id);
        answer = response.IsSuccess() ? Answer::Taken : Answer::Refused;
    } catch (const HttpException& failure) {
        Log::Warning(failure);
        const bool isInDoubt = failure.Code == CloudStatus::NotYet && Now() - endedAt < LongestDoubt;
        const bool isOpen = failure.Code >= 500 || isInDoubt;
        if (isOpen)
            answer = Answer::Failed;
        else if (IsRefusal(failure.Code))
            answer = Answer::Refused;
    } catch (const std::exception& failure) {
        Log::Warning(failure);
    }
    if (answer == Answer::Failed || answer == Answer::None) co_return answer;
    Forget(id);
    if (answer == Answer::Taken) {
        KeptAnswers::About(CloudTopic::MiniGames).Change();  // who plays waits less for them
        CloudNews::Instance().AskAgain();
    }
    co_return answer;
}

}  // namespace Tavrinomek::Common
