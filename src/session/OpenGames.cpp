#include "session/OpenGames.h"

#include <algorithm>

#include "base/Clock.h"
#include "base/Guard.h"
#include "base/Json.h"
#include "core/time/Dates.h"
#include "storage/stores/PlayerPrefsRepository.h"

namespace Tavrinomek::Common {

namespace {

constexpr size_t MostGames = 20;  // that are left lying

struct OpenGame {
    std::string MatchId;
    int64_t StartedAt = 0;  // in seconds since 1970
};
BOOST_DESCRIBE_STRUCT(OpenGame, (), (MatchId, StartedAt))

using Games = std::vector<OpenGame>;

Games Read() {
    const std::string text = PlayerPrefsRepository().OpenGames.Get();
    Games games;
    if (!text.empty()) Guarded("reading the open games", [&] { games = FromJson<Games>(text); });
    return games;
}

void Keep(const Games& games) { PlayerPrefsRepository().OpenGames.Set(ToJson(games)); }

int64_t Now() { return ToUnixTimestamp(Clock::Instance().UtcNow()); }

}  // namespace

void OpenGames::Begin(const std::string& matchId) {
    if (Contains(matchId)) return;
    auto games = Read();
    games.push_back({matchId, Now()});
    if (games.size() > MostGames) games.erase(games.begin());
    Keep(games);
}

bool OpenGames::Contains(const std::string& matchId) {
    return std::ranges::count(Read(), matchId, &OpenGame::MatchId) > 0;
}

TimeSpan OpenGames::End(const std::string& matchId) {
    auto games = Read();
    const auto game = std::ranges::find(games, matchId, &OpenGame::MatchId);
    if (game == games.end()) return {};
    const auto lasted = TimeSpan::FromSeconds(double(Now() - game->StartedAt));
    games.erase(game);
    Keep(games);
    return lasted;
}

}  // namespace Tavrinomek::Common
