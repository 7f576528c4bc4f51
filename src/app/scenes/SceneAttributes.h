// The name of the scene that a class controls. The class declares it itself; derived classes don't inherit it:
//
//     class SettingsDialogScene : public SceneController {
//     public:
//         static constexpr SceneAttributes<SettingsDialogScene> Attributes{"SettingsDialog"};
#pragma once

#include <stdexcept>
#include <type_traits>
#include <typeinfo>

#include <boost/core/demangle.hpp>

namespace Tavrinomek::Core {

template <class Scene>
struct SceneAttributes {
    const char* SceneName;
};

template <class Scene>
const SceneAttributes<Scene>& GetSceneAttributes() {
    if constexpr (requires { requires std::is_same_v<decltype(Scene::Attributes), const SceneAttributes<Scene>>; })
        return Scene::Attributes;
    else
        throw std::logic_error("Type [" + boost::core::demangle(typeid(Scene).name()) + "] has no SceneAttributes");
}

}  // namespace Tavrinomek::Core
