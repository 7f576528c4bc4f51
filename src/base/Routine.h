// A piece of work that the frames carry on step by step: it waits for frames, for seconds of game time, for conditions
// or for other routines. Nothing runs until it is started; starting runs the first step at once.
//
//     Routine GameScene::ShowMove() {
//         co_await Wait::Seconds(0.5f);
//         co_await MoveTile();              // another routine, run inside this one
//         co_await Wait::Until([this] { return _tile->HasArrived(); });
//     }
#pragma once

#include <coroutine>
#include <functional>
#include <memory>

#include "base/Coroutine.h"

namespace Engine {

class RoutineHandle;

// What a routine waits for.
class Wait {
public:
    static Wait Frame();                                 // the next frame
    static Wait EndOfFrame();                            // after drawing
    static Wait Seconds(float seconds);                  // of game time
    static Wait RealSeconds(float seconds);              // on the wall
    static Wait Until(std::function<bool()> condition);  // asked at once, then each frame
    static Wait While(std::function<bool()> condition);
    static Wait For(RoutineHandle routine);  // its end; a finished one holds up nobody

private:
    friend class RoutineRun;
    std::function<bool()> _isOver;  // none: over in the next frame
    bool _isForEndOfFrame = false;
};

class [[nodiscard]] Routine {
public:
    struct promise_type : KeepsObject {
        using KeepsObject::KeepsObject;
        promise_type() = default;

        Routine get_return_object();
        std::suspend_always initial_suspend() noexcept { return {}; }
        std::suspend_always final_suspend() noexcept { return {}; }
        void return_void() {}
        void unhandled_exception() { Failure = std::current_exception(); }

        std::suspend_always await_transform(Wait wait);
        std::suspend_always await_transform(Routine inner);
        std::suspend_always await_transform(const RoutineHandle& other);

        Wait Next;
        std::unique_ptr<Routine> Inner;
        std::exception_ptr Failure;
    };

    Routine() = default;  // none: ends at once when started
    Routine(Routine&& other) noexcept : _coroutine(std::exchange(other._coroutine, nullptr)) {}
    Routine& operator=(Routine&& other) noexcept {
        std::swap(_coroutine, other._coroutine);
        return *this;
    }
    ~Routine() {
        if (_coroutine) _coroutine.destroy();
    }

    explicit operator bool() const { return bool(_coroutine); }

private:
    friend class RoutineRun;
    explicit Routine(std::coroutine_handle<promise_type> coroutine) : _coroutine(coroutine) {}

    std::coroutine_handle<promise_type> _coroutine;
};

enum class RoutinePace {
    AtOnce,         // goes on in the frame in which a wait is over
    OneStepAFrame,  // rests for a frame after every wait and every inner routine, so that each step is seen
};

// A started routine, as seen by those who wait for it or stop it. Copies mean the same routine.
class RoutineHandle {
public:
    RoutineHandle() = default;

    // The routine whose step runs just now; none outside of routines.
    static RoutineHandle Current();

    bool IsRunning() const;

    // Ends the routine where it waits; legal from anywhere, also from inside its running step.
    void Stop() const;

    bool operator==(const RoutineHandle&) const = default;
    explicit operator bool() const { return bool(_run); }

private:
    friend RoutineHandle StartRoutine(Routine, std::function<bool()>, RoutinePace);
    std::shared_ptr<class RoutineRun> _run;
};

// Starts a routine that runs as long as `isOwnerAlive` says so. Components have their own StartRoutine.
RoutineHandle StartRoutine(Routine routine, std::function<bool()> isOwnerAlive, RoutinePace pace = RoutinePace::AtOnce);

}  // namespace Engine
