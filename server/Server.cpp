#include "server/Server.h"

#include <list>
#include <sstream>
#include <thread>

#include <boost/asio/as_tuple.hpp>
#include <boost/asio/bind_cancellation_slot.hpp>
#include <boost/asio/co_spawn.hpp>
#include <boost/asio/detached.hpp>
#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/steady_timer.hpp>
#include <boost/asio/thread_pool.hpp>
#include <boost/asio/use_awaitable.hpp>
#include <boost/asio/write.hpp>
#include <boost/beast/core/tcp_stream.hpp>
#include <boost/beast/http.hpp>
#include <fmt/chrono.h>
#include <sys/resource.h>

#include "base/Guard.h"
#include "server/Crowd.h"
#include "server/Limits.h"
#include "server/Turns.h"
#include "server/rooms/RoomSessions.h"

namespace Tavrinomek::Common {

namespace asio = boost::asio;
namespace http = boost::beast::http;
using asio::ip::tcp;

namespace {

// Whoever has an address of the sixth version has as many as they like that begin in the same way: a household or a
// company gets up to 65,536 networks, which have the first 48 bits in common.
std::string NameOf(const asio::ip::address& address) {
    if (address.is_v4()) return address.to_string();
    if (address.to_v6().is_v4_mapped()) return make_address_v4(asio::ip::v4_mapped, address.to_v6()).to_string();
    auto bytes = address.to_v6().to_bytes();
    std::fill(bytes.begin() + 6, bytes.end(), uint8_t(0));
    return asio::ip::address_v6(bytes).to_string();
}

asio::ip::address ReadHost(const std::string& host) {
    boost::system::error_code unreadable;
    const auto address = asio::ip::make_address(host, unreadable);
    if (unreadable) throw std::invalid_argument("\"" + host + "\" is no address in numbers, such as 127.0.0.1");
    return address;
}

void Close(tcp::socket& connection) {
    boost::system::error_code ignored;
    connection.close(ignored);
}

using BeastRequest = http::request<http::string_body>;

// Any web page that a player looks at can send requests here, too, but the browser says so.
bool IsFromGame(const BeastRequest& request) {
    const bool isFromWebPage = request.count(http::field::origin) > 0;
    return !isFromWebPage && std::distance(request.begin(), request.end()) <= RequestLimits::LinesOfHead;
}

// Takes the body out of it: there may be thousands that wait for their turn.
HttpRouter::Request ReadRequest(BeastRequest& request, const std::string& address) {
    HttpRouter::Request plain{
        std::string(request.method_string()), std::string(request.target()), {}, std::move(request.body())};
    plain.Address = address;
    for (const auto& header : request) {
        std::string name(header.name_string());
        std::transform(name.begin(), name.end(), name.begin(), [](unsigned char c) { return std::tolower(c); });
        plain.Headers[name] = std::string(header.value());
    }
    return plain;
}

// As one text, since sending the parts of a response takes long to compile.
std::string WriteAnswer(const HttpRouter::Response& answer, const BeastRequest& request) {
    http::response<http::string_body> response(http::int_to_status(answer.Status), request.version(), answer.Body);
    response.set(http::field::content_type, answer.ContentType);
    if (!answer.Encoding.empty()) response.set(http::field::content_encoding, answer.Encoding);
    response.set(http::field::date, fmt::format("{:%a, %d %b %Y %H:%M:%S} GMT", fmt::gmtime(answer.Date)));
    response.keep_alive(request.keep_alive());
    response.prepare_payload();
    std::ostringstream text;
    text << response;
    return std::move(text).str();
}

}  // namespace

class Server::Implementation {
public:
    explicit Implementation(ServerSettings settings)
        : _settings(std::move(settings)), _door(OpenDoor(_settings.Address.Host)) {
        _settings.Address.Port = _door->local_endpoint().port();
        _crowdedIo.stop();
        asio::co_spawn(_io, Accept(_door, Visitor::Player), asio::detached);
        if (_settings.FindAddressForFriends) asio::co_spawn(_io, MindDoorForFriends(), asio::detached);
        if (!_settings.HasThreads) return;
        _functions.emplace(1);
        _thread = std::thread([this] {
            pthread_setname_np(pthread_self(), "rooms");
            while (!_io.stopped()) Guarded("server", [this] { _io.run(); });
        });
    }

    ~Implementation() {
        _io.stop();
        if (_thread.joinable()) _thread.join();
        _functions.reset();
        _turns.Clear();
        _io.shutdown();  // what waits in one of them may belong to the other
        _crowdedIo.shutdown();
    }

    void Work(double seconds) {
        _rooms.LetPass(seconds);
        Guarded("server", [this] { _io.poll(); });
    }

    const ServerAddress& Address() const { return _settings.Address; }

private:
    using Door = std::shared_ptr<tcp::acceptor>;

    struct Io : asio::io_context {
        using io_context::io_context, io_context::shutdown;
    };

    struct Caller {
        RoomSessions::Origin Origin;
        asio::cancellation_signal Leave;
        Crowd<Caller>::Place Place;
    };

    Door OpenDoor(const std::string& host) {
        const tcp::endpoint address(ReadHost(host), _settings.Address.Port);
        return std::make_shared<tcp::acceptor>(_io, address);
    }

    // Lets in several at a time: one by one, they would wait for whoever sends a lot. Ends when the door is closed.
    asio::awaitable<void> Accept(Door door, Visitor visitor) {
        constexpr int most = 16;
        asio::steady_timer pause(_io);
        door->non_blocking(true);
        while (true) {
            co_await door->async_wait(tcp::acceptor::wait_read, asio::use_awaitable);
            boost::system::error_code failure;
            for (int count = 0; count < most && !failure; ++count) {
                tcp::endpoint client;
                tcp::socket connection = door->accept(client, failure);
                if (!failure) Guarded("server", [&] { LetIn(std::move(connection), client, visitor); });
            }
            if (!failure || failure == asio::error::would_block) continue;
            // Most likely there are too many connections; one may end soon.
            pause.expires_after(std::chrono::milliseconds(100));
            co_await pause.async_wait(asio::as_tuple(asio::use_awaitable));
        }
    }

    void LetIn(tcp::socket connection, const tcp::endpoint& client, Visitor visitor) {
        const RoomSessions::Origin origin{NameOf(client.address()), client.port(), visitor};
        const bool isGuest = visitor == Visitor::Guest;
        if (isGuest && _guests.CountAll() >= GuestLimits::Connections) MakeSpaceForGuest();

        auto& neighbours = isGuest ? _guests : _players;
        const bool isInCrowd = neighbours.Count(origin.Address) >= AddressLimits::ServedAtOnce;
        if (isInCrowd) connection = tcp::socket(_crowdedIo, client.protocol(), connection.release());
        const auto caller = std::make_shared<Caller>(origin);
        caller->Place = neighbours.Admit(origin.Address, *caller);
        asio::co_spawn(isInCrowd ? _crowdedIo : _io, Serve(boost::beast::tcp_stream(std::move(connection)), origin),
                       asio::bind_cancellation_slot(caller->Leave.slot(), [caller](const std::exception_ptr&) {}));
        if (!isInCrowd || !_crowdedIo.stopped()) return;
        _crowdedIo.restart();
        asio::co_spawn(_io, ServeCrowds(), asio::detached);
    }

    // Whoever sits at a table stays there.
    void MakeSpaceForGuest() {
        const auto mayGo = [&](const Caller& guest) { return !_rooms.IsInRoom(guest.Origin); };
        Caller* const oldest = _guests.TakeOldestOfLargest(mayGo);
        if (oldest) oldest->Leave.emit(asio::cancellation_type::terminal);
    }

    // Thousands from one address may want something at the same moment. They are served a few at a time, and everybody
    // else in between. The longer all are quiet, the less often they are looked after.
    asio::awaitable<void> ServeCrowds() {
        constexpr std::chrono::microseconds shortest{200};
        constexpr std::chrono::microseconds longest{5'000};
        asio::steady_timer rest(_io);
        auto pause = shortest;
        while (true) {
            const bool isQuiet = !ServeSomeOfCrowd();
            if (_crowdedIo.stopped()) co_return;
            pause = isQuiet ? std::clamp(2 * pause, shortest, longest) : pause.zero();
            rest.expires_after(pause);
            co_await rest.async_wait(asio::use_awaitable);
        }
    }

    bool ServeSomeOfCrowd() {
        constexpr std::chrono::milliseconds turn{4};
        const auto end = std::chrono::steady_clock::now() + turn;
        bool hasServed = false;
        Guarded("server", [&] {
            while (_crowdedIo.poll_one() && std::chrono::steady_clock::now() < end) hasServed = true;
        });
        return hasServed;
    }

    // The game that serves its own machine can be reached from others only for as long as somebody may be invited.
    asio::awaitable<void> MindDoorForFriends() {
        constexpr std::chrono::milliseconds shortWhile{250};
        asio::steady_timer pause(_io);
        std::string address;
        Door door;
        while (true) {
            const bool isAnybodyInvited = _rooms.HasPrivateTable();
            std::string wanted = isAnybodyInvited ? address : "";  // it stays if it can't be looked up for once
            if (isAnybodyInvited) Guarded("address for friends", [&] { wanted = _settings.FindAddressForFriends(); });
            if (std::exchange(address, wanted) != wanted) {
                if (door) door->close();
                door = nullptr;
                if (!isAnybodyInvited) _rooms.SendGuestsAway();
                if (!wanted.empty()) Guarded("door for friends", [&] { door = OpenDoor(wanted); });
                if (door) asio::co_spawn(_io, Accept(door, Visitor::Guest), asio::detached);
            }
            pause.expires_after(shortWhile);
            co_await pause.async_wait(asio::use_awaitable);
        }
    }

    // Ends with an exception when the client leaves.
    asio::awaitable<void> Serve(boost::beast::tcp_stream connection, RoomSessions::Origin origin) {
        boost::beast::flat_buffer received(RequestLimits::BytesOfHead);
        received.reserve(RequestLimits::BytesAtATime);
        for (bool isOpen = true; isOpen;) {
            BeastRequest request = co_await Read(connection, origin.Address, received);
            if (!IsFromGame(request)) co_return;
            const bool isForRooms = request.target() == RoomSocket::Path;
            if (isForRooms && boost::beast::websocket::is_upgrade(request)) {
                received.shrink_to_fit();
                co_return co_await _rooms.Serve(connection.release_socket(), origin,
                                                RoomSessions::Upgrade(request.base()));
            }
            // A game that gets no answer at all soon asks again, also for the sign-in.
            const bool isOneTooMany = _calls.Count(origin.Address) >= AddressLimits::Calls;
            if (origin.Who == Visitor::Guest || isOneTooMany) co_return;
            auto place = _calls.Admit(origin.Address, connection.socket());
            const std::string answer = WriteAnswer(co_await Call(ReadRequest(request, origin.Address)), request);
            // Whoever doesn't read their answers takes no place from their neighbours' calls.
            place = _callers.AdmitForOldest(origin.Address, connection.socket(), AddressLimits::Callers, Close);
            connection.expires_after(_settings.LongestSilence);
            co_await asio::async_write(connection, asio::buffer(answer), asio::use_awaitable);
            isOpen = request.keep_alive();
        }
    }

    asio::awaitable<BeastRequest> Read(boost::beast::tcp_stream& connection, const std::string& address,
                                       boost::beast::flat_buffer& received) {
        const auto place = _callers.AdmitForOldest(address, connection.socket(), AddressLimits::Callers, Close);
        http::request_parser<http::string_body> parser;
        parser.body_limit(RequestLimits::Bytes);
        parser.eager(true);
        connection.expires_after(_settings.LongestSilence);
        co_await http::async_read_some(connection, received, parser, asio::use_awaitable);
        if (parser.is_done()) co_return parser.release();
        const auto longPlace =
            _longCallers.AdmitForOldest(address, connection.socket(), AddressLimits::LongCallers, Close);
        co_await http::async_read(connection, received, parser, asio::use_awaitable);
        co_return parser.release();
    }

    asio::awaitable<HttpRouter::Response> Call(HttpRouter::Request request) {
        constexpr std::chrono::milliseconds shortWhile{20};
        asio::steady_timer pause(_io);
        while (true) {
            auto answer = co_await Ask(request);
            if (!answer.ComesLater) co_return answer;
            request.IsAskedAgain = true;
            pause.expires_after(shortWhile);
            co_await pause.async_wait(asio::use_awaitable);
        }
    }

    // The answer comes back at once, not behind the requests that wait for their turn. Until then the request stays
    // where it is.
    asio::awaitable<HttpRouter::Response> Ask(const HttpRouter::Request& request) {
        const auto start = [&](auto finish) {
            auto asker = std::make_shared<decltype(finish)>(std::move(finish));
            _turns.Post(FunctionsExecutor(), request.Address, [this, &request, asker]() mutable {
                auto answer = _settings.Functions.Answer(request);
                asio::post(_io, [answer = std::move(answer), asker = std::move(asker)]() mutable {
                    (*asker)(std::move(answer));
                });
            });
        };
        co_return co_await asio::async_initiate<const asio::use_awaitable_t<>, void(HttpRouter::Response)>(
            start, asio::use_awaitable);
    }

    asio::any_io_executor FunctionsExecutor() {
        if (_functions) return _functions->get_executor();
        return _io.get_executor();
    }

    ServerSettings _settings;
    Crowd<tcp::socket> _callers;  // whose request hasn't come yet, or whose answer is being sent
    Crowd<tcp::socket> _longCallers;
    Crowd<tcp::socket> _calls;
    Crowd<Caller> _players;
    Crowd<Caller> _guests;
    Io _io{1};
    Io _crowdedIo{1};  // of those who come in crowds; stopped while there are none
    const Door _door;
    RoomSessions _rooms{_io, _settings};
    std::thread _thread;
    std::optional<asio::thread_pool> _functions;  // a thread of their own, so that they don't hold up the rooms
    Turns _turns;                                 // of those who call them
};

std::unique_ptr<Server> Server::Start(ServerSettings settings) {
    try {
        return std::unique_ptr<Server>(new Server(std::make_unique<Implementation>(std::move(settings))));
    } catch (const boost::system::system_error& failure) {
        if (failure.code() != asio::error::address_in_use) throw;
        return nullptr;
    }
}

Server::Server(std::unique_ptr<Implementation> implementation) : _implementation(std::move(implementation)) {}
Server::~Server() = default;

ServerAddress Server::Address() const { return _implementation->Address(); }
void Server::Work(double seconds) { _implementation->Work(seconds); }

void Server::AllowManyConnections() {
    rlimit limit{};
    getrlimit(RLIMIT_NOFILE, &limit);
    limit.rlim_cur = limit.rlim_max;
    setrlimit(RLIMIT_NOFILE, &limit);
}

}  // namespace Tavrinomek::Common
