// The player's own picture on the screens that show it beside their chips, their seat or their saved game.
#pragma once

#include "base/Handle.h"
#include "base/Task.h"

namespace Tavrinomek::Common {

class IPlayersRepository;

// Empty for a player whom this device doesn't know yet.
Task<std::string> LoadOwnAvatar(std::shared_ptr<IPlayersRepository> players);

// Hands it to the view, if there is one.
//
//     ShowOwnAvatar(AttachedView(), &ILobbyFragmentView::SetAvatar, _players).Forget();
template <class View, class Owner>
Task<> ShowOwnAvatar(Handle<View> view, void (Owner::*operation)(const std::string&),
                     std::shared_ptr<IPlayersRepository> players) {
    const auto avatar = co_await LoadOwnAvatar(std::move(players));
    if (view && !avatar.empty()) (view.Get()->*operation)(avatar);
}

}  // namespace Tavrinomek::Common
