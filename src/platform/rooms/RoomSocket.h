// One end of a WebSocket between a room client and the room service: whole messages, sent in order and without waiting.
// For .cpp files only, since its headers take long to compile.
#pragma once

#include <deque>
#include <memory>
#include <string>

#include <boost/asio/awaitable.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/beast/core/flat_buffer.hpp>
#include <boost/beast/websocket/stream.hpp>

namespace Engine {

class RoomSocket : public std::enable_shared_from_this<RoomSocket> {
public:
    using Message = std::shared_ptr<const std::string>;
    static constexpr bool CanCompress = false;  // events come compressed; and it takes long to compile
    using Stream = boost::beast::websocket::stream<boost::asio::ip::tcp::socket, CanCompress>;

    static constexpr const char* Path = "/rooms";
    static constexpr std::chrono::milliseconds DefaultSilence{10'000};

    // Ends by itself once the other end has been silent for so long; it is asked for a sign of life before.
    RoomSocket(boost::asio::ip::tcp::socket connection, std::chrono::milliseconds silence);

    boost::asio::awaitable<void> ShakeHandsAsClient(std::string host);
    boost::asio::awaitable<void> ShakeHandsAsServer(const boost::beast::websocket::request_type& request,
                                                    size_t longestMessage);

    // The next message, valid until the next call; throws once the socket has ended.
    boost::asio::awaitable<std::string_view> Receive();

    void Send(Message message);
    size_t UnsentBytes() const { return _unsentBytes; }

    void CloseWhenSent();
    void Close();

private:
    void SendNext();

    Stream _stream;
    boost::beast::flat_buffer _received;
    std::deque<Message> _unsent;
    size_t _unsentBytes = 0;
    bool _isClosing = false;
};

}  // namespace Engine
