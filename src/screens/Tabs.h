// Pages whose tabs are scenes of their own below the page.
#pragma once

#include "app/scenes/SceneManager.h"
#include "core/Bundle.h"
#include "presentation/PageEndpoints.h"

namespace Tavrinomek::Common {

// The tab's scene is told which one it is.
template <class Tab, size_t Count>
void OpenTab(SceneController& page, const Word<Tab> (&endpoints)[Count], Tab tab) {
    const auto args = std::make_shared<Bundle>();
    args->Set("", tab);
    page.Manager().OpenScene(
        OpenSceneParams::CreateParams(FindWord(endpoints, tab)).SetParent(page).SetSceneArgs(args).Create());
}

// None while only dialogs are open there.
template <class Tab, size_t Count>
std::optional<Tab> FindOpenTab(const Word<Tab> (&endpoints)[Count], const SceneNodes& children) {
    const auto tab = std::ranges::find_if(children, [](const auto& node) { return !node->IsDialog; });
    return tab == children.end() ? std::nullopt : std::optional(FindValue(endpoints, (*tab)->Endpoint()));
}

}  // namespace Tavrinomek::Common
