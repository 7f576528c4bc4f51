#include "presentation/presenters/JackpotPresenter.h"

#include "cloud/CloudNews.h"
#include "core/Log.h"
#include "core/TKApplication.h"
#include "core/text/Localization.h"
#include "core/text/StringIds.h"
#include "domain/analytics/EventFunctions.h"
#include "domain/economy/JackpotGameModel.h"
#include "presentation/presenters/OwnAvatar.h"
#include "repositories/BalanceRepository.h"
#include "repositories/PlayersRepository.h"

namespace Tavrinomek::Common {

JackpotPresenter::JackpotPresenter()
    : JackpotPresenter({std::make_shared<JackpotGameModel>(), std::make_shared<BalanceRepository>(),
                        std::make_shared<PlayersRepository>()},
                       TKApplication::Handler()) {}

JackpotPresenter::JackpotPresenter(Models models, Handle<Component> owner)
    : _models(std::move(models)), _actionThread(std::make_shared<ActionThread>(std::move(owner))) {}

template <class... Params, class... Args>
void JackpotPresenter::Post(Routine (IJackpotView::*state)(Params...), Args... arguments) {
    if (IJackpotView* view = AttachedView().Get())
        _actionThread->Post(IEnumeratorAction::Just(weak_from_this(), (view->*state)(arguments...)));
}

void JackpotPresenter::OnAttachView() {
    _actionThread->Clear();
    Post(&IJackpotView::SetInitializationState);
    ShowBalance(_models.Balance->GetPlayerBalance());
    Listen(_models.Balance->OnPlayerBalanceChanged(), Bind(this, &JackpotPresenter::ShowBalance));
    Show(_models.Jackpot->PlayPrice().Map([](const CurrencyAmount& price) { return price.Amount; }),
         &IJackpotView::SetGamePrice);
    const auto refresh = [this] { _models.Balance->RefreshPlayerBalance(); };
    Listen(CloudNews::Instance().OnAskAgain(), Bind(this, refresh));
    refresh();
    ShowOwnAvatar(AttachedView(), &IJackpotView::SetAvatar, _models.Players).Forget();
}

void JackpotPresenter::OnDetachView() { _actionThread->Clear(); }

void JackpotPresenter::ShowBalance(const PlayerBalance& balance) {
    if (balance.Currencies.empty()) return;  // nobody knows it yet
    Tell(&IJackpotView::SetChipsBalance, balance.GetCurrencyAmount(CurrencyId::Chips));
    Tell(&IJackpotView::SetTicketsBalance, balance.GetCurrencyAmount(CurrencyId::Tickets));
}

void JackpotPresenter::TrackJackpotOpen() { JackpotOpenHandlerFunction().Execute(); }

Task<bool> JackpotPresenter::InitializeGame() {
    if (co_await _models.Jackpot->Initialize(LoadingMode::Local)) co_return true;
    co_return co_await _models.Jackpot->Initialize(LoadingMode::Remote);
}

void JackpotPresenter::OnGameReady() {
    const auto jackpot = _models.Jackpot->JackpotPrize().Get();
    std::vector<JackpotPrizeViewModel> prizes;
    for (const auto& prize : _models.Jackpot->Prizes().Get())
        prizes.push_back({int(prizes.size()), jackpot && prize.Id == jackpot->Id, prize.Amount});
    Tell(&IJackpotView::SetPrizes, prizes);
    _state = MiniGameState::Ready;
    Post(&IJackpotView::SetReadyState);
}

void JackpotPresenter::OnBtnPlayClick() {
    if (_state != MiniGameState::Ready) return Log::Warning("game is not ready yet!");
    if (!_models.Jackpot->IsEnoughBalanceToPlay()) return Tell(&IJackpotView::OpenShopDialog, ShopDialogViewModel());
    JackpotPlayHandlerFunction().Execute();
    _state = MiniGameState::Playing;
    _models.Jackpot->DropToken();
    Post(&IJackpotView::Play);
}

// A tip from the shop would stop the token in the air.
void JackpotPresenter::OnBtnBalanceClick() {
    if (_state == MiniGameState::Playing) return;
    Tell(&IJackpotView::OpenShopDialog, ShopDialogViewModel{ToText(StringId::App_Header_NotEnoughBalance_Ask)});
}

void JackpotPresenter::OnTokenDrop(int slot) {
    if (_state != MiniGameState::Playing || !_models.Jackpot->GameResult().Get().IsEmpty()) return;
    const auto result = _models.Jackpot->PickPrize(slot);
    if (result.JackpotWinner) JackpotWonJackpotHandlerFunction().Execute();
    _resultPrize = {slot, result.JackpotWinner, result.SelectedPrize().Amount};
    Post(&IJackpotView::SetCompletedState, _resultPrize);
    SendPlayRequest().Forget();
}

Task<bool> JackpotPresenter::ClaimPrize() { co_return (co_await _models.Jackpot->Play()).IsSuccess(); }

void JackpotPresenter::OnPrizePaid() {
    _state = MiniGameState::Completed;
    Post(&IJackpotView::SetResultState, _resultPrize);
}

bool JackpotPresenter::MayLeave() const {
    return _state != MiniGameState::Playing && _state != MiniGameState::Completed;
}

void JackpotPresenter::OnBtnContinueClick() {
    if (_state == MiniGameState::Completed) OnGameReady();
}

}  // namespace Tavrinomek::Common
