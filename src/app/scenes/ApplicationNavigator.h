// Takes the player from one root scene to the next, and back: it remembers where they were, with the arguments of that
// time. A scene that is open already isn't loaded again but gets the new arguments; so the main menu turns its pages.
#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "app/scenes/SceneManager.h"

namespace Tavrinomek::Core {

struct NavigationHistoryItem {
    std::string Endpoint;
    std::shared_ptr<Bundle> Args;
};

class ApplicationNavigator {
public:
    // When the scene can be neither opened nor given new arguments now, nothing happens and nothing is remembered.
    void OpenScene(const std::string& endpoint, std::shared_ptr<Bundle> args = {});
    void GoBack();
    void ClearHistory() { _backStack.clear(); }

protected:
    SceneManager& Manager() const { return SceneManager::Instance(); }
    int BackStackEntriesCount() const { return int(_backStack.size()); }

private:
    // Calls `remember` first if the place can be shown now: the scene may navigate on from inside.
    void Show(const NavigationHistoryItem& place, const std::function<void()>& remember);

    std::vector<NavigationHistoryItem> _backStack;
    std::optional<NavigationHistoryItem> _current;
};

}  // namespace Tavrinomek::Core
