#include "server/rooms/RoomSessions.h"

#include <boost/algorithm/hex.hpp>
#include <boost/asio/co_spawn.hpp>
#include <boost/asio/detached.hpp>
#include <boost/asio/use_awaitable.hpp>
#include <malloc.h>

#include "base/Files.h"
#include "base/Guard.h"
#include "server/Digest.h"
#include "server/Limits.h"

namespace Tavrinomek::Common {

using namespace Engine;
namespace asio = boost::asio;
using std::chrono::steady_clock;

namespace {

constexpr std::chrono::milliseconds WatchPause{250};
constexpr size_t LinksOfFlood = 100;

int64_t Now() {
    return std::chrono::duration_cast<std::chrono::seconds>(std::chrono::system_clock::now().time_since_epoch())
        .count();
}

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
    Session(std::string linkId, asio::io_context& io, size_t bytesPerSecond, RoomStream stream = {})
        : LinkId(std::move(linkId)), Stream(std::move(stream)), Rhythm(io, bytesPerSecond) {}

    void Send(Message message) override {
        Stream.Send(std::move(message));
        if (Stream.UnconfirmedBytes() > PaceLimits::UnsentBytes + _expectedBytes) Close();
    }
    void ExpectBytes(size_t bytes) override { _expectedBytes = bytes; }
    bool IsBehind() const override { return Stream.UnconfirmedBytes() > PaceLimits::UnsentBytes / 2 + _expectedBytes; }
    void Close() override {
        IsClosed = true;
        Stream.Break();
    }
    const std::string& Address() const override { return ComesFrom.Address; }
    std::chrono::milliseconds Idleness() const override { return SinceMessage; }
    bool IsGuest() const override { return ComesFrom.Who == Visitor::Guest; }

    const std::string LinkId;
    Origin ComesFrom;
    Crowd<Session>::Place Place;
    RoomStream Stream;
    Pace Rhythm;
    int TakeUps = 0;
    std::chrono::milliseconds Age{};
    std::chrono::milliseconds Silence{};
    std::chrono::milliseconds SinceMessage{};
    bool IsClosed = false;

private:
    size_t _expectedBytes = 0;
};

RoomSessions::RoomSessions(asio::io_context& io, const ServerSettings& settings)
    : _io(io), _settings(settings), _rooms(settings.Folder) {
    Guarded("rooms of before", [this] { Restore(); });
    if (_settings.HasThreads) asio::co_spawn(_io, WatchInTime(), asio::detached);
}

RoomSessions::~RoomSessions() {
    Guarded("rooms for later", [this] { Save(); });
}

asio::awaitable<void> RoomSessions::Serve(asio::ip::tcp::socket connection, Origin origin, Upgrade request) {
    const auto socket = std::make_shared<RoomSocket>(std::move(connection), _settings.LongestSilence);
    auto place = _newcomers.AdmitForOldest(origin.Address, *socket, AddressLimits::Callers,
                                           [](RoomSocket& oldest) { oldest.Close(); });
    co_await socket->ShakeHandsAsServer(request, RoomLimits::MessageBytes);
    const auto session = FindSession(co_await ReceiveFirst(socket), origin);
    if (!session) co_return co_await socket->SayGoodbye();
    place.reset();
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
std::shared_ptr<RoomSessions::Session> RoomSessions::FindSession(RoomSocket::Frame first, const Origin& origin) {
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
    const bool isNew = found == _sessions.end();
    if (isNew ? link.IsAnswered : found->second->IsClosed || link.TakeUp <= found->second->TakeUps) return nullptr;
    if (isNew && !MakeSpace(origin.Address)) return nullptr;
    const auto session = isNew ? std::make_shared<Session>(id, _io, _settings.BytesPerSecond) : found->second;
    if (isNew) _sessions[id] = session;
    session->ComesFrom = origin;
    session->Place = _links.Admit(origin.Address, *session);
    session->TakeUps = link.TakeUp;
    return session;
}

// Where an address has too many links, the oldest one gives way that isn't in a room, or else is alone there.
bool RoomSessions::MakeSpace(const std::string& address) {
    if (_links.Count(address) < AddressLimits::Players) return true;
    for (const size_t company : {0, 1}) {
        const auto mayGo = [&](Session& session) { return _rooms.CountPlayersAround(session) == company; };
        Session* oldest = _links.TakeOldest(address, mayGo);
        if (!oldest) continue;
        End(*oldest);
        return true;
    }
    return false;
}

asio::awaitable<void> RoomSessions::Listen(std::shared_ptr<Session> session, Socket socket) {
    try {
        session->TakeUps == 0 ? session->Stream.Begin(socket) : session->Stream.GoOn(socket);
        size_t cost = 0;
        while (true) {
            co_await session->Rhythm.Rest(cost);  // at first, of what came on the last connection
            const auto message = co_await session->Stream.Receive(socket);
            _rooms.SetAway(*session, false);  // at once: whoever is back looks for others who are back
            if (message) session->SinceMessage = {};
            cost = message ? std::max(message->size(), _rooms.Receive(*session, *message)) : 0;
        }
    } catch (const boost::system::system_error& end) {
        const bool hasGoneOnElsewhere = !session->IsClosed && !session->Stream.Uses(socket);
        if (hasGoneOnElsewhere) co_return;
        session->Stream.Break();
        const bool mayComeBack = !session->IsClosed && !RoomStream::IsEndForGood(end) && _rooms.IsLoggedIn(*session);
        if (!mayComeBack) End(*session);
    }
}

asio::awaitable<void> RoomSessions::WatchInTime() {
    asio::steady_timer pause(_io);
    while (true) {
        pause.expires_after(WatchPause);
        co_await pause.async_wait(asio::use_awaitable);
        Watch();
    }
}

void RoomSessions::LetPass(double seconds) {
    _unwatched += seconds;
    if (_unwatched < std::chrono::duration<double>(WatchPause).count()) return;
    _unwatched = 0;
    Watch();
}

// The others see that a player's link is silent. Their place is kept for a while. Time counts by glances, so that a
// server that was held up itself, or slept, finds nobody missing.
void RoomSessions::Watch() {
    Guarded("watch over the rooms", [this] {
        CountSilence();
        EndSlowest();
        GiveBackMemory();
    });
}

void RoomSessions::CountSilence() {
    const auto passes = [](std::chrono::milliseconds& time, std::chrono::milliseconds limit) {
        time += WatchPause;
        return time > limit && time <= limit + WatchPause;
    };
    for (const auto& [id, session] : _sessions) {
        if (session->Stream.TakeSign()) session->Silence = {};
        if (passes(session->Silence, _settings.LongestPause)) _rooms.SetAway(*session, true);
        session->SinceMessage += WatchPause;
        if (passes(session->Age, _settings.LongestSilence) && !_rooms.IsLoggedIn(*session)) session->Close();
    }
    EndAll([&](const Session& session) {
        const bool isLost = session.Silence > _settings.LongestPause + _settings.LongestAbsence;
        return isLost || session.IsClosed;
    });
}

// What waits to be read by all together has a limit, too.
void RoomSessions::EndSlowest() {
    size_t bytes = 0;
    for (const auto& [id, session] : _sessions) bytes += session->Stream.UnconfirmedBytes();
    const bool isTooMuch = bytes > PaceLimits::UnsentBytesOfAll;
    if (isTooMuch)
        EndAll([&](Session& session) { return session.Stream.UnconfirmedBytes() * _sessions.size() >= bytes; });
}

// What a flood has left behind goes back to the system, as soon as it is over.
void RoomSessions::GiveBackMemory() {
    const bool isOver = _endedLinks == std::exchange(_endedLinksBefore, _endedLinks);
    if (!isOver || _endedLinks < LinksOfFlood) return;
    _endedLinks = _endedLinksBefore = 0;
    malloc_trim(0);
}

template <class Condition>
void RoomSessions::EndAll(Condition isOver) {
    std::vector<std::shared_ptr<Session>> over;
    for (const auto& [id, session] : _sessions)
        if (isOver(*session)) over.push_back(session);
    for (const auto& session : over) End(*session);
}

bool RoomSessions::IsInRoom(const Origin& player) const {
    return std::ranges::any_of(_sessions, [&](const auto& entry) {
        Session& session = *entry.second;
        return session.ComesFrom == player && _rooms.CountPlayersAround(session) > 0;
    });
}

void RoomSessions::SendGuestsAway() {
    EndAll([](const Session& session) { return session.IsGuest(); });
}

void RoomSessions::End(Session& session) {
    ++_endedLinks;
    session.Close();
    session.Place.reset();
    _rooms.Forget(session);
    const auto found = _sessions.find(session.LinkId);
    // It may have ended before, and another link been opened with its secret.
    if (found != _sessions.end() && found->second.get() == &session) _sessions.erase(found);
}

// A restart.

void RoomSessions::Save() {
    if (_settings.Folder.empty()) return;
    EndAll([](const Session& session) { return session.IsClosed; });
    SavedRooms saved{Now(), _rooms.SaveRooms(), {}};
    for (const auto& [id, session] : _sessions) {
        const auto client = _rooms.Save(*session);
        if (!client) continue;
        const auto stream = session->Stream.Remember();
        auto& link =
            saved.Links.emplace_back(id, session->Address(), session->TakeUps, stream.Received, stream.Confirmed);
        for (const auto& message : stream.Unconfirmed) link.Unconfirmed.push_back(boost::algorithm::hex(*message));
        link.Client = *client;
    }
    if (!saved.Links.empty()) ReplaceFile(SavedFile(), ToJson(saved));
}

// The players have given up what is older than their patience.
void RoomSessions::Restore() {
    if (_settings.Folder.empty()) return;
    const auto text = ReadFile(SavedFile());
    if (!text) return;
    std::filesystem::remove(SavedFile());
    auto saved = FromJson<SavedRooms>(*text);
    if (Now() - saved.Time > _settings.LongestAbsence / std::chrono::seconds(1)) return;

    _rooms.Restore(saved.Rooms);
    std::ranges::sort(saved.Links, {}, [](const SavedLink& link) { return link.Client.Player.Number; });
    for (const SavedLink& link : saved.Links) {
        RoomStream::Memory stream{link.Received, link.Confirmed, {}};
        for (const auto& message : link.Unconfirmed)
            stream.Unconfirmed.push_back(std::make_shared<const std::string>(boost::algorithm::unhex(message)));
        const auto session =
            std::make_shared<Session>(link.Id, _io, _settings.BytesPerSecond, RoomStream(std::move(stream)));
        session->ComesFrom.Address = link.Address;
        session->TakeUps = link.TakeUps;
        _sessions[link.Id] = session;
        _rooms.Restore(*session, link.Client);
    }
}

}  // namespace Tavrinomek::Common
