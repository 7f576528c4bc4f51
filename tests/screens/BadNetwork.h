// Stands between the game and its cloud. Each answer takes up to ten seconds of the game's time, and one in ten gets
// lost on its way back.
#pragma once

#include <sstream>

#include <boost/asio/co_spawn.hpp>
#include <boost/asio/detached.hpp>
#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/steady_timer.hpp>
#include <boost/asio/use_awaitable.hpp>
#include <boost/asio/write.hpp>
#include <boost/beast/core/flat_buffer.hpp>
#include <boost/beast/http.hpp>

#include "base/Clock.h"
#include "base/FrameLoop.h"
#include "base/Random.h"
#include "platform/rooms/ServerAddress.h"

namespace Tavrinomek::Common {

class BadNetwork {
public:
    explicit BadNetwork(const ServerAddress& cloud) : _cloud(boost::asio::ip::make_address(cloud.Host), cloud.Port) {
        boost::asio::co_spawn(*_io, Accept(), boost::asio::detached);
        FrameLoop::Instance().AddStep(FramePhase::Input, [weak = std::weak_ptr(_io)] {
            if (const auto io = weak.lock()) io->poll();
        });
    }

    std::string Host() const { return fmt::format("http://127.0.0.1:{}", _acceptor.local_endpoint().port()); }
    bool IsQuiet() const { return _underWay == 0; }

private:
    using Socket = boost::asio::ip::tcp::socket;
    using Work = boost::asio::awaitable<void>;

    Work Accept() {
        while (true)
            boost::asio::co_spawn(*_io, Exchange(co_await _acceptor.async_accept(boost::asio::use_awaitable)),
                                  boost::asio::detached);
    }

    using Request = boost::beast::http::request<boost::beast::http::string_body>;
    using Response = boost::beast::http::response<boost::beast::http::string_body>;

    // Only one request a connection, so that a lost answer breaks off no other.
    Work Exchange(Socket client) {
        auto request = co_await Read<Request>(client);
        request.keep_alive(false);
        ++_underWay;
        try {
            co_await Answer(client, co_await AskCloud(std::move(request)));
        } catch (const boost::system::system_error&) {
            // The game has closed its end: it has got its answer, or waits no longer.
        }
        --_underWay;
    }

    boost::asio::awaitable<Response> AskCloud(Request request) {
        Socket server(*_io);
        co_await server.async_connect(_cloud, boost::asio::use_awaitable);
        co_await Write(server, request);
        co_return co_await Read<Response>(server);
    }

    Work Answer(Socket& client, Response response) {
        const double due = Clock::Instance().RealSinceStart() + Random::Instance().Range(0.0f, 10.0f);
        boost::asio::steady_timer pause(*_io);
        while (Clock::Instance().RealSinceStart() < due) {
            pause.expires_after(std::chrono::milliseconds(1));
            co_await pause.async_wait(boost::asio::use_awaitable);
        }
        const bool isLost = Random::Instance().Range(0, 10) == 0;
        if (!isLost) co_await Write(client, response);
        client.shutdown(Socket::shutdown_send);
        char byte = 0;
        co_await client.async_receive(boost::asio::buffer(&byte, 1), boost::asio::use_awaitable);
    }

    template <class Message>
    static boost::asio::awaitable<Message> Read(Socket& socket) {
        Message message;
        boost::beast::flat_buffer buffer;
        co_await boost::beast::http::async_read(socket, buffer, message, boost::asio::use_awaitable);
        co_return message;
    }
    template <class Message>
    static Work Write(Socket& socket, Message message) {
        std::ostringstream text;
        text << message;
        const std::string bytes = std::move(text).str();
        co_await boost::asio::async_write(socket, boost::asio::buffer(bytes), boost::asio::use_awaitable);
    }

    const boost::asio::ip::tcp::endpoint _cloud;
    int _underWay = 0;
    const std::shared_ptr<boost::asio::io_context> _io = std::make_shared<boost::asio::io_context>();
    boost::asio::ip::tcp::acceptor _acceptor{*_io, {boost::asio::ip::make_address("127.0.0.1"), 0}};
};

}  // namespace Tavrinomek::Common
