// Draws a screen with sample content into build/snapshots, without a window; or all of them.
#include <cstdlib>
#include <iostream>

#include "SampleScreens.h"
#include "app/themes/EnvironmentSystem.h"
#include "base/FrameLoop.h"
#include "base/Singletons.h"
#include "platform/canvas/Display.h"
#include "platform/canvas/MemoryPainter.h"
#include "platform/device/DataFolder.h"
#include "platform/device/Device.h"
#include "platform/input/Button.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/Scenes.h"
#include "server/Server.h"
#include "server/cloud/CloudFunctions.h"
#include "storage/stores/SettingsRepository.h"
#include "ui/views/PlayerCards.h"

namespace {

using namespace Engine;
using namespace Tavrinomek::Core;
using Tavrinomek::Common::SampleScreens;

void PressAllButtons() {
    for (const auto& root : Scenes::Instance().Roots())
        for (auto* button : root->FindAllInChildren<Button>()) button->OnPress.Accept(true);
    FrameLoop::Instance().RunFor(0.2);
}

// Each wish is a language, a style of the application, the size of the picture, or "pressed".
std::shared_ptr<MemoryPainter> NewPainter(const std::vector<std::string>& wishes) {
    int width = 1080;
    int height = 1920;
    for (const auto& wish : wishes) std::sscanf(wish.c_str(), "%dx%d", &width, &height);
    return std::make_shared<MemoryPainter>(width, height);
}

void SetLanguage(const std::vector<std::string>& wishes) {
    for (const auto& wish : wishes)
        if (wish.size() == 2) Device::Instance().Locale = wish;
}

// The player has chosen it before: buttons keep the style in which they come into being.
void SetStyle(const std::vector<std::string>& wishes) {
    for (const auto& wish : wishes) {
        if (!Style::Find(StyleGroupId::Application, wish)) continue;
        Tavrinomek::Common::SettingsRepository().ActiveApplicationStyle.Set({wish, false});
        EnvironmentSystem::Instance().ApplyStyle(StyleGroupId::Application, wish, true);
    }
}

bool Draw(const std::string& screen, const std::vector<std::string>& wishes) {
    Tavrinomek::Common::ServerSettings settings;
    Tavrinomek::Common::AddCloudFunctions(settings.Functions, {.Folder = DataFolder::Path() / "server"});
    const auto server = Tavrinomek::Common::Server::Start(settings);

    const auto painter = NewPainter(wishes);
    Display::Instance().SetPainter(painter);
    SetLanguage(wishes);
    Tavrinomek::Common::BackgroundView::LieUnderAllScenes();
    SetStyle(wishes);
    SampleScreens::Open(screen);
    if (std::ranges::count(wishes, "pressed") > 0) PressAllButtons();

    Display::Instance().Draw();
    std::string file = "build/snapshots/" + screen;
    for (const auto& wish : wishes) file += '.' + wish;
    const bool isSaved = painter->SavePng(file + ".png");
    std::cout << (isSaved ? file + ".png" : "The picture can't be written.") << '\n';
    Singletons::Clear();
    return isSaved;
}

}  // namespace

int main(int argc, char** argv) {
    setenv("SDL_AUDIODRIVER", "dummy", true);
    const std::string wanted = argc > 1 ? argv[1] : "";
    const auto all = SampleScreens::Names();
    if (wanted != "all" && std::ranges::count(all, wanted) == 0) {
        std::cerr << "snapshot SCREEN|all [LANGUAGE] [STYLE] [WIDTHxHEIGHT] [pressed]\nThe screens are:";
        for (const auto& name : all) std::cerr << ' ' << name;
        std::cerr << '\n';
        return EXIT_FAILURE;
    }
    const std::vector<std::string> wishes(argv + 2, argv + argc);
    bool isSaved = true;
    for (const auto& screen : wanted == "all" ? all : std::vector{wanted}) isSaved &= Draw(screen, wishes);
    return isSaved ? EXIT_SUCCESS : EXIT_FAILURE;
}
