#include "domain/analytics/GameFlowFunctions.h"

#include "app/device/DayTracker.h"
#include "repositories/ConfigRepository.h"
#include "storage/stores/PlayerPrefsRepository.h"
#include "storage/stores/SessionDataRepository.h"

namespace Tavrinomek::Common {

namespace Args = DominoesEvents::Args;

namespace {

int Count(const Preference<int32_t>& counter) {
    counter.Set(counter.Get() + 1);
    return counter.Get();
}

}  // namespace

CheckGameScoreMultiplierAvailabilityFunction::CheckGameScoreMultiplierAvailabilityFunction()
    : CheckGameScoreMultiplierAvailabilityFunction(std::make_shared<ConfigRepository>()) {}

void GameStartHandlerFunction::Execute(DominoesGameId gameType, bool multiplayer) const {
    Count(PlayerPrefsRepository().GamesStarted);
    Log(DominoesEvents::GameStart, {{Args::GameType, EnumName(gameType)},
                                    {Args::IsNewGame, EventText(true)},
                                    {Args::Multiplayer, EventText(multiplayer)}});
}

void GameEndHandlerFunction::Execute(DominoesGameId gameType, bool multiplayer, bool won) const {
    const PlayerPrefsRepository prefs;
    const EventArgs args = {
        {Args::Win, EventText(won)}, {Args::GameType, EnumName(gameType)}, {Args::Multiplayer, EventText(multiplayer)}};
    const int gamesPlayed = Count(prefs.GamesPlayed);
    Log(DominoesEvents::GameEnd, args);

    // The second to the fourth game are reported once more by their number, and so is an eager first week.
    auto& analytics = Analytics();
    analytics.AccumulateEvent(DominoesEvents::GameEnd);
    const int number = analytics.GetEventsCount(DominoesEvents::GameEnd);
    if (number >= 2 && number <= 4) Log(std::to_string(number) + "_" + DominoesEvents::GameEnd, args);
    if (gamesPlayed == 15 && DayTracker().GetCurrentNDay() <= 7)
        analytics.LogOneTimeEvent(DominoesEvents::E15EndGameBeforeD8);

    Count(won ? prefs.GamesWon : prefs.GamesLost);
    SessionDataRepository::Instance().IsLastGameLost.Set(!won);
    Log(won ? DominoesEvents::GameWin : DominoesEvents::GameLose,
        {{Args::GameType, EnumName(gameType)}, {Args::Multiplayer, EventText(multiplayer)}});
}

void RoundStartHandlerFunction::Execute(DominoesGameId gameType, bool multiplayer) const {
    Log(DominoesEvents::RoundStart,
        {{Args::Multiplayer, EventText(multiplayer)}, {Args::GameType, EnumName(gameType)}});
}

void RoundEndHandlerFunction::Execute(DominoesGameId gameType, bool win, bool multiplayer, bool realUser) const {
    Count(PlayerPrefsRepository().RoundsPlayed);
    Log(DominoesEvents::RoundEnd, {{Args::Win, EventText(win)},
                                   {Args::Multiplayer, EventText(multiplayer)},
                                   {Args::GameType, EnumName(gameType)},
                                   {Args::RealUser, EventText(realUser)}});
    Log(win ? DominoesEvents::RoundWin : DominoesEvents::RoundLose,
        {{Args::Multiplayer, EventText(multiplayer)}, {Args::GameType, EnumName(gameType)}});
}

void LobbyInviteAcceptHandlerFunction::Execute() const {
    const bool isFirstSession = SessionDataRepository::Instance().IsFirstSession();
    Log(DominoesEvents::LobbyInviteAccept, {{Args::IsFirstSession, EventText(isFirstSession)}});
}

void SearchOnlineCompleteHandlerFunction::Execute(DominoesGameId gameType, bool success) const {
    Log(DominoesEvents::OnlineSearchComplete,
        {{Args::Success, EventText(success)}, {Args::GameType, EnumName(gameType)}});
}

bool CheckGameScoreMultiplierAvailabilityFunction::Execute() const {
    return PlayerPrefsRepository().GamesStarted.Get() >= _config->GetGameStartsToScoreMultiplier();
}

}  // namespace Tavrinomek::Common
