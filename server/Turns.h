// Work that is done one piece after the other. Each address in the network has a line of its own, and the lines take
// turns. So whoever comes with a crowd waits behind it, and nobody else does.
#pragma once

#include <functional>
#include <map>
#include <mutex>
#include <queue>
#include <string>

#include <boost/asio/post.hpp>

namespace Tavrinomek::Common {

class Turns {
public:
    using Work = std::function<void()>;

    // Any thread may call it. For each call the executor, which has a single thread, does the piece whose turn it is.
    template <class Executor>
    void Post(const Executor& executor, const std::string& address, Work work) {
        {
            const std::lock_guard lock(_mutex);
            _lines[address].push(std::move(work));
        }
        boost::asio::post(executor, [this] { TakeNext()(); });
    }

    void Clear() { _lines.clear(); }  // once the executor has ended

private:
    Work TakeNext() {
        const std::lock_guard lock(_mutex);
        auto line = _lines.upper_bound(_lastAddress);
        if (line == _lines.end()) line = _lines.begin();
        _lastAddress = line->first;
        Work next = std::move(line->second.front());
        line->second.pop();
        if (line->second.empty()) _lines.erase(line);
        return next;
    }

    std::mutex _mutex;
    std::map<std::string, std::queue<Work>> _lines;  // none is empty
    std::string _lastAddress;                        // whose turn it was
};

}  // namespace Tavrinomek::Common
