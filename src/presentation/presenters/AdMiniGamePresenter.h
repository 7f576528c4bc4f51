// The card game after an ad: of three cards the player picks one, and what it shows is theirs.
#pragma once

#include "game/records/Ads.h"
#include "presentation/presenters/PrizeGamePresenter.h"

namespace Tavrinomek::Common {

class IAdGameModel;
class IAdsModel;
class IBalanceRepository;
class IPlayersRepository;

struct AdGameCardViewModel {
    bool IsSelected = false;
    int PrizeAmount = 0;
};

class IAdMiniGameView : public IPrizeGameView {
public:
    virtual void SetBalance(int64_t chipsBalance) = 0;

    virtual void SetWaitingAdState() = 0;
    virtual void SetCardChoiceState() = 0;                                           // all cards lie face down
    virtual void SetResultState(const std::vector<AdGameCardViewModel>& cards) = 0;  // turns them over
    virtual void OnPrizePaid() = 0;

    virtual void OpenRewardedAd(const std::string& placement) = 0;
    virtual void OpenInterstitialAd(const std::string& placement) = 0;
};

class AdMiniGamePresenter final : public PrizeGamePresenter<IAdMiniGameView> {
public:
    struct Models {
        std::shared_ptr<IAdGameModel> AdGame;
        std::shared_ptr<IAdsModel> Ads;
        std::shared_ptr<IBalanceRepository> Balance;
        std::shared_ptr<IPlayersRepository> Players;
    };
    AdMiniGamePresenter();
    explicit AdMiniGamePresenter(Models models) : _models(std::move(models)) {}

    void TrackAdMiniGameOpen();

    void OnWatchInterAd() { OnWatchedAd(AdType::Interstitial); }
    void OnWatchRewardedAd(bool success);
    void OnCardClick(int card);
    void OnBtnWatchAgainClick();
    bool CanPlayAgain() const;

private:
    void OnAttachView() override;
    Task<bool> InitializeGame() override;
    void OnGameReady() override { RequestAd().Forget(); }
    Task<bool> ClaimPrize() override;
    void OnPrizePaid() override;

    Task<> WaitForAd();
    Task<> RequestAd();
    void OnWatchedAd(AdType adType);

    const Models _models;
    AdType _watchedAd = AdType::None;
};

}  // namespace Tavrinomek::Common
