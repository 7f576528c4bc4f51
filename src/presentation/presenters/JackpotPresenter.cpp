#include "presentation/presenters/JackpotPresenter.h"

#include "core/Log.h"
#include "core/text/Localization.h"
#include "domain/analytics/EventFunctions.h"
#include "domain/economy/JackpotGameModel.h"
#include "presentation/mappers/ImagePathMappers.h"
#include "repositories/BalanceRepository.h"
#include "repositories/PlayersRepository.h"

namespace Tavrinomek::Common {

JackpotPresenter::JackpotPresenter()
    : JackpotPresenter({std::make_shared<JackpotGameModel>(), std::make_shared<BalanceRepository>(),
                        std::make_shared<PlayersRepository>()}) {}

void JackpotPresenter::OnAttachView() {
    ShowBalance(_models.Balance->GetPlayerBalance());
    Listen(_models.Balance->OnPlayerBalanceChanged(), Bind(this, &JackpotPresenter::ShowBalance));
    Show(_models.Jackpot->PlayPrice().Map([](const CurrencyAmount& price) { return price.Amount; }),
         &IJackpotView::SetGamePrice);
    LoadAvatar().Forget();
}

void JackpotPresenter::ShowBalance(const PlayerBalance& balance) {
    Tell(&IJackpotView::SetChipsBalance, balance.GetCurrencyAmount(CurrencyId::Chips));
    Tell(&IJackpotView::SetTicketsBalance, balance.GetCurrencyAmount(CurrencyId::Tickets));
}

Task<> JackpotPresenter::LoadAvatar() {
    const auto profile = co_await _models.Players->GetPlayerProfile(LoadingMode::Local, "");
    if (profile) Tell(&IJackpotView::SetAvatar, AvatarImagePathMapper::Map(profile->AvatarUrl));
}

void JackpotPresenter::TrackJackpotOpen() { JackpotOpenHandlerFunction().Execute(); }

// Asks for the game until it is there, ever more slowly.
Task<> JackpotPresenter::OnViewReady() {
    constexpr double longestPause = 5;
    for (double pause = 0.2; AttachedView(); pause = std::min(pause * 1.5, longestPause)) {
        const bool isThere = co_await InitializeGame();
        Tell(&IJackpotView::SetLostServerConnectionWarningVisible, !isThere);
        if (isThere) co_return SetGameReadyState();
        co_await Delay(pause);
    }
}

Task<bool> JackpotPresenter::InitializeGame() {
    try {
        if (co_await _models.Jackpot->Initialize(LoadingMode::Local)) co_return true;
        co_return co_await _models.Jackpot->Initialize(LoadingMode::Remote);
    } catch (const std::exception& failure) {
        Log::Warning(failure);
        co_return false;
    }
}

void JackpotPresenter::SetGameReadyState() {
    const auto jackpot = _models.Jackpot->JackpotPrize().Get();
    std::vector<JackpotPrizeViewModel> prizes;
    for (const auto& prize : _models.Jackpot->Prizes().Get())
        prizes.push_back({int(prizes.size()), jackpot && prize.Id == jackpot->Id, prize.Amount});
    Tell(&IJackpotView::SetPrizes, prizes);
    _state = MiniGameState::Ready;
    Tell(&IJackpotView::SetReadyState);
}

void JackpotPresenter::OnBtnPlayClick() {
    if (_state != MiniGameState::Ready) return;
    if (!_models.Jackpot->IsEnoughBalanceToPlay()) return Tell(&IJackpotView::OpenShopDialog, ShopDialogViewModel());
    JackpotPlayHandlerFunction().Execute();
    _state = MiniGameState::Playing;
    Tell(&IJackpotView::Play);
}

void JackpotPresenter::OnBtnBalanceClick() {
    Tell(&IJackpotView::OpenShopDialog, ShopDialogViewModel{ToText(StringId::App_Header_NotEnoughBalance_Ask)});
}

void JackpotPresenter::OnTokenDrop(int slot) {
    if (_state != MiniGameState::Playing || !_models.Jackpot->GameResult().Get().IsEmpty()) return;
    if (_models.Jackpot->PickPrize(slot).JackpotWinner) JackpotWonJackpotHandlerFunction().Execute();
    SendPlayRequest().Forget();
}

Task<> JackpotPresenter::SendPlayRequest() {
    const auto result = _models.Jackpot->GameResult().Get();
    if (result.IsEmpty()) co_return;
    const JackpotPrizeViewModel prize{result.SelectedPrizeIndex, result.JackpotWinner, result.SelectedPrize().Amount};
    Tell(&IJackpotView::SetCompletedState, prize);
    bool isPaid = false;
    try {
        isPaid = (co_await _models.Jackpot->Play()).IsSuccess();
    } catch (const std::exception& failure) {
        Log::Warning(failure);
    }
    if (isPaid) {
        _state = MiniGameState::Completed;
        Tell(&IJackpotView::SetResultState, prize);
    } else {
        Tell(&IJackpotView::OpenMessageBox, MessageBoxDialogViewModel::CreateChoice(
                                                ToText(StringId::App_Error_Title), ToText(StringId::App_Error_Message),
                                                ToText(StringId::App_Button_TryAgain),
                                                ToText(StringId::App_Button_Cancel), RetryServerRequestRequestCode));
    }
}

void JackpotPresenter::OnMessageBoxDialogResult(const MessageBoxDialogResult& result) {
    if (result.RequestCode != RetryServerRequestRequestCode) return;
    if (result.IsPositive())
        SendPlayRequest().Forget();
    else
        Tell(&IJackpotView::Close);
}

void JackpotPresenter::OnBtnContinueClick() {
    if (_state == MiniGameState::Completed) SetGameReadyState();
}

}  // namespace Tavrinomek::Common
