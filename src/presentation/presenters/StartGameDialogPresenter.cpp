#include "presentation/presenters/StartGameDialogPresenter.h"

#include "domain/menu/ApplicationInfoModel.h"
#include "repositories/GameRepository.h"

namespace Tavrinomek::Common {

StartGameDialogPresenter::StartGameDialogPresenter()
    : StartGameDialogPresenter(std::make_shared<GameRepository>(), std::make_shared<ApplicationInfoModel>()) {}

StartGameDialogPresenter::StartGameDialogPresenter(std::shared_ptr<IGameRepository> game,
                                                   std::shared_ptr<ApplicationInfoModel> info)
    : _gameRepository(std::move(game)), _applicationInfoModel(std::move(info)) {}

void StartGameDialogPresenter::OnCreateView(GameId requestedGameId) {
    if (requestedGameId == GameId::None) throw std::invalid_argument("a game of no variant can't be started");
    _requestedGameId = requestedGameId;
    Tell(&IStartGameDialogView::SetGameRules, _applicationInfoModel->GetRulesOf(requestedGameId));
    const auto saved = _gameRepository->GetGameSave(requestedGameId);
    if (saved && !saved->IsEmpty())
        Tell(&IStartGameDialogView::SetSavedGameState, _gameRepository->GetClientId(), *saved);
}

void StartGameDialogPresenter::Close(DialogResultVariant variant) {
    Tell(&IStartGameDialogView::Close, StartGameDialogResult{_requestedGameId, variant});
}

}  // namespace Tavrinomek::Common
