/*
 * Loads what pages show of a player and publishes it through sources that outlast a single view.
 * Each Load hands CachedThenNew a function that fetches in a given mode, and each fetch puts its
 * result into a source. When the passes have left a source without a value, Load itself supplies
 * the substitute: a profile that reports the missing connection, or the state Empty for
 * achievements.
 */
#include "presentation/presenters/PlayerContent.h"

#include "core/Collections.h"
#include "core/text/Localization.h"
#include "core/text/StringIds.h"
#include "domain/profile/AchievementsModel.h"
#include "presentation/presenters/CachedThenNew.h"
#include "repositories/GameStatisticsRepository.h"
#include "repositories/PlayersRepository.h"

namespace Tavrinomek::Common {

namespace {

// Somebody whom neither this device nor the server can tell about.
PlayerProfileViewModel Unreachable() {
    PlayerProfileViewModel nobody;
    nobody.RegistrationDate = ToText(StringId::App_Label_NoConnection);
    return nobody;
}

}  // namespace

PlayerProfileContent::PlayerProfileContent()
    : PlayerProfileContent(std::make_shared<PlayersRepository>(), std::make_shared<GameStatisticsRepository>()) {}

Task<> PlayerProfileContent::Load(std::string playerId) {
    // The lambda keeps its own copy of the id, because it can be called once for each mode and
    // every call needs it.
    const auto statistics = CachedThenNew(this, [=, this](LoadingMode mode) { return LoadStatistics(mode, playerId); });
    co_await CachedThenNew(this, [=, this](LoadingMode mode) { return LoadProfile(mode, playerId); });
    // Comes before the wait for the statistics, so slow statistics don't hold back the substitute.
    // A profile from an earlier Load also counts as a value and stays.
    if (!_profile.HasValue()) _profile.Accept(Unreachable());
    co_await statistics;
}

Task<> PlayerProfileContent::LoadProfile(LoadingMode loadingMode, std::string playerId) {
    const auto profile = co_await _playersRepository->GetPlayerProfile(loadingMode, std::move(playerId));
    // Without a profile the last one stays, so a fruitless second pass doesn't wipe out the first.
    if (profile) _profile.Accept(PlayerProfileViewModelMapper::Map(*profile));
}

Task<> PlayerProfileContent::LoadStatistics(LoadingMode loadingMode, std::string playerId) {
    const auto all = co_await _statisticsRepository->GetGameStatistics(loadingMode, std::move(playerId));
    const auto known = Filter(
        all, [](const GameStatistics& statistics) { return statistics.StatisticsType != GameStatisticsType::None; });
    // Accepted even when the list is empty, unlike the achievements below.
    _statistics.Accept(MapTo(known, GameStatisticsViewModelMapper::Map));
}

AchievementsContent::AchievementsContent() : AchievementsContent(std::make_shared<AchievementsModel>()) {}

Task<> AchievementsContent::Load(std::string playerId) {
    co_await CachedThenNew(this, [=, this](LoadingMode mode) { return LoadAchievements(mode, playerId); });
    if (!_achievements.HasValue()) _state.Set(ContentState::Empty);
}

Task<> AchievementsContent::LoadAchievements(LoadingMode loadingMode, std::string playerId) {
    const auto achievements = co_await _model->GetAchievements(loadingMode, std::move(playerId));
    // An empty answer changes nothing: if the first pass brought 12 achievements and the second
    // none, the 12 stay and the state remains Available.
    if (achievements.empty()) co_return;
    _state.Set(ContentState::Available);
    _achievements.Accept(MapTo(achievements, AchievementViewModelMapper::Map));
}

}  // namespace Tavrinomek::Common
