#include "screens/GameResultScenes.h"

#include "core/Collections.h"
#include "core/text/Localization.h"
#include "core/text/StringIds.h"
#include "core/time/Dates.h"
#include "platform/scene/Fields.h"
#include "screens/MessageBoxDialogs.h"
#include "ui/DraggableView.h"
#include "ui/lists/ListAdapter.h"
#include "ui/lists/ScrollRecyclerView.h"
#include "ui/table/RoundResultView.h"
#include "ui/views/GameCards.h"
#include "ui/views/PictureViews.h"

namespace Tavrinomek::Common {

class RoundResultsAdapter final : public ListAdapter<DetailedRoundResultView, RoundResultViewModel> {
    void OnBindView(DetailedRoundResultView& view, const RoundResultViewModel& round, int) override {
        const auto& [player, opponent] = std::tie(round.MainPlayer, round.OpponentPlayer);
        view.SetTitle(round.Title);
        view.LeftPlayer().SetValues(player.HandScore, player.RoundScore, player.TotalScore);
        view.RightPlayer().SetValues(opponent.HandScore, opponent.RoundScore, opponent.TotalScore);
    }
};

ENGINE_COMPONENT(GameResultScene)
ENGINE_COMPONENT(GameResultsDialogScene)

void GameResultScene::OnCreateScene() {
    DominoesScene::OnCreateScene();
    Presenter().AttachView(this);
    Presenter().Initialize(Argument<GameResultViewModel>());
}

void GameResultScene::BindView() {
    _btnContinue->OnClickListener = [this] { Presenter().OnBtnContinueClick(); };
    _btnNewGame->OnClickListener = [this] { Presenter().OnBtnNewGameClick(); };
    _btnMainMenu->OnClickListener = [this] { Presenter().OnBtnMainMenuClick(); };
    _gameResultCard->OnClickListener = [this] {
        _gameResultCard->EndTelling();
        Presenter().OnGameResultCardClick();
    };
    Subscriptions().Add(_touch->OnTouch.Subscribe(Bind(this, [this] { _gameResultCard->EndTelling(); })));
}

void GameResultScene::OnEnteredScene() {
    _gameResultCard->TellScores();
    Presenter().OnViewReady();
}

void GameResultScene::OnDialogResult(SceneController& dialog) {
    if (const auto* messageBox = dynamic_cast<MessageBoxDialogScene*>(&dialog))
        Presenter().OnMessageBoxDialogResult(messageBox->Result());
}

void GameResultScene::SetGameResult(const GameResultViewModel& result) {
    static constexpr StringId congratulations[] = {StringId::Game_Label_Congratulations_1,
                                                   StringId::Game_Label_Congratulations_2};
    static constexpr StringId support[] = {StringId::Game_Label_Support_1, StringId::Game_Label_Support_2};
    const bool isWon = result.IsMainPlayerWins();
    _avatarBackgroundWon->SetActive(isWon);
    _avatarBackgroundLost->SetActive(!isWon);
    _title->SetText(ToText(isWon ? StringId::Game_Header_GameWon : StringId::Game_Header_GameLost));
    _subtitle->SetText(ToText(GetRandomElement(isWon ? congratulations : support)));

    _gameResultCard->SetLightEnabled(isWon);
    _gameResultCard->SetScores(
        {result.MainPlayerGameScore(), result.WinScoreMultiplier(), result.MainPlayerFinalScore()});
    _gameResultCard->SetTotalRounds(ToReadableNumber(result.TotalRounds()));
    _gameResultCard->SetWonRounds(ToReadableNumber(result.RoundsWon()));
    _gameResultCard->SetGameDuration(ConvertToRemainTimeString(result.GameDuration(), false));

    const bool isSolo = result.GameMode == GameMode::Solo;
    _btnMainMenu->Object().SetActive(isSolo);
    _btnNewGame->Object().SetActive(isSolo);
    _btnContinue->Object().SetActive(!isSolo);
}

void GameResultScene::SetNotice(const std::string& notice) { _notice->SetText(notice); }

void GameResultScene::PlayOnWinSfx() {
    _winVfx->SetActive(true);
    PlayAudio(AudioId::OnWinSfx);
}

void GameResultScene::SetMainPlayerProfile(const DominoesPlayerViewModel& player) {
    _playerAvatar->SetImage(player.Avatar);
    _playerName->SetText(player.Name);
}

void GameResultScene::OpenMainMenu(MainMenuPage page, bool withStartNewGameOption) {
    Navigator().OpenMainMenu(page, withStartNewGameOption);
}
void GameResultScene::OpenGameResults(const GameResultViewModel& result) { Navigator().OpenGameResultsDialog(result); }
void GameResultScene::OpenGame(const DominoesGameViewModel& game) {
    LeaveFor("Game", [this, game] { Navigator().OpenGame(game); });
}

void GameResultsDialogScene::OnCreateScene() {
    DialogScene::OnCreateScene();
    Presenter().AttachView(this);
    Presenter().Initialize(Argument<GameResultViewModel>());
}

void GameResultsDialogScene::BindView() {
    _roundResultsAdapter = std::make_shared<RoundResultsAdapter>();
    _recycler->SetAdapter(_roundResultsAdapter);
}

void GameResultsDialogScene::SetRoundResults(const std::vector<RoundResultViewModel>& roundResults) {
    _roundResultsAdapter->SetData(roundResults);
}

}  // namespace Tavrinomek::Common
