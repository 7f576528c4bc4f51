// A web server on this machine for one test: it gives each request, as text, to the test and sends back what the test
// says, byte for byte.
#pragma once

#include <atomic>
#include <functional>
#include <stdexcept>
#include <string>
#include <thread>

#include <arpa/inet.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

namespace Engine {

class LoopbackServer {
public:
    using Handler = std::function<std::string(const std::string& request)>;  // called in the server's thread

    explicit LoopbackServer(Handler handler)
        : _handler(std::move(handler)), _listener(socket(AF_INET, SOCK_STREAM, 0)) {
        sockaddr_in address{.sin_family = AF_INET, .sin_port = 0, .sin_addr = {htonl(INADDR_LOOPBACK)}, .sin_zero = {}};
        socklen_t size = sizeof address;
        auto* const generic = reinterpret_cast<sockaddr*>(&address);
        if (bind(_listener, generic, size) != 0 || listen(_listener, 16) != 0) throw std::runtime_error("no server");
        getsockname(_listener, generic, &size);
        _port = ntohs(address.sin_port);
        _thread = std::thread([this] { Serve(); });
    }

    ~LoopbackServer() {
        _isEnding = true;
        shutdown(_listener, SHUT_RDWR);
        _thread.join();
        close(_listener);
    }

    std::string Address(const std::string& path = "/", const std::string& host = "127.0.0.1") const {
        return "http://" + host + ":" + std::to_string(_port) + path;
    }

    int RequestCount() const { return _requestCount; }

    static std::string Answer(const std::string& body, const std::string& status = "200 OK",
                              const std::string& headers = "") {
        return "HTTP/1.1 " + status + "\r\nConnection: close\r\nContent-Length: " + std::to_string(body.size()) +
               "\r\n" + headers + "\r\n" + body;
    }

private:
    void Serve() {
        for (int client; (client = accept(_listener, nullptr, nullptr)) >= 0; close(client)) {
            const std::string request = Read(client);
            ++_requestCount;
            const std::string answer = _handler(request);
            for (size_t sent = 0; sent < answer.size();) {
                const auto count = send(client, answer.data() + sent, answer.size() - sent, MSG_NOSIGNAL);
                if (count <= 0) break;
                sent += size_t(count);
            }
        }
    }

    std::string Read(int client) const {
        std::string request;
        char part[4096];
        while (!IsWhole(request) && !_isEnding) {
            pollfd incoming{.fd = client, .events = POLLIN, .revents = 0};
            if (poll(&incoming, 1, 10) == 0) continue;
            const auto count = recv(client, part, sizeof part, 0);
            if (count <= 0) break;
            request.append(part, size_t(count));
        }
        return request;
    }

    static bool IsWhole(const std::string& request) {
        const auto end = request.find("\r\n\r\n");
        if (end == std::string::npos) return false;
        const auto length = request.find("Content-Length: ");
        return length == std::string::npos || request.size() - end - 4 >= std::stoul(request.substr(length + 16));
    }

    Handler _handler;
    int _listener;
    int _port = 0;
    std::atomic<int> _requestCount = 0;
    std::atomic<bool> _isEnding = false;
    std::thread _thread;
};

}  // namespace Engine
