// The wheel before an online game. The first spin is free; further ones cost chips, or an ad for those who lack them.
// The greatest prize ends it, and at any time the player can go on to the game.
#pragma once

#include "base/Task.h"
#include "presentation/models/DialogViewModels.h"
#include "presentation/models/DominoesGameViewModel.h"
#include "presentation/models/RouletteViewModel.h"
#include "presentation/presenters/Presenter.h"

namespace Tavrinomek::Common {

class IAdsModel;
class IGameScoreMultiplierRouletteModel;
class IPlayersRepository;

class IGameScoreMultiplierView : public IView {
public:
    virtual void ShowControls(SpinType nextSpin) = 0;  // None: only the way to the game is left
    virtual void ShowRouletteInfo(const std::vector<RoulettePrizeViewModel>& prizes) = 0;
    virtual void SetPlayerAvatar(const std::string& avatar) = 0;
    virtual void SetPlayerChipsBalance(int64_t chipsBalance) = 0;
    virtual void SetSpinPrice(int64_t price) = 0;
    virtual void SetAdLoaderVisible(bool isVisible) = 0;

    // The wheel turns until one of the two others; their tasks end when it stands still.
    virtual void StartRouletteSpin() = 0;
    virtual Task<> EndRouletteSpin(int prizeId) = 0;
    virtual Task<> CancelRouletteSpin() = 0;

    virtual void OpenInterstitialAd(const std::string& placement) = 0;
    virtual void OpenRewardedAd(const std::string& placement) = 0;
    virtual void OpenErrorDialog(const MessageBoxDialogViewModel& messageBox) = 0;
    virtual void OpenShopDialog(const ShopDialogViewModel& shopDialog) = 0;
    virtual void OpenGameMatchmaking(const DominoesGameViewModel& game) = 0;
};

class GameScoreMultiplierPresenter final : public Presenter<IGameScoreMultiplierView> {
public:
    struct Models {
        std::shared_ptr<IGameScoreMultiplierRouletteModel> Roulette;
        std::shared_ptr<IAdsModel> Ads;
        std::shared_ptr<IPlayersRepository> Players;
    };
    GameScoreMultiplierPresenter();
    explicit GameScoreMultiplierPresenter(Models models) : _models(std::move(models)) {}

    void TrackGameScoreMultiplierRouletteOpen();
    void Initialize(const DominoesGameViewModel& game);

    void OnRequestSpin();  // nothing while a spin runs
    void OnWatchAdResult(bool success);
    void OnBtnStartGameClick() { Tell(&IGameScoreMultiplierView::OpenGameMatchmaking, _dominoesGame); }
    void OnBtnSkipClick() { OnBtnStartGameClick(); }
    void OnBtnCloseClick();
    void OnAvatarClick() { OnBalanceClick(); }
    void OnBalanceClick();
    bool HasBonus() const;  // or is just winning one

private:
    void OnAttachView() override;
    Task<> RequestAd();
    Task<> Spin();
    Task<> ShowPrize(SpinMultiplierRouletteResult result);
    Task<> ShowFailure();

    const Models _models;
    DominoesGameViewModel _dominoesGame = DominoesGameViewModel::None();
    BehaviorProperty<bool> _adsLoading{false};
    bool _isSpinning = false;  // until everything has been shown
};

}  // namespace Tavrinomek::Common
