// The room client's link to the server, from the first knock to the end. Where its connection is lost or goes silent,
// as between two networks, it opens another one and goes on there.
#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "base/Task.h"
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

    // The receiver hears nothing more. What was sent still goes out, if there is a connection.
    ~RoomLink();

    void Step();  // once a frame
    void Send(std::string message);

    // Whether the server has got all that was sent. Comes when it has, or when the link is over without that.
    Task<bool> Delivery();

    // The receiver hears nothing more, but the link goes on until the server has got all that was sent, or can't be
    // reached for too long.
    void Leave();
    bool IsOver() const;
    const ServerAddress& Address() const;

private:
    struct Connection;
    boost::asio::io_context& _io;
    std::shared_ptr<Connection> _connection;
};

}  // namespace Engine
