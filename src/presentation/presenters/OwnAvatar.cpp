/*
 * Looks up the player's profile with LoadingMode::Local and maps its picture to an image path; a
 * missing profile or picture gives an empty string.
 */
#include "presentation/presenters/OwnAvatar.h"

#include "presentation/mappers/ImagePathMappers.h"
#include "repositories/PlayersRepository.h"

namespace Tavrinomek::Common {

Task<std::string> LoadOwnAvatar(std::shared_ptr<IPlayersRepository> players) {
    const auto profile = co_await players->GetPlayerProfile(LoadingMode::Local, "");
    co_return profile && !profile->AvatarUrl.empty() ? AvatarImagePathMapper::Map(profile->AvatarUrl) : "";
}

}  // namespace Tavrinomek::Common
