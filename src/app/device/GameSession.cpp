/*
 * Reads this session's number and stores the one for the next.
 */
#include "app/device/GameSession.h"

#include "platform/device/Preferences.h"

namespace Tavrinomek::Core {

namespace {

constexpr const char* DataSessionKey = "ocg-ogs-session-id";

}  // namespace

GameSession::GameSession() : _id(Preferences::Instance().GetInt(DataSessionKey)) {}

// Calling it twice still counts one session, because _id doesn't change.
void GameSession::StartSession() const { Preferences::Instance().SetInt(DataSessionKey, _id + 1); }

}  // namespace Tavrinomek::Core
