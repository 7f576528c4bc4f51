// A look: values for some of the properties that can be themed. The themes of the application and the looks of the
// tiles are styles, and a single widget may have one of its own.
//
// A style is a file in the folder of its group in assets/themes. It gives words a meaning, mostly colours. The table of
// the group, which lies beside the folder, says by these words what each property looks like. The style may say it
// itself, too.
//
//     Application.json               "BalanceViewTextColor": "{onBar}"
//     Application/DefaultGreen.json  "onBar": "#FFF3D6"
//
// Pictures are SVG files of assets/themes/Artwork, which are coloured by the same words.
#pragma once

#include <future>
#include <map>
#include <memory>
#include <string>
#include <variant>
#include <vector>

#include "app/themes/EnvironmentPropertyId.h"
#include "app/themes/StyleGroupId.h"
#include "platform/audio/AudioClip.h"
#include "platform/canvas/Gradient.h"
#include "platform/canvas/Picture.h"

namespace Tavrinomek::Core {

using EnvironmentValue = std::variant<float, Color, Gradient, Picture, std::vector<Picture>, std::vector<AudioClip>>;

struct EnvironmentProperty {
    EnvironmentPropertyId PropertyId;
    std::shared_future<EnvironmentValue> Value;  // pictures take their time: they are drawn when first asked for

    // Throws when it is a value of another kind.
    template <class T>
    const T& Get() const {
        return std::get<T>(Value.get());
    }
};

struct Style {
    StyleGroupId GroupId;
    std::vector<EnvironmentProperty> Properties;
    std::shared_ptr<const std::map<std::string, std::string>> Words;  // what each of them means

    // Any artwork in the words of this style, for pictures that are no property.
    Picture DrawArtwork(const std::string& name) const;

    // None when assets/themes has no such style.
    static std::shared_ptr<const Style> Find(StyleGroupId groupId, const std::string& styleId);

    // Every style of a group, by its id, for the player to choose from.
    static std::vector<std::string> Ids(StyleGroupId groupId);
};

}  // namespace Tavrinomek::Core

// Scene files write a style with its group: style="DiceView/ClassicBlack".
template <>
struct Engine::FieldOf<std::shared_ptr<const Tavrinomek::Core::Style>>
    : Engine::PlainField<std::shared_ptr<const Tavrinomek::Core::Style>> {
    static void Read(std::string_view text, std::shared_ptr<const Tavrinomek::Core::Style>& value, const Elements&);
};
