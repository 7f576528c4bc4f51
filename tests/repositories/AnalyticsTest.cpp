#include <filesystem>

#include <gmock/gmock.h>

#include "base/Files.h"
#include "base/FrameLoop.h"
#include "base/Log.h"
#include "platform/device/DataFolder.h"
#include "platform/scene/Scenes.h"
#include "repositories/gateways/AppmetricaRepositrory.h"
#include "repositories/gateways/AppmetricaService.h"
#include "repositories/gateways/AppsflyerRepository.h"
#include "repositories/gateways/AppsflyerService.h"

namespace Tavrinomek::Common {
namespace {

using testing::ElementsAre;
using Data = std::map<std::string, std::string>;

std::shared_ptr<AppsflyerRepository> MakeAttribution(const AttributionRecorder::Settings& settings) {
    return std::make_shared<AppsflyerRepository>(
        std::make_shared<AppsflyerService>(std::make_shared<AttributionRecorder>(settings)));
}

TEST(Attribution, EventsWaitForTheStartAndNameARevenue) {
    LogCapture log;
    const auto attribution = MakeAttribution({.File = "events.txt"});
    attribution->LogEvent("first_open", {});
    attribution->LogEvent("game_win", {{"win", "True"}});
    const auto file = DataFolder::Path() / "events.txt";
    EXPECT_FALSE(ReadFile(file));
    attribution->Initialize("key", "app");
    attribution->LogEvent("sale", {{"af_revenue", "3"}});
    EXPECT_EQ(ReadFile(file),
              "{\"event\":\"first_open\",\"af_revenue\":\"0\"}\n"
              "{\"event\":\"game_win\",\"af_revenue\":\"0\",\"win\":\"True\"}\n"
              "{\"event\":\"sale\",\"af_revenue\":\"3\"}\n");
    using std::filesystem::perms;
    EXPECT_EQ(std::filesystem::status(file).permissions(), perms::owner_read | perms::owner_write);
}

TEST(Attribution, WhatIsKnownOfTheInstallationComesInTimeOrNotAtAll) {
    const Data known = {{"media_source", "friend"}};
    const struct {
        const char* Name;
        ServiceBehaviour Behaviour;
        Data Expected;
    } cases[] = {{"known", {}, known},
                 {"refuses", {.Refuses = true}, {}},
                 {"fails", {.Fails = true}, {}},
                 {"slow", {.AnswersAfter = 9}, known},
                 {"too slow", {.AnswersAfter = 11}, {}},
                 {"another thread", {.AnswersFromAnotherThread = true}, known}};
    for (const auto& service : cases) {
        SCOPED_TRACE(service.Name);
        LogCapture log;
        const auto attribution = MakeAttribution({service.Behaviour, known});
        EXPECT_TRUE(attribution->GetConversationData().IsFaulted()) << "before the start";
        attribution->Initialize("key", "app");
        const auto data = attribution->GetConversationData();
        FrameLoop::Instance().RunFor(10.5);
        ASSERT_TRUE(data.IsCompleted());
        EXPECT_EQ(data.Result(), service.Expected);
        EXPECT_EQ(log.Count(LogLevel::Error), service.Behaviour.Refuses ? 1 : 0);
    }
}

struct Sessions : IAnalyticsService {
    void Activate(const AnalyticsConfig& config) override { News.push_back("key " + config.ApiKey); }
    void ResumeSession() override { News.push_back("resume"); }
    void PauseSession() override { News.push_back("pause"); }
    void ReportEvent(const std::string& event, const EventsFile::Args&) override { News.push_back(event); }
    void ReportUserProfile(const std::map<std::string, std::string>& profile) override {
        for (const auto& [key, value] : profile) News.push_back(key + "=" + value);
    }
    std::vector<std::string> News;
};

TEST(Analytics, TheSessionRestsWhileTheGameIsInTheBackground) {
    LogCapture log;
    const auto sessions = std::make_shared<Sessions>();
    AppmetricaRepositrory analytics(std::make_shared<AppmetricaService>(sessions));
    analytics.LogEvent("critical_error", {});
    analytics.Initialize("1");
    analytics.Initialize("2");
    FrameLoop::Instance().RunFor(0.1);
    for (const bool isPaused : {true, true, false}) Scenes::Instance().NotifyPause(isPaused);
    analytics.SetUserProperty("cohort", "a");
    EXPECT_THAT(sessions->News, ElementsAre("key 1", "critical_error", "resume", "pause", "resume", "cohort=a"));
}

}  // namespace
}  // namespace Tavrinomek::Common
