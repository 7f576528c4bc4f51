// A player of a test at the table of a real game: everything is as in the game but the device's view, in whose place a
// robot sits that sees and taps only what a player sees and taps, and the cloud.
#pragma once

#include <gmock/gmock.h>

#include "base/Clock.h"
#include "domain/analytics/AnalyticsManager.h"
#include "domain/economy/AdsModel.h"
#include "domain/settings/SettingsModel.h"
#include "game/commands/DominoesPhotonServer.h"
#include "game/rooms/ChatService.h"
#include "repositories/ChatRepository.h"
#include "repositories/ConfigRepository.h"
#include "repositories/FirebaseRepository.h"
#include "repositories/GameRepository.h"
#include "repositories/GameStatisticsRepository.h"
#include "repositories/HostRepository.h"
#include "repositories/LeaguesRepository.h"
#include "repositories/PlayersRepository.h"
#include "repositories/TournamentsRepository.h"
#include "session/ChatModel.h"
#include "session/GameHandlerModel.h"
#include "session/GamePresenter.h"
#include "session/ITableEffects.h"
#include "session/LocalGameModel.h"
#include "session/MatchmakingModel.h"
#include "session/RemoteGameModel.h"
#include "session/TableChatPresenter.h"
#include "session/TableTilesPresenter.h"
#include "storage/stores/SessionDataRepository.h"
#include "storage/stores/SettingsRepository.h"
#include "tests/game/commands/GameText.h"
#include "tests/game/rooms/Table.h"

namespace Tavrinomek::Common {

// The cloud of one player, which notes what it is told.
struct TestCloud final : IHostRepository,
                         IPlayersRepository,
                         ITournamentsRepository,
                         ILeaguesRepository,
                         IGameStatisticsRepository,
                         IAnalyticsManager,
                         IAdsModel {
    std::string PlayerName = "Ann";
    bool IsReachable = true;
    std::vector<GameResult> Results;
    std::vector<Task<bool>> Deliveries;  // of their last moves
    std::optional<GameResult> LossByLeaving;
    std::vector<std::string> Events;

    Task<bool> GetHostReachability() override { return TaskFromResult(bool(IsReachable)); }

    const ISource<PlayerProfile>& OnPlayerProfileChanged() const override { return _onProfile; }
    Task<std::optional<PlayerProfile>> GetPlayerProfile(LoadingMode, std::string) override {
        PlayerProfile profile;
        profile.Nickname = PlayerName;
        return TaskFromResult(std::optional(profile));
    }

    Task<bool> RegisterPlayerInTournaments(GameId, GameMode) override { return TaskFromResult(true); }
    Task<std::optional<PlayerTournamentInfo>> GetPlayerTournamentInfo(LoadingMode, TournamentClass) override {
        return TaskFromResult(std::optional<PlayerTournamentInfo>());
    }
    Task<std::vector<TournamentPlayer>> GetTournamentPlayers(LoadingMode, std::string) override {
        return TaskFromResult(std::vector<TournamentPlayer>());
    }

    Task<std::optional<LeagueInfo>> GetPlayerLeagueInfo(LoadingMode) override {
        return TaskFromResult(std::optional<LeagueInfo>());
    }
    Task<std::vector<LeaguePlayer>> GetPlayerLeagueResults(std::string, std::string, int, LoadingMode) override {
        return TaskFromResult(std::vector<LeaguePlayer>());
    }
    std::vector<BaseLeagueInfo> GetLeagues() override { return {}; }
    void DeleteLeagueResults() override {}

    Task<std::vector<GameStatistics>> GetGameStatistics(LoadingMode, std::string) override {
        return TaskFromResult(std::vector<GameStatistics>());
    }
    Task<bool> PostGameResult(GameResult result, Task<bool> delivery) override {
        LossByLeaving.reset();
        Results.push_back(std::move(result));
        Deliveries.push_back(std::move(delivery));
        return TaskFromResult(true);
    }
    void SetLossByLeaving(std::optional<GameResult> loss) override { LossByLeaving = std::move(loss); }

    void LogRegularEvent(const std::string& eventName, EventArgs) override { Events.push_back(eventName); }
    bool LogOneTimeEvent(const std::string&, EventArgs) override { return true; }
    void AccumulateEvent(const std::string&) override {}
    int GetEventsCount(const std::string&) const override { return 0; }

    bool IsAdAvailable(AdType, const std::string&) const override { return false; }
    bool IsAdAvailableForUser(AdType, const std::string&) const override { return false; }
    bool IsAdsEnabled() const override { return false; }
    Task<bool> WaitForAd(AdType, std::string, TimeSpan) override { return TaskFromResult(false); }
    void HideAds() override {}

private:
    EventsSource<PlayerProfile> _onProfile;
};

// What the player sees, and the taps that a player makes.
class Robot final : public IGameView,
                    public ITableEffects,
                    public ITableChatView,
                    public std::enable_shared_from_this<Robot> {
public:
    std::vector<BoardDiceViewModel> Board;
    PlayerHandViewModel Hand;
    PlayerHandViewModel OpponentsHand;
    BoneyardViewModel Boneyard;
    bool IsBoneyardOpen = false;
    int Score = 0;
    int OpponentsScore = 0;
    DominoesPlayerViewModel Opponent;
    std::vector<std::string> News;
    std::vector<int> RoundsDealt;  // as the table called them
    std::optional<GameResultViewModel> Result;
    QuitGameInfo QuitQuestion;  // once it's been asked
    std::string LeftFor;        // another screen
    int RefusedExits = 0;       // so often no other screen can open

    bool IsIdle = false;
    double ReadingTime = 0;  // of each dialog

    float ReactionTime = 0.7f;  // what is still being dealt isn't tapped at once

    bool CanMove() const { return !IsIdle && (FindPlayable() || CanDraw()); }
    bool IsReadyToMove() const { return CanMove() && Clock::Instance().SinceStart() >= _ableSince + ReactionTime; }

    // One move, as with a finger: pick a tile, and where it fits in several places, one of them.
    void Move(GamePresenter& presenter) {
        auto& tiles = presenter.Tiles();
        _ableSince = Clock::Instance().SinceStart();
        if (const auto* playable = FindPlayable()) {
            const PlayerDiceViewModel tile = *playable;
            tiles.OnPlayerHandDiceSelectionChanged(tile, true);
            const auto place =
                std::ranges::find(Board, BoardDiceSelectionState::Question, &BoardDiceViewModel::SelectionState);
            if (place == Board.end()) {
                tiles.OnBoardConnectionDiceChanged(std::nullopt);  // dragged past the place and back
                tiles.OnPlayerDropDice(tile);
            } else {
                tiles.OnBoardDiceClick(BoardDiceViewModel(*place));
            }
        } else if (CanDraw()) {
            const BoneyardDiceViewModel tile =
                *std::ranges::find_if_not(Boneyard.BoneyardDices, &BoneyardDiceViewModel::IsEmpty);
            tiles.OnPlayerBoneyardDiceSelectionChanged(tile, true);
            tiles.OnPlayerPickDice(tile);
        }
    }

    // Dialogs open in one frame and are closed by a tap in a later one.
    void Frame(GamePresenter& presenter) {
        const double now = Clock::Instance().SinceStart();
        if (now >= _readUntil)
            for (const auto& dialog : std::exchange(_dialogs, {}))
                dialog == "round" ? presenter.OnRoundResultDialogResult() : presenter.OnAdBreakDialogResult();
        for (const auto& dialog : std::exchange(_opening, {})) {
            dialog == "round" ? presenter.OnRoundResultDialogOpen() : presenter.OnAdBreakDialogOpen();
            _dialogs.push_back(dialog);
            _readUntil = now + ReadingTime;
        }
        if (!CanMove()) _ableSince = Clock::Instance().SinceStart();
    }

    Handle<ITableChatView> ChatView() override { return this; }
    Handle<ITableEffects> Effects() override { return this; }
    void SetMainPlayerProfile(const DominoesPlayerViewModel&) override {}
    void SetOpponentPlayerProfile(const DominoesPlayerViewModel& player) override { Opponent = player; }
    void SetOpponentPresence(OpponentPresence, FriendPlace, const std::string& notice) override { ShowNotice(notice); }
    void ShowNotice(const std::string& notice) override {
        if (!notice.empty()) News.push_back(notice);
    }
    void SetMainPlayerScoreMultiplier(float) override {}
    void SetMainPlayerScore(int score) override { Score = score; }
    void SetOpponentPlayerScore(int score) override { OpponentsScore = score; }
    void SetBoardVisible(bool) override {}
    void SetBoardDices(const std::vector<BoardDiceViewModel>& dices) override { Board = dices; }
    void SetBoardCursorPosition(Vector3, bool) override {}
    void SetMainPlayerHand(const PlayerHandViewModel& hand) override {
        const bool isDealt = Hand.PlayerDices.empty() && !hand.PlayerDices.empty();
        if (isDealt) RoundsDealt.push_back(_round);
        Hand = hand;
    }
    void SetOpponentPlayerHand(const PlayerHandViewModel& hand) override { OpponentsHand = hand; }
    void SetMainPlayerResultHand(const PlayerHandViewModel&) override {}
    void SetOpponentPlayerResultHand(const PlayerHandViewModel&) override {}
    void SetBoneyardVisible(bool isVisible) override { IsBoneyardOpen = isVisible; }
    void SetBoneyard(const BoneyardViewModel& boneyard) override { Boneyard = boneyard; }
    void Recycle() override {}
    void Clear() override {
        Board.clear();
        Hand = OpponentsHand = {};
    }
    void ClearLastRound() override { Board.clear(); }
    void SetGameName(const std::string&) override {}
    void SetBoneyardDicesCount(int) override {}
    void SetRound(int round) override { _round = round; }
    void SetOption(SettingsOption, bool) override {}
    void StartOpponentPlayerTurnTimer(float, float) override {}
    void StartMainPlayerTurnTimer(float, float) override {}
    void StopPlayerTurnTimer() override {}
    void ScheduleStartTurnReminder(float) override {}
    void StopStartTurnReminder() override {}
    void NotifyOpponentPlayerPassed() override { News.push_back("they pass"); }
    void NotifyMainPlayerPassed() override { News.push_back("I pass"); }
    void NotifyOpponentPlayerMustPickDiceFromBoneyard() override {}
    void NotifyMainPlayerMustPickDiceFromBoneyard() override {}
    void NotifyOpponentPlayerScore(int) override {}
    void NotifyMainPlayerScore(int) override {}
    void NotifySpinnerPlaced() override {}
    void NotifyRoundStarted(const std::string&) override {}
    void NotifyRoundMissed(const std::string& result) override { News.push_back("missed: " + result); }
    void ShowMainPlayerDeltaScore(int) override {}
    void ShowOppponentPlayerDeltaScore(int) override {}
    void ShowEndRoundReason(const std::string&) override {}
    void PlayRoundBlockedSfx() override {}
    void ShowMainPlayerHandWeight(int) override {}
    void ShowOpponentPlayerHandWeight(int) override {}
    void PlayRoundWinVfx() override { News.push_back("won a round"); }
    void PlayBoardScoreAnimation() override {}
    void DoDropDiceFeedback() override {}
    void DoPlayPickDiceFeedback() override {}
    void PlayOnScoreSfx() override {}
    void ShowAdBreak(const std::string&, const std::vector<CustomAdEvent>&) override { _opening.push_back("ad"); }
    void ShowBanner(const std::string&) override {}
    void HideBanner() override {}
    void DestroyBanner() override {}
    void SetChatOpenBtnVisible(bool) override {}
    void SetChatPannelVisible(bool) override {}
    void ShowStartChattingHint() override { News.push_back("chat, too!"); }
    void HideStartChattingHint() override {}
    void SetChatEmojiMessages(const std::vector<EmojiMessageViewModel>&) override {}
    void SetChatLocalizedMessages(const std::vector<LocalizedMessageViewModel>&) override {}
    void ShowMainPlayerChatMessage(const ChatMessageViewModel& message) override {
        News.push_back("I: " + message.Message);
    }
    void ShowOpponentPlayerChatMessage(const ChatMessageViewModel& message) override {
        News.push_back(message.SenderName + ": " + message.Message);
    }
    void ShowBtnHome() override {}
    void ShowBtnLobby() override {}
    void ShowRoundResult(const RoundResultViewModel& result) override {
        News.push_back(fmt::format("{} : {}", result.MainPlayer.TotalScore, result.OpponentPlayer.TotalScore));
        _opening.push_back("round");
    }
    void OpenPlayerCardDialog(bool) override {}
    void OpenQuitGameDialog(const QuitGameInfo& info) override { QuitQuestion = info; }
    void OpenQuitSoloGameDialog() override {}
    void OpenSettingsDialog(const OpenSettingsDialogViewModel&) override {}
    bool OpenGameResult(const GameResultViewModel& result) override {
        return Leave("result") && (Result = result, true);
    }
    bool GoHome(MainMenuPage) override { return Leave("home"); }
    bool GoLobby(const std::string& room) override { return Leave("lobby " + room); }

private:
    const PlayerDiceViewModel* FindPlayable() const {
        const auto found = std::ranges::find_if(Hand.PlayerDices, [](const PlayerDiceViewModel& dice) {
            return dice.IsInteractable && dice.CanBePlacedOnBoard;
        });
        return found == Hand.PlayerDices.end() ? nullptr : &*found;
    }
    bool CanDraw() const { return IsBoneyardOpen && Boneyard.IsAvailable; }
    bool Leave(const std::string& screen) {
        if (RefusedExits-- > 0) return false;
        LeftFor = screen;
        return true;
    }

    int _round = 0;
    double _ableSince = 0;
    double _readUntil = 0;
    std::vector<std::string> _opening;
    std::vector<std::string> _dialogs;
};

struct TablePlayer {
    explicit TablePlayer(const std::string& name, const ServerAddress& server = {"127.0.0.1", 1})
        : Server(MakeRoomServer(server)) {
        Cloud->PlayerName = name;
        DominoesPhotonServer::RegisterServices(*Server);
        Game = std::make_shared<GameRepository>(Server);
    }
    ~TablePlayer() { LeaveScreen(); }

    std::shared_ptr<MatchmakingModel> MakeMatchmaking() const {
        return std::make_shared<MatchmakingModel>(Game, std::make_shared<ConfigRepository>(), Cloud, Cloud,
                                                  SettingsRepository::Instance());
    }

    void SitDown(GameId game, GameMode mode, bool isSavedGame = false) {
        LeaveScreen();
        View = std::make_shared<Robot>();
        Model = {
            .Remote = std::make_shared<RemoteGameModel>(Game, Cloud),
            .Local = std::make_shared<LocalGameModel>(),
            .Settings = std::make_shared<SettingsModel>(),
            .Chat = std::make_shared<ChatModel>(std::make_shared<ChatRepository>(Server->GetService<ChatService>())),
            .Ads = Cloud,
            .GameHandler = std::make_shared<GameHandlerModel>(Game, Cloud, Cloud, Cloud, Cloud, Session),
            .Links = std::make_shared<FirebaseRepository>()};
        Presenter = std::make_shared<GamePresenter>(Model, MakeMatchmaking(), Game);
        DominoesGameViewModel request;
        request.Id = GameIdConverter::ToDominoesGameId(game);
        request.GameMode = mode;
        request.LoadSavedGame = isSavedGame;
        Presenter->AttachView(View.get());
        Presenter->OnCreateView(request);
        Presenter->OnViewReady();
    }

    void LeaveScreen() {
        if (!Presenter) return;
        Presenter->End();
        Presenter->DetachView();
        Presenter.reset();
    }

    GameState Now() const { return Model.Remote->GameState().Get(); }
    bool IsAtTable() const { return View && View->LeftFor.empty(); }

    SessionDataRepository Session;
    std::shared_ptr<TestCloud> Cloud = std::make_shared<TestCloud>();
    std::shared_ptr<PhotonGameServer> Server;
    std::shared_ptr<GameRepository> Game;
    PresenterGameModel Model;
    std::shared_ptr<Robot> View;
    std::shared_ptr<GamePresenter> Presenter;
};

// Two friends play to the end without sitting at their table, as the computer would.
inline bool FinishGame(const IProperty<GameState>& game, IGameRepository& host, IGameRepository& guest) {
    while (game.Get().GameRunningState != TriggerState::Idle) {
        const std::string before = ToText(game.Get());
        const std::string active = game.Get().ActivePlayerId;  // nobody between rounds
        auto& player = active == host.GetClientId() ? host : guest;
        const auto goOn = [&] { return active.empty() ? host.StartRound() : player.CompleteMove(active); };
        const bool hasGoneOn = RunUntil([&] { return goOn() == ErrorVariant::None; }) &&
                               RunUntil([&] { return ToText(game.Get()) != before; });
        if (!hasGoneOn) return false;
    }
    return true;
}

}  // namespace Tavrinomek::Common
