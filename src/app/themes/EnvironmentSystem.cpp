/*
 * Keeps the current value of each themed property and tells subscribers when a style changes some
 * of them. Applying a style overwrites just the properties it lists, so application and tile
 * styles add up in one map. Artworks are drawn on demand and cached beside it.
 */
#include "app/themes/EnvironmentSystem.h"

#include "base/Singletons.h"
#include "core/Log.h"

namespace Tavrinomek::Core {

EnvironmentSystem& EnvironmentSystem::Instance() { return Singletons::Get<EnvironmentSystem>(); }

EnvironmentSystem::EnvironmentSystem() {
    ApplyStyle(StyleGroupId::Application, "DefaultGreen", false);
    ApplyStyle(StyleGroupId::DiceView, "ClassicWhite", false);
}

void EnvironmentSystem::ApplyStyle(StyleGroupId groupId, const std::string& styleId, bool notify) {
    const auto style = FindStyle(groupId, styleId);
    if (!style) {
        Log::PublicWarning("Requested style is null: " + styleId);
        return;
    }
    // The exchange stores the new style and yields the old one. Cached drawings have the old
    // colours, so they must go before anybody is notified and asks again.
    if (groupId == StyleGroupId::Application && std::exchange(_application, style) != style) _artworks.clear();
    EnvironmentChangedEventArgs change{style->GroupId, {}};
    for (const auto& property : style->Properties) {
        change.PropertyIds.push_back(property.PropertyId);
        _properties.insert_or_assign(property.PropertyId, property);
    }
    if (notify) _onEnvironmentChanged.Accept(std::move(change));
}

const Picture& EnvironmentSystem::GetArtwork(const std::string& name) {
    const auto [artwork, isNew] = _artworks.try_emplace(name);
    // Drawn once per name; the reference holds until another application style empties the cache.
    if (isNew) artwork->second = _application->DrawArtwork(name);
    return artwork->second;
}

std::shared_ptr<const Style> EnvironmentSystem::FindStyle(StyleGroupId groupId, const std::string& styleId) const {
    if (styleId.empty()) return nullptr;
    auto style = Style::Find(groupId, styleId);
    if (!style) Log::PublicWarning("Style [" + styleId + "] not present!");
    return style;
}

}  // namespace Tavrinomek::Core
