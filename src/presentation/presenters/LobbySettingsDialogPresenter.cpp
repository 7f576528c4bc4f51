/*
 * Turns the current settings of a table into two lists with one selectable entry each, and turns
 * the selection back into a result on closing. Initialize fills both lists, the clicks move the
 * marks within them, and OnBtnCloseClick reads the marks.
 */
#include "presentation/presenters/LobbySettingsDialogPresenter.h"

#include "domain/menu/DominoesGamesModel.h"
#include "domain/settings/ConfigModel.h"

namespace Tavrinomek::Common {

namespace {

LobbyWinScoreViewModel ToWinScore(int value) { return {{}, value, std::to_string(value)}; }

}  // namespace

LobbySettingsDialogPresenter::LobbySettingsDialogPresenter()
    : LobbySettingsDialogPresenter(std::make_shared<DominoesGamesModel>(), std::make_shared<ConfigModel>()) {}

void LobbySettingsDialogPresenter::OnAttachView() {
    Show(_gameModes, &ILobbySettingsDialogView::SetGameModes);
    Show(_winScores, &ILobbySettingsDialogView::SetWinScores);
}

void LobbySettingsDialogPresenter::Initialize(const LobbySettingsDialogViewModel& request) {
    // Kept apart from the list, because the configured values needn't contain it. With 50 and 100
    // on offer and 75 requested, no entry gets marked.
    _presentWinScore = ToWinScore(request.SelectedWinScore);
    std::vector<SelectableDominoesGameViewModel> gameModes;
    for (const auto& game : _dominoesGamesModel->GetDominoesGames())
        gameModes.push_back({DominoesGameViewModelMapper::Map(game), game.Id == request.SelectedGameModeId});
    _gameModes.Set(std::move(gameModes));

    auto values = _configModel->GetLobbyWinScores();
    // Sorts a copy, as auto drops any reference, so the model's own values keep their order.
    std::ranges::sort(values);
    std::vector<SelectableLobbyWinScoreViewModel> winScores;
    for (const int value : values) winScores.push_back({ToWinScore(value), value == request.SelectedWinScore});
    _winScores.Set(std::move(winScores));
}

void LobbySettingsDialogPresenter::OnGameModeClick(const SelectableDominoesGameViewModel& gameMode) {
    // Set by any tap on a game, even on the one that was selected already.
    _hasChosenGame = true;
    _gameModes.Edit([&](auto& games) {
        // Every entry is written, which clears the old mark in the same pass that sets the new
        // one.
        for (auto& game : games) game.IsSelected = game.DominoesGame.Id == gameMode.DominoesGame.Id;
    });
}

void LobbySettingsDialogPresenter::OnWinScoreClick(const SelectableLobbyWinScoreViewModel& winScore) {
    _winScores.Edit([&](auto& scores) {
        for (auto& score : scores) score.IsSelected = score.WinScore.Value == winScore.WinScore.Value;
    });
}

void LobbySettingsDialogPresenter::OnBtnCloseClick() {
    LobbySettingsDialogResult result;
    // The present score goes in first, so that a marked entry can overwrite it below. With 75
    // requested but not on offer, a tap on a game returns 75, and a further tap on 100 returns
    // 100. Without any tap the score stays at the result's default.
    if (_hasChosenGame) result.SelectedWinScore = _presentWinScore;
    for (const auto& game : _gameModes.Get())
        if (game.IsSelected) result.SelectedGame = game.DominoesGame;
    for (const auto& score : _winScores.Get())
        if (score.IsSelected) result.SelectedWinScore = score.WinScore;
    Tell(&ILobbySettingsDialogView::Close, result);
}

}  // namespace Tavrinomek::Common
