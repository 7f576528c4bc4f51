// The service that hears of errors.
#pragma once

#include "game/records/DominoesEvents.h"

namespace Tavrinomek::Common {

class IAppmetricaRepository {
public:
    virtual ~IAppmetricaRepository() = default;

    virtual void Initialize(const std::string& apiKey) = 0;
    virtual void SetUserProperty(const std::string& key, const std::string& value) = 0;

    // Events before the initialisation are sent with it.
    virtual void LogEvent(const std::string& eventName, const EventArgs& args) = 0;
};

}  // namespace Tavrinomek::Common
