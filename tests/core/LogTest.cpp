#include "core/Log.h"

#include <gtest/gtest.h>

#include "base/Log.h"

namespace Tavrinomek::Core {
namespace {

TEST(Log, PlayersSeeOnlyThePublicLinesAndExceptions) {
    const bool wasDevelopment = Log::IsLoggerActive();
    const std::runtime_error failure("broken");
    for (const bool isDevelopment : {true, false}) {
        const LogCapture log;
        SetDevelopmentBuild(isDevelopment);
        Log::Info("{1}");
        Log::Message("message");
        Log::Warning("warning");
        Log::Warning(failure);
        Log::Error("error");
        EXPECT_EQ(log.Lines().size(), isDevelopment ? 5u : 0u);

        Log::Error(failure);
        Log::PublicInfo("{0} is literal");
        Log::PublicWarning("public");
        Log::PublicWarning(std::make_exception_ptr(failure));
        EXPECT_EQ(log.Lines().size(), isDevelopment ? 9u : 4u);
        EXPECT_TRUE(log.Contains("broken"));
        EXPECT_TRUE(log.Contains("{0} is literal"));
    }
    SetDevelopmentBuild(wasDevelopment);
}

TEST(Log, NobodyGivesOrdersToTheTerminal) {
    const LogCapture log;
    Log::PublicInfo("\x1B]52;c;eA==\a \xC2\x9B\x32J\x7F Grün\n");
    EXPECT_EQ(log.Lines().front().Text, "?]52;c;eA==? ?2J? Grün\n");
}

}  // namespace
}  // namespace Tavrinomek::Core
