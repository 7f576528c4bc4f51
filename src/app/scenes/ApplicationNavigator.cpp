#include "app/scenes/ApplicationNavigator.h"

namespace Tavrinomek::Core {

void ApplicationNavigator::OpenScene(const std::string& endpoint, std::shared_ptr<Bundle> args) {
    const NavigationHistoryItem place{endpoint, std::move(args)};
    Show(place, [&] {
        if (_current) _backStack.push_back(*_current);
        _current = place;
    });
}

void ApplicationNavigator::GoBack() {
    if (_backStack.empty()) return;
    const auto place = _backStack.back();
    Show(place, [&] {
        _backStack.pop_back();
        _current = place;
    });
}

void ApplicationNavigator::Show(const NavigationHistoryItem& place, const std::function<void()>& remember) {
    const auto request = OpenSceneParams::CreateParams(place.Endpoint).SetSceneArgs(place.Args).Create();
    if (Manager().CanOpenScene(request)) {
        const auto before = std::pair(_backStack, _current);
        remember();
        const bool canBeMade = Manager().OpenScene(request);
        if (!canBeMade) std::tie(_backStack, _current) = before;
    } else if (Manager().CanReplaceSceneArgs(place.Endpoint)) {
        remember();
        Manager().ReplaceSceneArgs(place.Endpoint, place.Args);
    }
}

}  // namespace Tavrinomek::Core
