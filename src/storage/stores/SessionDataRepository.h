// What the game remembers only until it is closed, and the number of this session.
#pragma once

#include "app/device/GameSession.h"
#include "base/flow/Property.h"
#include "game/rules/GameId.h"

namespace Tavrinomek::Common {

// Whether a finished game counts. It waits when its last move hasn't reached the opponent yet.
enum class ResultStanding { Counts, Waits, IsVoid };

struct SessionDataRepository {
    static SessionDataRepository& Instance();

    BehaviorProperty<float> WinnerGameScoreMultiplier{1};  // for whoever wins the next game
    BehaviorProperty<int> MainMenuOpenCounter{0};
    BehaviorProperty<bool> IsRequestedAuth{false};  // the player was asked to sign in
    BehaviorProperty<DominoesGameId> LastPlayedGame{DominoesGameId::None};
    BehaviorProperty<ResultStanding> LastResult{ResultStanding::Counts};
    BehaviorProperty<bool> IsLastGameLost{false};

    void StartSession() const { _session.StartSession(); }
    bool IsFirstSession() const { return _session.IsFirstSession(); }
    int32_t GetSessionId() const { return _session.GetSession(); }

private:
    GameSession _session;
};

}  // namespace Tavrinomek::Common
