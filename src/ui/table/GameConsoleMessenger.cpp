/*
 * Shows the hints one after another by chaining routines: each waits for the one before it, which
 * ends only when its view is gone. The count of messages and the set of withdrawn texts are shared
 * by all of them.
 */
#include "ui/table/GameConsoleMessenger.h"

#include "base/Clock.h"
#include "ui/CloneView.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(ConsoleMessageView)
ENGINE_COMPONENT(GameConsoleMessenger)

namespace {

Routine HideAfter(ConsoleMessageView& view, float seconds) {
    co_await Wait::Seconds(seconds);
    view.Hide();
}

}  // namespace

void ConsoleMessageView::SetMessage(const std::string& message) {
    // Otherwise the timer of the message before would hide this one too early.
    _end.Stop();
    _text->SetText(message);
    const float margins = Rect().Size().X - _text->Rect().Size().X;
    const float width = std::ceil(_text->WidthOf(message)) + margins;
    Rect().SetSize({std::min(width, _maxWidth), Rect().Size().Y});
}

void ConsoleMessageView::ShowFor(float seconds) {
    Show();
    _end = StartRoutine(HideAfter(*this, seconds));
}

void GameConsoleMessenger::ShowMessage(const std::string& message, float seconds) {
    const bool isFull = _currentMessages >= _maxMessages;
    if (isFull || !_messangerEnabled) return;
    ++_currentMessages;
    // A withdrawal holds for the text, so without this the same hint could never be shown again.
    _withdrawn.erase(message);
    _prevMessageCoroutine = StartRoutine(RunMessage(message, seconds, _prevMessageCoroutine));
}

void GameConsoleMessenger::Withdraw(const std::string& message) { _withdrawn.insert(message); }

// Takes the text by value, since the routine outlives the caller's string.
Routine GameConsoleMessenger::RunMessage(std::string message, float seconds, RoutineHandle previous) {
    co_await previous;
    if (_withdrawn.contains(message)) {
        --_currentMessages;
        co_return;
    }
    ConsoleMessageView& view = CloneView(_messageViewRef, *_spawnPoint);
    view.SetMessage(message);
    co_await view.Enter();
    for (float time = 0; time < seconds && !_withdrawn.contains(message); time += Clock::Instance().DeltaTime())
        co_await Wait::Frame();
    // Frees its slot before it leaves, so a new hint can already queue up.
    --_currentMessages;
    co_await view.Exit();
    view.Object().Destroy();
}

}  // namespace Tavrinomek::Common
