// What was asked for earlier never replaces what was told later. Whoever keeps answers of the cloud asks for them here:
// each carries the moment of its question, and those who want to know the same at the same time share one question.
//
//     co_await KeptAnswers::About(CloudTopic::Inbox).Renew("", askForMessages, keepThem);
#pragma once

#include <algorithm>
#include <map>
#include <string>

#include "base/Task.h"

namespace Tavrinomek::Common {

enum class CloudTopic {
    Players,
    Balance,
    Statistics,
    Inventory,
    Shop,
    MiniGames,
    Leaderboard,
    League,
    LeaguePlayers,
    Tournaments,
    TournamentPlayers,
    Inbox
};

class KeptAnswers {
public:
    using Moment = int64_t;  // they only have an order

    static KeptAnswers& About(CloudTopic topic);
    static Moment Now();

    // From now on nobody is satisfied with a question that is under way already.
    static void ForgetQuestions();

    // Asks the cloud and hands the result to `keep`, unless something newer is kept by then. Tells whether the cloud
    // has answered; a refusal is none. Of several things of a kind, `which` names the one.
    template <class Ask, class Keep>
    Task<bool> Renew(const std::string& which, Ask ask, Keep keep) {
        Answer& answer = _answers[which];
        const bool isBeingAsked = answer.Question.IsValid() && !answer.Question.IsCompleted();
        if (isBeingAsked && answer.AskedAt > std::max(_changedAt, QuestionsForgottenAt())) return answer.Question;
        answer.AskedAt = Now();
        const auto question = AskAndKeep(which, std::move(ask), std::move(keep));
        return answer.Question = question;
    }

    // What is kept was changed here, since the cloud has done something. Earlier questions are asked anew.
    void Change() { _changedAt = Now(); }
    bool IsChangedSince(Moment moment) const { return _changedAt > moment; }

    // This request asks the cloud to change it. Until that has answered, nobody can tell whether it knows of the
    // change, and questions wait.
    void ChangeWith(Task<> request) {
        Change();
        _changes.push_back(std::move(request));
    }

    // Whether an answer was kept after that moment: it may know already what the cloud has done since then. Now and
    // then the cloud tells it without having been asked for it.
    bool IsToldSince(Moment moment) const { return _toldAt > moment; }
    void OnTold() { _toldAt = Now(); }

    // Whether an answer is kept that knows of the latest change.
    bool IsUpToDate() const { return _toldAt > _changedAt; }

private:
    struct Answer {
        Moment KeptFrom = 0;  // when the question was asked whose answer is kept
        Moment AskedAt = 0;   // the latest question
        Task<bool> Question;
    };

    static Moment QuestionsForgottenAt();
    Task<> WaitForChanges();

    template <class Ask, class Keep>
    Task<bool> AskAndKeep(std::string which, Ask ask, Keep keep) {
        co_await WaitForChanges();
        const Moment askedAt = _answers[which].AskedAt = Now();
        const auto response = co_await ask();
        Answer& answer = _answers[which];
        const bool isNewerKept = answer.KeptFrom > std::max(askedAt, _changedAt);
        if (isNewerKept) co_return true;
        if (_changedAt > askedAt) co_return co_await Renew(which, std::move(ask), std::move(keep));
        if (!response.IsSuccess()) co_return false;
        answer.KeptFrom = askedAt;
        OnTold();
        keep(*response.result);
        co_return true;
    }

    std::map<std::string, Answer> _answers;
    std::vector<Task<>> _changes;  // under way
    Moment _changedAt = 0;
    Moment _toldAt = 0;
};

}  // namespace Tavrinomek::Common
