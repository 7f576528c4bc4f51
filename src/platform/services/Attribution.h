// The service that finds out where a player has heard of the game, and is told what they do in it.
#pragma once

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>

#include "platform/services/EventsFile.h"
#include "platform/services/ServiceSettings.h"

namespace Engine {

class IAttributionService {
public:
    using Data = std::map<std::string, std::string>;

    virtual ~IAttributionService() = default;

    // May throw. What is known about the installation comes once, from any thread; none when nothing can be found out.
    virtual void Start(const std::string& devKey, const std::string& storeAppId,
                       std::function<void(std::optional<Data>)> onData) = 0;
    virtual void SendEvent(const std::string& event, const EventsFile::Args& args) = 0;
    virtual std::string DeviceId() const = 0;
};

// Knows of every installation what the settings say, and sends nothing anywhere.
class AttributionRecorder final : public IAttributionService, public std::enable_shared_from_this<AttributionRecorder> {
public:
    // Refuses: can't be started. Fails: finds nothing out.
    struct Settings : ServiceBehaviour {
        Data Installation;
        std::string File;  // gets every event; see EventsFile
    };

    static AttributionRecorder& Instance();
    AttributionRecorder();  // as the settings file says
    explicit AttributionRecorder(Settings settings) : _settings(std::move(settings)) {}

    void Start(const std::string& devKey, const std::string& storeAppId,
               std::function<void(std::optional<Data>)> onData) override;
    void SendEvent(const std::string& event, const EventsFile::Args& args) override;
    std::string DeviceId() const override;

private:
    Task<> FindOut(std::function<void(std::optional<Data>)> onData);

    const Settings _settings;
};
BOOST_DESCRIBE_STRUCT(AttributionRecorder::Settings, (ServiceBehaviour), (Installation, File))

}  // namespace Engine
