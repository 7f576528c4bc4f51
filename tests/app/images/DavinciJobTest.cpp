#include "app/images/DavinciJob.h"

#include <chrono>
#include <fstream>

#include <gtest/gtest.h>

#include "app/Limits.h"
#include "app/images/DavinciFilesCache.h"
#include "base/Clock.h"
#include "base/Files.h"
#include "base/Log.h"
#include "platform/canvas/MemoryPainter.h"
#include "platform/device/DataFolder.h"
#include "platform/rooms/RoomClient.h"
#include "tests/base/Waiting.h"
#include "tests/platform/web/LoopbackServer.h"

namespace Tavrinomek::Core {
namespace {

namespace fs = std::filesystem;

// A PNG of 2 x 1 points.
const std::string SmallPicture(
    "\211PNG\015\012\032\012\0\0\0\015IHDR\0\0\0\002\0\0\0\001\010\002\0\0\0{@\350\335\0\0\0\015"
    "IDATx\234c\370\317\0\004\377\001\007\0\001\377\342#\236Y\0\0\0\0IEND\256B`\202",
    70);

struct DavinciJobTest : testing::Test {
    // The game plays on this server, or nothing nearby could be loaded.
    DavinciJobTest() { RoomClient::Instance().SetServer(*ServerAddress::Parse(Server.Address("").substr(7))); }

    std::string Content = SmallPicture;
    std::string Status = "200 OK";
    std::string Answer;  // in place of the content
    LoopbackServer Server{
        [this](const std::string&) { return Answer.empty() ? LoopbackServer::Answer(Content, Status) : Answer; }};

    static Task<Picture> Start(const std::string& address) { return DavinciJob(address).Execute(); }

    // What the job ended with: the picture, or a failure's message in `Failure`.
    Picture Finish(const Task<Picture>& task) {
        if (Complete(task).IsCompletedSuccessfully()) return task.Result();
        Failure = Describe(task.Failure());
        return {};
    }
    Picture Load(const std::string& address) { return Finish(Start(address)); }

    std::string Failure;
};

TEST_F(DavinciJobTest, APictureIsDownloadedOnceForAllAndThenKept) {
    const auto address = Server.Address("/avatar.png");
    const auto first = Start(address);
    const auto second = Start(address);
    EXPECT_EQ(Finish(first).Size(), (Vector2{2, 1})) << Failure;
    EXPECT_EQ(Finish(second), Finish(first)) << "the very same picture";
    EXPECT_EQ(ReadFile(DavinciFilesCache::GetCacheFilePath(address)), SmallPicture);

    const auto kept = Start(address);
    ASSERT_TRUE(kept.IsCompletedSuccessfully());
    EXPECT_EQ(kept.Result().Size(), (Vector2{2, 1}));
    EXPECT_EQ(Server.RequestCount(), 1);
}

TEST_F(DavinciJobTest, ADamagedFileIsDownloadedAgain) {
    const auto address = Server.Address();
    DavinciFilesCache().CacheFile(address, SmallPicture.substr(0, 30));
    EXPECT_FALSE(Load(address).IsNone());
    EXPECT_EQ(ReadFile(DavinciFilesCache::GetCacheFilePath(address)), SmallPicture);
    EXPECT_EQ(Server.RequestCount(), 1);
}

TEST_F(DavinciJobTest, ALargePictureIsKeptAsSmallAsItIsShown) {
    const auto file = DataFolder::Path() / "large.png";
    MemoryPainter(1000, 500).SavePng(file);
    Content = ReadFile(file).value();
    EXPECT_EQ(Load(Server.Address()).Size(), (Vector2{400, 200})) << Failure;
}

TEST_F(DavinciJobTest, OnlyWebAddressesAreLoaded) {
    for (const std::string address : {"avatar.png", "/etc/passwd", "file:///etc/passwd", ""}) {
        EXPECT_TRUE(Start(address).IsFaulted());
        Load(address);
        EXPECT_NE(Failure.find("Not valid path: " + address), std::string::npos) << Failure;
    }
}

TEST_F(DavinciJobTest, NobodyElsesAddressLeadsToThisMachineOrItsNetwork) {
    LoopbackServer other([](const std::string&) { return LoopbackServer::Answer(SmallPicture); });
    Answer = LoopbackServer::Answer("", "302 Found", "Location: " + other.Address() + "\r\n");
    for (const auto& address : {other.Address(), other.Address("/", "localhost"), other.Address("/", "0"),
                                other.Address("/", "[::ffff:127.0.0.1]"), Server.Address("/redirected")})
        EXPECT_TRUE(Load(address).IsNone()) << address;
    EXPECT_EQ(other.RequestCount(), 0);
}

// As when somebody changes their picture all the time.
TEST_F(DavinciJobTest, ADownloadEndsWhenNobodyWaitsForItAnyMore) {
    int shown = 0;
    for (int i = 0; i < 200; ++i) {
        DavinciJob(Server.Address("/" + std::to_string(i))).Execute([&, i] { return shown == i; }).Forget();
        FrameLoop::Instance().RunFrame(0);
        ++shown;
    }
    const auto address = Server.Address("/wanted");
    bool isFirstWaiting = true;
    const auto first = DavinciJob(address).Execute([&] { return isFirstWaiting; });
    const auto second = Start(address);
    isFirstWaiting = false;
    EXPECT_EQ(Finish(second).Size(), (Vector2{2, 1})) << Failure;
    EXPECT_TRUE(first.IsCompletedSuccessfully());
}

struct NextInThisFrame {
    bool await_ready() const { return false; }
    void await_suspend(std::coroutine_handle<> waiter) const { FrameLoop::Instance().Resume(waiter); }
    void await_resume() const {}
};

// In the next frame, after so many others had their turn.
Task<Picture> AskInNextFrame(std::string address, int others) {
    co_await NextFrame();
    for (int i = 0; i < others; ++i) co_await NextInThisFrame();
    co_return co_await DavinciJob(address).Execute();
}

TEST_F(DavinciJobTest, APictureThatIsGivenUpMayBeAskedForAgainAtAnyMoment) {
    for (int others = 0; others < 12; ++others) {
        const auto address = Server.Address("/" + std::to_string(others));
        bool isWanted = true;
        const auto first = DavinciJob(address).Execute([&] { return isWanted; });
        isWanted = false;
        const auto second = AskInNextFrame(address, others);
        EXPECT_FALSE(Finish(second).IsNone()) << Failure;
    }
}

// As when somebody changes their picture all the time among some that were loaded before.
TEST_F(DavinciJobTest, NothingIsDecodedThatNobodyWaitsForAnyMore) {
    std::vector<Task<Picture>> all;
    int shown = 0;
    for (; shown < 50; ++shown) {
        const auto address = Server.Address("/" + std::to_string(shown));
        DavinciFilesCache().CacheFile(address, SmallPicture);
        all.push_back(DavinciJob(address).Execute([&, i = shown] { return shown == i; }));
    }
    for (const auto& task : all) Complete(task);
    EXPECT_LE(std::ranges::count_if(all, &Task<Picture>::IsCompletedSuccessfully), PictureLimits::Decodings);
}

TEST_F(DavinciJobTest, AFailedDownloadLeavesNothingAndMayBeTriedAgain) {
    const auto address = Server.Address();
    std::string huge = SmallPicture;
    huge.replace(16, 4, std::string("\0\1\0\0", 4));  // 65,536 points wide, it says
    const std::string drawingInPhotograph =
        "\xff\xd8\xff\xc0\x11\x11\x08\1\1\1\1<svg width='9' height='9'><path d='M0 0L9 9'/></svg>";
    const std::pair<std::string, std::string> answers[] = {{"not found", "404 Not Found"},
                                                           {"<html>", "200 OK"},
                                                           {huge, "200 OK"},
                                                           {"", "200 OK"},
                                                           {drawingInPhotograph, "200 OK"}};
    for (const auto& [content, status] : answers) {
        Content = content;
        Status = status;
        Failure.clear();
        EXPECT_TRUE(Load(address).IsNone());
        EXPECT_NE(Failure.find("load image " + address + " failed with error: "), std::string::npos) << Failure;
        EXPECT_FALSE(fs::exists(DavinciFilesCache::GetCacheFilePath(address)));
    }
    Content = SmallPicture;
    Status = "200 OK";
    EXPECT_FALSE(Load(address).IsNone());
}

TEST_F(DavinciJobTest, WhereNothingCanBeKeptPicturesStillLoad) {
    std::ofstream(DavinciFilesCache::CachePath()) << "a file where the folder should be";
    LogCapture log;
    EXPECT_FALSE(Load(Server.Address("/1")).IsNone()) << Failure;
    EXPECT_EQ(log.Count(LogLevel::Error), 1);
    fs::remove(DavinciFilesCache::CachePath());
    EXPECT_FALSE(Load(Server.Address("/2")).IsNone()) << Failure;
    EXPECT_FALSE(fs::exists(DavinciFilesCache::CachePath())) << "switched off for the rest of the process";
}

TEST(DavinciFilesCache, FilesAreNamedByTheDigestOfTheirAddress) {
    EXPECT_EQ(DavinciFilesCache::GetCacheFilePath("http://a.org/1.png"),
              DataFolder::Path() / "davinci" / "4282935060B434D8A8D65B75E28D6CBB");
    EXPECT_NE(DavinciFilesCache::GetCacheFilePath("http://a.org/ä"),
              DavinciFilesCache::GetCacheFilePath("http://a.org/ö"));
}

TEST(DavinciFilesCache, OldFilesAreCleared) {
    const DateTime now(2026, 3, 1, 12);
    const auto age = TimeSpan::FromDays(3);
    DavinciFilesCache cache;
    const auto add = [&](const std::string& address, TimeSpan old) {
        cache.CacheFile(address, "picture");
        const auto sinceEpoch = std::chrono::nanoseconds(((now - old).Ticks() - DateTime::UnixEpochTicks) * 100);
        fs::last_write_time(
            DavinciFilesCache::GetCacheFilePath(address),
            std::chrono::file_clock::from_sys(std::chrono::sys_time<std::chrono::nanoseconds>(sinceEpoch)));
    };
    DavinciFilesCache::ClearAll(age);  // there is no folder yet
    add("exactly", age);
    add("older", age + TimeSpan::FromSeconds(1));
    Clock::Instance().SetUtcNow(now);
    DavinciFilesCache::ClearAll(age);
    EXPECT_TRUE(cache.IsFileChached("exactly"));
    EXPECT_FALSE(cache.IsFileChached("older"));
    DavinciFilesCache::ClearAll();
    EXPECT_FALSE(fs::exists(DavinciFilesCache::CachePath()));
}

TEST(DavinciFilesCache, OnlyTheLastFilesAreKept) {
    DavinciFilesCache cache;
    for (int i = 0; i < 7; ++i) cache.CacheFile(std::to_string(i), std::string(10 << 20, 'x'));
    EXPECT_FALSE(cache.IsFileChached("1"));
    EXPECT_TRUE(cache.IsFileChached("2"));
    EXPECT_TRUE(cache.IsFileChached("6"));
}

}  // namespace
}  // namespace Tavrinomek::Core
