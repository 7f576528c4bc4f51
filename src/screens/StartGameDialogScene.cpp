#include "screens/StartGameDialogScene.h"

#include "base/Clock.h"
#include "core/text/Localization.h"
#include "core/text/StringIds.h"
#include "core/time/Dates.h"
#include "game/DominoesVariants.h"
#include "game/rules/GameState.h"
#include "platform/canvas/Layout.h"
#include "platform/scene/Fields.h"
#include "platform/scene/SceneFile.h"
#include "platform/scene/Scenes.h"
#include "screens/InfoLines.h"
#include "ui/buttons/AbstractButton.h"
#include "ui/table/GameScoreView.h"
#include "ui/views/PictureViews.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(StartGameDialogScene)

void StartGameDialogScene::OnCreateScene() {
    DialogScene::OnCreateScene();
    const auto game = Argument<GameId>();
    Presenter().AttachView(this);
    Presenter().OnCreateView(game);
    ShowVariant(VariantOf(game));
}

void StartGameDialogScene::ShowVariant(const DominoesVariant& variant) {
    SceneFile::CreateWidget(std::string(variant.Example), *_example, {{"height", "420"}, {"zoom", "1.16"}});
    _title->SetText(ToText(variant.DialogTitle));
    _description->SetText(ToText(variant.Description));
}

void StartGameDialogScene::ToggleRules() {
    _showsRules = !_showsRules;
    _unfolding.Stop();
    _unfolding = StartRoutine(UnfoldRules());
}

// The dialog stands on its lower edge and grows towards that of the screen, so the buttons stay under the finger.
Routine StartGameDialogScene::UnfoldRules() {
    constexpr float duration = 0.2f;
    constexpr float freeAbove = 60;
    SceneObject& summary = _hasSavedGame ? *_savedGameContent : *_newGameContent;
    const float folded = summary.Rect().Size().Y;
    UIRect& rules = _rulesContent->Rect();
    const auto setHeight = [&](float height) { rules.SetSize({rules.Size().X, height}); };
    if (summary.IsActive()) setHeight(folded);
    summary.SetActive(false);
    _rulesContent->SetActive(true);
    Layout::Instance().Finish();

    const float start = rules.Size().Y;
    const UIRect& dialog = _rulesContent->Parent()->Rect();
    const float room = Scenes::Instance().SceneSize().Y / 2 - dialog.ToCanvas().Apply({0, dialog.LocalRect().Top()}).Y;
    const float unfolded = std::min(start + room - freeAbove, _gameRules->Rect().Size().Y);
    for (float time = 0; time < duration;) {
        co_await Wait::Frame();
        time += Clock::Instance().DeltaTime();
        const float left = 1 - Clamp01(time / duration);
        setHeight(Lerp(_showsRules ? unfolded : folded, start, left * left));
    }
    _rulesContent->SetActive(_showsRules);
    summary.SetActive(!_showsRules);
}

void StartGameDialogScene::BindView() {
    _btnContinueGame->OnClickListener = [this] { Presenter().OnBtnContinueGameClick(); };
    _btnStartGame->OnClickListener = [this] { Presenter().OnBtnStartNewGameClick(); };
    _btnNewGame->OnClickListener = [this] { Presenter().OnBtnStartNewGameClick(); };
    _btnRules->OnClickListener = [this] { ToggleRules(); };
}

void StartGameDialogScene::SetGameRules(const std::string& gameRules) { ShowInfoLines(gameRules, *_gameRules); }
void StartGameDialogScene::SetWinScore(int winScore) {
    _goal->SetText(ToTextWith(StringId::App_StartGame_nGoal, ToReadableNumber(winScore)));
}
void StartGameDialogScene::SetPlayerAvatar(const std::string& avatar) { _playerAvatar->SetImage(avatar); }

void StartGameDialogScene::SetSavedGameState(const std::string& clientId, const GameState& gameState) {
    const auto opponent =
        std::ranges::find_if(gameState.PlayersIds, [&](const std::string& id) { return id != clientId; });
    if (opponent == gameState.PlayersIds.end()) throw std::invalid_argument("the saved game has no opponent");
    _gameState->SetText(fmt::format("{} {}", ToText(StringId::Round), gameState.Round));
    _playerScore->SetScore(gameState.GetPlayerScore(clientId));
    _opponentScore->SetScore(gameState.GetPlayerScore(*opponent));
    _gameStartTime->SetText(ToStartTimeText(ToDateTime(gameState.GameStartTimeUnix), Clock::Instance().LocalNow()));
    _btnNewGame->Object().SetActive(true);
    _btnContinueGame->Object().SetActive(true);
    _btnStartGame->Object().SetActive(false);
    _newGameContent->SetActive(false);
    _savedGameContent->SetActive(true);
    _hasSavedGame = true;
}

std::string ToStartTimeText(DateTime start, DateTime now) {
    const TimeSpan age = now - start;
    if (age < TimeSpan::FromSeconds(44)) return ToText(StringId::App_DateTime_Text_StartedJustNow);
    if (age < TimeSpan::FromSeconds(89)) return ToText(StringId::App_DateTime_Text_StartedMinuteAgo);
    if (age < TimeSpan::FromSeconds(44 * 60))
        return ToTextWith(StringId::App_DateTime_Text_Started_n_MinutesAgo, std::to_string(age.Minutes()));
    if (age < TimeSpan::FromSeconds(60 * 60)) return ToText(StringId::App_DateTime_Text_StartedHourAgo);
    const auto format = now.Date() == start.Date()   ? StringId::App_DateTime_Format_StartedAt_n_day
                        : now.Year() == start.Year() ? StringId::App_DateTime_Format_StartedAt_n_month
                                                     : StringId::App_DateTime_Format_StartedAt_n_year;
    return ToLocalizedFormat(start, ToText(format));
}

}  // namespace Tavrinomek::Common
