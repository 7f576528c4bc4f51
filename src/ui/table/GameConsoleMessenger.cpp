#include "ui/table/GameConsoleMessenger.h"

#include "ui/CloneView.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(ConsoleMessageView)
ENGINE_COMPONENT(GameConsoleMessenger)

void ConsoleMessageView::SetMessage(const std::string& message) {
    _text->SetText(message);
    const float margins = Rect().Size().X - _text->Rect().Size().X;
    const float width = std::ceil(_text->WidthOf(message)) + margins;
    Rect().SetSize({std::min(width, _maxWidth), Rect().Size().Y});
}

void GameConsoleMessenger::ShowMessage(const std::string& message, float seconds) {
    const bool isFull = _currentMessages >= _maxMessages;
    if (isFull || !_messangerEnabled) return;
    ++_currentMessages;
    _prevMessageCoroutine = StartRoutine(RunMessage(message, seconds, _prevMessageCoroutine));
}

Routine GameConsoleMessenger::RunMessage(std::string message, float seconds, RoutineHandle previous) {
    co_await previous;
    ConsoleMessageView& view = CloneView(_messageViewRef, *_spawnPoint);
    view.SetMessage(message);
    co_await view.Enter();
    co_await Wait::Seconds(seconds);
    --_currentMessages;
    co_await view.Exit();
    view.Object().Destroy();
}

}  // namespace Tavrinomek::Common
