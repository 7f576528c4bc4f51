// The look of the game at this moment. Every widget asks here for its colours and pictures by their ids, and hears when
// the player chooses another theme or other tiles.
//
//     const auto& environment = EnvironmentSystem::Instance();
//     _title->SetColor(environment.GetColor(EnvironmentPropertyId::HeaderViewTextColor));
#pragma once

#include <map>

#include "app/themes/Style.h"
#include "base/flow/DataSource.h"

namespace Tavrinomek::Core {

struct EnvironmentChangedEventArgs {
    StyleGroupId GroupId;
    std::vector<EnvironmentPropertyId> PropertyIds;
};

class EnvironmentSystem {
public:
    static EnvironmentSystem& Instance();

    EnvironmentSystem();  // has a value for every id

    // The style's values hold from now on. What it says nothing about stays as earlier styles left it.
    void ApplyStyle(StyleGroupId groupId, const std::string& styleId, bool notify);

    // None when there is no such style.
    std::shared_ptr<const Style> FindStyle(StyleGroupId groupId, const std::string& styleId) const;

    const EnvironmentProperty& GetEnvironmentProperty(EnvironmentPropertyId id) const { return _properties.at(id); }

    float GetFloat(EnvironmentPropertyId id) const { return Get<float>(id); }
    Color GetColor(EnvironmentPropertyId id) const { return Get<Color>(id); }
    const Gradient& GetEnvironmentGradient(EnvironmentPropertyId id) const { return Get<Gradient>(id); }
    const Picture& GetSprite(EnvironmentPropertyId id) const { return Get<Picture>(id); }
    template <class T>
    const std::vector<T>& GetArray(EnvironmentPropertyId id) const {
        return Get<std::vector<T>>(id);
    }

    // A drawing of assets/themes/Artwork in the colours of the application's theme.
    const Picture& GetArtwork(const std::string& name);

    const ISource<EnvironmentChangedEventArgs>& OnEnvironmentChanged() const { return _onEnvironmentChanged; }

private:
    template <class T>
    const T& Get(EnvironmentPropertyId id) const {
        return GetEnvironmentProperty(id).Get<T>();
    }

    std::map<EnvironmentPropertyId, EnvironmentProperty> _properties;
    std::shared_ptr<const Style> _application;
    std::map<std::string, Picture> _artworks;  // those that were asked for, in this theme
    EventsSource<EnvironmentChangedEventArgs> _onEnvironmentChanged;
};

}  // namespace Tavrinomek::Core
