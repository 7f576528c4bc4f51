// A ranking of a thousand players with their pictures, in a window of 540 x 960 pixels on a machine without a graphics
// card.
#include <benchmark/benchmark.h>

#include "base/FrameLoop.h"
#include "base/Singletons.h"
#include "benchmarks/Limits.h"
#include "platform/canvas/Display.h"
#include "platform/canvas/MemoryPainter.h"
#include "platform/scene/Resources.h"
#include "platform/scene/Scenes.h"
#include "ui/lists/Adapters.h"
#include "ui/lists/ListView.h"

namespace Tavrinomek::Common {
namespace {

class Ranking {
public:
    Ranking() {
        Resources::Instance().Define(ResourceKind::Scene, "Ranking", R"(
            <Background> <ListView item="RankRow" itemSize="984, 128" spacing="14" padding="0, 28" anchor="stretch"
                             margins="0, 224, 0, 204"><also><Mask/></also></ListView> <NavBar/> </Background>)");
        const auto load = Scenes::Instance().Load("Ranking");
        RunFrame();
        _list = load.Scene.Roots().front()->FindInChildren<ListView>();
        _adapter->SetData(Players());
        _list->SetAdapter(_adapter);
        Display::Instance().SetPainter(std::make_shared<MemoryPainter>(540, 960));
        RunFrame();
    }
    ~Ranking() { Singletons::Clear(); }

    // As fast as a finger flicks it.
    void Scroll() {
        auto& content = _list->Content()->Rect();
        content.SetAnchoredPosition({0, std::fmod(content.AnchoredPosition().Y + 37, 130000.0f)});
    }

    static void RunFrame() { FrameLoop::Instance().RunFrame(1.0 / 60); }

private:
    static std::vector<TournamentPlayerViewModel> Players() {
        const char* avatars[] = {"Avatars/Fox", "Avatars/Owl", "Avatars/Panda", "Avatars/Lion", "Avatars/Robot"};
        const char* countries[] = {"Countries/DE", "Countries/SE", "Countries/BR"};
        std::vector<TournamentPlayerViewModel> players(1000);
        for (int i = 0; i < 1000; ++i) {
            players[i].Name = "Player " + std::to_string(i);
            players[i].Avatar = avatars[i % 5];
            players[i].Country = countries[i % 3];
            players[i].Position = i + 1;
            players[i].Score = 100000 - i * 97;
            players[i].Prizes = {{"Art/Chip", "5,000"}};
        }
        return players;
    }

    Handle<ListView> _list;
    std::shared_ptr<TournamentPlayersAdapter> _adapter = std::make_shared<TournamentPlayersAdapter>();
};

void ScrollThousandPlayers(benchmark::State& state) {
    Ranking ranking;
    for (auto _ : state) {
        ranking.Scroll();
        ranking.RunFrame();
        Display::Instance().Draw();
    }
}
BENCHMARK(ScrollThousandPlayers)->MeasureProcessCPUTime()->Unit(benchmark::kMillisecond);

void OpenRanking(benchmark::State& state) {
    for (auto _ : state) {
        Ranking ranking;
        Display::Instance().Draw();
    }
}
BENCHMARK(OpenRanking)->MeasureProcessCPUTime()->Unit(benchmark::kMillisecond);

// The same picture, when nothing of it is known yet.
void DrawRankingAnew(benchmark::State& state) {
    Ranking ranking;
    for (auto _ : state) {
        Display::Instance().Refresh();
        Display::Instance().Draw();
    }
}
BENCHMARK(DrawRankingAnew)->MeasureProcessCPUTime()->Unit(benchmark::kMillisecond);

const Limits limits{AtLeastASecond("ScrollThousandPlayers", 700),
                    AtMostTimes("ScrollThousandPlayers", 0.25, "DrawRankingAnew"),
                    AtMostMilliseconds("OpenRanking", 70)};

}  // namespace
}  // namespace Tavrinomek::Common
