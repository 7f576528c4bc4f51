#include "cloud/DominoesAuthPassportProvider.h"

#include "app/device/DerivedSecret.h"
#include "base/UniqueId.h"
#include "cloud/ClientData.h"
#include "cloud/EternalConfig.h"
#include "cloud/ImportDataProvider.h"
#include "core/Log.h"
#include "platform/device/Device.h"
#include "platform/device/KeptText.h"
#include "platform/web/WebAddress.h"

namespace Tavrinomek::Common {

namespace {

AuthorizationForm::ImportDataForm GetImportData() {
    const auto dominoesStyles = ImportDataProvider::GetPlayerDominoesStyles();
    const auto appStyles = ImportDataProvider::GetPlayerApplicationStyles();
    return {.chips = ImportDataProvider::GetPlayerBalance(),
            .dominoesStyle = {dominoesStyles.begin(), dominoesStyles.end()},
            .appStyles = {appStyles.begin(), appStyles.end()}};
}

// Whoever knows the id by which a server finds an account can have that account. So each server on another machine gets
// one of its own, but for the one that knows the device's id from earlier versions of the game. It stays when the
// server moves to another host.
std::string GetDeviceId() {
    const std::string knowing = GetKeptText("server-with-device-id", [] {
        const std::string host = FirebaseClient::LastHost();
        return host.empty() ? "none" : host;
    });
    const auto& provider = DefaultHostProvider::Instance();
    const std::string hosts[] = {provider.StartHost(), provider.GetHost()};
    const auto distant = std::ranges::find_if(hosts, [](const std::string& host) {
        const auto address = WebAddress::Parse(host);
        return address && !address->IsOnThisMachine();
    });
    const bool mayKnowDevice = distant == std::end(hosts) || std::ranges::count(hosts, knowing) > 0;
    if (mayKnowDevice) return Device::Id();
    return DeriveSecret(GetKeptText("device-secret", NewUniqueId), "account at " + *distant);
}

}  // namespace

DominoesAuthPassportProvider::DominoesAuthPassportProvider()
    : DominoesAuthPassportProvider(ProfileOfSettings::Instance().shared_from_this()) {}

// What finds the accounts again has to lie in files of its own from the first start on. The next sign-in may come weeks
// later, and the preferences may be damaged by then.
DominoesAuthPassportProvider::DominoesAuthPassportProvider(std::shared_ptr<IPlayerProfileService> profiles)
    : _profiles(std::move(profiles)) {
    Device::Id();
    GetDeviceId();
}

Task<AuthorizationForm> DominoesAuthPassportProvider::GetPassport() {
    const bool isRandomUser = ImportDataProvider::IsPlayFabRandomModeEnabled();
    const auto account = co_await FindAccount();
    AuthorizationForm passport{.gameId = EternalConfig::Instance().GameId,
                               .deviceId = isRandomUser ? NewUniqueId() + "-sandbox" : GetDeviceId(),
                               .origination = "Android",
                               .deviceModel = Device::Instance().Model,
                               .osInfo = Device::Instance().OperatingSystem,
                               .clientVersion = EternalConfig::FirebaseApiClientVersion,
                               .import = GetImportData()};
    if (ImportDataProvider::IsPlayFabIgnoreModeEnabled()) co_return passport;

    passport.playFabId = isRandomUser ? ImportDataProvider::GetRandomPlayFabId() : account.Id;
    if (passport.playFabId.empty()) co_return passport;
    ClientData::SetPlayFabId(passport.playFabId);
    if (!isRandomUser) {
        passport.displayName = account.Nickname;
        passport.avatarUrl = account.Avatar;
    }
    co_return passport;
}

// Without the service the player is signed in all the same.
Task<PlayerAccount> DominoesAuthPassportProvider::FindAccount() {
    try {
        co_return co_await _profiles->LogIn(Device::Id());
    } catch (const std::exception& failure) {
        Log::Warning(failure);
    }
    co_return PlayerAccount{};
}

void DominoesAuthPassportProvider::OnAccessGranted(const std::string& userId, const std::string& playerId) {
    ClientData::SetUserId(userId);
    ClientData::SetPlayerId(playerId);
}

}  // namespace Tavrinomek::Common
