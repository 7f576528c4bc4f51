// The room client's connection to the server, from the first knock to the end.
#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "platform/rooms/Room.h"
#include "platform/rooms/ServerAddress.h"

namespace boost::asio {
class io_context;
}

namespace Engine {

class RoomLink {
public:
    class Receiver {
    public:
        virtual void OnOpened() = 0;
        virtual void OnMessage(std::string_view bytes) = 0;
        virtual void OnLost(RoomAnswer why) = 0;  // the last call

    protected:
        ~Receiver() = default;
    };

    RoomLink(boost::asio::io_context& io, const ServerAddress& address, Receiver& receiver);

    // What was sent still goes out; the receiver hears nothing more.
    ~RoomLink();

    void Send(std::string message);

private:
    struct Connection;
    std::shared_ptr<Connection> _connection;
};

}  // namespace Engine
