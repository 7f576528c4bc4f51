// Who has come from one address in the network to a stranger at another one, and has had no game there yet. They aren't
// led there again soon; and once several have waited there nobody is, until a game begins or some time has passed.
// Those who share an address always meet.
#pragma once

#include <chrono>
#include <map>
#include <string>
#include <vector>

namespace Tavrinomek::Common {

struct Visit {
    std::string Host;     // the address of whoever has the room
    std::string Address;  // of the visitor
    std::string UserId;
    std::chrono::milliseconds Start{};
};

class Visits {
public:
    bool MayBegin(const Visit& visit) const;
    void Begin(Visit visit);
    void EndWithGame(const Visit& visit);
    void EndByVisitor(const Visit& visit);  // the host is still there

    void PassTime(std::chrono::milliseconds time);

private:
    std::map<std::string, std::vector<Visit>> _visits;  // by host
    std::chrono::milliseconds _now{};
};

}  // namespace Tavrinomek::Common
