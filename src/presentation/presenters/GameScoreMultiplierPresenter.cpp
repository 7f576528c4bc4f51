#include "presentation/presenters/GameScoreMultiplierPresenter.h"

#include "core/Log.h"
#include "core/text/Localization.h"
#include "core/text/StringIds.h"
#include "domain/analytics/EventFunctions.h"
#include "domain/economy/AdsModel.h"
#include "domain/economy/GameScoreMultiplierRouletteModel.h"
#include "presentation/presenters/OwnAvatar.h"
#include "repositories/PlayersRepository.h"

namespace Tavrinomek::Common {

namespace {

MessageBoxDialogViewModel ErrorBox(StringId title, StringId message) {
    return MessageBoxDialogViewModel::CreateNegative(ToText(title), ToText(message), ToText(StringId::App_Button_OK));
}

}  // namespace

GameScoreMultiplierPresenter::GameScoreMultiplierPresenter()
    : GameScoreMultiplierPresenter({std::make_shared<GameScoreMultiplierRouletteModel>(), std::make_shared<AdsModel>(),
                                    std::make_shared<PlayersRepository>()}) {}

void GameScoreMultiplierPresenter::OnAttachView() {
    const auto amount = [](const CurrencyAmount& currency) { return currency.Amount; };
    const auto isKnown = [](const CurrencyAmount& currency) { return currency.Id != CurrencyId::None; };
    Show(_models.Roulette->PlayerBalance().Filter(isKnown).Map(amount),
         &IGameScoreMultiplierView::SetPlayerChipsBalance);
    Show(_models.Roulette->PaidSpinPrice().Map(amount), &IGameScoreMultiplierView::SetSpinPrice);
    Show(_adsLoading, &IGameScoreMultiplierView::SetAdLoaderVisible);
    ShowOwnAvatar(AttachedView(), &IGameScoreMultiplierView::SetPlayerAvatar, _models.Players).Forget();
}

void GameScoreMultiplierPresenter::TrackGameScoreMultiplierRouletteOpen() {
    GameScoreMultiplierOpenHandlerFunction().Execute();
}

void GameScoreMultiplierPresenter::Initialize(const DominoesGameViewModel& game) {
    _dominoesGame = game;
    _models.Roulette->Initialize();
    constexpr int nothingWonYet = -1;
    Tell(&IGameScoreMultiplierView::ShowControls, _models.Roulette->ActiveSpin().Get());
    Tell(&IGameScoreMultiplierView::ShowRouletteInfo,
         RoulettePrizeViewModelMapper::Map(_models.Roulette->ActiveSpinPrizes().Get(), nothingWonYet));
}

void GameScoreMultiplierPresenter::OnBtnCloseClick() {
    OnBtnStartGameClick();
    GameScoreMultiplierSkipFunction().Execute();
}

void GameScoreMultiplierPresenter::OnBalanceClick() {
    Tell(&IGameScoreMultiplierView::OpenShopDialog,
         ShopDialogViewModel{ToText(StringId::App_Header_NotEnoughBalance_Ask)});
}

bool GameScoreMultiplierPresenter::HasBonus() const {
    return _isSpinning || _models.Roulette->ActiveSpin().Get() != SpinType::Free;
}

void GameScoreMultiplierPresenter::OnRequestSpin() {
    const auto spin = _models.Roulette->ActiveSpin().Get();
    if (_isSpinning || _adsLoading.Get() || spin == SpinType::None) return;
    if (spin == SpinType::Ad)
        RequestAd().Forget();
    else
        Spin().Forget();
}

// Takes the first ad that is ready; one that earns something is preferred.
Task<> GameScoreMultiplierPresenter::RequestAd() {
    constexpr auto rewarded = AdPlacement::Rewarded::GetSpin;
    constexpr auto interstitial = AdPlacement::Interstitial::GetSpin;
    const auto limit = TimeSpan::FromSeconds(10);
    _adsLoading.Set(true);
    co_await WhenAny({WithoutResult(_models.Ads->WaitForAd(AdType::Interstitial, interstitial, limit)),
                      WithoutResult(_models.Ads->WaitForAd(AdType::Rewarded, rewarded, limit))})
        .Settled();
    _adsLoading.Set(false);
    if (_models.Ads->IsAdAvailable(AdType::Rewarded, rewarded))
        Tell(&IGameScoreMultiplierView::OpenRewardedAd, rewarded);
    else if (_models.Ads->IsAdAvailable(AdType::Interstitial, interstitial))
        Tell(&IGameScoreMultiplierView::OpenInterstitialAd, interstitial);
    else
        Tell(&IGameScoreMultiplierView::OpenErrorDialog,
             ErrorBox(StringId::MiniGame_Error_NoAds_Title, StringId::MiniGame_Error_NoAds_Message));
}

void GameScoreMultiplierPresenter::OnWatchAdResult(bool success) {
    if (!success || _isSpinning || !AttachedView()) return;
    GameScoreMultiplierWatchAdsHandlerFunction().Execute();
    Spin().Forget();
}

Task<> GameScoreMultiplierPresenter::Spin() {
    _isSpinning = true;
    Tell(&IGameScoreMultiplierView::StartRouletteSpin);
    auto result = SpinMultiplierRouletteResult::None();
    try {
        result = co_await _models.Roulette->Spin();
    } catch (const std::exception& failure) {
        Log::Warning(failure);
    }
    if (AttachedView())
        co_await (result.IsSuccess ? ShowPrize(result) : ShowFailure());
    else
        Log::PublicWarning("View was detached while executing Model.Spin();");
    _isSpinning = false;
}

Task<> GameScoreMultiplierPresenter::ShowPrize(SpinMultiplierRouletteResult result) {
    GameScoreMultiplierSpinHandlerFunction().Execute();
    const int prizeId = result.Prize.Id;
    co_await AttachedView()->EndRouletteSpin(prizeId);
    Tell(&IGameScoreMultiplierView::ShowControls, result.NextSpinType);
    Tell(&IGameScoreMultiplierView::ShowRouletteInfo,
         RoulettePrizeViewModelMapper::Map(result.NextSpinPrizes, prizeId));
}

Task<> GameScoreMultiplierPresenter::ShowFailure() {
    co_await AttachedView()->CancelRouletteSpin();
    Tell(&IGameScoreMultiplierView::ShowControls, _models.Roulette->ActiveSpin().Get());
    Tell(&IGameScoreMultiplierView::OpenErrorDialog,
         ErrorBox(StringId::MiniGame_Error_SpinRoulette_Title, StringId::MiniGame_Error_SpinRoulette_Message));
}

}  // namespace Tavrinomek::Common
