#include "base/Routine.h"

#include "base/Clock.h"
#include "base/FrameLoop.h"
#include "base/Guard.h"
#include "base/Log.h"
#include "base/Singletons.h"

namespace Engine {

// A started routine with those that run inside it, the innermost last.
class RoutineRun : public std::enable_shared_from_this<RoutineRun> {
public:
    RoutineRun(Routine routine, std::function<bool()> isOwnerAlive, RoutinePace pace)
        : _isOwnerAlive(std::move(isOwnerAlive)), _pace(pace) {
        if (routine) _stack.push_back(std::move(routine));
    }

    bool IsRunning() const { return !_isStopped && !_stack.empty(); }

    void Stop() {
        _isStopped = true;
        if (!_isStepping) FreeAll();
    }

    // Goes on if the wait is over; called in the phase for routines and at the end of the frame.
    void Continue(bool isEndOfFrame) {
        if (!IsRunning() || _isStepping) return;
        if (!_isOwnerAlive()) return Stop();
        if (_wait._isForEndOfFrame != isEndOfFrame || _waitsSince == FrameLoop::Instance().FrameCount()) return;
        const bool wasAFrame = !_wait._isOver && !_wait._isForEndOfFrame;
        if (_wait._isOver && !AsksOver()) return;
        if (wasAFrame || !Rests()) Step();
    }

    // Runs the innermost routine up to its next real wait, and the outer ones as far as that lets them.
    void Step() {
        _isStepping = true;
        const auto outer = std::exchange(s_current, this);
        while (IsRunning() && !RunInnermost()) {
        }
        s_current = outer;
        _isStepping = false;
        if (_isStopped) FreeAll();
    }

private:
    // The innermost first, since it may refer to what the outer ones hold. What they let go of may stop this run again.
    void FreeAll() {
        while (!_stack.empty()) {
            const auto innermost = std::move(_stack.back());
            _stack.pop_back();
        }
    }

    // Returns whether the routine has to wait now.
    bool RunInnermost() {
        const auto coroutine = _stack.back()._coroutine;
        coroutine.resume();
        auto& promise = coroutine.promise();
        if (coroutine.done()) {
            if (promise.Failure) WriteLog(LogLevel::Error, "routine: " + Describe(promise.Failure));
            _stack.pop_back();
            return !_stack.empty() && Rests();
        }
        if (promise.Inner) {
            const auto inner = std::move(promise.Inner);
            if (*inner) _stack.push_back(std::move(*inner));
            return false;
        }
        _wait = std::move(promise.Next);
        const auto& loop = FrameLoop::Instance();
        // The end of this frame is still to come, whatever else the routine has waited for in it.
        const bool isStillToCome = _wait._isForEndOfFrame && loop.CurrentPhase() < FramePhase::EndOfFrame;
        _waitsSince = isStillToCome ? -1 : loop.FrameCount();
        return !_wait._isOver || !AsksOver() || Rests();
    }

    // Waits for the next frame, if that is its pace.
    bool Rests() {
        if (_pace == RoutinePace::AtOnce) return false;
        _wait = Wait::Frame();
        _waitsSince = FrameLoop::Instance().FrameCount();
        return true;
    }

    bool AsksOver() {
        bool isOver = false;
        if (!Guarded("condition of a routine", [&] { isOver = _wait._isOver(); })) Stop();
        return isOver;
    }

    friend class RoutineHandle;
    static inline RoutineRun* s_current = nullptr;

    std::vector<Routine> _stack;
    std::function<bool()> _isOwnerAlive;
    const RoutinePace _pace;
    Wait _wait;
    int64_t _waitsSince = -1;
    bool _isStepping = false;
    bool _isStopped = false;
};

namespace {

class RoutineScheduler {
public:
    RoutineScheduler() {
        auto& loop = FrameLoop::Instance();
        loop.AddStep(FramePhase::Routines, [this] { ContinueAll(false); });
        loop.AddStep(FramePhase::EndOfFrame, [this] { ContinueAll(true); });
    }

    ~RoutineScheduler() {
        for (const auto& run : std::exchange(_runs, {})) run->Stop();
    }

    void Add(std::shared_ptr<RoutineRun> run) { _runs.push_back(std::move(run)); }

private:
    void ContinueAll(bool isEndOfFrame) {
        // Those started meanwhile have had their first step; they go on in the next frame.
        const size_t count = _runs.size();
        for (size_t i = 0; i < count; ++i) {
            const auto run = _runs[i];
            run->Continue(isEndOfFrame);
        }
        std::erase_if(_runs, [](const auto& run) { return !run->IsRunning(); });
    }

    std::vector<std::shared_ptr<RoutineRun>> _runs;
};

}  // namespace

Wait Wait::Frame() { return {}; }

Wait Wait::EndOfFrame() {
    Wait wait;
    wait._isForEndOfFrame = true;
    return wait;
}

namespace {

// The time runs from the first question on, which is when a routine comes to wait.
template <class Now>
std::function<bool()> HasPassed(float seconds, Now now) {
    struct Beginning {
        int64_t Frame;
        double Time;
    };
    return [seconds, now, since = std::optional<Beginning>()]() mutable {
        const int64_t frame = FrameLoop::Instance().FrameCount();
        if (!since) since = {frame, now()};
        return frame > since->Frame && now() >= since->Time + seconds - 1e-6;
    };
}

}  // namespace

Wait Wait::Seconds(float seconds) {
    return Until(HasPassed(seconds, [] { return Clock::Instance().SinceStart(); }));
}

Wait Wait::RealSeconds(float seconds) {
    return Until(HasPassed(seconds, [] { return Clock::Instance().RealSinceStart(); }));
}

Wait Wait::Until(std::function<bool()> condition) {
    Wait wait;
    wait._isOver = std::move(condition);
    return wait;
}

Wait Wait::While(std::function<bool()> condition) {
    return Until([condition = std::move(condition)] { return !condition(); });
}

Wait Wait::For(RoutineHandle routine) {
    return Until([routine = std::move(routine)] { return !routine.IsRunning(); });
}

Routine Routine::promise_type::get_return_object() {
    return Routine(std::coroutine_handle<promise_type>::from_promise(*this));
}

std::suspend_always Routine::promise_type::await_transform(Wait wait) {
    Next = std::move(wait);
    return {};
}

std::suspend_always Routine::promise_type::await_transform(Routine inner) {
    Inner = std::make_unique<Routine>(std::move(inner));
    return {};
}

std::suspend_always Routine::promise_type::await_transform(const RoutineHandle& other) {
    return await_transform(Wait::For(other));
}

RoutineHandle RoutineHandle::Current() {
    RoutineHandle handle;
    if (RoutineRun::s_current) handle._run = RoutineRun::s_current->shared_from_this();
    return handle;
}

bool RoutineHandle::IsRunning() const { return _run && _run->IsRunning(); }

void RoutineHandle::Stop() const {
    if (_run) _run->Stop();
}

RoutineHandle StartRoutine(Routine routine, std::function<bool()> isOwnerAlive, RoutinePace pace) {
    RoutineHandle handle;
    if (!isOwnerAlive()) return handle;
    handle._run = std::make_shared<RoutineRun>(std::move(routine), std::move(isOwnerAlive), pace);
    Singletons::Get<RoutineScheduler>().Add(handle._run);
    handle._run->Step();
    return handle;
}

}  // namespace Engine
