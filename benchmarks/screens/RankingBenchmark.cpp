// A ranking of a thousand players that this device knows, without a network: from the choice of the page until the
// player sees their own row, at 1080 x 1920 pixels without a graphics card.
#include <benchmark/benchmark.h>

#include "base/FrameLoop.h"
#include "base/Singletons.h"
#include "benchmarks/Limits.h"
#include "cloud/ClientData.h"
#include "platform/canvas/Display.h"
#include "platform/canvas/Label.h"
#include "platform/canvas/MemoryPainter.h"
#include "platform/rooms/RoomClient.h"
#include "platform/scene/Scenes.h"
#include "presentation/IDominoesNavigator.h"
#include "storage/database/CommonDatabase.h"

namespace Tavrinomek::Common {
namespace {

// Brings the application to its home page and fills the database with a ranking. All it touches
// are singletons, so the methods are static, but an object has to live while they are used.
class Device {
public:
    Device() {
        // Set before the Launcher is loaded, so that nothing started by that scene can ask another
        // server first.
        RoomClient::Instance().SetServer({"127.0.0.1", 1});  // where nobody is
        Display::Instance().SetPainter(std::make_shared<MemoryPainter>(1080, 1920));
        Scenes::Instance().Load("Launcher");
        RunUntilSeen("Home");
        FrameLoop::Instance().RunFor(2);
        SaveRanking();
    }
    ~Device() { Singletons::Clear(); }

    // Returns once an active label shows exactly this text, and draws only then. The wait has no
    // time limit, so the text must be one that the page comes to show.
    static void Open(MainMenuPage page, const std::string& text) {
        IDominoesNavigator::Instance().OpenMainMenu(page, false);
        RunUntilSeen(text);
        Display::Instance().Draw();
    }

private:
    static void SaveRanking() {
        ClientData::SetPlayerId("me");
        auto& cache = CommonDatabase::Instance();
        cache.InTransaction([&] {
            cache.Tournaments.Insert({.Id = "today", .Type = "daily", .EndDate = 4'000'000'000});
            for (int place = 1; place <= 1000; ++place) {
                // The player of this device gets place 500, far from the top of the list. The
                // nickname becomes "Player me", the text that OpenKnownRanking waits for.
                const std::string id = place == 500 ? "me" : "player-" + std::to_string(place);
                cache.Players.Insert({.Id = id, .Nickname = "Player " + id, .AvatarUrl = "Fox", .Country = "DE"});
                // The score falls by one with each place, from 99999 at the first to 99000 at the
                // last, so no two are equal and the order by score is that by position.
                cache.TournamentPlayers.Insert(
                    {.TournamentId = "today", .PlayerId = id, .Score = 100'000 - place, .Position = place});
            }
        });
    }

    static void RunUntilSeen(const std::string& text) {
        while (!Sees(text)) FrameLoop::Instance().RunFrame(1.0 / 60);
    }
    static bool Sees(const std::string& text) {
        // A label counts only while its object and all above it are active; otherwise one on a
        // hidden page could end the wait too early.
        for (const auto* root : Scenes::Instance().Roots())
            for (const auto* label : root->FindAllInChildren<Label>())
                if (label->Text() == text && label->Object().IsActiveInHierarchy()) return true;
        return false;
    }
};

void OpenKnownRanking(benchmark::State& state) {
    const Device device;
    for (auto _ : state) {
        device.Open(MainMenuPage::Leaderboard, "Player me");
        state.PauseTiming();
        // The way back isn't timed, and the second after it lets the page come to rest, so each
        // iteration starts alike.
        device.Open(MainMenuPage::Home, "Tournament");
        FrameLoop::Instance().RunFor(1);
        state.ResumeTiming();
    }
}
BENCHMARK(OpenKnownRanking)->MeasureProcessCPUTime()->Unit(benchmark::kMillisecond);

const Limits limits{AtMostMilliseconds("OpenKnownRanking", 100)};

}  // namespace
}  // namespace Tavrinomek::Common
