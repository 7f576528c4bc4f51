// Work that is done one piece after the other. Each address in the network has a line of its own, and the lines take
// turns. So whoever comes with a crowd waits behind it, and nobody else does. Any thread may use it.
#pragma once

#include <functional>
#include <list>
#include <map>
#include <mutex>
#include <string>

namespace Tavrinomek::Common {

class Turns {
public:
    using Work = std::function<void()>;

    void Add(const std::string& address, Work work) {
        const std::lock_guard lock(_mutex);
        _lines[address].push_back(std::move(work));
    }

    // To be called once for each piece.
    void WorkOnce() { TakeNext()(); }

    void Clear() { _lines.clear(); }

private:
    Work TakeNext() {
        const std::lock_guard lock(_mutex);
        auto line = _lines.upper_bound(_lastAddress);
        if (line == _lines.end()) line = _lines.begin();
        _lastAddress = line->first;
        Work next = std::move(line->second.front());
        line->second.pop_front();
        if (line->second.empty()) _lines.erase(line);
        return next;
    }

    std::mutex _mutex;
    std::map<std::string, std::list<Work>> _lines;
    std::string _lastAddress;  // whose turn it was
};

}  // namespace Tavrinomek::Common
