// People as the screens show them: a player in a room, one in a ranking, and somebody's own profile. Avatars and
// countries are the pictures to show.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "game/records/DominoesPlayer.h"
#include "game/records/Player.h"
#include "presentation/models/LeagueViewModel.h"

namespace Tavrinomek::Common {

struct DominoesPlayerViewModel : Nullable {
    std::string Id;  // in the room
    std::string Name;
    std::string Avatar;
    std::string Country;
    std::string RegistrationDate;  // a whole sentence
    DateTime CreatedAt;
    std::string DicesStyle;
    std::string ApplicationStyle;
    bool IsMe = false;
    std::string FirebasePlayerId;
    std::string FirebaseUserId;
    bool IsBot = false;
    bool IsOnline = false;

    static DominoesPlayerViewModel None() { return MakeNone<DominoesPlayerViewModel>(); }
};

struct PlayerViewModel {
    std::string PlayerId;
    std::string UserId;
    std::string Name;
    std::string Avatar;
    std::string Country;
    bool IsMe = false;
};

struct PlayerProfileViewModel : PlayerViewModel {
    DateTime CreatedAt;
    DateTime UpdatedAt;
    std::string RegistrationDate;  // a whole sentence
    std::optional<LeagueViewModel> League;

    bool HasLeague() const { return League.has_value(); }
};

// A picture that can be picked. A cell without one has an empty path.
struct ResourceViewModel {
    std::string Id;
    std::string Path;
};

// One column of a grid with two rows.
struct ResourcesRowItemViewModel {
    ResourceViewModel Top;
    ResourceViewModel Bottom;
};

// The sentence that tells since when somebody plays.
struct RegistractionDateLocalizedTextMapper {
    static std::string Map(DateTime date);
};

struct DominoesPlayerViewModelMapper {
    static DominoesPlayerViewModel Map(const DominoesPlayer& dominoesPlayer);
};

struct PlayerViewModelMapper {
    static PlayerViewModel Map(const Player& player);
};

struct PlayerProfileViewModelMapper {
    static PlayerProfileViewModel Map(const PlayerProfile& profile);
};

struct AvatarsResourcesRowItemViewModelMapper {
    static std::vector<ResourcesRowItemViewModel> Map(const std::vector<std::string>& avatars);
};
struct CountriesResourcesRowItemViewModelMapper {
    static std::vector<ResourcesRowItemViewModel> Map(const std::vector<std::string>& countries);
};

}  // namespace Tavrinomek::Common
