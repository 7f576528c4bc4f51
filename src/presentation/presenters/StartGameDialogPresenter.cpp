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
    _requestedGameId = requestedGameId;
    Tell(&IStartGameDialogView::SetGameRules, GetRules());
    const auto saved = _gameRepository->GetGameSave(requestedGameId);
    if (saved && !saved->IsEmpty())
        Tell(&IStartGameDialogView::SetSavedGameState, _gameRepository->GetClientId(), *saved);
}

std::string StartGameDialogPresenter::GetRules() const {
    switch (_requestedGameId) {
        case GameId::AllFives: return _applicationInfoModel->GetAllFivesDominoesRules();
        case GameId::Draw: return _applicationInfoModel->GetDrawDominoesRules();
        case GameId::Block: return _applicationInfoModel->GetBlockDominoesRules();
        default: throw std::invalid_argument("a game of no variant can't be started");
    }
}

void StartGameDialogPresenter::Close(DialogResultVariant variant) {
    Tell(&IStartGameDialogView::Close, StartGameDialogResult{_requestedGameId, variant});
}

}  // namespace Tavrinomek::Common
