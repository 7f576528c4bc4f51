/*
 * Keeps one set of answers per topic and a single counter as the clock for them all, so moments of
 * different topics can be compared.
 */
#include "cloud/KeptAnswers.h"

#include "base/Singletons.h"

namespace Tavrinomek::Common {

namespace {

struct AllAnswers {
    std::map<CloudTopic, KeptAnswers> ByTopic;
    KeptAnswers::Moment Now = 0;
    KeptAnswers::Moment QuestionsForgottenAt = 0;
};

AllAnswers& All() { return Singletons::Get<AllAnswers>(); }

}  // namespace

KeptAnswers& KeptAnswers::About(CloudTopic topic) { return All().ByTopic[topic]; }
KeptAnswers::Moment KeptAnswers::Now() { return ++All().Now; }
KeptAnswers::Moment KeptAnswers::QuestionsForgottenAt() { return All().QuestionsForgottenAt; }
void KeptAnswers::ForgetQuestions() { All().QuestionsForgottenAt = Now(); }

Task<> KeptAnswers::WaitForChanges() {
    while (!_changes.empty()) {
        // A copy, since ChangeWith() may add to the list during the wait and move its items.
        // Changes added meanwhile are waited for too.
        const Task<> change = _changes.back();
        co_await change.Settled();
        std::erase_if(_changes, &Task<>::IsCompleted);
    }
}

}  // namespace Tavrinomek::Common
