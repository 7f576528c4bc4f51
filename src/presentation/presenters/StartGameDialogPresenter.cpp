#include "presentation/presenters/StartGameDialogPresenter.h"

#include "domain/menu/ApplicationInfoModel.h"
#include "presentation/presenters/OwnAvatar.h"
#include "repositories/GameRepository.h"
#include "repositories/PlayersRepository.h"

namespace Tavrinomek::Common {

StartGameDialogPresenter::StartGameDialogPresenter()
    : StartGameDialogPresenter(std::make_shared<GameRepository>(), std::make_shared<ApplicationInfoModel>(),
                               std::make_shared<PlayersRepository>()) {}

StartGameDialogPresenter::StartGameDialogPresenter(std::shared_ptr<IGameRepository> game,
                                                   std::shared_ptr<ApplicationInfoModel> info,
                                                   std::shared_ptr<IPlayersRepository> players)
    : _gameRepository(std::move(game)),
      _applicationInfoModel(std::move(info)),
      _playersRepository(std::move(players)) {}

void StartGameDialogPresenter::OnCreateView(GameId requestedGameId) {
    if (requestedGameId == GameId::None) throw std::invalid_argument("a game of no variant can't be started");
    _requestedGameId = requestedGameId;
    Tell(&IStartGameDialogView::SetGameRules, _applicationInfoModel->GetRulesOf(requestedGameId));
    Tell(&IStartGameDialogView::SetWinScore, _applicationInfoModel->GetWinScore(requestedGameId));
    const auto saved = _gameRepository->GetGameSave(requestedGameId);
    if (!saved || saved->IsEmpty()) return;
    Tell(&IStartGameDialogView::SetSavedGameState, _gameRepository->GetClientId(), *saved);
    ShowOwnAvatar(AttachedView(), &IStartGameDialogView::SetPlayerAvatar, _playersRepository).Forget();
}

void StartGameDialogPresenter::Close(DialogResultVariant variant) {
    Tell(&IStartGameDialogView::Close, StartGameDialogResult{_requestedGameId, variant});
}

}  // namespace Tavrinomek::Common
