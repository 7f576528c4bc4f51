// Looks for messages that harm the room service or its clients:
//
//     cmake --preset fuzz && cmake --build build/fuzz --target fuzz_rooms
//     build/fuzz/fuzz_rooms -max_total_time=60 -max_len=4096 /tmp/found tests/fuzz/rooms
//
// An input is a conversation: messages with an empty line between them, each after the number of its client.
#include "base/Log.h"
#include "server/rooms/RoomService.h"

namespace {

using namespace Engine;
using namespace Tavrinomek::Common;

struct Connection final : RoomConnection {
    void Send(Message message) override { DecodeMessage<ServerMessage>(*message); }
    void ExpectBytes(size_t) override {}
    void Close() override { IsClosed = true; }

    bool IsClosed = false;
};

void ReadAsClient(std::string_view message) {
    try {
        DecodeMessage<ServerMessage>(message);
    } catch (const JsonError&) {
        // Refused, as it should be.
    }
}

}  // namespace

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    SetDevelopmentBuild(false);
    RoomService service;
    std::array<Connection, 3> clients;
    std::string_view rest(reinterpret_cast<const char*>(data), size);
    while (!rest.empty()) {
        const size_t length = std::min(rest.find("\n\n"), rest.size());
        const std::string_view message = rest.substr(0, length);
        rest.remove_prefix(std::min(length + 2, rest.size()));
        if (message.empty()) continue;

        ReadAsClient(message.substr(1));
        Connection& client = clients[uint8_t(message[0]) % clients.size()];
        if (!client.IsClosed) service.Receive(client, message.substr(1));
    }
    for (Connection& client : clients) service.Forget(client);
    if (service.RoomCount() != 0) std::abort();  // rooms without anybody would fill the memory
    return 0;
}
