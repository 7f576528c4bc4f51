// Shows one of the two players of a room: who they are and how they have played. The opponent's messages can be muted
// here.
#pragma once

#include <optional>

#include "base/Task.h"
#include "presentation/models/GameStatisticsViewModel.h"
#include "presentation/models/PlayerViewModels.h"
#include "presentation/presenters/Presenter.h"

namespace Tavrinomek::Common {

class GamePlayersModel;
class IGameStatisticsRepository;
enum class LoadingMode;

class IPlayerCardDialogView : public IView {
public:
    using Figures = std::vector<std::pair<std::string, std::string>>;  // names and values

    virtual void SetPlayerProfile(const DominoesPlayerViewModel& player) = 0;  // none: not there yet
    virtual void SetGameStatistics(const Figures& figures) = 0;                // none: no game finished yet
    virtual void SetMuted(bool isMuted) = 0;
    virtual void SetMuteBtnVisible(bool isVisible) = 0;
    virtual void Close() = 0;
};

class PlayerCardDialogPresenter final : public Presenter<IPlayerCardDialogView> {
public:
    PlayerCardDialogPresenter();
    PlayerCardDialogPresenter(std::shared_ptr<GamePlayersModel> players,
                              std::shared_ptr<IGameStatisticsRepository> statistics)
        : _gamePlayersModel(std::move(players)), _statisticsRepository(std::move(statistics)) {}

    void Initialize(bool me);
    void TrackProfileCardOpen();

    void OnBtnCloseClick() { Tell(&IPlayerCardDialogView::Close); }
    void OnBtnMuteClick();

private:
    void OnAttachView() override;
    void OnDetachView() override;

    void OnPlayerChanged(const DominoesPlayer& player);
    void InvalidateMuted();
    Task<> LoadStatistics(std::string playerId);

    const std::shared_ptr<GamePlayersModel> _gamePlayersModel;
    const std::shared_ptr<IGameStatisticsRepository> _statisticsRepository;

    BehaviorProperty<bool> _btnMuteVisible{false};
    BehaviorProperty<bool> _playerMuted{false};
    BehaviorProperty<DominoesPlayer> _player{DominoesPlayer::None()};
    BehaviorProperty<std::optional<GameStatisticsViewModel>> _gameStatistics{std::nullopt};
    std::optional<std::string> _statisticsOwner;  // empty: this player
};

}  // namespace Tavrinomek::Common
