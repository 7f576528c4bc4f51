#include "game/records/LogMessage.h"

#include "base/Clock.h"
#include "base/Singletons.h"

namespace Tavrinomek::Common {

namespace {

struct LogMessageCounter {
    uint64_t Next = 0;
};

}  // namespace

LogMessage::LogMessage(std::string message, std::string details)
    : Id(Singletons::Get<LogMessageCounter>().Next++),
      Time(Clock::Instance().UtcNow()),
      Message(std::move(message)),
      Details(std::move(details)) {}

std::string LogMessage::ToString() const {
    return fmt::format("[{}][{}][{}] {}\n{}", Id, Time.ToString(), Time.Ticks(), Message, Details);
}

}  // namespace Tavrinomek::Common
