/*
 * Reads and writes three player ids as text in the device preferences, each under its own key. No
 * copy is kept here, so each getter asks the preferences again.
 */
#include "cloud/ClientData.h"

#include "platform/device/Preferences.h"

namespace Tavrinomek::Common {

namespace {

// Ids already stored are found only under these exact keys; a changed key would lose them.
constexpr const char* PlayFabIdKey = "tk-d-d-c-sd-playfab-id";
constexpr const char* PlayerIdKey = "tk-d-d-c-sd-player-id";
constexpr const char* UserIdKey = "tk-d-d-c-sd-user-id";

}  // namespace

std::string ClientData::PlayFabId() { return Preferences::Instance().GetText(PlayFabIdKey); }
std::string ClientData::PlayerId() { return Preferences::Instance().GetText(PlayerIdKey); }
std::string ClientData::UserId() { return Preferences::Instance().GetText(UserIdKey); }

void ClientData::SetPlayFabId(const std::string& id) { Preferences::Instance().SetText(PlayFabIdKey, id); }
void ClientData::SetPlayerId(const std::string& id) { Preferences::Instance().SetText(PlayerIdKey, id); }
void ClientData::SetUserId(const std::string& id) { Preferences::Instance().SetText(UserIdKey, id); }

}  // namespace Tavrinomek::Common
