// Presents the events of a game on the table, strictly one after another and each with the time that it needs: a tile
// lands before its points fly, and a round is counted before the next one is dealt. Nearly all waits are in game time,
// which stands still while nobody looks. The player's own move is never kept waiting: it cuts short what is being
// shown. And whoever comes back after a while sees at once how the game stands.
#pragma once

#include <deque>

#include "app/animation/ActionThread.h"
#include "core/utils/CoroutinesHandler.h"
#include "game/rules/GameEvent.h"
#include "session/IGameView.h"
#include "session/ITableEffects.h"
#include "session/PresenterGameModel.h"

namespace Tavrinomek::Common {

class TurnClock;

class GameEventController final : public Presenter<IGameView> {
public:
    GameEventController(PresenterGameModel model, std::shared_ptr<TurnClock> turnClock);
    ~GameEventController() override;

    // Its turn comes after everything that was posted before.
    void Post(const GameEvent& event);

    // Stops what is being shown and forgets the rest.
    void Clear();

private:
    void OnDetachView() override { Clear(); }

    struct WaitingEvent {
        GameEvent Event;
        double Since;          // on the wall, in seconds
        bool IsDealt = false;  // a round whose tiles fly in already
    };

    Routine ShowNext();
    bool HasMyMoveWaiting() const;
    bool IsBehind() const;  // people have played on while the player was away

    Routine ShowRoundStart(const GameState& game);
    Routine ShowPlayerAction(const GameEvent& event);
    Routine ShowDropDice(const GameEvent& event);
    Routine ShowPickDice(const GameEvent& event);
    Routine ShowRoundOver(const GameEvent& event);
    Routine ShowRoundResult(const GameState& game, const RoundResult& result, bool isGameOver);
    void TellOfMissedRound(const GameState& game);
    const GameEvent* DealNextRound();  // null when there is none yet
    Routine ShowAdBreak(std::string placement, std::vector<CustomAdEvent> events);
    Routine FinishGame();

    // Points fly to a player's score.
    Routine AddScore(bool isMine, int score, int total);
    Routine AddMoveScore(bool isMine, int score, int total);  // once they have been seen on the board

    Routine SetBoneyardOpen(bool isOpen);
    Wait ClientReady() const;         // no dialog lies over the table
    Routine LetPlayerRead();          // the dialog that has opened
    Wait Pause(float seconds) const;  // for an effect, while the player has no move in the queue
    void StartPlayerTimer(const GameState& game);
    bool IsMe(const std::string& playerId) const;
    bool IsMyMove(const GameEvent& event) const;
    void StartAside(Routine routine);

    // Has the table show and sound something, if it is still there.
    template <class... Params, class... Args>
    void Play(void (ITableEffects::*effect)(Params...), Args&&... arguments) {
        if (IGameView* view = AttachedView().Get()) ((*view->Effects()).*effect)(std::forward<Args>(arguments)...);
    }

    const PresenterGameModel _model;
    const std::shared_ptr<TurnClock> _turnClock;
    const Handle<CoroutinesHandler> _handler;
    const std::shared_ptr<ActionThread> _actions;
    std::vector<RoutineHandle> _asides;  // that run beside the actions
    std::deque<WaitingEvent> _waiting;
};

}  // namespace Tavrinomek::Common
