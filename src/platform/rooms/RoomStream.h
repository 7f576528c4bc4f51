// One end of the link between a room client and the room service, which outlives its connections. Messages are counted,
// and kept until the other end has confirmed them, so that a new connection goes on where the last one broke off:
// nothing is lost, and nothing comes twice. For .cpp files only.
#pragma once

#include <chrono>
#include <optional>

#include "platform/rooms/RoomSocket.h"

namespace Engine {

class RoomStream {
public:
    using Message = RoomSocket::Message;
    using Connection = std::shared_ptr<RoomSocket>;

    void Begin(Connection connection);  // its first one
    void GoOn(Connection connection);   // in place of the last one; begins with what the other end hasn't got
    bool Uses(const Connection& connection) const { return _connection == connection; }
    bool IsConnected() const { return bool(_connection); }
    bool IsAnswered() const { return _received > 0 || _confirmed > 0; }

    // What is sent while there is no connection waits for the next one.
    void Send(Message message);
    size_t UnconfirmedBytes() const { return _unconfirmedBytes; }

    // The next message, valid until the next call, or none when the other end only told of itself. Throws once the
    // connection has ended, another one has taken over, or the other end counts wrongly.
    boost::asio::awaitable<std::optional<std::string_view>> Receive(Connection connection);

    // Whether with that connection the stream has ended, too: the other end said goodbye, or broke the rules.
    static bool IsEndForGood(const boost::system::system_error& endOfConnection);

    // Signs of life. A message is one, too.
    void AskForSign();
    bool TakeSign();  // whether anything has come since the last call; call it often
    bool TakeWord();  // whether anything was said since then

    // What it takes to go on with the stream after a restart.
    struct Memory {
        uint64_t Received = 0;
        uint64_t Confirmed = 0;
        std::vector<Message> Unconfirmed;
    };
    Memory Remember() const;
    explicit RoomStream(Memory memory);
    RoomStream() = default;

    void Break();   // the connection, not the stream
    void Finish();  // what was sent still goes out, if there is a connection

private:
    void AnswerIfQuiet();
    bool Confirm(uint64_t receivedThere);
    void TakeNote(std::string_view note);
    void TellReceived(std::string_view mark = "");
    void NoteWord();

    Connection _connection;
    bool _isInStep = false;  // the other end has said how much it has got
    std::deque<Message> _unconfirmed;
    size_t _unconfirmedBytes = 0;
    uint64_t _confirmed = 0;
    uint64_t _received = 0;
    size_t _untoldBytes = 0;  // received since the other end was told how much
    bool _hasSign = false;
    bool _hasWord = false;
    std::chrono::steady_clock::time_point _lastSaid;
};

}  // namespace Engine
