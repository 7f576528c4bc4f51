// Tells the scenes that the player wants to go back: with the Escape key, or the back key of a phone.
#pragma once

#include "base/flow/DataSource.h"

namespace Tavrinomek::Core {

class SceneInputHandler {
public:
    static SceneInputHandler& Instance();
    SceneInputHandler();

    const ISource<>& OnBackButtonPressed() const { return _onBackButtonPressed; }
    void NotifyBackButtonPressed() { _onBackButtonPressed.Accept(); }

private:
    EventsSource<> _onBackButtonPressed;
};

}  // namespace Tavrinomek::Core
