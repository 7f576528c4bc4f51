#include "cloud/DominoesAuthPassportProvider.h"

#include "base/UniqueId.h"
#include "cloud/ClientData.h"
#include "cloud/EternalConfig.h"
#include "cloud/ImportDataProvider.h"
#include "core/Log.h"
#include "platform/device/Device.h"

namespace Tavrinomek::Common {

namespace {

AuthorizationForm::ImportDataForm GetImportData() {
    const auto dominoesStyles = ImportDataProvider::GetPlayerDominoesStyles();
    const auto appStyles = ImportDataProvider::GetPlayerApplicationStyles();
    return {.chips = ImportDataProvider::GetPlayerBalance(),
            .dominoesStyle = {dominoesStyles.begin(), dominoesStyles.end()},
            .appStyles = {appStyles.begin(), appStyles.end()}};
}

}  // namespace

DominoesAuthPassportProvider::DominoesAuthPassportProvider()
    : DominoesAuthPassportProvider(ProfileOfSettings::Instance().shared_from_this()) {}

Task<AuthorizationForm> DominoesAuthPassportProvider::GetPassport() {
    const bool isRandomUser = ImportDataProvider::IsPlayFabRandomModeEnabled();
    const auto account = co_await FindAccount();
    AuthorizationForm passport{.gameId = EternalConfig::Instance().GameId,
                               .deviceId = isRandomUser ? NewUniqueId() + "-sandbox" : Device::Id(),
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
