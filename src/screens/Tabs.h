// Pages whose tabs are scenes of their own below the page.
#pragma once

#include "presentation/PageEndpoints.h"
#include "ui/scenes/DominoesScene.h"

namespace Tavrinomek::Common {

template <class Tab, size_t Count>
void OpenTab(DominoesSceneBase& page, const Word<Tab> (&endpoints)[Count], Tab tab) {
    const std::string endpoint = FindWord(endpoints, tab);
    if (endpoint.empty()) throw std::logic_error(fmt::format("PageEndpoints.h lacks page {}", int(tab)));
    page.ShowPage(endpoint);
}

// Which tab a scene is, whoever has opened it.
template <class Tab, size_t Count>
Tab TabOf(const SceneController& scene, const Word<Tab> (&endpoints)[Count]) {
    return FindValue(endpoints, scene.SceneName());
}

// None while only dialogs are open there.
template <class Tab, size_t Count>
std::optional<Tab> FindOpenTab(const Word<Tab> (&endpoints)[Count], const SceneNodes& children) {
    const auto found = std::ranges::find_if(children, [](const auto& node) { return !node->IsDialog; });
    if (found == children.end()) return std::nullopt;
    return FindValue(endpoints, (*found)->Endpoint());
}

}  // namespace Tavrinomek::Common
