#include "platform/rooms/RoomLink.h"

#include <boost/asio/co_spawn.hpp>
#include <boost/asio/detached.hpp>
#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/use_awaitable.hpp>
#include <boost/beast/core/tcp_stream.hpp>

#include "base/Clock.h"
#include "base/UniqueId.h"
#include "platform/rooms/LinkTimes.h"
#include "platform/rooms/RoomMessages.h"
#include "platform/rooms/RoomStream.h"

namespace Engine {

namespace asio = boost::asio;
using asio::ip::tcp;

namespace {

// On the wall: the server counts there, and one that is there answers within these, however fast the game's clock is
// turned.
constexpr std::chrono::seconds LongestFirstKnock{3};
constexpr std::chrono::seconds LongestKnock{2};
constexpr std::chrono::seconds LongestHandshake{5};

// By the game's clock, in seconds.
constexpr double Seconds(LinkTimes::Time time) { return std::chrono::duration<double>(time).count(); }
constexpr double LongestQuiet = Seconds(LinkTimes::LongestQuiet);
constexpr double LongestSilence = Seconds(LinkTimes::LongestSilence);
constexpr double LongestWayBack = Seconds(LinkTimes::LongestWayBack);
constexpr double KnockPause = 0.5;
constexpr double LongestOpening = 10;  // what takes longer was held up by a stop of the process
constexpr double Never = -std::numeric_limits<double>::infinity();

asio::awaitable<std::vector<tcp::endpoint>> Find(ServerAddress address) {
    boost::system::error_code notNumeric;
    const auto numeric = asio::ip::make_address(address.Host, notNumeric);
    if (!notNumeric) co_return std::vector{tcp::endpoint(numeric, address.Port)};
    tcp::resolver resolver(co_await asio::this_coro::executor);
    const auto found = co_await resolver.async_resolve(address.Host, std::to_string(address.Port), asio::use_awaitable);
    co_return std::vector<tcp::endpoint>(found.begin(), found.end());
}

asio::awaitable<tcp::socket> Knock(ServerAddress address, std::chrono::seconds patience) {
    boost::beast::tcp_stream stream(co_await asio::this_coro::executor);
    stream.expires_after(patience);
    const auto endpoints = co_await Find(address);
    co_await stream.async_connect(endpoints, asio::use_awaitable);
    co_return stream.release_socket();
}

asio::awaitable<std::shared_ptr<RoomSocket>> Enter(ServerAddress address, tcp::socket connection) {
    auto socket = std::make_shared<RoomSocket>(std::move(connection), LongestHandshake);
    co_await socket->ShakeHandsAsClient(address.Host, RoomLimits::ServerMessageBytes);
    co_return socket;
}

double Now() { return Clock::Instance().RealSinceStart(); }

}  // namespace

// Lives until its coroutines have ended.
struct RoomLink::Connection {
    RoomLink::Receiver* Receiver;  // none once the player has gone on without the link
    const ServerAddress Address;
    const std::string Secret = NewUniqueId();
    int TakeUps = 0;
    RoomStream Stream;
    bool IsOpen = false;
    std::optional<double> SilentSince;  // a question that has no answer yet, or the end of the connection
    double LastSign = Never;
    double LastWord = Never;  // of this end
    double NextKnock = 0;
    bool IsKnocking = false;
    bool IsSilent = false;
    bool IsLeaving = false;  // once the server has got everything
    bool IsOver = false;
    std::optional<TaskCompletionSource<bool>> Delivery;  // somebody waits for it

    double Silence() const { return SilentSince ? Now() - *SilentSince : 0; }
    bool IsCut() const { return !Stream.IsConnected() || Silence() > LongestSilence; }

    static asio::awaitable<void> Open(std::shared_ptr<Connection> self) {
        std::shared_ptr<RoomSocket> socket;
        while (!socket && !self->IsOver) {
            const double start = Now();
            try {
                if (!self->SilentSince) self->SilentSince = start;
                auto connection = co_await Knock(self->Address, LongestFirstKnock);
                self->SilentSince.reset();  // there is a network, whatever the server does
                socket = co_await Enter(self->Address, std::move(connection));
            } catch (const boost::system::system_error& failure) {
                const bool wasStopped = Now() - start > LongestOpening;
                if (wasStopped) self->SilentSince.reset();
                const bool isSilence = failure.code() == boost::beast::error::timeout;
                const bool mayBeLost = isSilence || wasStopped;  // a new one is sooner there
                const bool isTooLate = self->Silence() > LongestWayBack;
                if (!mayBeLost || isTooLate) co_return self->End(RoomAnswer::NoServer);
            }
        }
        if (self->IsOver) co_return;
        socket->SendNote(EncodeMessage(LinkMessage{self->Secret}));
        self->Stream.Begin(socket);
        self->IsOpen = true;
        self->Receiver->OnOpened();
        co_await Listen(self, socket);
    }

    static asio::awaitable<void> Listen(std::shared_ptr<Connection> self, std::shared_ptr<RoomSocket> socket) {
        try {
            while (true) {
                const auto message = co_await self->Stream.Receive(socket);
                if (message && self->Receiver) self->Receiver->OnMessage(*message);
                if (!message && self->IsLeaving) self->Leave();
            }
        } catch (const boost::system::system_error& end) {
            if (!self->Stream.Uses(socket)) co_return;
            self->Stream.Break();
            if (RoomStream::IsEndForGood(end)) self->End(RoomAnswer::LinkLost);
        }
    }

    // Opens a second connection beside the silent one. Whichever answers first is used.
    static asio::awaitable<void> ComeBack(std::shared_ptr<Connection> self) {
        std::shared_ptr<RoomSocket> socket;
        try {
            socket = co_await Enter(self->Address, co_await Knock(self->Address, LongestKnock));
        } catch (const boost::system::system_error&) {
            if (self->Silence() > LongestWayBack) self->End(RoomAnswer::LinkLost);
        }
        self->IsKnocking = false;
        self->NextKnock = Now() + KnockPause;
        const bool isStillNeeded = !self->IsOver && self->IsCut();
        if (!socket || !isStillNeeded) co_return;
        socket->SendNote(EncodeMessage(LinkMessage{self->Secret, ++self->TakeUps, self->Stream.IsAnswered()}));
        self->Stream.GoOn(socket);
        self->NextKnock = Now() + LongestSilence;  // it has time to answer
        co_await Listen(self, socket);
    }

    void WatchSigns() {
        if (Stream.TakeSign()) {
            SilentSince.reset();
            NextKnock = 0;
            LastSign = Now();
        }
        if (Stream.TakeWord()) LastWord = Now();
        const bool isServerQuiet = !SilentSince && Now() - LastSign >= LongestQuiet;
        const bool isQuestionDue = Stream.IsConnected() && (isServerQuiet || Now() - LastWord >= LongestQuiet);
        if (isQuestionDue) Stream.AskForSign();
        if ((isQuestionDue || !Stream.IsConnected()) && !SilentSince) SilentSince = Now();
    }

    // Asks until the answer comes that nothing is missing there.
    void Leave() {
        IsLeaving = true;
        if (Stream.UnconfirmedBytes() == 0)
            IsOver = true;
        else if (Stream.IsConnected())
            Stream.AskForSign();
    }

    void TellDelivery() {
        const bool isDelivered = Stream.UnconfirmedBytes() == 0;
        if (Delivery && (isDelivered || IsOver)) std::exchange(Delivery, std::nullopt)->TrySetResult(isDelivered);
    }

    void End(RoomAnswer why) {
        IsOver = true;
        if (Receiver) std::exchange(Receiver, nullptr)->OnLost(why);
    }
};

RoomLink::RoomLink(asio::io_context& io, const ServerAddress& address, Receiver& receiver)
    : _io(io), _connection(std::make_shared<Connection>(&receiver, address)) {
    asio::co_spawn(_io, Connection::Open(_connection), asio::detached);
}

// A login that the server hasn't answered is taken back: it could arrive after a newer one, and push that out.
RoomLink::~RoomLink() {
    _connection->Receiver = nullptr;
    _connection->IsOver = true;
    _connection->TellDelivery();
    if (_connection->Stream.IsAnswered())
        _connection->Stream.Finish();
    else
        _connection->Stream.Break();
}

void RoomLink::Leave() {
    _connection->Receiver = nullptr;
    _connection->Leave();
}

bool RoomLink::IsOver() const { return _connection->IsOver; }
const ServerAddress& RoomLink::Address() const { return _connection->Address; }

void RoomLink::Step() {
    auto& link = *_connection;
    if (link.IsOpen) link.WatchSigns();
    link.TellDelivery();
    const bool isSilent = link.IsOpen && link.Silence() > LongestSilence;
    const bool hasChanged = std::exchange(link.IsSilent, isSilent) != isSilent;
    if (hasChanged && link.Receiver) link.Receiver->OnSilence(isSilent);
    if (!link.IsOpen || !link.IsCut() || link.IsKnocking || Now() < link.NextKnock) return;
    link.IsKnocking = true;
    asio::co_spawn(_io, Connection::ComeBack(_connection), asio::detached);
}

void RoomLink::Send(std::string message) {
    _connection->Stream.Send(std::make_shared<const std::string>(std::move(message)));
}

Task<bool> RoomLink::Delivery() {
    auto& link = *_connection;
    if (link.Stream.UnconfirmedBytes() == 0) return TaskFromResult(true);
    if (link.Stream.IsConnected()) link.Stream.AskForSign();
    if (!link.Delivery) link.Delivery.emplace();
    return link.Delivery->GetTask();
}

}  // namespace Engine
