// One connection between a room client and the room service, a WebSocket: whole frames, sent in order and without
// waiting. For .cpp files only, since its headers take long to compile.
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
    struct Frame {
        std::string_view Bytes;
        bool IsNote;  // of the link about itself; else a message
    };

    static constexpr bool CanCompress = true;
    using Stream = boost::beast::websocket::stream<boost::asio::ip::tcp::socket, CanCompress>;

    static constexpr const char* Path = "/rooms";

    // Ends by itself when a handshake takes longer than that, or when nothing has come for ten seconds.
    RoomSocket(boost::asio::ip::tcp::socket connection, std::chrono::milliseconds longestHandshake);

    boost::asio::awaitable<void> ShakeHandsAsClient(std::string host, size_t longestMessage);
    boost::asio::awaitable<void> ShakeHandsAsServer(const boost::beast::websocket::request_type& request,
                                                    size_t longestMessage);

    // The next frame, valid until the next call; throws once the socket has ended.
    boost::asio::awaitable<Frame> Receive();

    void Send(Message message) { Send({std::move(message), false}); }
    void SendNote(std::string note);  // takes the place of the last one, if that still waits

    // The messages of which the network has got nothing yet.
    size_t CountWaiting() const { return _waitingMessages; }

    // The network's confirmation of what comes next waits a moment, to travel with an answer. The system forgets that
    // whenever there was none.
    void ConfirmWithAnswer();

    boost::asio::awaitable<void> SayGoodbye();  // in place of anything else; until it is answered
    void CloseWhenSent();
    void Close();  // what hasn't arrived never will

private:
    struct Unsent {
        Message Bytes;
        bool IsNote;
    };
    void Send(Unsent frame);
    void SendNext();

    Stream _stream;
    boost::beast::flat_buffer _received;
    std::deque<Unsent> _unsent;  // the first one is being sent
    size_t _waitingMessages = 0;
    bool _isClosing = false;
};

}  // namespace Engine
