#include "session/PlayerCardDialogPresenter.h"

#include "core/Log.h"
#include "core/text/Localization.h"
#include "core/text/StringIds.h"
#include "domain/analytics/EventFunctions.h"
#include "repositories/GameStatisticsRepository.h"
#include "session/GamePlayersModel.h"

namespace Tavrinomek::Common {

namespace {

// Computer players and strangers without an account have no statistics.
std::optional<std::string> FindStatisticsOwner(const DominoesPlayer& player) {
    const bool hasStatistics = !player.IsNone() && (player.IsMe || !player.FirebasePlayerId.empty());
    return hasStatistics ? std::optional(player.FirebasePlayerId) : std::nullopt;
}

IPlayerCardDialogView::Figures ToFigures(const std::optional<GameStatisticsViewModel>& statistics) {
    if (statistics && statistics->GamesPlayed == 0) return {};
    const auto toText = [&](int GameStatisticsViewModel::* figure) {
        return statistics ? ToReadableNumber((*statistics).*figure) : "–";
    };
    return {{ToText(StringId::GamesPlayed), toText(&GameStatisticsViewModel::GamesPlayed)},
            {ToText(StringId::GamesWon), toText(&GameStatisticsViewModel::GamesWon)},
            {ToText(StringId::GamesLost), toText(&GameStatisticsViewModel::GamesLost)}};
}

}  // namespace

PlayerCardDialogPresenter::PlayerCardDialogPresenter()
    : PlayerCardDialogPresenter(std::make_shared<GamePlayersModel>(), std::make_shared<GameStatisticsRepository>()) {}

void PlayerCardDialogPresenter::OnAttachView() {
    Show(_btnMuteVisible, &IPlayerCardDialogView::SetMuteBtnVisible);
    Show(_playerMuted, &IPlayerCardDialogView::SetMuted);
    Show(_player.Map(&DominoesPlayerViewModelMapper::Map), &IPlayerCardDialogView::SetPlayerProfile);
    Show(_gameStatistics.Map(ToFigures), &IPlayerCardDialogView::SetGameStatistics);
}

void PlayerCardDialogPresenter::Initialize(bool me) {
    _btnMuteVisible.Set(!me);
    _gamePlayersModel->Initialize();
    Listen(_gamePlayersModel->MutedPlayers(), Bind(this, &PlayerCardDialogPresenter::InvalidateMuted));
    Listen(me ? _gamePlayersModel->MainPlayer() : _gamePlayersModel->OpponentPlayer(),
           Bind(this, &PlayerCardDialogPresenter::OnPlayerChanged));
}

void PlayerCardDialogPresenter::OnDetachView() { _gamePlayersModel->Dispose(); }

void PlayerCardDialogPresenter::TrackProfileCardOpen() { ProfileCardOpenHandlerFunction().Execute(); }

void PlayerCardDialogPresenter::OnBtnMuteClick() {
    if (!_player.Get().IsNone()) _gamePlayersModel->ToggleMute(_player.Get().Id);
}

void PlayerCardDialogPresenter::InvalidateMuted() {
    _playerMuted.Set(_gamePlayersModel->IsPlayerMuted(_player.Get().Id));
}

void PlayerCardDialogPresenter::OnPlayerChanged(const DominoesPlayer& player) {
    _player.Set(player);
    InvalidateMuted();
    const auto owner = FindStatisticsOwner(player);
    if (owner == _statisticsOwner) return;
    _statisticsOwner = owner;
    _gameStatistics.Set(std::nullopt);
    if (owner) LoadStatistics(*owner).Forget();
}

Task<> PlayerCardDialogPresenter::LoadStatistics(std::string playerId) {
    for (const auto mode : {LoadingMode::Local, LoadingMode::Remote}) {
        try {
            const auto statistics = co_await _statisticsRepository->GetGameStatistics(mode, playerId);
            const bool isSomebodyElseShown = _statisticsOwner != playerId;
            if (isSomebodyElseShown) co_return;
            const auto overall =
                std::ranges::find(statistics, GameStatisticsType::Overall, &GameStatistics::StatisticsType);
            if (overall != statistics.end()) _gameStatistics.Set(GameStatisticsViewModelMapper::Map(*overall));
        } catch (const std::exception& failure) {
            Log::Warning(failure);
        }
    }
}

}  // namespace Tavrinomek::Common
