#include "session/PlayerRegistration.h"

#include "base/Clock.h"
#include "core/Log.h"
#include "core/text/Localization.h"
#include "core/text/StringIds.h"
#include "repositories/GameRepository.h"
#include "repositories/PlayersRepository.h"
#include "storage/stores/SettingsRepository.h"

namespace Tavrinomek::Common {

namespace {

DominoesPlayer Introduce(const std::optional<PlayerProfile>& profile, const SettingsRepository& settings,
                         GameMode gameMode) {
    DominoesPlayer player;
    player.Name = "Anonymous";
    player.RegistrationDate = Clock::Instance().UtcNow();
    if (profile) {
        player.FirebaseUserId = profile->UserId;
        player.FirebasePlayerId = profile->Id;
        player.Name = profile->Nickname;
        player.Avatar = profile->AvatarUrl;
        player.Country = profile->Country;
        player.RegistrationDate = profile->CreatedAt;
    }
    if (gameMode == GameMode::Solo) player.Name = ToText(StringId::You);
    player.DicesStyle = settings.ActiveDominoesStyle.Get().Value;
    player.ApplicationStyle = settings.ActiveApplicationStyle.Get().Value;
    return player;
}

}  // namespace

Task<> RegisterPlayer(std::shared_ptr<IPlayersRepository> players, std::shared_ptr<IGameRepository> game,
                      const SettingsRepository& settings, GameMode gameMode) {
    try {
        for (const auto mode : {LoadingMode::Local, LoadingMode::Remote})
            game->SetPlayerProperties(Introduce(co_await players->GetPlayerProfile(mode, ""), settings, gameMode));
    } catch (const std::exception& failure) {
        Log::Warning(failure);
    }
}

}  // namespace Tavrinomek::Common
