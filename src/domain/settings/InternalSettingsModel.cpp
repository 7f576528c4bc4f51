#include "domain/settings/InternalSettingsModel.h"

#include "core/Collections.h"
#include "core/Log.h"
#include "repositories/AuthSettingsRepository.h"
#include "repositories/BalanceRepository.h"
#include "repositories/HostSettingsRepository.h"
#include "repositories/MiniGamesRepository.h"

namespace Tavrinomek::Common {

namespace {

std::string TicketPrizeOf(const MiniGame& adGame) {
    const auto prize = std::ranges::find(adGame.Prizes, CurrencyId::Tickets, &MiniGamePrize::Currency);
    if (prize == adGame.Prizes.end()) throw std::logic_error("the ad game has no ticket to win");
    return prize->Id;
}

}  // namespace

InternalSettingsModel::InternalSettingsModel()
    : InternalSettingsModel({std::make_shared<BalanceRepository>(), std::make_shared<MiniGamesRepository>(),
                             std::make_shared<HostSettingsRepository>(), std::make_shared<AuthSettingsRepository>()}) {}

Task<> InternalSettingsModel::Initialize() {
    ShowAuthSettings();
    _cloudHosts.Set(_services.HostSettings->GetCloudHosts());

    const auto local = co_await LoadMiniGames(LoadingMode::Local);
    const auto remote = co_await LoadMiniGames(LoadingMode::Remote);
    const auto games = With(remote, local);
    const auto adGame = std::ranges::find(games, MiniGameId::AdGame, &MiniGame::Id);
    const auto jackpotGame = std::ranges::find(games, MiniGameId::Jackpot, &MiniGame::Id);
    if (adGame == games.end() || jackpotGame == games.end()) throw std::runtime_error("load mini-games failed!");
    _adGame = *adGame;
    _jackpotGame = *jackpotGame;
}

Task<std::vector<MiniGame>> InternalSettingsModel::LoadMiniGames(LoadingMode loadingMode) {
    try {
        co_return co_await _services.MiniGames->GetMiniGames(loadingMode);
    } catch (const std::exception& failure) {
        Log::Warning(failure);
        co_return std::vector<MiniGame>();
    }
}

void InternalSettingsModel::ShowAuthSettings() {
    _randomUserAuthEnabled.Set(_services.AuthSettings->IsRandomUserAuthEnabled());
    _ignorePlayFabAuthEnabled.Set(_services.AuthSettings->IsIgnorePlayFabAuthEnabled());
}

void InternalSettingsModel::ToggleRandomUserAuthMode() {
    auto& settings = *_services.AuthSettings;
    settings.SetRandomUserAuthEnabled(!settings.IsRandomUserAuthEnabled());
    ShowAuthSettings();
}

void InternalSettingsModel::ToggleIgnorePlayFabAuthMode() {
    auto& settings = *_services.AuthSettings;
    settings.SetIgnorePlayFabAuthEnabled(!settings.IsIgnorePlayFabAuthEnabled());
    ShowAuthSettings();
}

void InternalSettingsModel::SetActiveCloudHost(const std::string& host) {
    _services.HostSettings->SetActiveHost(host);
    _cloudHosts.Set(_services.HostSettings->GetCloudHosts());
}

Task<OperationResult> InternalSettingsModel::SpendAllCurrencies() {
    const auto balance = co_await _services.Balance->GetPlayerBalance(LoadingMode::Remote);
    std::vector<Task<>> spends;
    for (const auto& [currency, amount] : balance.Currencies)
        spends.push_back(WithoutResult(_services.Balance->SpendPlayerBalance(currency, amount, {})));
    co_await WhenAll(spends);
    co_return OperationResult::Success;
}

Task<> InternalSettingsModel::WinTicket(std::string prizeId) {
    co_await _services.MiniGames->PlayMiniGame(MiniGameId::AdGame, CurrencyId::None, 0, prizeId, {});
}

Task<OperationResult> InternalSettingsModel::GetJackpotTicket() {
    co_await WinTicket(TicketPrizeOf(_adGame));
    co_return OperationResult::Success;
}

Task<OperationResult> InternalSettingsModel::WinJackpot() {
    const auto ticket = TicketPrizeOf(_adGame);
    const auto jackpot = _jackpotGame.GetMaxPrize(CurrencyId::Chips);
    if (!jackpot) throw std::logic_error("the jackpot has no chips to win");
    co_await WinTicket(ticket);
    co_await _services.MiniGames->PlayMiniGame(MiniGameId::Jackpot, CurrencyId::Tickets, 0, jackpot->Id, {});
    co_return OperationResult::Success;
}

}  // namespace Tavrinomek::Common
