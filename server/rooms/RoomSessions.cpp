#include "server/rooms/RoomSessions.h"

#include <boost/asio/co_spawn.hpp>
#include <boost/asio/detached.hpp>
#include <boost/asio/use_awaitable.hpp>

#include "server/Digest.h"
#include "server/Limits.h"

namespace Tavrinomek::Common {

using namespace Engine;
namespace asio = boost::asio;
using std::chrono::steady_clock;

namespace {

constexpr std::chrono::milliseconds WatchPause{250};

// Holds up a client that sends more than it may.
class Pace {
public:
    Pace(asio::io_context& io, size_t bytesPerSecond) : _rest(io), _bytesPerSecond(bytesPerSecond) {}

    // Call it after every message.
    asio::awaitable<void> Rest(size_t bytes) {
        const auto now = steady_clock::now();
        const size_t nanoseconds = std::max(bytes, PaceLimits::LeastBytes) * 1'000'000'000 / _bytesPerSecond;
        _due = std::max(_due, now) + std::chrono::nanoseconds(nanoseconds);
        if (_due - now <= PaceLimits::Burst) co_return;
        _rest.expires_at(_due - PaceLimits::Burst);
        co_await _rest.async_wait(asio::use_awaitable);
    }

private:
    asio::steady_timer _rest;
    const size_t _bytesPerSecond;
    steady_clock::time_point _due;  // when all that came would have come at the allowed speed
};

}  // namespace

// A client that doesn't read what it is sent, or isn't there to read it, is given up before it fills the memory.
class RoomSessions::Session final : public RoomConnection {
public:
    Session(std::string linkId, asio::io_context& io, size_t bytesPerSecond)
        : LinkId(std::move(linkId)), Rhythm(io, bytesPerSecond) {}

    void Send(Message message) override {
        Stream.Send(std::move(message));
        if (Stream.UnconfirmedBytes() > PaceLimits::UnsentBytes + _expectedBytes) Close();
    }
    void ExpectBytes(size_t bytes) override { _expectedBytes = bytes; }
    void Close() override {
        IsClosed = true;
        Stream.Break();
    }

    const std::string LinkId;
    RoomStream Stream;
    Pace Rhythm;
    int TakeUps = 0;
    const steady_clock::time_point Start = steady_clock::now();
    steady_clock::time_point LastSign = Start;
    bool IsClosed = false;

private:
    size_t _expectedBytes = 0;
};

RoomSessions::RoomSessions(asio::io_context& io, const ServerSettings& settings)
    : _io(io), _settings(settings), _rooms(settings.Folder) {
    asio::co_spawn(_io, WatchSilence(), asio::detached);
}

asio::awaitable<void> RoomSessions::Serve(asio::ip::tcp::socket connection, Upgrade request) {
    const auto socket = std::make_shared<RoomSocket>(std::move(connection), _settings.LongestSilence);
    co_await socket->ShakeHandsAsServer(request, RoomLimits::MessageBytes);
    const auto session = FindSession(co_await ReceiveFirst(socket), socket);
    if (!session) co_return socket->CloseWhenSent();
    co_await Listen(session, socket);
}

// Whoever only answers pings would stay for ever.
asio::awaitable<RoomSocket::Frame> RoomSessions::ReceiveFirst(Socket socket) {
    asio::steady_timer patience(_io, _settings.LongestSilence);
    patience.async_wait([socket](boost::system::error_code hasCome) {
        if (!hasCome) socket->Close();
    });
    co_return co_await socket->Receive();
}

// Opens a link or takes one up again. Whoever doesn't hold its secret, or comes with an old attempt, gets none.
std::shared_ptr<RoomSessions::Session> RoomSessions::FindSession(RoomSocket::Frame first, const Socket& socket) {
    if (!first.IsNote) return nullptr;
    LinkMessage link;
    try {
        link = std::get<LinkMessage>(DecodeMessage<std::variant<LinkMessage>>(first.Bytes));
        CheckLimits(link);
    } catch (const std::exception&) {
        return nullptr;
    }
    const std::string id = DigestOf(link.Secret);
    const auto found = _sessions.find(id);
    const bool isNew = link.TakeUp == 0;
    if (isNew != (found == _sessions.end())) return nullptr;
    if (isNew) {
        const auto session = std::make_shared<Session>(id, _io, _settings.BytesPerSecond);
        session->Stream.Begin(socket);
        return _sessions[id] = session;
    }
    const auto session = found->second;
    if (session->IsClosed || link.TakeUp <= session->TakeUps) return nullptr;
    session->TakeUps = link.TakeUp;
    session->Stream.GoOn(socket);
    return session;
}

asio::awaitable<void> RoomSessions::Listen(std::shared_ptr<Session> session, Socket socket) {
    try {
        while (true) {
            const auto message = co_await session->Stream.Receive(socket);
            const size_t bytesForOthers = message ? _rooms.Receive(*session, *message) : 0;
            co_await session->Rhythm.Rest(std::max(message.value_or("").size(), bytesForOthers));
        }
    } catch (const boost::system::system_error& end) {
        const bool hasGoneOnElsewhere = !session->IsClosed && !session->Stream.Uses(socket);
        if (hasGoneOnElsewhere) co_return;
        session->Stream.Break();
        const bool mayComeBack = !session->IsClosed && !RoomStream::IsEndForGood(end) && _rooms.IsLoggedIn(*session);
        if (!mayComeBack) End(*session);
    }
}

// The others see that a player's link is silent. Their place is kept for a while.
asio::awaitable<void> RoomSessions::WatchSilence() {
    asio::steady_timer pause(_io);
    while (true) {
        pause.expires_after(WatchPause);
        co_await pause.async_wait(asio::use_awaitable);
        const auto now = steady_clock::now();
        std::vector<std::shared_ptr<Session>> lost;
        for (const auto& [id, session] : _sessions) {
            if (session->Stream.TakeSign()) session->LastSign = now;
            const auto silence = now - session->LastSign;
            _rooms.SetAway(*session, silence > _settings.LongestPause);
            const bool isTooLate = !_rooms.IsLoggedIn(*session) && now - session->Start > _settings.LongestSilence;
            const bool isLost = silence > _settings.LongestPause + _settings.LongestAbsence;
            if (isTooLate || isLost || session->IsClosed) lost.push_back(session);
        }
        for (const auto& session : lost) End(*session);
    }
}

void RoomSessions::End(Session& session) {
    session.Close();
    _rooms.Forget(session);
    _sessions.erase(session.LinkId);
}

}  // namespace Tavrinomek::Common
