// The game as a program: reads what it was started with and runs the frames.
#include <csignal>
#include <cstdlib>
#include <iostream>
#include <regex>

#include <getopt.h>

#include "app/device/CopiedNotice.h"
#include "app/scenes/SceneManager.h"
#include "base/FrameLoop.h"
#include "base/Guard.h"
#include "base/Singletons.h"
#include "core/TKApplication.h"
#include "platform/canvas/Window.h"
#include "platform/device/DataFolder.h"
#include "platform/device/OpenedLink.h"
#include "platform/input/Keyboard.h"
#include "platform/input/Pointer.h"
#include "platform/rooms/RoomClient.h"
#include "platform/scene/Resources.h"
#include "platform/scene/Scenes.h"
#include "platform/web/OwnNetwork.h"
#include "screens/DominoesApplication.h"
#include "server/Server.h"
#include "server/cloud/CloudFunctions.h"
#include "ui/views/PlayerCards.h"

namespace {

using Tavrinomek::Common::Server;

constexpr std::string_view Usage =
    "dominoes [--data FOLDER] [--server ADDRESS] [--headless SECONDS] [--scene NAME] [LINK]\n"
    "  --data FOLDER       keeps the player's files there; a second player on this machine needs another folder\n"
    "  --server ADDRESS    plays on that server, such as 192.168.0.7 or example.org:28711; else on this machine\n"
    "  --headless SECONDS  runs for so long without a window, and without the player's files unless they are named\n"
    "  --scene NAME        shows assets/scenes/NAME.xml, and again whenever that file is saved\n"
    "  LINK                an invitation from a friend, or the message that holds it; a game that runs already takes\n"
    "                      it over\n";

struct Options {
    std::string DataFolder;
    std::optional<Engine::ServerAddress> Server;
    double HeadlessSeconds = 0;
    std::string Scene = "Launcher";
    std::string Link;
};

Options ReadOptions(int argc, char** argv) {
    const option known[] = {{"data", required_argument, nullptr, 'd'},
                            {"server", required_argument, nullptr, 's'},
                            {"headless", required_argument, nullptr, 'h'},
                            {"scene", required_argument, nullptr, 'n'},
                            {}};
    Options options;
    for (int name; (name = getopt_long(argc, argv, "", known, nullptr)) != -1;) {
        switch (name) {
            case 'd': options.DataFolder = optarg; break;
            case 's':
                options.Server = Engine::ServerAddress::Parse(optarg);
                if (!options.Server) throw std::invalid_argument("no address of a server");
                break;
            case 'h': options.HeadlessSeconds = std::stod(optarg); break;
            case 'n': options.Scene = optarg; break;
            default: throw std::invalid_argument("unknown option");
        }
    }
    for (; optind < argc; ++optind) options.Link += std::string(options.Link.empty() ? "" : " ") + argv[optind];
    return options;
}

void ChooseDataFolder(const Options& options) {
    if (!options.DataFolder.empty())
        Engine::DataFolder::Use(options.DataFolder);
    else if (options.HeadlessSeconds <= 0)
        Engine::DataFolder::UseThatOfUser();
    if (!options.Link.empty()) Engine::OpenedLink::Leave(Engine::DataFolder::Path(), options.Link);
}

// Whoever of a user's games brings up the server, it goes on with what the last one has kept. A game without the
// player's files brings up one without them, too.
std::filesystem::path FolderOfServer(const Options& options) {
    const auto ofUser = Engine::DataFolder::OfUser("dominoes-server");
    const bool isWithoutFiles = options.DataFolder.empty() && options.HeadlessSeconds > 0;
    return ofUser && !isWithoutFiles ? *ofUser : Engine::DataFolder::Path() / "server";
}

// All games on this machine meet on one server. The first of them brings it up, and when it ends, another one does.
Engine::Task<> BringUpServer(std::unique_ptr<Server>& server, std::filesystem::path folder) {
    Tavrinomek::Common::ServerSettings settings{.Folder = folder,
                                                .FindAddressForFriends = Engine::FindAddressInNetwork};
    const auto addFunctions = [&] { Tavrinomek::Common::AddCloudFunctions(settings.Functions, {.Folder = folder}); };
    if (!Engine::Guarded("the server can't start, and the game goes on without it", addFunctions)) co_return;
    while (!(server = Server::Start(settings))) co_await Engine::Delay(1);
}

Engine::Task<> CloseAfter(double seconds) {
    co_await Engine::Delay(seconds);
    Engine::Window::Instance().Close();
}

// Its file names its class. The pages of samples have none, nor has a screen of which only the layout is there.
bool HasClass(const std::string& scene) {
    const std::string file = Engine::Resources::Instance().Read(Engine::ResourceKind::Scene, scene);
    return std::regex_search(file, std::regex(R"(<\w+Scene\b)"));
}

// Opens one screen by itself, in the same way as the game does.
bool OpenAlone(const std::string& scene) {
    if (!HasClass(scene)) return !Engine::Scenes::Instance().Load(scene).Loaded().IsFaulted();
    auto& manager = Tavrinomek::Core::SceneManager::Instance();
    manager.GetRootNode();  // notices that the one before is gone
    return manager.OpenScene(Tavrinomek::Core::OpenSceneParams::CreateParams(scene).Create());
}

// Whoever lays out a screen sees at once what has changed.
Engine::Task<> ShowAgainWhenSaved(std::string scene) {
    const auto file = Engine::Resources::Instance().Path(Engine::ResourceKind::Scene, scene);
    const auto savedAt = [&] {
        std::error_code isBeingSaved;
        return std::filesystem::last_write_time(file, isBeingSaved);
    };
    for (auto shown = savedAt();; co_await Engine::Delay(0.2)) {
        if (savedAt() == shown) continue;
        shown = savedAt();
        const auto before = Engine::Scenes::Instance().Find(scene);
        if (before.IsValid()) co_await Engine::Scenes::Instance().Unload(before);
        OpenAlone(scene);
    }
}

// Whoever closes the terminal that the game was started from closes the game.
void CloseWithTerminal() {
    const bool goesOnWithout = std::signal(SIGHUP, [](int) { std::raise(SIGTERM); }) == SIG_IGN;
    if (goesOnWithout) std::signal(SIGHUP, SIG_IGN);
}

void Run(const Options& options) {
    CloseWithTerminal();
    std::unique_ptr<Server> server;
    if (options.Server)
        Engine::RoomClient::Instance().SetServer(*options.Server);
    else
        BringUpServer(server, FolderOfServer(options)).Forget();

    const bool isHeadless = options.HeadlessSeconds > 0;
    if (isHeadless) {
        setenv("SDL_VIDEODRIVER", "dummy", true);
        setenv("SDL_AUDIODRIVER", "dummy", true);
        CloseAfter(options.HeadlessSeconds).Forget();
    }
    Tavrinomek::Core::CopiedNotice::ShowWhenShared();
    Engine::Pointer::Instance();
    Engine::Keyboard::Instance();
    Tavrinomek::Common::BackgroundView::LieUnderAllScenes();
    Engine::Window::Instance().Open("Dominoes");
    Engine::Window::Instance().SetIcon("Art/AppIcon");
    if (options.Scene == "Launcher") {
        const auto game = Engine::Scenes::Instance().Load(options.Scene);
        if (game.Loaded().IsFaulted()) std::rethrow_exception(game.Loaded().Failure());
    } else {
        Tavrinomek::Core::TKApplication::Initialize<Tavrinomek::Common::DominoesApplication>();
        if (!OpenAlone(options.Scene)) throw std::runtime_error("this scene can't be shown: " + options.Scene);
        ShowAgainWhenSaved(options.Scene).Forget();
    }
    Engine::Window::Instance().Run();
    if (isHeadless) std::cout << "The game ran " << Engine::FrameLoop::Instance().FrameCount() << " frames.\n";
    Engine::Singletons::Clear();
}

}  // namespace

int main(int argc, char** argv) {
    const bool asksForHelp = argc == 2 && std::string_view(argv[1]) == "--help";
    if (asksForHelp) {
        std::cout << Usage;
        return EXIT_SUCCESS;
    }
    Options options;
    try {
        options = ReadOptions(argc, argv);
    } catch (const std::logic_error&) {
        std::cerr << Usage;
        return EXIT_FAILURE;
    }
    try {
        ChooseDataFolder(options);
        Run(options);
    } catch (const Engine::DataFolderInUse& running) {
        if (!options.Link.empty()) {
            Engine::OpenedLink::Leave(running.Folder, options.Link);
            return EXIT_SUCCESS;
        }
        std::cerr << running.what() << '\n';
        return EXIT_FAILURE;
    } catch (const std::exception& failure) {
        std::cerr << failure.what() << '\n';
        return EXIT_FAILURE;
    }
}
