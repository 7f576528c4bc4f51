/*
 * Checks how kept answers are asked for, shared and replaced, with each question settled by hand.
 * Ask gives Renew one function that queues an open question and one that appends an answer to
 * Kept. Answer settles a question by its place in the order of asking and runs a frame, after
 * which the tests look at what Renew returned.
 */
#include "cloud/KeptAnswers.h"

#include <gtest/gtest.h>

#include "base/FrameLoop.h"
#include "cloud/CloudResponses.h"

namespace Tavrinomek::Common {
namespace {

using Text = FirebaseFunctionResult<std::string>;

struct KeptAnswersTest : testing::Test {
    Task<bool> Ask(const std::string& which = "") {
        return Answers.Renew(
            which, [this] { return Questions.emplace_back().GetTask(); },
            [this](const std::string& text) { Kept += text; });
    }
    void Answer(size_t question, std::optional<std::string> text) {
        Questions.at(question).TrySetResult(Text{text});
        FrameLoop::Instance().RunFrame(0);
    }

    KeptAnswers& Answers = KeptAnswers::About(CloudTopic::Balance);
    std::deque<TaskCompletionSource<Text>> Questions;
    std::string Kept;
};

TEST_F(KeptAnswersTest, WhatWasAskedForEarlierNeverReplacesWhatWasToldLater) {
    Ask().Forget();
    KeptAnswers::ForgetQuestions();
    const auto later = Ask();
    Answer(1, "new");
    EXPECT_TRUE(later.Result());
    Answer(0, "old");
    EXPECT_EQ(Kept, "new");
}

TEST_F(KeptAnswersTest, AQuestionFromBeforeAChangeIsAskedAnew) {
    const auto first = Ask();
    Answers.Change();
    Answer(0, "old");
    // The answer from before the change completes nothing. The same Ask has put a second question,
    // which the next line finds at index 1.
    EXPECT_FALSE(first.IsCompleted());
    Answer(1, "new");
    EXPECT_TRUE(first.Result());
    EXPECT_EQ(Kept, "new");
}

TEST_F(KeptAnswersTest, WhoAsksForTheSameAtTheSameTimeSharesAQuestion) {
    const auto one = Ask();
    const auto other = Ask();
    const auto anotherThing = Ask("other");
    EXPECT_EQ(Questions.size(), 2);
    Answer(0, std::nullopt);
    EXPECT_FALSE(one.Result() || other.Result());
    EXPECT_FALSE(anotherThing.IsCompleted());
    // A question that has ended without a text is shared no longer, so this one is the third.
    Ask().Forget();
    EXPECT_EQ(Questions.size(), 3);
}

}  // namespace
}  // namespace Tavrinomek::Common
