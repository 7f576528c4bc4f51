#include "session/GameEventController.h"

#include "base/Clock.h"
#include "base/EnumName.h"
#include "core/Log.h"
#include "core/text/Localization.h"
#include "core/text/StringIds.h"
#include "core/text/Texts.h"
#include "domain/economy/AdsModel.h"
#include "domain/settings/ConfigModel.h"
#include "game/DominoesVariants.h"
#include "game/records/DominoesEvents.h"
#include "presentation/mappers/RoundResultMappers.h"
#include "session/GameHandlerModel.h"
#include "session/LocalGameModel.h"
#include "session/RemoteGameModel.h"
#include "session/TurnClock.h"
#include "storage/stores/PlayerPrefsRepository.h"

namespace Tavrinomek::Common {

namespace {

constexpr float StepTime = 0.33f;     // of the table's animations
constexpr float OpeningTime = 0.05f;  // until a dialog is known to be there
constexpr double Patience = 8;        // so long an event may wait for those before it, in seconds on the wall

// The window isn't minimised.
bool IsLookedAt() { return Clock::Instance().Scale() > 0; }

// Why the winner of the last round, or whoever has the highest double, begins. Not every start needs a word.
std::string GetStartMessage(const GameState& game) {
    if (game.Round <= 1) return ToText(StringId::Game_Hint_RoundStart_HighestDouble);
    const auto previous = std::ranges::find(game.RoundResults, game.Round - 1, &RoundResult::Round);
    if (!VariantOf(game.Game).CountsFives || previous == game.RoundResults.end()) return {};
    return ToText(previous->Reason == EndRoundReasonVariant::Domino ? StringId::Game_Hint_RoundStart_WinnerStartWithAny
                                                                    : StringId::Game_Hint_RoundStart_ReasonBlock);
}

std::string GetEndReason(const RoundResult& result, bool isGameOver) {
    if (isGameOver || result.Reason == EndRoundReasonVariant::WinScoreReached)
        return ToText(StringId::Game_Hint_RoundEnd_GameOver);
    return ToText(result.Reason == EndRoundReasonVariant::Block ? StringId::Game_Hint_RoundEnd_Block
                                                                : StringId::Game_Hint_RoundEnd_Domino);
}

// What is reported around an ad at the end of a round or a game. The third, fifth and seventh time each event also goes
// out with its number.
std::vector<CustomAdEvent> GetAdEvents(bool isGameOver, bool isWin) {
    using namespace DominoesEvents::UA;
    std::vector<CustomAdEvent> events;
    if (isGameOver) {
        events = {{ShowInterstitialOnGameOver, CloseInterstitialOnGameOver, true},
                  isWin ? CustomAdEvent{ShowInterstitialOnGameWin, CloseInterstitialOnGameWin, true}
                        : CustomAdEvent{ShowInterstitialOnGameLose, CloseInterstitialOnGameLose, true}};
    } else {
        events = {{ShowInterstitialOnRoundOver, CloseInterstitialOnRoundOver, true},
                  isWin ? CustomAdEvent{ShowInterstitialOnRoundWin, CloseInterstitialOnRoundWin, true}
                        : CustomAdEvent{ShowInterstitialOnRoundLose, CloseInterstitialOnRoundLose, true}};
    }
    for (const auto& event : std::vector(events)) {
        const int count = PlayerPrefsRepository().GetEventsCount(event.OnAdOpenEvent) + 1;
        if (count == 3 || count == 5 || count == 7)
            events.push_back({fmt::format("{}_{}", count, event.OnAdOpenEvent),
                              fmt::format("{}_{}", count, event.OnAdCloseEvent), false});
    }
    return events;
}

}  // namespace

GameEventController::GameEventController(PresenterGameModel model, std::shared_ptr<TurnClock> turnClock)
    : _model(std::move(model)),
      _turnClock(std::move(turnClock)),
      _handler(CoroutinesHandler::Create()),
      _actions(std::make_shared<ActionThread>(_handler)) {}

GameEventController::~GameEventController() {
    if (_handler) _handler->Destroy();
}

void GameEventController::Post(const GameEvent& event) {
    _waiting.push_back({event, Clock::Instance().RealSinceStart()});
    _actions->Post(IEnumeratorAction::Just(weak_from_this(), ShowNext()));
}

Routine GameEventController::ShowNext() {
    co_await Wait::Until(IsLookedAt);
    const WaitingEvent next = std::move(_waiting.front());
    _waiting.pop_front();
    switch (next.Event.Id) {
        case GameEventId::GameStart:
        case GameEventId::RoundStart:
            if (!next.IsDealt) Tell(&IGameView::Clear);
            co_await ShowRoundStart(next.Event.DataSnapshot);
            break;
        case GameEventId::PlayerAction: co_await ShowPlayerAction(next.Event); break;
        case GameEventId::RoundOver:
        case GameEventId::GameOver: co_await ShowRoundOver(next.Event); break;
        default: Log::Warning("GamePresenter: " + EnumName(next.Event.Id) + " is not supported");
    }
}

bool GameEventController::HasMyMoveWaiting() const {
    return std::ranges::any_of(_waiting, [this](const WaitingEvent& waiting) { return IsMyMove(waiting.Event); });
}

bool GameEventController::IsBehind() const {
    const bool isAgainstPeople = _model.Local->GameMode() != GameMode::Solo;
    return isAgainstPeople && !_waiting.empty() &&
           Clock::Instance().RealSinceStart() - _waiting.front().Since > Patience;
}

void GameEventController::Clear() {
    _actions->Clear();
    _waiting.clear();
    for (const auto& aside : std::exchange(_asides, {})) aside.Stop();
}

void GameEventController::StartAside(Routine routine) {
    std::erase_if(_asides, [](const RoutineHandle& aside) { return !aside.IsRunning(); });
    if (_handler) _asides.push_back(_handler->StartRoutine(std::move(routine)));
}

// What all events need.

bool GameEventController::IsMe(const std::string& playerId) const { return playerId == _model.Local->MainPlayerId(); }

// Passing happens to a player by itself.
bool GameEventController::IsMyMove(const GameEvent& event) const {
    const auto& action = event.InstigatorAction;
    return action && action->ActionVariant != PlayerActionId::Pass && IsMe(action->InstigatorId);
}

Wait GameEventController::Pause(float seconds) const {
    const double due = Clock::Instance().SinceStart() + seconds;
    return Wait::Until([this, due] {
        const bool isInHurry = HasMyMoveWaiting() || IsBehind();
        return IsLookedAt() && (isInHurry || Clock::Instance().SinceStart() >= due);
    });
}

Wait GameEventController::ClientReady() const {
    return Wait::Until([this] { return _model.Local->IsClientReady(); });
}

// What comes meanwhile isn't late: the next round begins as calmly as the first one.
Routine GameEventController::LetPlayerRead() {
    const double start = Clock::Instance().SinceStart();
    co_await ClientReady();
    for (auto& waiting : _waiting) waiting.Since += Clock::Instance().SinceStart() - start;
}

Routine GameEventController::SetBoneyardOpen(bool isOpen) {
    if (_model.Local->IsBoneyardVisible() == isOpen) co_return;
    _model.Local->SetBoneyardVisible(isOpen);
    co_await Pause(StepTime);
}

void GameEventController::StartPlayerTimer(const GameState& game) {
    const bool isMine = IsMe(game.ActivePlayerId);
    const bool mustPick = game.IsPlayerMustPickBoneyardDice(game.ActivePlayerId);
    const bool isLimited = _model.Local->GameMode() == GameMode::Online;
    const auto limit = ConfigModel::GetGameCompleteTurnTimer().TotalSeconds();
    if (isMine) Play(&ITableEffects::ScheduleStartTurnReminder, mustPick ? 7.5f : 3.5f);
    Tell(isMine ? &IGameView::StartMainPlayerTurnTimer : &IGameView::StartOpponentPlayerTurnTimer,
         isLimited ? float(limit) : IGameView::NoTurnLimit, float(_turnClock->Passed()));
    if (mustPick)
        Play(isMine ? &ITableEffects::NotifyMainPlayerMustPickDiceFromBoneyard
                    : &ITableEffects::NotifyOpponentPlayerMustPickDiceFromBoneyard);
}

// A round begins.

Routine GameEventController::ShowRoundStart(const GameState& game) {
    auto& table = *_model.Local;
    const bool isMyTurn = IsMe(game.ActivePlayerId);
    Tell(&IGameView::StopPlayerTurnTimer);
    co_await ClientReady();
    co_await SetBoneyardOpen(false);

    table.SetGame(game.Game);
    table.SetRound(game.Round);
    table.SetBoardDices(game.BoardDices);
    table.SetPlayersHand(game.PlayersHands);
    table.SetBoneyardDices(game.Boneyard, isMyTurn);
    Tell(&IGameView::SetMainPlayerScore, game.GetPlayerScore(table.MainPlayerId()));
    Tell(&IGameView::SetOpponentPlayerScore, game.GetPlayerScore(table.OpponentPlayerId()));
    co_await Pause(StepTime);

    const std::string message = game.IsRoundJustStarted() ? GetStartMessage(game) : "";
    if (!message.empty()) Play(&ITableEffects::NotifyRoundStarted, message);
    Tell(&IGameView::Recycle);
    table.SetBoardVisible(true);
    table.SetChatOpenBtnVisible(true);
    co_await Pause(StepTime);

    const bool isBetweenRounds = game.ActivePlayerId.empty();
    if (isBetweenRounds) co_return;
    StartPlayerTimer(game);
    table.SetBannerVisible(true);
    if (game.IsPlayerMustPickBoneyardDice(game.ActivePlayerId)) co_await SetBoneyardOpen(true);
}

// A player moves.

Routine GameEventController::ShowPlayerAction(const GameEvent& event) {
    const GameState& game = event.DataSnapshot;
    const PlayerAction& action = event.InstigatorAction.value();
    const bool isMine = IsMe(action.InstigatorId);
    const bool isDraw = action.ActionVariant == PlayerActionId::PickDice;
    if (!isDraw) Tell(&IGameView::StopPlayerTurnTimer);
    if (isMine) Play(&ITableEffects::StopStartTurnReminder);

    if (action.ActionVariant == PlayerActionId::Pass) {
        Play(isMine ? &ITableEffects::NotifyMainPlayerPassed : &ITableEffects::NotifyOpponentPlayerPassed);
        _model.Local->SetPlayersHand(game.PlayersHands);
        co_await Pause(StepTime);
    } else if (isDraw) {
        co_await ShowPickDice(event);
    } else {
        co_await ShowDropDice(event);
    }
    _model.Local->SetPlayersHand(game.PlayersHands);
    _model.Local->SetBoneyardDices(game.Boneyard, IsMe(game.ActivePlayerId));
    Tell(&IGameView::Recycle);

    const bool isRoundOver = game.ActivePlayerId.empty();
    if (isRoundOver) co_return;
    if (!isDraw) StartPlayerTimer(game);  // after a draw the same turn goes on
    if (game.IsPlayerMustPickBoneyardDice(game.ActivePlayerId)) co_await SetBoneyardOpen(true);
}

Routine GameEventController::ShowDropDice(const GameEvent& event) {
    const GameState& game = event.DataSnapshot;
    const PlayerAction& action = event.InstigatorAction.value();
    const bool isMine = IsMe(action.InstigatorId);
    if (isMine)
        _model.Local->SetBoneyardVisible(false);  // the tile lies under the player's finger
    else
        co_await SetBoneyardOpen(false);

    _model.Local->SetPlayersHand(game.PlayersHands);  // whoever is next may touch their tiles now
    _model.Local->SetBoardDices(game.BoardDices);
    Play(&ITableEffects::DoDropDiceFeedback);
    if (action.Result.SpinnerPlaced) Play(&ITableEffects::NotifySpinnerPlaced);
    co_await Pause(StepTime);

    const int score = action.Result.MoveScore;
    if (score <= 0) co_return;
    Play(&ITableEffects::PlayBoardScoreAnimation);
    Play(&ITableEffects::PlayOnScoreSfx);
    Play(isMine ? &ITableEffects::NotifyMainPlayerScore : &ITableEffects::NotifyOpponentPlayerScore, score);
    StartAside(AddMoveScore(isMine, score, game.GetPlayerScore(action.InstigatorId)));
    co_await Pause(0.7f);
}

Routine GameEventController::AddMoveScore(bool isMine, int score, int total) {
    co_await Wait::Seconds(0.8f);
    co_await AddScore(isMine, score, total);
}

Routine GameEventController::AddScore(bool isMine, int score, int total) {
    Play(isMine ? &ITableEffects::ShowMainPlayerDeltaScore : &ITableEffects::ShowOppponentPlayerDeltaScore, score);
    co_await Wait::Seconds(0.8f);
    Tell(isMine ? &IGameView::SetMainPlayerScore : &IGameView::SetOpponentPlayerScore, total);
}

Routine GameEventController::ShowPickDice(const GameEvent& event) {
    const GameState& game = event.DataSnapshot;
    co_await SetBoneyardOpen(true);
    _model.Local->SetBoneyardDices(game.Boneyard, IsMe(game.ActivePlayerId));
    const auto* hand = game.FindHand(event.InstigatorAction.value().InstigatorId);
    if (hand) _model.Local->SetPlayerHand(hand->OwnerId, *hand);
    Play(&ITableEffects::DoPlayPickDiceFeedback);
    if (!game.IsPlayerMustPickBoneyardDice(game.ActivePlayerId)) co_await SetBoneyardOpen(false);
}

// A round is over, and maybe the game.

Routine GameEventController::ShowRoundOver(const GameEvent& event) {
    auto& table = *_model.Local;
    const GameState& game = event.DataSnapshot;
    const RoundResult& result = game.RoundResults.back();
    const bool isGameOver = event.Id == GameEventId::GameOver;
    Tell(&IGameView::StopPlayerTurnTimer);
    Play(&ITableEffects::StopStartTurnReminder);
    table.SetBannerVisible(false);
    table.SetChatPannelVisible(false);
    table.SetChatOpenBtnVisible(false);
    const bool isNextRoundUnderWay = IsBehind() && !isGameOver;
    if (isNextRoundUnderWay) co_return TellOfMissedRound(game);
    co_await SetBoneyardOpen(false);

    // The last move is seen before the table is cleared.
    const bool wasMyMove = game.HasRoundActions() && IsMe(game.RoundActions.back().InstigatorId);
    table.SetPlayersHand(game.PlayersHands);
    table.SetBoardDices(game.BoardDices);
    co_await Wait::Seconds(wasMyMove ? 0.12f : 0.43f);
    table.ClearPlayerBoneyardSelection();
    table.ClearPlayerHandSelection();
    table.ClearPlayersHand();
    table.SetBoardVisible(false);
    co_await Wait::Seconds(0.43f);
    table.ClearBoardDices();
    table.SetResultPlayersHand(game.PlayersHands);
    Tell(&IGameView::Recycle);

    co_await ShowRoundResult(game, result, isGameOver);

    const bool isWin = IsMe(result.WinnerId);
    using namespace AdPlacement::Interstitial;
    if (!isGameOver) {
        co_await ShowAdBreak(RoundEnd, GetAdEvents(false, isWin));
    } else {
        if (_model.Ads->IsAdAvailableForUser(AdType::Interstitial, GameOver))
            co_await ShowAdBreak(GameOver, GetAdEvents(true, isWin));
        co_await FinishGame();
    }
}

Routine GameEventController::ShowRoundResult(const GameState& game, const RoundResult& result, bool isGameOver) {
    const bool isDomino = result.Reason == EndRoundReasonVariant::Domino;
    const bool isWin = IsMe(result.WinnerId);
    if (isGameOver || !isDomino) {
        Play(&ITableEffects::ShowEndRoundReason, ToUpper(GetEndReason(result, isGameOver)));
        if (result.Reason == EndRoundReasonVariant::Block) Play(&ITableEffects::PlayRoundBlockedSfx);
        co_await Wait::Seconds(0.73f);
    }
    const auto getWeight = [&](const std::string& playerId) {
        const bool hasNoTiles = isDomino && playerId == result.WinnerId;
        return hasNoTiles ? ITableEffects::DominoHandWeight : FindScore(result.PlayerDicesScore, playerId);
    };
    Play(&ITableEffects::ShowMainPlayerHandWeight, getWeight(_model.Local->MainPlayerId()));
    Play(&ITableEffects::ShowOpponentPlayerHandWeight, getWeight(_model.Local->OpponentPlayerId()));
    if (isWin) Play(&ITableEffects::PlayRoundWinVfx);
    co_await Wait::Seconds(0.53f);

    if (result.WinnerScore > 0) {
        StartAside(AddScore(isWin, result.WinnerScore, result.GetPlayerScore(result.WinnerId)));
        co_await Wait::RealSeconds(0.44f);
    }
    co_await Wait::Seconds(1.34f);
    co_await ClientReady();
    _model.Local->SetBannerVisible(false);
    _model.Local->SetRoundResult(game);  // opens the dialog
    co_await Wait::Seconds(OpeningTime);
    co_await LetPlayerRead();
}

void GameEventController::TellOfMissedRound(const GameState& game) {
    const auto result = RoundResultViewModelMapper::MapLast(game, _model.Remote->MainPlayer().Get(),
                                                            _model.Remote->OpponentPlayer().Get());
    Play(&ITableEffects::NotifyRoundMissed,
         fmt::format("{}, {} : {}", result.Title, result.MainPlayer.TotalScore, result.OpponentPlayer.TotalScore));
}

Routine GameEventController::ShowAdBreak(std::string placement, std::vector<CustomAdEvent> events) {
    _model.Local->SetBannerVisible(false);
    Tell(&IGameView::ShowAdBreak, placement, events);
    const auto* next = DealNextRound();
    co_await Wait::Seconds(0.43f);
    Tell(next ? &IGameView::ClearLastRound : &IGameView::Clear);
    if (next) {
        _model.Local->SetPlayersHand(next->DataSnapshot.PlayersHands);
        _model.Local->SetBoardVisible(true);
    }
    co_await Pause(StepTime);
    co_await LetPlayerRead();
}

// The new tiles already fly in while the last result leaves. They can be played once the board is free for them.
const GameEvent* GameEventController::DealNextRound() {
    const auto next = std::ranges::find_if(_waiting, [](const WaitingEvent& waiting) {
        return waiting.Event.Id == GameEventId::RoundStart || waiting.Event.Id == GameEventId::GameStart;
    });
    if (next == _waiting.end()) return nullptr;
    next->IsDealt = true;
    const GameState& game = next->Event.DataSnapshot;
    auto hands = game.PlayersHands.Items();
    for (auto& hand : hands) hand.IsActiveHand = false;
    _model.Local->SetRound(game.Round);
    _model.Local->SetBoneyardDices(game.Boneyard, false);
    _model.Local->SetPlayersHand(hands);
    return &next->Event;
}

// The next screen may not open while another one is still coming or going.
Routine GameEventController::FinishGame() {
    co_await Wait::Until([this] {
        const Handle<IGameView>& view = AttachedView();
        const auto result = _model.GameHandler->GetResult();
        return !view || !result || view->OpenGameResult(*result);
    });
}

}  // namespace Tavrinomek::Common
