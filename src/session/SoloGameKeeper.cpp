#include "session/SoloGameKeeper.h"

#include "base/Guard.h"
#include "core/async/Async.h"
#include "repositories/GameRepository.h"
#include "session/GameHandlerModel.h"
#include "session/LocalGameModel.h"
#include "session/MatchmakingModel.h"
#include "session/RemoteGameModel.h"

namespace Tavrinomek::Common {

SoloGameKeeper::SoloGameKeeper(PresenterGameModel model, std::shared_ptr<MatchmakingModel> matchmaking,
                               std::shared_ptr<IGameRepository> game)
    : _model(std::move(model)), _matchmakingModel(std::move(matchmaking)), _gameRepository(std::move(game)) {}

Task<> SoloGameKeeper::CreateSoloGame(DominoesGameViewModel dominoesGame, CancellationToken screen) {
    screen.ThrowIfCancelled();
    const GameId game = dominoesGame.Id;
    _matchmakingModel->GameStartedEvent()
        .Filter([](const GameEvent& event) { return !event.IsNone(); })
        .Subscribe(Bind(_model.GameHandler.get(), &GameHandlerModel::HandleGameEvent));
    _matchmakingModel->SetGameMode(GameMode::Solo);
    _matchmakingModel->Connect();
    _matchmakingModel->Login();
    _matchmakingModel->FindGame(game);
    co_await RunWithToken(_matchmakingModel->GameCreationTask(), screen);
    _matchmakingModel->Dispose();
    if (!dominoesGame.LoadSavedGame) co_return;
    if (const auto save = _gameRepository->GetGameSave(game)) _gameRepository->SetGameState(*save);
}

void SoloGameKeeper::Disconnect() { _matchmakingModel->Disconnect(); }

void SoloGameKeeper::UpdateSoloGameSave() {
    const auto game = _model.Remote->GameState().Get();
    const bool isSolo = _model.Local->GameMode() == GameMode::Solo && _model.Remote->IsConnected().Get();
    if (isSolo && game.GameRunningState == TriggerState::Active)
        Guarded("saving the game", [&] { _gameRepository->SaveGame(game); });
}

void SoloGameKeeper::DeleteSoloGameSave(GameId game) {
    if (_model.Local->GameMode() == GameMode::Solo) _gameRepository->DeleteGameSave(game);
}

}  // namespace Tavrinomek::Common
