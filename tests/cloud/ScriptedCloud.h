// A cloud on loopback that notes what it is asked and answers by a script.
#pragma once

#include <deque>
#include <mutex>

#include "cloud/CloudProtocol.h"
#include "cloud/DominoesAuthPassportProvider.h"
#include "cloud/DominoesCloudServices.h"
#include "core/Collections.h"
#include "server/Server.h"
#include "tests/base/Waiting.h"

namespace Tavrinomek::Common {

class ScriptedCloud {
public:
    // Signs everybody in as the same player, each time with a new token, and has nothing else to say.
    ScriptedCloud() { Start(0); }

    std::string Host() const { return _server->Address().HttpAddress(); }

    void Stop() { _server.reset(); }
    void StartAgain() { Start(_port); }

    // The next answers to that path; once they are used up, 200 and an empty result.
    void Answer(const std::string& path, std::deque<HttpRouter::Response> answers) {
        const std::lock_guard lock(_mutex);
        _answers[path] = std::move(answers);
    }

    std::vector<HttpRouter::Request> Asked(const std::string& path) const {
        const std::lock_guard lock(_mutex);
        return Filter(_asked, [&](const auto& request) { return request.Target.starts_with(path); });
    }

private:
    void Start(uint16_t port) {
        ServerSettings settings{.Address = {.Port = port}};
        for (const char* path : {CloudPaths::CreateUser, CloudPaths::HealthCheck, CloudPaths::GetWallet,
                                 CloudPaths::GetPlayer, CloudPaths::GetShopItems, CloudPaths::SendGameResult})
            settings.Functions.Add(path, [this, path](const HttpRouter::Request& request) {
                const std::lock_guard lock(_mutex);
                _asked.push_back(request);
                return NextAnswer(path);
            });
        _server = Server::Start(std::move(settings));
        _port = _server->Address().Port;
    }

    HttpRouter::Response NextAnswer(const std::string& path) {
        auto& answers = _answers[path];
        if (!answers.empty()) {
            const auto answer = answers.front();
            answers.pop_front();
            return answer;
        }
        if (path != CloudPaths::CreateUser) return {200, R"({"result":{"wallet":[]}})"};
        const std::string token = "token " + std::to_string(++_signIns);
        return {200, R"({"response":"ok","userId":"u-1","playerId":"p-1","gameToken":")" + token + "\"}"};
    }

    mutable std::mutex _mutex;  // the server asks from its own thread
    std::map<std::string, std::deque<HttpRouter::Response>> _answers;
    std::vector<HttpRouter::Request> _asked;
    int _signIns = 0;
    uint16_t _port = 0;
    std::unique_ptr<Server> _server;
};

}  // namespace Tavrinomek::Common
