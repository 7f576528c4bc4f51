#include "SampleScreens.h"

#include "app/scenes/SceneManager.h"
#include "base/FrameLoop.h"
#include "base/Json.h"
#include "cloud/DominoesCloudServices.h"
#include "cloud/KeptAnswers.h"
#include "core/text/Localization.h"
#include "core/text/StringIds.h"
#include "domain/menu/ApplicationInfoModel.h"
#include "platform/scene/Resources.h"
#include "platform/scene/Scenes.h"
#include "presentation/PageEndpoints.h"
#include "presentation/mappers/ImagePathMappers.h"
#include "presentation/models/AchievementViewModel.h"
#include "presentation/models/DialogViewModels.h"
#include "presentation/models/DominoesGameViewModel.h"
#include "presentation/models/GameResultViewModel.h"
#include "presentation/models/InventoryShopItemViewModel.h"
#include "presentation/models/LobbySettingsViewModels.h"
#include "presentation/models/RoundResultViewModel.h"

namespace Tavrinomek::Common {

namespace {

IDominoesNavigator& Navigator() { return IDominoesNavigator::Instance(); }

DominoesPlayer Johanna() {
    DominoesPlayer player;
    player.Id = "johanna";
    player.Name = "Johanna";
    player.Avatar = "Fox";
    player.Country = "DE";
    player.IsMe = true;
    return player;
}

DominoesPlayer Bjorn() {
    DominoesPlayer player;
    player.Id = "bjorn";
    player.Name = "Björn";
    player.Avatar = "Owl";
    player.Country = "SE";
    return player;
}

DominoesGameViewModel SampleGame(GameMode gameMode) {
    DominoesGameViewModel game;
    game.Id = DominoesGameId::AllFives;
    game.ShortName = ToText(StringId::Game_ShortName_AllFives);
    game.GameMode = gameMode;
    return game;
}

RoundResult Round(int number, const char* winner, std::pair<int, int> johanna, std::pair<int, int> bjorn) {
    RoundResult round;
    round.Round = number;
    round.Reason = EndRoundReasonVariant::Domino;
    round.WinnerId = winner;
    round.PlayerTotalScore = {{"johanna", johanna.first}, {"bjorn", bjorn.first}};
    round.PlayersRoundScore = {{"johanna", johanna.second}, {"bjorn", bjorn.second}};
    round.PlayerDicesScore = {{"johanna", 0}, {"bjorn", 14}};
    return round;
}

GameResultViewModel WonGame() {
    GameResult result;
    result.PlayedGame = GameId::AllFives;
    result.IsWin = true;
    result.GameScore = 105;
    result.OnWinScoreMultiplier = 2;
    result.FinalGameScore = 210;
    result.TotalRouns = 4;
    result.RoundsWon = 3;
    result.GameDuration = TimeSpan::FromSeconds(372);
    result.ResultState.MaxScore = 100;
    result.ResultState.Game = result.PlayedGame;
    result.ResultState.RoundResults = {Round(1, "johanna", {0, 25}, {7, 10}), Round(2, "johanna", {25, 15}, {17, 0}),
                                       Round(3, "bjorn", {40, 0}, {17, 25}), Round(4, "johanna", {40, 65}, {42, 5})};
    return {result, Johanna(), Bjorn(), GameMode::Solo};
}

RoundResultViewModel WonRound() {
    const auto shown = [](const DominoesPlayer& player, int total, int round, int hand) {
        return PlayerRoundResultViewModel{DominoesPlayerViewModelMapper::Map(player), total, round, hand};
    };
    return {shown(Johanna(), 75, 15, 0), shown(Bjorn(), 45, 0, 14), "Round 2", "First to 100 points wins",
            TimeSpan::FromSeconds(10)};
}

MessageBoxDialogViewModel Question() {
    return MessageBoxDialogViewModel::CreateChoice(
        ToText(StringId::App_Warning_UnsavedChanges_Header), ToText(StringId::App_Warning_UnsavedChanges_Message),
        ToText(StringId::App_Button_YesSave), ToText(StringId::App_Button_NoLeave), 0);
}

ChoicesDialogViewModel Choices() {
    return {ToText(StringId::App_Option_GameMode_Title),
            {{0, ToText(StringId::App_Option_GameMode_Value_OnlineOffline)},
             {1, ToText(StringId::App_Option_GameMode_Value_Online)},
             {2, ToText(StringId::App_Option_GameMode_Value_Offline)}}};
}

AchievementViewModel HundredWins() {
    return {"hundred", "A hundred wins", "You have won 100 games. The table knows your name by now.",
            "Awards/HundredWins"};
}

InventoryShopItemViewModel StyleForSale() {
    InventoryShopItemViewModel style;
    style.Preview = "SchoolBoard";
    style.Price = 5000;
    style.CurrencyIcon = CurrencyImagePathMapper::Map(CurrencyId::Chips);
    return style;
}

// What a player is told after a season that went well.
class SampleInbox final : public IInboxApi {
    Task<GetMessagesResponse> GetMessages() override {
        co_return FromJson<GetMessagesResponse>(std::string_view(R"({"result": {"userId": "johanna", "messages": [
            {"id": "season", "event": "leagueEnd",
             "payload": {"title": "Gold 2", "message": "Your place: 2",
                         "award": [{"contentType": "currency", "currencyId": "chips", "amount": 2500}]},
             "prevLeagueInfo": {"leagueId": "0", "leagueName": "Gold 3", "index": 0},
             "activeLeagueInfo": {"leagueId": "1", "leagueName": "Gold 2", "index": 1}}]}})"));
    }
    Task<EmptyFunctionResult> MarkMessagesAsRead(std::vector<std::string>) override { co_return EmptyFunctionResult(); }
};

// Faster than the clock on the wall, but not so fast that the server has no time to answer.
void Run(double seconds) {
    constexpr double Frame = 1.0 / 30;
    for (; seconds > 0; seconds -= Frame) {
        FrameLoop::Instance().RunFrame(Frame);
        std::this_thread::sleep_for(std::chrono::milliseconds(2));
    }
}

struct Sample {
    const char* Name;
    void (*Open)(SceneController& below);
};

// What needs something to show. All others open without.
constexpr Sample Samples[] = {
    {"StartGameDialog", [](auto& below) { Navigator().OpenStartGameDialog(below, DominoesGameId::Draw); }},
    {"Matchmaking", [](auto&) { Navigator().OpenMatchmaking(SampleGame(GameMode::Online)); }},
    {"Game", [](auto&) { Navigator().OpenGame(SampleGame(GameMode::Solo)); }},
    {"RoundResultDialog", [](auto& below) { Navigator().OpenRoundResultDialog(below, WonRound()); }},
    {"GameResult",
     [](auto&) {
         Navigator().OpenGameResult(WonGame());
         Run(1);  // until the scores have been counted
     }},
    {"GameResultsDialog", [](auto&) { Navigator().OpenGameResultsDialog(WonGame()); }},
    {"MessageBoxDialog", [](auto& below) { Navigator().OpenMessageBoxDialog(below, Question()); }},
    {"ChoicesDialog", [](auto& below) { Navigator().OpenChoicesDialog(below, Choices()); }},
    {"PlayerCardDialog",
     [](auto&) {
         Navigator().OpenGame(SampleGame(GameMode::Solo));
         Run(3);
         Navigator().OpenPlayerCardDialog(true);
     }},
    {"LobbySettingsDialog",
     [](auto& below) { Navigator().OpenLobbySettingsDialog(below, {DominoesGameId::AllFives, 150}); }},
    {"PurchaseConfirmationDialog",
     [](auto& below) { Navigator().OpenPuchaseConfirmationDialog(below, InventoryPage::Application, StyleForSale()); }},
    {"InboxDialog",
     [](auto&) {
         DominoesCloudServices::Instance().Inbox = std::make_shared<SampleInbox>();
         KeptAnswers::ForgetQuestions();  // the menu may still be asking the real one
         Navigator().OpenInboxDialog();
     }},
    {"AchievementDialog", [](auto&) { Navigator().OpenAchievementDialog(HundredWins()); }},
    {"InfoDialog", [](auto&) { Navigator().OpenInfoDialg(ApplicationInfoModel().GetDominoesRules()); }},
};

void OpenFromMenu(const std::string& name, SceneController& menu) {
    for (const auto& sample : Samples)
        if (name == sample.Name) return sample.Open(menu);
    for (const auto& page : MainMenuPageEndpoints)
        if (name == page.Text) return Navigator().OpenMainMenu(page.Value, false);
    if (name == "MainMenu") return;
    const auto request = name.ends_with("Dialog") ? OpenSceneParams::CreateDialogParams(name).SetParent(menu).Create()
                                                  : OpenSceneParams::CreateParams(name).Create();
    SceneManager::Instance().OpenScene(request);
}

}  // namespace

std::vector<std::string> SampleScreens::Names() { return Resources::Instance().Names(ResourceKind::Scene); }

void SampleScreens::Open(const std::string& name) {
    const bool isPageOfSamples = name.starts_with("Sample");
    Scenes::Instance().Load(isPageOfSamples ? name : "Launcher");
    if (!isPageOfSamples && !name.starts_with("Launcher")) {
        while (!Scenes::Instance().Find("MainMenu").IsValid()) Run(0.1);
        Run(1.5);
        OpenFromMenu(name, SceneManager::GetSceneController(Scenes::Instance().Find("MainMenu")));
    }
    Run(name.starts_with("Launcher") ? 0.3 : 2);
}

}  // namespace Tavrinomek::Common
