// The service that hears of errors.
#pragma once

#include <memory>

#include "game/records/DominoesEvents.h"

namespace Tavrinomek::Common {

class AppmetricaService;

class IAppmetricaRepository {
public:
    virtual ~IAppmetricaRepository() = default;

    virtual void Initialize(const std::string& apiKey) = 0;
    virtual void SetUserProperty(const std::string& key, const std::string& value) = 0;

    // Events before the initialisation are sent with it.
    virtual void LogEvent(const std::string& eventName, const EventArgs& args) = 0;
};

class AppmetricaRepositrory final : public IAppmetricaRepository {
public:
    AppmetricaRepositrory();
    explicit AppmetricaRepositrory(std::shared_ptr<AppmetricaService> service) : _service(std::move(service)) {}

    void Initialize(const std::string& apiKey) override;
    void SetUserProperty(const std::string& key, const std::string& value) override;
    void LogEvent(const std::string& eventName, const EventArgs& args) override;

private:
    const std::shared_ptr<AppmetricaService> _service;
};

}  // namespace Tavrinomek::Common
