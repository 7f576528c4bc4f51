// A network between players and their server that fails as a test wants it. It carries on once a frame.
#pragma once

#include <memory>

#include <boost/asio/as_tuple.hpp>
#include <boost/asio/co_spawn.hpp>
#include <boost/asio/detached.hpp>
#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/redirect_error.hpp>
#include <boost/asio/steady_timer.hpp>
#include <boost/asio/use_awaitable.hpp>
#include <boost/asio/write.hpp>

#include "base/FrameLoop.h"
#include "platform/rooms/ServerAddress.h"

namespace Engine {

class BadNetwork {
public:
    explicit BadNetwork(const ServerAddress& server)
        : _server(boost::asio::ip::make_address(server.Host), server.Port) {
        boost::asio::co_spawn(*_io, Accept(), boost::asio::detached);
        FrameLoop::Instance().AddStep(FramePhase::Input, [weak = std::weak_ptr(_io)] {
            if (const auto io = weak.lock()) io->poll();
        });
    }

    ServerAddress Address() const { return {"127.0.0.1", _acceptor.local_endpoint().port()}; }

    void Cut() { _isCut = true; }                             // nothing gets through, and nobody is told
    void CutAfter(int pieces) { _piecesBeforeCut = pieces; }  // such as 2: a question and its answer
    bool IsCut() const { return _isCut; }
    void Heal() {
        _isCut = false;
        _healing.cancel();
    }
    void ChangeAddress() { ++_address; }  // the same for all connections that there are, and for good
    void Reset() {                        // they end
        for (const auto& socket : _sockets) socket->close();
    }

private:
    using Socket = std::shared_ptr<boost::asio::ip::tcp::socket>;

    boost::asio::awaitable<void> Accept() {
        while (true) {
            const auto player = std::make_shared<boost::asio::ip::tcp::socket>(*_io);
            const auto server = std::make_shared<boost::asio::ip::tcp::socket>(*_io);
            co_await _acceptor.async_accept(*player, boost::asio::use_awaitable);
            boost::system::error_code failure;
            if (server->connect(_server, failure)) continue;
            _sockets.insert(_sockets.end(), {player, server});
            boost::asio::co_spawn(*_io, Carry(player, server), boost::asio::detached);
            boost::asio::co_spawn(*_io, Carry(server, player), boost::asio::detached);
        }
    }

    // What can't get through waits, as with a sender that tries again and again.
    boost::asio::awaitable<void> Carry(Socket from, Socket to) {
        const int address = _address;
        std::array<char, 4096> bytes;
        boost::system::error_code end;
        while (!end) {
            const auto [failure, count] = co_await from->async_read_some(
                boost::asio::buffer(bytes), boost::asio::as_tuple(boost::asio::use_awaitable));
            while (_isCut || _address != address)
                co_await _healing.async_wait(boost::asio::as_tuple(boost::asio::use_awaitable));
            end = failure;
            if (_piecesBeforeCut > 0 && --_piecesBeforeCut == 0) Cut();
            if (!end)
                co_await boost::asio::async_write(*to, boost::asio::buffer(bytes, count),
                                                  boost::asio::redirect_error(boost::asio::use_awaitable, end));
        }
        to->close(end);
    }

    const boost::asio::ip::tcp::endpoint _server;
    const std::shared_ptr<boost::asio::io_context> _io = std::make_shared<boost::asio::io_context>();
    boost::asio::ip::tcp::acceptor _acceptor{*_io, {boost::asio::ip::address_v4::loopback(), 0}};
    boost::asio::steady_timer _healing{*_io, boost::asio::steady_timer::time_point::max()};
    std::vector<Socket> _sockets;
    bool _isCut = false;
    int _address = 0;
    int _piecesBeforeCut = 0;
};

}  // namespace Engine
