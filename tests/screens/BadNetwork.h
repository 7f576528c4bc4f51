// Stands between the game and its cloud. Each answer takes up to ten seconds of the game's time, and one in ten gets
// lost on its way back.
#pragma once

#include <atomic>
#include <list>
#include <random>
#include <thread>

#include <boost/asio/ip/tcp.hpp>
#include <boost/beast/core/flat_buffer.hpp>
#include <boost/beast/http.hpp>

#include "base/Clock.h"
#include "base/FrameLoop.h"
#include "platform/rooms/ServerAddress.h"

namespace Tavrinomek::Common {

class BadNetwork {
public:
    explicit BadNetwork(const ServerAddress& cloud) : _cloud(boost::asio::ip::make_address(cloud.Host), cloud.Port) {
        FrameLoop::Instance().AddStep(FramePhase::Input,
                                      [time = _time] { *time = Clock::Instance().RealSinceStart(); });
        _guard = std::thread([this] { Accept(); });
    }
    ~BadNetwork() {
        _isOver = true;
        boost::system::error_code ignored;
        Socket(_io).connect(_acceptor.local_endpoint(), ignored);  // wakes the one who waits for it
        _guard.join();
        for (auto& exchange : _exchanges) exchange.join();
    }

    std::string Host() const { return fmt::format("http://127.0.0.1:{}", _acceptor.local_endpoint().port()); }
    bool IsQuiet() const { return _underWay == 0; }

private:
    using Socket = boost::asio::ip::tcp::socket;

    void Accept() {
        for (unsigned seed = 0; !_isOver; ++seed) {
            auto client = std::make_shared<Socket>(_io);
            _acceptor.accept(*client);
            _exchanges.emplace_back([this, client, seed] {
                try {
                    Exchange(*client, seed);
                } catch (const boost::system::system_error&) {
                    // One of the two has gone.
                }
            });
        }
    }

    // Only one request a connection, so that a lost answer breaks off no other.
    void Exchange(Socket& client, unsigned seed) {
        namespace http = boost::beast::http;
        boost::beast::flat_buffer buffer;
        http::request<http::string_body> request;
        http::read(client, buffer, request);
        const struct Counted {
            std::atomic<int>& Count;
            explicit Counted(std::atomic<int>& count) : Count(count) { ++Count; }
            ~Counted() { --Count; }
        } counted(_underWay);

        request.keep_alive(false);
        Socket server(_io);
        server.connect(_cloud);
        http::write(server, request);
        http::response<http::string_body> response;
        boost::beast::flat_buffer answered;
        http::read(server, answered, response);

        std::minstd_rand chance(seed + 1);
        chance.discard(10);
        const double due = *_time + double(chance() % 1000) / 100;
        while (*_time < due && !_isOver) std::this_thread::sleep_for(std::chrono::milliseconds(1));
        const bool isLost = chance() % 10 == 0;
        if (!isLost) http::write(client, response);
    }

    const boost::asio::ip::tcp::endpoint _cloud;
    const std::shared_ptr<std::atomic<double>> _time = std::make_shared<std::atomic<double>>(0);
    boost::asio::io_context _io;
    boost::asio::ip::tcp::acceptor _acceptor{_io, {boost::asio::ip::make_address("127.0.0.1"), 0}};
    std::atomic<bool> _isOver = false;
    std::atomic<int> _underWay = 0;
    std::list<std::thread> _exchanges;
    std::thread _guard;
};

}  // namespace Tavrinomek::Common
