// Draws a scene into build/snapshots, without a window, as it looks a second after it was opened.
#include <cstdlib>
#include <iostream>

#include "app/themes/EnvironmentSystem.h"
#include "base/FrameLoop.h"
#include "base/Singletons.h"
#include "platform/canvas/Display.h"
#include "platform/canvas/MemoryPainter.h"
#include "platform/device/Device.h"
#include "platform/input/Button.h"
#include "platform/scene/Resources.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/Scenes.h"

namespace {

using namespace Engine;
using namespace Tavrinomek::Core;

void PressAllButtons() {
    for (const auto& root : Scenes::Instance().Roots())
        for (auto* button : root->FindAllInChildren<Button>()) button->OnPress.Accept(true);
    FrameLoop::Instance().RunFor(0.2);
}

// Each wish is a language, a style of the application, or "pressed".
void Prepare(const std::vector<std::string>& wishes) {
    for (const auto& wish : wishes) {
        if (wish.size() == 2) Device::Instance().Locale = wish;
        if (Style::Find(StyleGroupId::Application, wish))
            EnvironmentSystem::Instance().ApplyStyle(StyleGroupId::Application, wish, false);
    }
}

bool Draw(const std::string& scene, const std::string& file, bool isPressed) {
    const auto load = Scenes::Instance().Load(scene);
    FrameLoop::Instance().RunFor(1);
    if (isPressed) PressAllButtons();
    const auto painter = std::make_shared<MemoryPainter>(1080, 1920);
    Display::Instance().SetPainter(painter);
    Display::Instance().Draw();
    return painter->SavePng(file);
}

}  // namespace

int main(int argc, char** argv) {
    const std::string scene = argc > 1 ? argv[1] : "";
    if (!Scenes::Instance().Exists(scene)) {
        std::cerr << "snapshot SCENE [LANGUAGE] [STYLE] [pressed]\nThe scenes are:";
        for (const auto& name : Resources::Instance().Names(ResourceKind::Scene)) std::cerr << ' ' << name;
        std::cerr << '\n';
        return EXIT_FAILURE;
    }
    const std::vector<std::string> wishes(argv + 2, argv + argc);
    Prepare(wishes);

    std::string file = "build/snapshots/" + scene;
    for (const auto& wish : wishes) file += '.' + wish;
    file += ".png";
    const bool isDrawn = Draw(scene, file, std::ranges::count(wishes, "pressed") > 0);
    std::cout << (isDrawn ? file : "The picture can't be written.") << '\n';
    Singletons::Clear();
    return isDrawn ? EXIT_SUCCESS : EXIT_FAILURE;
}
