// What several pages show of a player. It comes twice: as this device remembers it, then as the server knows it. What
// can't be had is logged, and what was there stays.
#pragma once

#include "base/Task.h"
#include "game/records/Options.h"
#include "presentation/models/AchievementViewModel.h"
#include "presentation/models/ContentState.h"
#include "presentation/models/GameStatisticsViewModel.h"
#include "presentation/models/PlayerViewModels.h"
#include "presentation/presenters/Presenter.h"

namespace Tavrinomek::Common {

class AchievementsModel;
class IGameStatisticsRepository;
class IPlayersRepository;

class IPlayerProfileView : public IView {
public:
    virtual void SetPlayerProfile(const PlayerProfileViewModel& playerProfile) = 0;
    virtual void SetGameStatistics(const std::vector<GameStatisticsViewModel>& gameStatistics) = 0;
};

// Who somebody is, and how much they have played.
class PlayerProfileContent final : public std::enable_shared_from_this<PlayerProfileContent> {
public:
    PlayerProfileContent();
    PlayerProfileContent(std::shared_ptr<IPlayersRepository> players,
                         std::shared_ptr<IGameStatisticsRepository> statistics)
        : _playersRepository(std::move(players)), _statisticsRepository(std::move(statistics)) {}

    Task<> Load(std::string playerId);  // empty: the one who plays here

    const ISource<PlayerProfileViewModel>& Profile() const { return _profile; }
    const ISource<std::vector<GameStatisticsViewModel>>& Statistics() const { return _statistics; }

private:
    Task<> LoadProfile(LoadingMode loadingMode, std::string playerId);
    Task<> LoadStatistics(LoadingMode loadingMode, std::string playerId);

    const std::shared_ptr<IPlayersRepository> _playersRepository;
    const std::shared_ptr<IGameStatisticsRepository> _statisticsRepository;
    DataSource<PlayerProfileViewModel> _profile;
    DataSource<std::vector<GameStatisticsViewModel>> _statistics;
};

class AchievementsContent final : public std::enable_shared_from_this<AchievementsContent> {
public:
    AchievementsContent();
    explicit AchievementsContent(std::shared_ptr<AchievementsModel> model) : _model(std::move(model)) {}

    Task<> Load(std::string playerId);  // empty: of the one who plays here

    const ISource<std::vector<AchievementViewModel>>& Achievements() const { return _achievements; }
    const ISource<ContentState>& State() const { return _state; }

private:
    Task<> LoadAchievements(LoadingMode loadingMode, std::string playerId);

    const std::shared_ptr<AchievementsModel> _model;
    DataSource<std::vector<AchievementViewModel>> _achievements;
    BehaviorProperty<ContentState> _state{ContentState::Loading};
};

}  // namespace Tavrinomek::Common
