// Two players and the server, each a process with files of its own, as they are in real life.
#include <csignal>
#include <filesystem>

#include <fcntl.h>
#include <gmock/gmock.h>
#include <poll.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include "base/FrameLoop.h"
#include "base/Guard.h"
#include "base/Singletons.h"
#include "game/commands/DominoesGameService.h"
#include "game/commands/DominoesPhotonServer.h"
#include "game/rooms/SerializableProperties.h"
#include "platform/device/DataFolder.h"
#include "server/Server.h"
#include "tests/game/commands/GameText.h"

namespace Tavrinomek::Common {
namespace {

using namespace std::chrono_literals;

// A process that runs a function and reports in lines. It ends with this object at the latest.
class Process {
public:
    using Report = std::function<void(std::string)>;

    explicit Process(const std::function<void(const Report&)>& run) {
        int ends[2];
        if (pipe(ends) != 0) throw std::system_error(errno, std::generic_category());
        fcntl(ends[1], F_SETPIPE_SZ, 1 << 20);  // whole games, so that nobody waits for the test to read them
        _id = fork();
        if (_id == 0) {
            prctl(PR_SET_PDEATHSIG, SIGKILL);  // should the test die before it could end this one
            Singletons::Clear();
            const LogCapture quiet;
            const bool isFine = Guarded("process", [&] {
                run([&](std::string line) {
                    line += '\n';
                    if (write(ends[1], line.data(), line.size()) != ssize_t(line.size())) _exit(2);
                });
            });
            _exit(isFine ? 0 : 1);
        }
        close(ends[1]);
        _output = ends[0];
    }
    Process(const Process&) = delete;
    ~Process() {
        Signal(SIGKILL);
        waitpid(_id, nullptr, 0);
        close(_output);
    }

    void Signal(int signal) const { kill(_id, signal); }

    // Waits for a line that begins so, and gives everything up to it.
    std::vector<std::string> ReadUntil(const std::string& beginning) {
        std::vector<std::string> lines;
        while (lines.empty() || !lines.back().starts_with(beginning)) lines.push_back(ReadLine());
        return lines;
    }

private:
    std::string ReadLine() {
        size_t end;
        while ((end = _unread.find('\n')) == std::string::npos) {
            pollfd waiting{_output, POLLIN, 0};
            char bytes[4096];
            constexpr int tenMinutes = 600'000;  // only for one that hangs: a busy machine makes it slow
            const ssize_t count = poll(&waiting, 1, tenMinutes) > 0 ? read(_output, bytes, sizeof(bytes)) : 0;
            if (count <= 0) throw std::runtime_error("the process says no more; its last words: " + _last);
            _unread.append(bytes, count);
        }
        _last = _unread.substr(0, end);
        _unread.erase(0, end + 1);
        return _last;
    }

    pid_t _id;
    int _output;
    std::string _unread;
    std::string _last;
};

void ServePlayers(const Process::Report& report) {
    ServerSettings settings;
    settings.Address.Port = 0;
    settings.LongestAbsence = 1s;
    const auto server = Server::Start(std::move(settings));
    report(std::to_string(server->Address().Port));
    while (true) pause();
}

// Does what the game screen does of itself, and finishes each turn of its player as if their time had run out.
class HeadlessGame {
public:
    struct Options {
        std::string Folder;
        uint16_t Port;
        std::vector<GameId> Games;
        bool IsRoomClosed = false;  // nobody comes back into a closed one: a bot takes their seat
        int LeavesAfter = INT_MAX;  // so many states, and comes back
    };

    HeadlessGame(const Options& options, const Process::Report& report) : _options(options), _report(report) {
        DataFolder::Use(options.Folder);
        RoomClient::Instance().SetServer({"127.0.0.1", options.Port});
        DominoesPhotonServer::Create();
        _server = &PhotonGameServer::Instance();
        _game = _server->GetService<DominoesGameService>();
        _game->SetFastBotMode(true);
        _game->GetGameStateObservalbe().Subscribe(Bind([this](const GameState& state) { Report(state); }));
    }

    void Run() {
        Enter();
        while (!IsOver()) {
            // Alone with a bot there is nobody to wait for.
            const bool isAlone = !_server->IsRoomUnreachable() && !_server->IsRoomOnline();
            if (isAlone)
                FrameLoop::Instance().RunFrame(0.5);
            else
                RunFrame();
            ReplaceWhoeverLeft();
            PlayOn();
            if (_states >= _options.LeavesAfter) LeaveAndComeBack();
        }
        _report(_server->IsRoomOnline() ? "over" : "over against a bot");
        while (true) RunFrame();
    }

private:
    void Report(const GameState& state) {
        _now = state;
        if (state.IsEmpty()) return;
        ++_states;
        std::string text = ToText(state);
        std::ranges::replace(text, '\n', '|');
        _report(text);
    }

    // Both may set up the table in the same moment; then one of them finds that of the other.
    void Enter() {
        _server->StartServer();
        while (_server->IsRoomUnreachable()) {
            const auto ofFriends = SerializableDominoesRoomProperties{.RoomType = "lobby"}.ToRoomProperties();
            const auto room =
                _server->CreateRoom({.RoomId = "table", .Online = true, .MaxPlayers = 2, .Properties = ofFriends});
            while (!room.IsCompleted()) RunFrame();
        }
    }

    static void RunFrame() {
        usleep(1000);
        FrameLoop::Instance().RunFrame(0.01);
    }

    void LeaveAndComeBack() {
        _options.LeavesAfter = INT_MAX;
        _server->StopServer();
        _report("away");
        Enter();
    }

    void ReplaceWhoeverLeft() {
        if (!_options.IsRoomClosed || !IsRunning()) return;
        std::map<std::string, AddBotPlayerForm> bots;
        for (const auto& player : _server->GetCurrentPlayers())
            if (!player.IsOnline) bots[player.Id] = {.Name = player.Nickname};
        if (!bots.empty()) _server->ReplacePlayersWithBots(bots);
    }

    void PlayOn() {
        if (_server->IsMaster() && _server->IsRoomFilled()) {
            if (!IsRunning() && !IsOver()) Begin(FindNextGame());
            if (IsRunning() && _now.RoundRunningState == TriggerState::Idle) std::ignore = _game->StartRound();
        }
        if (_now.ActivePlayerId == _server->GetClientId()) std::ignore = _game->CompleteMove(_now.ActivePlayerId);
    }

    GameId FindNextGame() const {
        const auto last = std::ranges::find(_options.Games, _now.Game);
        return last == _options.Games.end() ? _options.Games.front() : *std::next(last);
    }

    void Begin(GameId game) {
        if (_options.IsRoomClosed) _server->SetRoomClosed(true);
        std::ignore = _game->CreateGame(game, 0, 100);
        std::ignore = _game->StartGame();
    }

    bool IsRunning() const { return _now.GameRunningState == TriggerState::Active; }
    bool IsOver() const { return _now.GameRunningState == TriggerState::Idle && _now.Game == _options.Games.back(); }

    Options _options;
    Process::Report _report;
    PhotonGameServer* _server;
    std::shared_ptr<DominoesGameService> _game;
    GameState _now;
    int _states = 0;
};

class SeparateDevices : public testing::Test {
protected:
    ~SeparateDevices() override { std::filesystem::remove_all(_folder); }

    std::unique_ptr<Process> SitDown(const std::string& name, HeadlessGame::Options options) {
        options.Folder = (_folder / name).string();
        options.Port = _port;
        return std::make_unique<Process>(
            [options](const Process::Report& report) { HeadlessGame(options, report).Run(); });
    }

    const std::filesystem::path _folder =
        std::filesystem::path(testing::TempDir()) / fmt::format("separate-devices-{}", getpid());
    Process _server{ServePlayers};
    const uint16_t _port = uint16_t(std::stoi(_server.ReadUntil("").back()));
};

constexpr auto AllGames = {GameId::AllFives, GameId::Draw, GameId::Block};

TEST_F(SeparateDevices, PlayAllGamesInStep) {
    const auto ann = SitDown("ann", {.Games = AllGames});
    const auto bob = SitDown("bob", {.Games = AllGames});
    const auto states = ann->ReadUntil("over");
    EXPECT_GT(states.size(), 60u);
    EXPECT_EQ(bob->ReadUntil("over"), states);
}

TEST_F(SeparateDevices, WhoeverComesBackCatchesUp) {
    const auto ann = SitDown("ann", {.Games = {GameId::Draw}, .LeavesAfter = 25});
    const auto bob = SitDown("bob", {.Games = {GameId::Draw}});
    ann->ReadUntil("away");
    EXPECT_EQ(ann->ReadUntil("over"), bob->ReadUntil("over"));
}

TEST_F(SeparateDevices, TheOtherPlaysOnAgainstABot) {
    struct {
        const char* What;
        std::function<void(Process& opponent, Process& server)> Happens;
    } const cases[] = {
        {"the opponent is gone", [](Process& opponent, Process&) { opponent.Signal(SIGKILL); }},
        {"the opponent's link goes silent", [](Process& opponent, Process&) { opponent.Signal(SIGSTOP); }},
        {"the server is gone", [](Process&, Process& server) { server.Signal(SIGKILL); }},
    };
    for (const auto& [what, happens] : cases) {
        SCOPED_TRACE(what);
        const HeadlessGame::Options options{.Games = {GameId::AllFives}, .IsRoomClosed = true};
        const auto opponent = SitDown("opponent", options);
        const auto player = SitDown("player", options);
        player->ReadUntil("AllFives to 100, Active Active, round 1");
        happens(*opponent, _server);
        EXPECT_EQ(player->ReadUntil("over").back(), "over against a bot");
    }
}

}  // namespace
}  // namespace Tavrinomek::Common
