#include <gtest/gtest.h>

#include "base/FrameLoop.h"
#include "base/Log.h"
#include "core/text/Localization.h"
#include "core/text/LocalizedText.h"
#include "platform/scene/Resources.h"
#include "platform/scene/SceneFile.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/Scenes.h"

namespace Tavrinomek::Core {
namespace {

TEST(SceneFiles, AreWithoutFaults) {
    for (const auto kind : {ResourceKind::Scene, ResourceKind::Widget})
        for (const auto& name : Resources::Instance().Names(kind))
            for (const auto& fault : SceneFile::Check(kind, name)) ADD_FAILURE() << fault;
}

void ExpectRoomForTexts(const SceneObject& object, const std::string& where) {
    if (!object.IsActive()) return;
    if (const auto* text = object.Find<LocalizedText>()) EXPECT_TRUE(text->HasRoomForAll()) << where << text->Text();
    for (const auto& child : object.Children()) ExpectRoomForTexts(*child, where);
}

// A scene without the class of its screen, which would ask all kinds of services for content.
SceneId LoadParts(const std::string& name) {
    std::string file = Resources::Instance().Read(ResourceKind::Scene, name);
    const std::string screen = name + "Scene";
    for (size_t at = file.find(screen); at != std::string::npos; at = file.find(screen, at))
        file.replace(at, screen.size(), "CanvasGroup");
    Resources::Instance().Define(ResourceKind::Scene, "Parts", file);
    return Scenes::Instance().Load("Parts").Scene;
}

TEST(SceneFiles, HaveRoomForTheirTextsInEveryLanguage) {
    const LogCapture log;  // names the ids that only the screen knows
    for (const auto& name : Resources::Instance().Names(ResourceKind::Scene)) {
        const SceneId scene = LoadParts(name);
        FrameLoop::Instance().RunFor(0.5);
        for (const auto& localization : LocalizationSystem::Localizations()) {
            LocalizationSystem::Instance().SetLanguage(localization.Language);
            FrameLoop::Instance().RunFor(0.1);
            for (const auto* root : scene.Roots())
                ExpectRoomForTexts(*root, name + " in " + localization.LanguageCode + ": ");
        }
        Scenes::Instance().Unload(scene).Forget();
        FrameLoop::Instance().RunFor(0.1);
    }
}

}  // namespace
}  // namespace Tavrinomek::Core
