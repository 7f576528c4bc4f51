// Tells in a line over the table what happens: one hint after another, each for its own time. When too many wait,
// further ones are left out.
#pragma once

#include <set>

#include "platform/canvas/Label.h"
#include "ui/HideableView.h"

namespace Tavrinomek::Common {

class ConsoleMessageView : public HideableView {
public:
    void SetMessage(const std::string& message);  // makes the line as long as its text
    void ShowFor(float seconds);                  // unless another message comes

private:
    Handle<Label> _text;
    float _maxWidth = 0;  // beyond it, the letters get smaller
    RoutineHandle _end;

    BOOST_DESCRIBE_CLASS(ConsoleMessageView, (HideableView), (), (), (_text, _maxWidth))
};

class GameConsoleMessenger : public Component {
public:
    void ShowMessage(const std::string& message, float seconds);
    void Withdraw(const std::string& message);  // it isn't true any more

    bool IsMessangerEnabled() const { return _messangerEnabled; }
    void SetMessangerEnabled(bool isEnabled) { _messangerEnabled = isEnabled; }

private:
    Routine RunMessage(std::string message, float seconds, RoutineHandle previous);

    Handle<SceneObject> _spawnPoint;
    Handle<ConsoleMessageView> _messageViewRef;
    int _maxMessages = 3;

    int _currentMessages = 0;  // shown or waiting, without one that leaves
    bool _messangerEnabled = true;
    RoutineHandle _prevMessageCoroutine;
    std::set<std::string> _withdrawn;

    BOOST_DESCRIBE_CLASS(GameConsoleMessenger, (Component), (), (), (_spawnPoint, _messageViewRef, _maxMessages))
};

}  // namespace Tavrinomek::Common
