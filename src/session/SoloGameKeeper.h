// Makes the games against the computer, and keeps the running one on this device: it goes on where it was left, also
// after a power cut.
#pragma once

#include "base/Task.h"
#include "presentation/models/DominoesGameViewModel.h"
#include "session/PresenterGameModel.h"

namespace Tavrinomek::Common {

class IGameRepository;
class MatchmakingModel;
enum class GameId;

class SoloGameKeeper final : public std::enable_shared_from_this<SoloGameKeeper> {
public:
    SoloGameKeeper(PresenterGameModel model, std::shared_ptr<MatchmakingModel> matchmaking,
                   std::shared_ptr<IGameRepository> game);

    // A new one, or the kept one where it is asked for. Throws OperationCancelled when the player has left the screen.
    Task<> CreateSoloGame(DominoesGameViewModel dominoesGame, CancellationToken screen);
    void Disconnect();

    // Nothing happens in games against people.
    void UpdateSoloGameSave();
    void DeleteSoloGameSave(GameId game);

private:
    const PresenterGameModel _model;
    const std::shared_ptr<MatchmakingModel> _matchmakingModel;
    const std::shared_ptr<IGameRepository> _gameRepository;
};

}  // namespace Tavrinomek::Common
