#include "game/records/LogMessage.h"

#include "platform/base/Clock.h"
#include "platform/base/Singletons.h"

namespace Tavrinomek::Common {

namespace {

struct LogMessageCounter {
    uint64_t Next = 0;
};

}  // namespace

LogMessage::LogMessage(std::string message, std::string details)
    : Id(Engine::Singletons::Get<LogMessageCounter>().Next++),
      Time(Engine::Clock::Instance().UtcNow()),
      Message(std::move(message)),
      Details(std::move(details)) {}

std::string LogMessage::ToString() const {
    return fmt::format("[{}][{}][{}] {}\n{}", Id, Time.ToString(), Time.Ticks(), Message, Details);
}

}  // namespace Tavrinomek::Common
