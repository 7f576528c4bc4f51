// Where the player has come from, and every event of the game for those who want to know what keeps players.
#pragma once

#include "base/Task.h"
#include "game/records/DominoesEvents.h"

namespace Tavrinomek::Common {

class AppsflyerService;

class IAppsflyerRepository {
public:
    virtual ~IAppsflyerRepository() = default;

    virtual void Initialize(const std::string& devKey, const std::string& storeAppId) = 0;

    // What is known about the installation; nothing when it doesn't arrive within ten seconds.
    virtual Task<std::map<std::string, std::string>> GetConversationData() = 0;
    virtual std::string GetAppsflyerId() const = 0;

    // Events before the initialisation are sent with it.
    virtual void LogEvent(const std::string& eventName, const EventArgs& args) = 0;
};

class AppsflyerRepository final : public IAppsflyerRepository,
                                  public std::enable_shared_from_this<AppsflyerRepository> {
public:
    AppsflyerRepository();
    explicit AppsflyerRepository(std::shared_ptr<AppsflyerService> service) : _service(std::move(service)) {}

    void Initialize(const std::string& devKey, const std::string& storeAppId) override;
    Task<std::map<std::string, std::string>> GetConversationData() override;
    std::string GetAppsflyerId() const override;
    void LogEvent(const std::string& eventName, const EventArgs& args) override;

private:
    const std::shared_ptr<AppsflyerService> _service;
};

}  // namespace Tavrinomek::Common
