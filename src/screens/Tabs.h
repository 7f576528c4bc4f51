// Pages whose tabs are scenes of their own below the page.
#pragma once

#include "core/Bundle.h"
#include "presentation/PageEndpoints.h"
#include "ui/scenes/DominoesScene.h"

namespace Tavrinomek::Common {

// The tab's scene is told which one it is.
template <class Tab, size_t Count>
void OpenTab(DominoesSceneBase& page, const Word<Tab> (&endpoints)[Count], Tab tab) {
    const auto args = std::make_shared<Bundle>();
    args->Set("", tab);
    page.ShowPage(FindWord(endpoints, tab), args);
}

// None while only dialogs are open there.
template <class Tab, size_t Count>
std::optional<Tab> FindOpenTab(const Word<Tab> (&endpoints)[Count], const SceneNodes& children) {
    const auto found = std::ranges::find_if(children, [](const auto& node) { return !node->IsDialog; });
    if (found == children.end()) return std::nullopt;
    return FindValue(endpoints, (*found)->Endpoint());
}

}  // namespace Tavrinomek::Common
