// Makes the game look and sound as the settings say, at the start and whenever one of them changes.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "base/flow/Disposable.h"
#include "storage/stores/SettingsRepository.h"

namespace Tavrinomek::Common {

// The application creates it at its start and destroys it at its end; the settings take effect with Initialize.
class DominoesEnvironment : public std::enable_shared_from_this<DominoesEnvironment> {
public:
    static void Create();
    static void Destroy();
    static std::shared_ptr<DominoesEnvironment> Instance();  // null until it is created

    void Initialize(SettingsRepository& settings = SettingsRepository::Instance());

private:
    CompositeDisposable _subscriptions;
};

class IEnvironmentRepository {
public:
    virtual ~IEnvironmentRepository() = default;

    virtual void Initialize() = 0;  // throws when the application has created no environment

    // The ids of everything that players can choose from.
    virtual std::vector<std::string> GetApplicationStyles() const = 0;
    virtual std::vector<std::string> GetDominoesStyles() const = 0;
};

class EnvironmentRepository : public IEnvironmentRepository {
public:
    void Initialize() override;
    std::vector<std::string> GetApplicationStyles() const override;
    std::vector<std::string> GetDominoesStyles() const override;
};

}  // namespace Tavrinomek::Common
