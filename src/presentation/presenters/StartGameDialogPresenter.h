// What a variant is about, and whether to go on with the solo game that was left or to start a new one.
#pragma once

#include "presentation/models/DialogViewModels.h"
#include "presentation/presenters/Presenter.h"

namespace Tavrinomek::Common {

class ApplicationInfoModel;
class IGameRepository;
class IPlayersRepository;
struct GameState;

class IStartGameDialogView : public IView {
public:
    virtual void SetGameRules(const std::string& gameRules) = 0;
    virtual void SetWinScore(int winScore) = 0;
    virtual void SetPlayerAvatar(const std::string& avatar) = 0;
    virtual void SetSavedGameState(const std::string& clientId, const GameState& gameState) = 0;
    virtual void Close(const StartGameDialogResult& result) = 0;
};

class StartGameDialogPresenter final : public Presenter<IStartGameDialogView> {
public:
    StartGameDialogPresenter();
    StartGameDialogPresenter(std::shared_ptr<IGameRepository> game, std::shared_ptr<ApplicationInfoModel> info,
                             std::shared_ptr<IPlayersRepository> players);

    void OnCreateView(GameId requestedGameId);

    void OnBtnContinueGameClick() { Close(DialogResultVariant::Positive); }
    void OnBtnStartNewGameClick() { Close(DialogResultVariant::Negative); }
    void OnBtnCloseClick() { Close(DialogResultVariant::None); }

private:
    void Close(DialogResultVariant variant);

    const std::shared_ptr<IGameRepository> _gameRepository;
    const std::shared_ptr<ApplicationInfoModel> _applicationInfoModel;
    const std::shared_ptr<IPlayersRepository> _playersRepository;
    GameId _requestedGameId = GameId::None;
};

}  // namespace Tavrinomek::Common
