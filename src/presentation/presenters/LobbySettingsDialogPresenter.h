// Lets the host of a private table choose what is played there, and up to which score.
#pragma once

#include <vector>

#include "presentation/models/LobbySettingsViewModels.h"
#include "presentation/presenters/Presenter.h"

namespace Tavrinomek::Common {

class ConfigModel;
class DominoesGamesModel;

class ILobbySettingsDialogView : public IView {
public:
    virtual void SetGameModes(const std::vector<SelectableDominoesGameViewModel>& gameModes) = 0;
    virtual void SetWinScores(const std::vector<SelectableLobbyWinScoreViewModel>& winScores) = 0;
    virtual void Close(const LobbySettingsDialogResult& result) = 0;
};

class LobbySettingsDialogPresenter final : public Presenter<ILobbySettingsDialogView> {
public:
    LobbySettingsDialogPresenter();
    LobbySettingsDialogPresenter(std::shared_ptr<DominoesGamesModel> games, std::shared_ptr<ConfigModel> config)
        : _dominoesGamesModel(std::move(games)), _configModel(std::move(config)) {}

    void Initialize(const LobbySettingsDialogViewModel& request);

    void OnGameModeClick(const SelectableDominoesGameViewModel& gameMode);
    void OnWinScoreClick(const SelectableLobbyWinScoreViewModel& winScore);
    void OnBtnCloseClick();

private:
    void OnAttachView() override;

    const std::shared_ptr<DominoesGamesModel> _dominoesGamesModel;
    const std::shared_ptr<ConfigModel> _configModel;
    BehaviorProperty<std::vector<SelectableDominoesGameViewModel>> _gameModes{{}};
    BehaviorProperty<std::vector<SelectableLobbyWinScoreViewModel>> _winScores{{}};

    // A score from elsewhere, which isn't offered here. Who only changes the game keeps it.
    LobbyWinScoreViewModel _presentWinScore = LobbyWinScoreViewModel::None();
    bool _hasChosenGame = false;
};

}  // namespace Tavrinomek::Common
