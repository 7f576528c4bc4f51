#include "platform/rooms/RoomSocket.h"

#include <boost/asio/use_awaitable.hpp>
#include <boost/beast/websocket/rfc6455.hpp>
#include <netinet/tcp.h>

namespace Engine {

namespace asio = boost::asio;
namespace websocket = boost::beast::websocket;

namespace {

// Messages resemble those before them, so that a tenth of their size remains. Little memory is enough for that, and a
// server has thousands of connections.
websocket::permessage_deflate Compression() {
    websocket::permessage_deflate compression;
    compression.server_enable = compression.client_enable = true;
    compression.server_max_window_bits = compression.client_max_window_bits = 10;
    compression.memLevel = 2;
    compression.compLevel = 4;            // a better one saves little, and takes ten times as long on some texts
    compression.msg_size_threshold = 32;  // a note only grows
    return compression;
}

}  // namespace

RoomSocket::RoomSocket(asio::ip::tcp::socket connection, std::chrono::milliseconds longestHandshake)
    : _stream(std::move(connection)) {
    constexpr std::chrono::seconds longestSilence{10};
    _stream.next_layer().set_option(asio::ip::tcp::no_delay(true));
    _stream.set_option(websocket::stream_base::timeout{longestHandshake, longestSilence, false});
    _stream.auto_fragment(false);
    _stream.set_option(Compression());
}

asio::awaitable<void> RoomSocket::ShakeHandsAsClient(std::string host, size_t longestMessage) {
    _stream.read_message_max(longestMessage);
    co_await _stream.async_handshake(host, Path, asio::use_awaitable);
}

asio::awaitable<void> RoomSocket::ShakeHandsAsServer(const websocket::request_type& request, size_t longestMessage) {
    _stream.read_message_max(longestMessage);
    co_await _stream.async_accept(request, asio::use_awaitable);
}

asio::awaitable<RoomSocket::Frame> RoomSocket::Receive() {
    _received.clear();
    co_await _stream.async_read(_received, asio::use_awaitable);
    // After the end the stream still gives what had come with the last message.
    if (!_stream.next_layer().is_open()) throw boost::system::system_error(asio::error::operation_aborted);
    const auto bytes = _received.cdata();
    co_return Frame{{static_cast<const char*>(bytes.data()), bytes.size()}, _stream.got_text()};
}

void RoomSocket::SendNote(std::string note) {
    const bool isLastOneWaiting = _unsent.size() > 1 && _unsent.back().IsNote;
    if (isLastOneWaiting) _unsent.pop_back();
    Send({std::make_shared<const std::string>(std::move(note)), true});
}

void RoomSocket::Send(Unsent frame) {
    if (_isClosing) return;
    _waitingMessages += !frame.IsNote;
    _unsent.push_back(std::move(frame));
    if (_unsent.size() == 1) SendNext();
}

void RoomSocket::SendNext() {
    _waitingMessages -= !_unsent.front().IsNote;
    _stream.text(_unsent.front().IsNote);
    _stream.async_write(asio::buffer(*_unsent.front().Bytes),
                        [self = shared_from_this()](const boost::system::error_code& error, size_t) {
                            if (error) return self->Close();
                            self->_unsent.pop_front();
                            if (!self->_unsent.empty())
                                self->SendNext();
                            else if (self->_isClosing)
                                self->CloseWhenSent();
                        });
}

void RoomSocket::ConfirmWithAnswer() {
    constexpr int isAtOnce = 0;
    setsockopt(_stream.next_layer().native_handle(), IPPROTO_TCP, TCP_QUICKACK, &isAtOnce, sizeof isAtOnce);
}

asio::awaitable<void> RoomSocket::SayGoodbye() {
    _isClosing = true;
    co_await _stream.async_close(websocket::close_code::normal, asio::use_awaitable);
}

void RoomSocket::CloseWhenSent() {
    _isClosing = true;
    if (_unsent.empty())
        _stream.async_close(websocket::close_code::normal, [self = shared_from_this()](const auto&) {});
}

void RoomSocket::Close() {
    _isClosing = true;
    boost::system::error_code ignored;
    _stream.next_layer().set_option(asio::socket_base::linger(true, 0), ignored);
    _stream.next_layer().close(ignored);
}

}  // namespace Engine
