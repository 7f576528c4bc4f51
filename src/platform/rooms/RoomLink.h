// The room client's link to the server, from the first knock to the end. Where its connection is lost or goes silent,
// as between two networks, it opens another one and goes on there.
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
        virtual void OnSilence(bool isSilent) = 0;  // nothing comes for the time being, and the end of that
        virtual void OnLost(RoomAnswer why) = 0;    // the last call

    protected:
        ~Receiver() = default;
    };

    RoomLink(boost::asio::io_context& io, const ServerAddress& address, Receiver& receiver);

    // What was sent still goes out; the receiver hears nothing more.
    ~RoomLink();

    void Step();  // once a frame
    void Send(std::string message);

private:
    struct Connection;
    boost::asio::io_context& _io;
    std::shared_ptr<Connection> _connection;
};

}  // namespace Engine
