// Which server of cloud functions the game talks to.
#pragma once

#include <memory>
#include <string>

namespace Tavrinomek::Common {

class IHostProvider {
public:
    virtual ~IHostProvider() = default;

    // Such as "https://example.org", without a path. Asked for every request, so that a change holds at once.
    virtual std::string GetHost() const = 0;
};

// The host that a developer has chosen; else the one that the remote configuration names; else the one that the game
// was started with.
class DefaultHostProvider final : public IHostProvider, public std::enable_shared_from_this<DefaultHostProvider> {
public:
    static DefaultHostProvider& Instance();

    DefaultHostProvider();  // the configured one, or the server on which the players meet
    explicit DefaultHostProvider(std::string startHost) : _startHost(std::move(startHost)) {}

    std::string GetHost() const override { return ActiveHost(); }

    const std::string& StartHost() const { return _startHost; }
    std::string DefaultHost() const;
    std::string ActiveHost() const;
    void SetDefaultHost(const std::string& host);
    void SetActiveHost(const std::string& host);

private:
    const std::string _startHost;
};

}  // namespace Tavrinomek::Common
