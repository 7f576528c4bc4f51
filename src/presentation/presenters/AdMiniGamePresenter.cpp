#include "presentation/presenters/AdMiniGamePresenter.h"

#include "core/Log.h"
#include "core/text/Localization.h"
#include "core/text/StringIds.h"
#include "domain/analytics/EventFunctions.h"
#include "domain/economy/AdGameModel.h"
#include "domain/economy/AdsModel.h"
#include "presentation/presenters/OwnAvatar.h"
#include "repositories/BalanceRepository.h"
#include "repositories/PlayersRepository.h"

namespace Tavrinomek::Common {

namespace {

constexpr auto Rewarded = AdPlacement::Rewarded::GetCoins;
constexpr auto Interstitial = AdPlacement::Interstitial::GetCoins;

}  // namespace

AdMiniGamePresenter::AdMiniGamePresenter()
    : AdMiniGamePresenter({std::make_shared<AdGameModel>(), std::make_shared<AdsModel>(),
                           std::make_shared<BalanceRepository>(), std::make_shared<PlayersRepository>()}) {}

void AdMiniGamePresenter::OnAttachView() {
    const auto showBalance = [this](const PlayerBalance& balance) {
        if (!balance.Currencies.empty())
            Tell(&IAdMiniGameView::SetBalance, balance.GetCurrencyAmount(CurrencyId::Chips));
    };
    showBalance(_models.Balance->GetPlayerBalance());
    Listen(_models.Balance->OnPlayerBalanceChanged(), Bind(this, showBalance));
    ShowOwnAvatar(AttachedView(), &IAdMiniGameView::SetAvatar, _models.Players).Forget();
}

void AdMiniGamePresenter::TrackAdMiniGameOpen() { AdMiniGameOpenHandlerFunction().Execute(); }

Task<bool> AdMiniGamePresenter::InitializeGame() { return _models.AdGame->Initialize(); }

// Ads that earn something come first; after a while any other will do.
Task<> AdMiniGamePresenter::WaitForAd() {
    if (co_await _models.Ads->WaitForAd(AdType::Rewarded, Rewarded, TimeSpan::FromSeconds(3))) co_return;
    Log::PublicInfo("AdGame: rewarded AD is not available. Start searching any AD!");
    const auto limit = TimeSpan::FromSeconds(20);
    co_await WhenAny({WithoutResult(_models.Ads->WaitForAd(AdType::Interstitial, Interstitial, limit)),
                      WithoutResult(_models.Ads->WaitForAd(AdType::Rewarded, Rewarded, limit))});
}

Task<> AdMiniGamePresenter::RequestAd() {
    if (_state == MiniGameState::Loading) co_return;
    _state = MiniGameState::Loading;
    Tell(&IAdMiniGameView::SetWaitingAdState);

    co_await WaitForAd();
    if (_models.Ads->IsAdAvailable(AdType::Rewarded, Rewarded))
        Tell(&IAdMiniGameView::OpenRewardedAd, Rewarded);
    else if (_models.Ads->IsAdAvailable(AdType::Interstitial, Interstitial))
        Tell(&IAdMiniGameView::OpenInterstitialAd, Interstitial);
    else
        Tell(&IAdMiniGameView::OpenMessageBox,
             MessageBoxDialogViewModel::CreateNegative(ToText(StringId::MiniGame_Error_NoAds_Title),
                                                       ToText(StringId::MiniGame_Error_NoAds_Message),
                                                       ToText(StringId::App_Button_OK)));
}

// Who skips an ad that earns something gets nothing.
void AdMiniGamePresenter::OnWatchRewardedAd(bool success) {
    if (success)
        OnWatchedAd(AdType::Rewarded);
    else
        Tell(&IAdMiniGameView::Close);
}

void AdMiniGamePresenter::OnWatchedAd(AdType adType) {
    _watchedAd = adType;
    _state = MiniGameState::Playing;
    AdMiniGameWatchedAdHandlerFunction().Execute();
    Tell(&IAdMiniGameView::SetCardChoiceState);
}

void AdMiniGamePresenter::OnCardClick(int card) {
    if (_state != MiniGameState::Playing || !_models.AdGame->GameResult().Get().IsEmpty()) return;
    const auto result = _models.AdGame->PickCard(_watchedAd, card);
    if (result.IsEmpty()) return;
    std::vector<AdGameCardViewModel> cards;
    for (const auto& prize : result.Prizes) cards.push_back({int(cards.size()) == card, prize.Amount});
    Tell(&IAdMiniGameView::SetResultState, cards);
    SendPlayRequest().Forget();
}

Task<bool> AdMiniGamePresenter::ClaimPrize() { co_return (co_await _models.AdGame->Play()).IsSuccess(); }

void AdMiniGamePresenter::OnPrizePaid() {
    _state = MiniGameState::Completed;
    Tell(&IAdMiniGameView::OnPrizePaid);
}

void AdMiniGamePresenter::OnBtnWatchAgainClick() {
    if (_state != MiniGameState::Completed) return;
    AdMiniGameRequestMoreHandlerFunction().Execute();
    RequestAd().Forget();
}

bool AdMiniGamePresenter::CanPlayAgain() const { return _models.AdGame->AdGame().Get().IsAvailableToPlay(); }

}  // namespace Tavrinomek::Common
