// Answers the player's wish to start a game: whether it is offered, and whether the wheel for a higher score comes
// first. Opening the next screen is up to those who asked.
#pragma once

#include "base/flow/DataSource.h"
#include "game/records/DominoesGame.h"

namespace Tavrinomek::Common {

class IAnalyticsManager;
class IConfigRepository;
class IDominoesGamesRepository;

class IStartGameModel {
public:
    virtual ~IStartGameModel() = default;

    virtual const ISource<StartGameResult>& OnStartGameResult() const = 0;
    virtual void StartGame(DominoesGameId gameId, GameMode gameMode, bool loadSavedGame) = 0;
};

class StartGameModel final : public IStartGameModel {
public:
    StartGameModel();
    StartGameModel(std::shared_ptr<IDominoesGamesRepository> games, std::shared_ptr<IConfigRepository> config,
                   std::shared_ptr<IAnalyticsManager> analytics);

    const ISource<StartGameResult>& OnStartGameResult() const override { return _onStartGameResult; }
    void StartGame(DominoesGameId gameId, GameMode gameMode, bool loadSavedGame) override;

private:
    StartGameResult Answer(DominoesGameId gameId, GameMode gameMode, bool loadSavedGame) const;

    EventsSource<StartGameResult> _onStartGameResult;
    const std::shared_ptr<IDominoesGamesRepository> _games;
    const std::shared_ptr<IConfigRepository> _config;
    const std::shared_ptr<IAnalyticsManager> _analytics;
};

}  // namespace Tavrinomek::Common
