#include "presentation/models/PlayerViewModels.h"

#include "core/text/Localization.h"
#include "core/text/StringIds.h"
#include "core/time/Dates.h"
#include "presentation/mappers/ImagePathMappers.h"

namespace Tavrinomek::Common {

namespace {

std::vector<ResourcesRowItemViewModel> MapRows(const std::vector<std::string>& ids,
                                               std::string (*mapPath)(const std::string& id)) {
    std::vector<ResourcesRowItemViewModel> rows((ids.size() + 1) / 2);
    for (size_t i = 0; i < ids.size(); ++i) (i % 2 ? rows[i / 2].Bottom : rows[i / 2].Top) = {ids[i], mapPath(ids[i])};
    return rows;
}

}  // namespace

std::string RegistractionDateLocalizedTextMapper::Map(DateTime date) {
    return ToTextWith(StringId::App_ProfileCard_Text_nRegistrationDate, ToLocalizedFormat(date));
}

DominoesPlayerViewModel DominoesPlayerViewModelMapper::Map(const DominoesPlayer& dominoesPlayer) {
    if (dominoesPlayer.IsNone()) return DominoesPlayerViewModel::None();
    DominoesPlayerViewModel player;
    player.Id = dominoesPlayer.Id;
    player.Name = dominoesPlayer.Name;
    player.Avatar = AvatarImagePathMapper::Map(dominoesPlayer.Avatar);
    player.Country = CountryImagePathMapper::Map(dominoesPlayer.Country);
    player.RegistrationDate = RegistractionDateLocalizedTextMapper::Map(dominoesPlayer.RegistrationDate);
    player.CreatedAt = dominoesPlayer.RegistrationDate;
    player.DicesStyle = dominoesPlayer.DicesStyle;
    player.ApplicationStyle = dominoesPlayer.ApplicationStyle;
    player.IsMe = dominoesPlayer.IsMe;
    player.FirebasePlayerId = dominoesPlayer.FirebasePlayerId;
    player.FirebaseUserId = dominoesPlayer.FirebaseUserId;
    player.IsBot = dominoesPlayer.IsBot;
    player.IsOnline = dominoesPlayer.IsOnline;
    return player;
}

PlayerViewModel PlayerViewModelMapper::Map(const Player& player) {
    return {.PlayerId = player.Id,
            .UserId = player.UserId,
            .Name = player.Nickname,
            .Avatar = AvatarImagePathMapper::Map(player.AvatarUrl),
            .Country = CountryImagePathMapper::Map(player.Country),
            .IsMe = player.IsMe};
}

PlayerProfileViewModel PlayerProfileViewModelMapper::Map(const PlayerProfile& profile) {
    const bool isDateKnown = profile.CreatedAt > ToDateTime(0);  // rankings don't tell it
    return {PlayerViewModelMapper::Map(profile), profile.CreatedAt, profile.UpdatedAt,
            isDateKnown ? RegistractionDateLocalizedTextMapper::Map(profile.CreatedAt) : "",
            profile.League ? std::optional(LeagueViewModelMapper::Map(*profile.League)) : std::nullopt};
}

std::vector<ResourcesRowItemViewModel> AvatarsResourcesRowItemViewModelMapper::Map(
    const std::vector<std::string>& avatars) {
    return MapRows(avatars, AvatarImagePathMapper::Map);
}

std::vector<ResourcesRowItemViewModel> CountriesResourcesRowItemViewModelMapper::Map(
    const std::vector<std::string>& countries) {
    return MapRows(countries, CountryImagePathMapper::Map);
}

}  // namespace Tavrinomek::Common
