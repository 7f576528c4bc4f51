// A network between players and their server that fails as a test wants it.
#pragma once

#include <atomic>
#include <memory>
#include <thread>

#include <boost/asio/as_tuple.hpp>
#include <boost/asio/co_spawn.hpp>
#include <boost/asio/detached.hpp>
#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/post.hpp>
#include <boost/asio/steady_timer.hpp>
#include <boost/asio/use_awaitable.hpp>
#include <boost/asio/write.hpp>

#include "platform/rooms/ServerAddress.h"

namespace Engine {

class BadNetwork {
public:
    explicit BadNetwork(const ServerAddress& server)
        : _server(boost::asio::ip::make_address(server.Host), server.Port), _thread([this] {
              boost::asio::co_spawn(_io, Accept(), boost::asio::detached);
              _io.run();
          }) {}
    ~BadNetwork() {
        _io.stop();
        _thread.join();
    }

    ServerAddress Address() const { return {"127.0.0.1", _acceptor.local_endpoint().port()}; }

    void Cut() { _isCut = true; }                             // nothing gets through, and nobody is told
    void CutAfter(int pieces) { _piecesBeforeCut = pieces; }  // such as 2: a question and its answer
    bool IsCut() const { return _isCut; }
    void Heal() { _isCut = false; }
    void ChangeAddress() { ++_address; }  // the same for all connections that there are, and for good
    void Reset() {                        // they end
        boost::asio::post(_io, [this] {
            for (const auto& socket : _sockets) socket->close();
        });
    }

private:
    using Socket = std::shared_ptr<boost::asio::ip::tcp::socket>;

    boost::asio::awaitable<void> Accept() {
        while (true) {
            const auto player = std::make_shared<boost::asio::ip::tcp::socket>(_io);
            const auto server = std::make_shared<boost::asio::ip::tcp::socket>(_io);
            co_await _acceptor.async_accept(*player, boost::asio::use_awaitable);
            boost::system::error_code failure;
            if (server->connect(_server, failure)) continue;
            _sockets.insert(_sockets.end(), {player, server});
            boost::asio::co_spawn(_io, Carry(player, server), boost::asio::detached);
            boost::asio::co_spawn(_io, Carry(server, player), boost::asio::detached);
        }
    }

    // What can't get through waits, as with a sender that tries again and again.
    boost::asio::awaitable<void> Carry(Socket from, Socket to) {
        const int address = _address;
        boost::asio::steady_timer pause(_io);
        std::array<char, 4096> bytes;
        boost::system::error_code end;
        while (!end) {
            const auto [failure, count] = co_await from->async_read_some(
                boost::asio::buffer(bytes), boost::asio::as_tuple(boost::asio::use_awaitable));
            while (_isCut || _address != address) {
                pause.expires_after(std::chrono::milliseconds(1));
                co_await pause.async_wait(boost::asio::use_awaitable);
            }
            end = failure;
            if (_piecesBeforeCut > 0 && --_piecesBeforeCut == 0) Cut();
            if (!end) boost::asio::write(*to, boost::asio::buffer(bytes, count), end);
        }
        to->close(end);
    }

    const boost::asio::ip::tcp::endpoint _server;
    boost::asio::io_context _io;
    boost::asio::ip::tcp::acceptor _acceptor{_io, {boost::asio::ip::address_v4::loopback(), 0}};
    std::vector<Socket> _sockets;
    std::atomic<bool> _isCut = false;
    std::atomic<int> _address = 0;
    std::atomic<int> _piecesBeforeCut = 0;
    std::thread _thread;
};

}  // namespace Engine
