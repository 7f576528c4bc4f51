// Sends the log of a game to those who help when something went wrong.
#pragma once

#include "base/Task.h"
#include "session/PresenterGameModel.h"

namespace Tavrinomek::Common {

// Writes it into a file, and has the player choose where that goes.
Task<> SendGameLog(PresenterGameModel game);

}  // namespace Tavrinomek::Common
