#include "repositories/UsersRepository.h"

#include "cloud/ClientData.h"
#include "cloud/DominoesCloudServices.h"
#include "core/Log.h"
#include "storage/database/CommonDatabase.h"

namespace Tavrinomek::Common {

Task<> UsersRepository::UpdateUser(std::string userName, std::string avatar, std::string country) {
    if (country.empty() && ClientData::HasPlayerId()) country = KnownCountry();
    UpdateUserForm form{.globalUser = {.userId = ClientData::UserId(), .locations = country},
                        .gameClient = {.displayName = userName, .avatarUrl = avatar}};
    const auto response = co_await _cloud.Users->UpdateUser(std::move(form));
    if (!response.IsSuccess()) throw std::runtime_error("the cloud refuses the profile: " + response.message);
    UpdateLocalUser(userName, avatar, country);
}

std::string UsersRepository::KnownCountry() const {
    Log::PublicWarning("IUsersRepository.UpdateUser called with empty 'country' - replaced with local value!");
    const auto player = _cache.Players.Find(ClientData::PlayerId());
    if (player && !player->Country.empty()) return player->Country;
    Log::PublicWarning("IUsersRepository.UpdateUser replace 'country' with local value failed!");
    return {};
}

void UsersRepository::UpdateLocalUser(const std::string& userName, const std::string& avatar,
                                      const std::string& country) const {
    const std::string playerId = ClientData::PlayerId();
    KeptAnswers::About(CloudTopic::Players).Change();
    const bool isSaved = SaveInTransaction([&] {
        _cache.UpdatePlayerInfo(playerId, userName, avatar);
        if (!country.empty()) _cache.UpdatePlayerCountry(playerId, country);
    });
    if (isSaved) _cache.Players.NotifyDataSetChanged();
}

Task<> UsersRepository::DeleteUser() {
    const auto deletion = _cloud.Users->DeleteUser();
    co_await deletion.Settled();
    _cloud.SignOut();
    if (deletion.IsFaulted()) std::rethrow_exception(deletion.Failure());
}

}  // namespace Tavrinomek::Common
