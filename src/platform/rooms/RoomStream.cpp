#include "platform/rooms/RoomStream.h"

#include <charconv>

#include <boost/beast/websocket/error.hpp>

namespace Engine {

namespace asio = boost::asio;

namespace {

// A note is the number of messages that its sender has received, with a question mark when they want to hear the same.
constexpr std::string_view QuestionMark = "?";

// Whoever sends much hears soon that it needn't be kept any longer.
constexpr size_t MostUntoldBytes = 64 * 1024;

// Whoever gets a message after that says so at once: it travels with the network's own confirmation, and saves a
// question later.
constexpr std::chrono::milliseconds ShortRest{500};

}  // namespace

RoomStream::RoomStream(Memory memory) : _confirmed(memory.Confirmed), _received(memory.Received) {
    for (Message& message : memory.Unconfirmed) Send(std::move(message));
}

RoomStream::Memory RoomStream::Remember() const {
    return {_received, _confirmed, {_unconfirmed.begin(), _unconfirmed.end()}};
}

void RoomStream::Begin(Connection connection) {
    _connection = std::move(connection);
    _isInStep = true;
}

void RoomStream::GoOn(Connection connection) {
    Break();
    _connection = std::move(connection);
    TellReceived();
}

void RoomStream::Send(Message message) {
    _unconfirmedBytes += message->size();
    if (_isInStep) {
        _connection->Send(message);
        NoteWord();
    }
    _unconfirmed.push_back(std::move(message));
}

asio::awaitable<std::optional<std::string_view>> RoomStream::Receive(Connection connection) {
    if (Uses(connection)) AnswerIfQuiet();  // only now: the last message may have had a real answer
    const auto frame = co_await connection->Receive();
    if (!Uses(connection)) throw boost::system::system_error(asio::error::operation_aborted);
    _hasSign = true;
    if (frame.IsNote) {
        TakeNote(frame.Bytes);
        co_return std::nullopt;
    }
    ++_received;
    _untoldBytes += frame.Bytes.size();
    if (_untoldBytes >= MostUntoldBytes) TellReceived();
    co_return frame.Bytes;
}

void RoomStream::AnswerIfQuiet() {
    const bool isQuiet = std::chrono::steady_clock::now() - _lastSaid > ShortRest;
    if (_untoldBytes > 0 && isQuiet) TellReceived();
}

bool RoomStream::IsEndForGood(const boost::system::system_error& endOfConnection) {
    const boost::system::error_code goodbye = boost::beast::websocket::error::closed;
    return endOfConnection.code().category() == goodbye.category();  // a network that fails has others
}

void RoomStream::TakeNote(std::string_view note) {
    const bool isQuestion = note.ends_with(QuestionMark);
    if (isQuestion) note.remove_suffix(QuestionMark.size());
    uint64_t receivedThere = 0;
    const auto [end, error] = std::from_chars(note.data(), note.data() + note.size(), receivedThere);
    const bool isCount = error == std::errc() && end == note.data() + note.size();
    if (!isCount || !Confirm(receivedThere))
        throw boost::system::system_error(boost::beast::websocket::error::bad_data_frame);
    if (isQuestion) TellReceived();
    if (std::exchange(_isInStep, true)) return;
    for (const Message& message : _unconfirmed) _connection->Send(message);
}

bool RoomStream::Confirm(uint64_t receivedThere) {
    const uint64_t sent = _confirmed + _unconfirmed.size() - _connection->CountWaiting();
    if (receivedThere < _confirmed || receivedThere > sent) return false;
    for (; _confirmed < receivedThere; ++_confirmed) {
        _unconfirmedBytes -= _unconfirmed.front()->size();
        _unconfirmed.pop_front();
    }
    return true;
}

void RoomStream::TellReceived(std::string_view mark) {
    _untoldBytes = 0;
    NoteWord();
    _connection->SendNote(std::to_string(_received).append(mark));
}

void RoomStream::NoteWord() {
    _hasWord = true;
    _lastSaid = std::chrono::steady_clock::now();
}

void RoomStream::AskForSign() { TellReceived(QuestionMark); }

bool RoomStream::TakeSign() {
    if (_hasSign && _connection) _connection->ConfirmWithAnswer();
    return std::exchange(_hasSign, false);
}

bool RoomStream::TakeWord() { return std::exchange(_hasWord, false); }

void RoomStream::Break() {
    _isInStep = false;
    if (_connection) std::exchange(_connection, nullptr)->Close();
}

void RoomStream::Finish() {
    _isInStep = false;
    if (_connection) std::exchange(_connection, nullptr)->CloseWhenSent();
}

}  // namespace Engine
