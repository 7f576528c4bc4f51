#include "platform/rooms/RoomSocket.h"

#include <boost/asio/use_awaitable.hpp>
#include <boost/beast/websocket/rfc6455.hpp>

namespace Engine {

namespace asio = boost::asio;
namespace websocket = boost::beast::websocket;

RoomSocket::RoomSocket(asio::ip::tcp::socket connection, std::chrono::milliseconds silence)
    : _stream(std::move(connection)) {
    _stream.next_layer().set_option(asio::ip::tcp::no_delay(true));
    _stream.set_option(websocket::stream_base::timeout{silence, silence, true});
    _stream.binary(true);
    _stream.auto_fragment(false);
}

asio::awaitable<void> RoomSocket::ShakeHandsAsClient(std::string host) {
    co_await _stream.async_handshake(host, Path, asio::use_awaitable);
}

asio::awaitable<void> RoomSocket::ShakeHandsAsServer(const websocket::request_type& request, size_t longestMessage) {
    _stream.read_message_max(longestMessage);
    co_await _stream.async_accept(request, asio::use_awaitable);
}

asio::awaitable<std::string_view> RoomSocket::Receive() {
    _received.clear();
    co_await _stream.async_read(_received, asio::use_awaitable);
    // After the end the stream still gives what had come with the last message.
    if (!_stream.next_layer().is_open()) throw boost::system::system_error(asio::error::operation_aborted);
    const auto bytes = _received.cdata();
    co_return std::string_view(static_cast<const char*>(bytes.data()), bytes.size());
}

void RoomSocket::Send(Message message) {
    if (_isClosing) return;
    _unsentBytes += message->size();
    _unsent.push_back(std::move(message));
    if (_unsent.size() == 1) SendNext();
}

void RoomSocket::SendNext() {
    _stream.async_write(asio::buffer(*_unsent.front()),
                        [self = shared_from_this()](const boost::system::error_code& error, size_t) {
                            if (error) return self->Close();
                            self->_unsentBytes -= self->_unsent.front()->size();
                            self->_unsent.pop_front();
                            if (!self->_unsent.empty())
                                self->SendNext();
                            else if (self->_isClosing)
                                self->CloseWhenSent();
                        });
}

void RoomSocket::CloseWhenSent() {
    _isClosing = true;
    if (_unsent.empty())
        _stream.async_close(websocket::close_code::normal, [self = shared_from_this()](const auto&) {});
}

void RoomSocket::Close() {
    _isClosing = true;
    boost::system::error_code ignored;
    _stream.next_layer().close(ignored);
}

}  // namespace Engine
