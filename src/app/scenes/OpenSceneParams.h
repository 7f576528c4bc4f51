// The request to open a scene: which one, as what, and with which arguments.
//
//     OpenSceneParams::CreateParams("MainMenu").SetSceneArgs(args).Create()                  a root scene
//     OpenSceneParams::CreateParams<ShopFragmentScene>().SetParent(*this).Create()           a page of this scene
//     OpenSceneParams::CreateDialogParams<SettingsDialogScene>().SetParent(*this).Create()   a dialog that answers it
//     OpenSceneParams::CreateDialogParams<InboxDialogScene>().Create()                       a dialog of its own
#pragma once

#include <memory>
#include <string>

#include "app/scenes/SceneController.h"
#include "base/TypeName.h"

namespace Tavrinomek::Core {

// A scene is named after its class: "Settings" for SettingsScene.
template <class Scene>
std::string SceneNameOf() {
    const std::string name = TypeName(typeid(Scene));
    return name.ends_with("Scene") ? name.substr(0, name.size() - 5) : name;
}

struct OpenSceneParams {
    std::string Endpoint;
    std::shared_ptr<SceneController> Parent;
    bool IsDialog = false;
    bool IsFullscreenDialog = false;
    std::shared_ptr<Bundle> SceneArgs;

    bool IsChild() const { return bool(Parent); }  // a page, or a dialog with a parent
    bool IsGlobalDialog() const { return IsDialog && !IsChild(); }

    template <class Self>
    class Builder;
    class GeneralParamsBuilder;
    class DialogParamsBuilder;

    static GeneralParamsBuilder CreateParams(std::string endpoint);
    template <class Scene>
    static GeneralParamsBuilder CreateParams();
    static DialogParamsBuilder CreateDialogParams(std::string endpoint);
    template <class Scene>
    static DialogParamsBuilder CreateDialogParams();
};

template <class Self>
class OpenSceneParams::Builder {
public:
    Self& SetEndpoint(std::string endpoint) {
        _params.Endpoint = std::move(endpoint);
        return static_cast<Self&>(*this);
    }
    template <class Scene>
    Self& SetEndpoint() {
        return SetEndpoint(SceneNameOf<Scene>());
    }
    Self& SetSceneArgs(std::shared_ptr<Bundle> args) {
        _params.SceneArgs = std::move(args);
        return static_cast<Self&>(*this);
    }
    Self& SetParent(SceneController& parent) {
        _params.Parent = std::static_pointer_cast<SceneController>(parent.shared_from_this());
        return static_cast<Self&>(*this);
    }
    OpenSceneParams Create() const { return _params; }

protected:
    OpenSceneParams _params;
};

class OpenSceneParams::GeneralParamsBuilder : public Builder<GeneralParamsBuilder> {};

class OpenSceneParams::DialogParamsBuilder : public Builder<DialogParamsBuilder> {
public:
    DialogParamsBuilder() { _params.IsDialog = true; }

    DialogParamsBuilder& SetFullscreenDialog(bool isFullscreen) {
        _params.IsFullscreenDialog = isFullscreen;
        return *this;
    }
};

inline OpenSceneParams::GeneralParamsBuilder OpenSceneParams::CreateParams(std::string endpoint) {
    return GeneralParamsBuilder().SetEndpoint(std::move(endpoint));
}
template <class Scene>
OpenSceneParams::GeneralParamsBuilder OpenSceneParams::CreateParams() {
    return GeneralParamsBuilder().SetEndpoint<Scene>();
}
inline OpenSceneParams::DialogParamsBuilder OpenSceneParams::CreateDialogParams(std::string endpoint) {
    return DialogParamsBuilder().SetEndpoint(std::move(endpoint));
}
template <class Scene>
OpenSceneParams::DialogParamsBuilder OpenSceneParams::CreateDialogParams() {
    return DialogParamsBuilder().SetEndpoint<Scene>();
}

}  // namespace Tavrinomek::Core
