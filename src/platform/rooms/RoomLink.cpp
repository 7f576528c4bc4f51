#include "platform/rooms/RoomLink.h"

#include <boost/asio/co_spawn.hpp>
#include <boost/asio/detached.hpp>
#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/use_awaitable.hpp>
#include <boost/beast/core/tcp_stream.hpp>

#include "platform/rooms/RoomSocket.h"

namespace Engine {

namespace asio = boost::asio;
using asio::ip::tcp;

namespace {

constexpr std::chrono::seconds LongestKnock{4};

asio::awaitable<std::vector<tcp::endpoint>> Find(ServerAddress address) {
    boost::system::error_code notNumeric;
    const auto numeric = asio::ip::make_address(address.Host, notNumeric);
    if (!notNumeric) co_return std::vector{tcp::endpoint(numeric, address.Port)};
    tcp::resolver resolver(co_await asio::this_coro::executor);
    const auto found = co_await resolver.async_resolve(address.Host, std::to_string(address.Port), asio::use_awaitable);
    co_return std::vector<tcp::endpoint>(found.begin(), found.end());
}

}  // namespace

struct RoomLink::Connection {
    RoomLink::Receiver* Receiver;  // none once the link is gone
    std::shared_ptr<RoomSocket> Socket;

    static asio::awaitable<void> Run(std::shared_ptr<Connection> self, ServerAddress address) {
        RoomAnswer end = RoomAnswer::NoServer;
        try {
            co_await self->Open(std::move(address));
            if (!self->Receiver) co_return;
            end = RoomAnswer::LinkLost;
            self->Receiver->OnOpened();
            while (true) {
                const auto message = co_await self->Socket->Receive();
                if (self->Receiver) self->Receiver->OnMessage(message);
            }
        } catch (const boost::system::system_error&) {
            // The ordinary end of a connection.
        }
        if (self->Receiver) self->Receiver->OnLost(end);
    }

    asio::awaitable<void> Open(ServerAddress address) {
        boost::beast::tcp_stream stream(co_await asio::this_coro::executor);
        stream.expires_after(LongestKnock);
        const auto endpoints = co_await Find(address);
        co_await stream.async_connect(endpoints, asio::use_awaitable);
        const auto socket = std::make_shared<RoomSocket>(stream.release_socket(), RoomSocket::DefaultSilence);
        co_await socket->ShakeHandsAsClient(address.Host);
        Socket = socket;
    }
};

RoomLink::RoomLink(asio::io_context& io, const ServerAddress& address, Receiver& receiver)
    : _connection(std::make_shared<Connection>(&receiver)) {
    asio::co_spawn(io, Connection::Run(_connection, address), asio::detached);
}

RoomLink::~RoomLink() {
    _connection->Receiver = nullptr;
    if (_connection->Socket) _connection->Socket->CloseWhenSent();
}

void RoomLink::Send(std::string message) {
    _connection->Socket->Send(std::make_shared<const std::string>(std::move(message)));
}

}  // namespace Engine
