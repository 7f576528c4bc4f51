// A server on loopback that does its work in the frames of the test, and counts their time. So an answer takes a few
// frames, and an outage the same time for everybody, however busy the machine is.
#pragma once

#include "base/Clock.h"
#include "base/FrameLoop.h"
#include "platform/device/DataFolder.h"
#include "server/Server.h"
#include "server/cloud/CloudFunctions.h"

namespace Tavrinomek::Common {

// Once more after the singletons were cleared.
inline void WorkInFrames(const std::shared_ptr<Server>& server) {
    FrameLoop::Instance().AddStep(FramePhase::Input, [weak = std::weak_ptr(server)] {
        if (const auto working = weak.lock()) working->Work(Clock::Instance().RealDeltaTime());
    });
}

inline std::shared_ptr<Server> StartTestServer(ServerSettings settings) {
    settings.HasThreads = false;
    settings.BytesPerSecond = 1 << 30;  // of real seconds, in which a test plays for hours
    std::shared_ptr<Server> server = Server::Start(std::move(settings));
    WorkInFrames(server);
    return server;
}

inline std::shared_ptr<Server> StartTestServer() {
    ServerSettings settings{.Address = {.Port = 0}};
    AddCloudFunctions(settings.Functions, {.Folder = DataFolder::Path() / "server", .Now = {}});
    return StartTestServer(std::move(settings));
}

}  // namespace Tavrinomek::Common
