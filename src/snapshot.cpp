// Draws a scene into build/snapshots, without a window, as it looks a second after it was opened.
#include <cstdlib>
#include <iostream>

#include "base/FrameLoop.h"
#include "base/Singletons.h"
#include "platform/canvas/Display.h"
#include "platform/canvas/MemoryPainter.h"
#include "platform/device/Device.h"
#include "platform/scene/Resources.h"
#include "platform/scene/Scenes.h"

namespace {

bool Draw(const std::string& scene, const std::string& file) {
    const auto load = Engine::Scenes::Instance().Load(scene);
    Engine::FrameLoop::Instance().RunFor(1);
    const auto painter = std::make_shared<Engine::MemoryPainter>(1080, 1920);
    Engine::Display::Instance().SetPainter(painter);
    Engine::Display::Instance().Draw();
    return painter->SavePng(file);
}

}  // namespace

int main(int argc, char** argv) {
    const std::string scene = argc > 1 ? argv[1] : "";
    const std::string language = argc > 2 ? argv[2] : "en";
    if (!Engine::Scenes::Instance().Exists(scene)) {
        std::cerr << "snapshot SCENE [LANGUAGE]\nThe scenes are:";
        for (const auto& name : Engine::Resources::Instance().Names(Engine::ResourceKind::Scene))
            std::cerr << ' ' << name;
        std::cerr << '\n';
        return EXIT_FAILURE;
    }
    Engine::Device::Instance().Locale = language;

    const std::string file = "build/snapshots/" + scene + (language == "en" ? "" : "." + language) + ".png";
    const bool isDrawn = Draw(scene, file);
    std::cout << (isDrawn ? file : "The picture can't be written.") << '\n';
    Engine::Singletons::Clear();
    return isDrawn ? EXIT_SUCCESS : EXIT_FAILURE;
}
