// A thousand rooms of two in which everybody says something twice a second, as in a thousand lively games. Beside them
// the cloud functions are called a thousand times a second, and every third call writes.
#include <chrono>
#include <filesystem>
#include <fstream>
#include <random>

#include <benchmark/benchmark.h>
#include <boost/asio/co_spawn.hpp>
#include <boost/asio/detached.hpp>
#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/redirect_error.hpp>
#include <boost/asio/steady_timer.hpp>
#include <boost/asio/use_awaitable.hpp>
#include <boost/beast/core/flat_buffer.hpp>
#include <boost/beast/http.hpp>
#include <signal.h>
#include <spawn.h>
#include <sys/wait.h>

#include "benchmarks/Limits.h"
#include "cloud/CloudProtocol.h"
#include "cloud/CloudResponses.h"
#include "platform/device/DataFolder.h"
#include "platform/rooms/RoomMessages.h"
#include "platform/rooms/RoomSocket.h"
#include "server/Server.h"

namespace {

using namespace Engine;
using namespace std::chrono;
namespace asio = boost::asio;

constexpr int RoomCount = 1000;
constexpr int EventsEach = 10;
// 2000 players send 10 events each, and each is heard by the other player of the room only, so
// 20000 is the number sent as well as the number that has to arrive.
constexpr size_t EventCount = RoomCount * 2 * EventsEach;
constexpr milliseconds Pause{500};
constexpr size_t EventBytes = 200;  // a move, packed

constexpr int CallerCount = 50;
constexpr milliseconds CallPause{50};
// 10 * 500 ms / 50 ms gives 100 calls, so the callers are busy for the same five seconds as the
// players. 50 callers with 20 calls a second make the thousand.
constexpr int CallsEach = EventsEach * Pause / CallPause;

// The program `domino-server` beside this one, on a free port.
class ServerProcess {
public:
    // Starts the server and waits for its greeting, so the port is known once the constructor
    // returns.
    ServerProcess() {
        const std::string program = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "domino-server";
        const std::string folder = DataFolder::Path() / "server";
        // The list has to end with a null pointer. Port 0 lets the system choose, which is why the
        // real one is read from the greeting.
        const char* arguments[] = {program.c_str(), "--port", "0", "--data", folder.c_str(), nullptr};
        int output[2];
        if (pipe(output) != 0) throw std::runtime_error("no pipe");
        posix_spawn_file_actions_t actions;
        posix_spawn_file_actions_init(&actions);
        posix_spawn_file_actions_adddup2(&actions, output[1], STDOUT_FILENO);
        const int failure =
            posix_spawn(&_id, program.c_str(), &actions, nullptr, const_cast<char**>(arguments), environ);
        posix_spawn_file_actions_destroy(&actions);
        // A pipe reports its end only when all writing ends are closed. If this one stayed open,
        // the read below would wait forever for a server that ended without a word.
        close(output[1]);
        if (failure) throw std::runtime_error("can't start " + program);

        // One byte less than the array holds is read, so a zero remains at the end, where atoi
        // stops.
        std::array<char, 200> greeting{};
        const ssize_t size = read(output[0], greeting.data(), greeting.size() - 1);
        close(output[0]);
        const std::string_view text(greeting.data(), std::max<ssize_t>(size, 0));
        // The port is what follows the last space: "port 4711" gives 4711. Without a space npos +
        // 1 wraps to 0 and the whole text is converted; text that isn't a number gives port 0.
        _port = uint16_t(std::atoi(text.substr(std::min(text.size(), text.rfind(' ') + 1)).data()));
    }
    ~ServerProcess() {
        // Waits after the signal, so that the process is gone and collected before anything else
        // is measured.
        kill(_id, SIGTERM);
        waitpid(_id, nullptr, 0);
    }

    asio::ip::tcp::endpoint Endpoint() const { return {asio::ip::address_v4::loopback(), _port}; }

    // VmHWM is the peak of the resident memory in kB, so 122880 gives 120. It can be read only
    // while the process runs; without that line the result is NAN, which keeps no limit.
    double MostMegabytes() const {
        std::ifstream status(fmt::format("/proc/{}/status", _id));
        for (std::string line; std::getline(status, line);)
            if (line.starts_with("VmHWM:")) return std::atof(line.c_str() + 6) / 1024;
        return NAN;
    }

private:
    pid_t _id = 0;
    uint16_t _port = 0;
};

// Plays all players and callers as coroutines on one io_context, run by one thread, so they share
// the counts and delays without a lock. The constructor does the whole run; the other public
// methods read its results.
class ThousandRooms {
public:
    explicit ThousandRooms(const ServerProcess& server) : _server(server) {
        for (int room = 0; room < RoomCount; ++room) asio::co_spawn(_io, Open(room), asio::detached);
        for (int caller = 0; caller < CallerCount; ++caller) asio::co_spawn(_io, Call(caller), asio::detached);
        // StopWhenDone ends this early. Otherwise it returns after 5 + 20 = 25 seconds with what
        // has arrived by then; the 20 leave time to connect.
        _io.run_for(EventsEach * Pause + seconds(20));
    }

    // In the order sent, or not at all.
    size_t Arrived() const { return _delays.size(); }
    size_t Answered() const { return _callDelays.size(); }

    double Delay(double part) { return PartOf(_delays, part); }
    double CallDelay(double part) { return PartOf(_callDelays, part); }

private:
    using Socket = std::shared_ptr<RoomSocket>;
    using Delays = std::vector<steady_clock::duration>;

    // Needs at least one delay, so the callers check the counts first. It reorders the list only
    // as far as needed to put the right value at the position: of 20000 delays, the part 0.99 is
    // the one at index 19799.
    static double PartOf(Delays& delays, double part) {
        const auto position = delays.begin() + ptrdiff_t(double(delays.size() - 1) * part);
        std::nth_element(delays.begin(), position, delays.end());
        return duration<double, std::milli>(*position).count();
    }

    // Setting a new time for the timer cancels all waits on it, which then end with an error; that
    // is the signal to start, so the error is ignored. Whoever comes later finds the timer expired
    // and goes on at once.
    asio::awaitable<void> WaitForStart() {
        boost::system::error_code ignored;
        co_await _start.async_wait(asio::redirect_error(asio::use_awaitable, ignored));
    }

    asio::awaitable<void> Open(int room) {
        const std::string name = fmt::format("room {}", room);
        // Connect returns only when the server has confirmed the joining, so the room exists
        // before the guest asks for it.
        const auto host = co_await Connect(name + " host", CreateRoomMessage{1, name, 2});
        const auto guest = co_await Connect(name + " guest", JoinRoomMessage{1, name});
        // The room that is filled last releases all the others, so connecting doesn't disturb the
        // measurement.
        if (++_openRooms == RoomCount) _start.expires_after({});
        co_await WaitForStart();
        // Talking and listening run side by side, or a player would hear nothing while waiting to
        // speak. Each coroutine holds the shared socket, which so outlives this one.
        for (const auto& player : {host, guest}) {
            asio::co_spawn(_io, Talk(player), asio::detached);
            asio::co_spawn(_io, Listen(player), asio::detached);
        }
    }

    template <class Request>
    asio::awaitable<Socket> Connect(std::string userId, Request request) {
        asio::ip::tcp::socket connection(_io);
        co_await connection.async_connect(_server.Endpoint(), asio::use_awaitable);
        const auto socket = std::make_shared<RoomSocket>(std::move(connection), seconds(10));
        co_await socket->ShakeHandsAsClient("localhost", RoomLimits::ServerMessageBytes);
        socket->SendNote(EncodeMessage(LinkMessage{userId}));
        // Login and request are sent without waiting for an answer in between; the loop below
        // drops whatever comes before the JoinedMessage.
        Send(socket, LoginMessage{"1", userId, "key"});
        Send(socket, request);
        while (!std::holds_alternative<JoinedMessage>(co_await Receive(socket))) continue;
        co_return socket;
    }

    template <class Message>
    static void Send(const Socket& socket, const Message& message) {
        socket->Send(std::make_shared<const std::string>(EncodeMessage(message)));
    }
    // Skips notes, since only the other frames are decoded as a ServerMessage.
    static asio::awaitable<ServerMessage> Receive(const Socket& socket) {
        auto frame = co_await socket->Receive();
        while (frame.IsNote) frame = co_await socket->Receive();
        co_return DecodeMessage<ServerMessage>(frame.Bytes);
    }

    // What an event carries.
    struct Stamp {
        int Number;
        steady_clock::time_point SentAt;
    };

    asio::awaitable<void> Talk(Socket socket) {
        // Each player begins at a random moment of the first half second, so that the events are
        // spread instead of coming 2000 at once.
        const auto start = steady_clock::now() + Pause * std::uniform_real_distribution()(_random);
        asio::steady_timer timer(_io);
        for (int number = 0; number < EventsEach; ++number) {
            // Counted from the start and not from the last event, so a late one doesn't delay
            // those after it: number 3 is due after 1500 ms. The random offset makes the time a
            // fraction, which has to be cast to the clock's own unit.
            timer.expires_at(time_point_cast<steady_clock::duration>(start + number * Pause));
            co_await timer.async_wait(asio::use_awaitable);
            const Stamp stamp{number, steady_clock::now()};
            std::string payload(EventBytes, '\0');
            // The stamp fills the first bytes and the rest stay zero. It is copied as raw bytes,
            // so it has to remain trivially copyable and no larger than EventBytes.
            std::memcpy(payload.data(), &stamp, sizeof stamp);
            Send(socket, RaiseEventMessage{1, true, std::move(payload)});
        }
    }

    asio::awaitable<void> Listen(Socket socket) {
        for (int next = 0; next < EventsEach;) {
            const auto message = co_await Receive(socket);
            const auto* event = std::get_if<EventMessage>(&message);
            if (!event) continue;
            Stamp stamp;
            std::memcpy(&stamp, event->Payload.data(), sizeof stamp);
            // A missing or swapped event ends the listening without StopWhenDone. Arrived then
            // stays below EventCount, and the run lasts until its time is up.
            if (stamp.Number != next++) co_return;
            // Both times come from the same clock, as sender and receiver are in this process.
            _delays.push_back(steady_clock::now() - stamp.SentAt);
        }
        StopWhenDone();
    }

    asio::awaitable<void> Call(int caller) {
        using Tavrinomek::Common::CloudPaths;
        asio::ip::tcp::socket connection(_io);
        // The connection is kept for all calls of this caller, so the delays contain no
        // connecting.
        co_await connection.async_connect(_server.Endpoint(), asio::use_awaitable);
        const std::string passport = fmt::format(R"({{"deviceId":"caller {}"}})", caller);
        const auto signedIn = FromJson<Tavrinomek::Common::AuthorizationResponse>(
            co_await Ask(connection, CloudPaths::CreateUser, "", passport));
        co_await WaitForStart();
        const auto start = steady_clock::now() + CallPause * std::uniform_real_distribution()(_random);
        asio::steady_timer timer(_io);
        for (int number = 0; number < CallsEach; ++number) {
            timer.expires_at(time_point_cast<steady_clock::duration>(start + number * CallPause));
            co_await timer.async_wait(asio::use_awaitable);
            // The next call waits for this answer, so a caller never has two open. After an answer
            // that took longer than 50 ms the next call is already due and follows at once.
            const auto sentAt = steady_clock::now();
            // Numbers 0, 3, 6 and so on up to 99 write, which are 34 of 100.
            const bool isWriting = number % 3 == 0;
            co_await Ask(connection, isWriting ? CloudPaths::SpendMoney : CloudPaths::GetInventory, signedIn.gameToken,
                         isWriting ? R"({"data":{"currencyId":"chips","amount":1}})" : R"({"data":{}})");
            _callDelays.push_back(steady_clock::now() - sentAt);
        }
        StopWhenDone();
    }

    static asio::awaitable<std::string> Ask(asio::ip::tcp::socket& connection, std::string path, std::string token,
                                            std::string body) {
        namespace http = boost::beast::http;
        // 11 is HTTP/1.1, where a connection stays open after the answer unless told otherwise;
        // Call relies on that.
        http::request<http::string_body> request(http::verb::post, path, 11, body);
        request.set(Tavrinomek::Common::CloudHeaders::GameToken, token);
        // Sets the length from the body, so it has to come after the body and before sending.
        request.prepare_payload();
        co_await http::async_write(connection, request, asio::use_awaitable);
        // A new buffer for each answer is enough: with one request open at a time, no bytes of a
        // following answer can be left in it.
        boost::beast::flat_buffer received;
        http::response<http::string_body> response;
        co_await http::async_read(connection, received, response, asio::use_awaitable);
        // Ends this caller. A detached coroutine drops its exception, so the failure shows only in
        // the count of answers.
        if (response.result() != http::status::ok) throw std::runtime_error("refused: " + path);
        co_return response.body();
    }

    void StopWhenDone() {
        // Each listener and caller that gets through comes here, but only the last of them finds
        // both counts full: 20000 events and 5000 answers.
        if (Arrived() == EventCount && Answered() == CallerCount * CallsEach) _io.stop();
    }

    const ServerProcess& _server;
    asio::io_context _io{1};
    int _openRooms = 0;
    // Has to be declared after _io, from which it is made.
    asio::steady_timer _start{_io, steady_clock::time_point::max()};  // until all are open
    std::minstd_rand _random;
    Delays _delays;
    Delays _callDelays;
};

void RelayInThousandRooms(benchmark::State& state) {
    Tavrinomek::Common::Server::AllowManyConnections();
    for (auto _ : state) {
        const ServerProcess server;
        ThousandRooms rooms(server);
        // Checked before any delay is asked for, since PartOf can't work on an empty list.
        if (rooms.Arrived() != EventCount) {
            const size_t lostCount = EventCount - rooms.Arrived();
            const auto lost = fmt::format("{} of {} events lost or out of order", lostCount, EventCount);
            return state.SkipWithError(lost.c_str());
        }
        // The names have to match the limits below. Those that end in " ms" let the limit grow on
        // a slower machine; the one in MB stays as it is.
        state.counters["median ms"] = rooms.Delay(0.5);
        state.counters["99th of 100 ms"] = rooms.Delay(0.99);
        if (rooms.Answered() != CallerCount * CallsEach) return state.SkipWithError("functions didn't answer in time");
        state.counters["call median ms"] = rooms.CallDelay(0.5);
        state.counters["server MB"] = server.MostMegabytes();
    }
}
// One run takes about five seconds and has thousands of delays in it, so it is done once, whatever
// number of repetitions the program sets for the others.
BENCHMARK(RelayInThousandRooms)->Iterations(1)->Repetitions(1)->UseRealTime();

const Limits limits{AtMostCounted("RelayInThousandRooms", "median ms", 2),
                    AtMostCounted("RelayInThousandRooms", "99th of 100 ms", 20),
                    AtMostCounted("RelayInThousandRooms", "call median ms", 2),
                    AtMostCounted("RelayInThousandRooms", "server MB", 120)};

}  // namespace
