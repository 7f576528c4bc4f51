#include "presentation/presenters/PlayerContent.h"

#include "core/Collections.h"
#include "core/Log.h"
#include "core/text/Localization.h"
#include "domain/profile/AchievementsModel.h"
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

void PlayerProfileContent::Load(const std::string& playerId) {
    LoadStatistics(playerId).Forget();
    LoadProfile(playerId).Forget();
}

Task<> PlayerProfileContent::LoadProfile(std::string playerId) {
    for (const auto mode : {LoadingMode::Local, LoadingMode::Remote}) try {
            const auto profile = co_await _playersRepository->GetPlayerProfile(mode, playerId);
            if (profile) _profile.Accept(PlayerProfileViewModelMapper::Map(*profile));
        } catch (const std::exception& failure) {
            Log::Warning(failure);
        }
    if (!_profile.HasValue()) _profile.Accept(Unreachable());
}

Task<> PlayerProfileContent::LoadStatistics(std::string playerId) {
    for (const auto mode : {LoadingMode::Local, LoadingMode::Remote}) try {
            const auto all = co_await _statisticsRepository->GetGameStatistics(mode, playerId);
            const auto known = Filter(all, [](const GameStatistics& statistics) {
                return statistics.StatisticsType != GameStatisticsType::None;
            });
            _statistics.Accept(MapTo(known, GameStatisticsViewModelMapper::Map));
        } catch (const std::exception& failure) {
            Log::Warning(failure);
        }
}

AchievementsContent::AchievementsContent() : AchievementsContent(std::make_shared<AchievementsModel>()) {}

Task<> AchievementsContent::Load(std::string playerId) {
    for (const auto mode : {LoadingMode::Local, LoadingMode::Remote}) try {
            const auto achievements = co_await _model->GetAchievements(mode, playerId);
            if (achievements.empty()) continue;
            _state.Set(ContentState::Available);
            _achievements.Accept(MapTo(achievements, AchievementViewModelMapper::Map));
        } catch (const std::exception& failure) {
            Log::Warning(failure);
        }
    if (!_achievements.HasValue()) _state.Set(ContentState::Empty);
}

}  // namespace Tavrinomek::Common
