// What only developers change: how the game signs in, which server it talks to, and what lies in the player's wallet.
#pragma once

#include "base/Task.h"
#include "base/flow/Property.h"
#include "game/records/CloudHost.h"
#include "game/records/MiniGame.h"
#include "game/records/Options.h"

namespace Tavrinomek::Common {

// Names are enough here, because the header only keeps shared pointers to these types and never
// calls them. Code that does call them has to include their full headers.
class IAuthSettingsRepository;
class IBalanceRepository;
class IHostSettingsRepository;
class IMiniGamesRepository;

// Must be owned by a shared_ptr before anything asks for shared_from_this, which otherwise throws
// std::bad_weak_ptr.
class InternalSettingsModel final : public std::enable_shared_from_this<InternalSettingsModel> {
public:
    struct Services {
        std::shared_ptr<IBalanceRepository> Balance;
        std::shared_ptr<IMiniGamesRepository> MiniGames;
        std::shared_ptr<IHostSettingsRepository> HostSettings;
        std::shared_ptr<IAuthSettingsRepository> AuthSettings;
    };
    InternalSettingsModel();
    explicit InternalSettingsModel(Services services) : _services(std::move(services)) {}

    Task<> Initialize();

    const IProperty<bool>& IsRandomUserAuthEnabled() const { return _randomUserAuthEnabled; }
    const IProperty<bool>& IsIgnorePlayFabAuthEnabled() const { return _ignorePlayFabAuthEnabled; }
    void ToggleRandomUserAuthMode();
    void ToggleIgnorePlayFabAuthMode();

    const IProperty<std::vector<CloudHost>>& CloudHosts() const { return _cloudHosts; }
    void SetActiveCloudHost(const std::string& host);

    // They fail, or give Success.
    Task<OperationResult> SpendAllCurrencies();
    Task<OperationResult> WinJackpot();
    Task<OperationResult> GetJackpotTicket();

private:
    void ShowAuthSettings();
    Task<std::vector<MiniGame>> LoadMiniGames(LoadingMode loadingMode);
    // The id comes by value, so that a coroutine keeps its own copy while it is suspended, even
    // when the caller passed a temporary.
    Task<> WinTicket(std::string prizeId);

    // Const, so the pointers stay those given at construction; the objects behind them can still
    // change.
    const Services _services;
    BehaviorProperty<bool> _randomUserAuthEnabled{false};
    BehaviorProperty<bool> _ignorePlayFabAuthEnabled{false};
    BehaviorProperty<std::vector<CloudHost>> _cloudHosts{{}};
    // Both games hold None until one is assigned, so whoever reads them has to reckon with that
    // value.
    MiniGame _adGame = MiniGame::None();
    MiniGame _jackpotGame = MiniGame::None();
};

}  // namespace Tavrinomek::Common
