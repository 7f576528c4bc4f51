// The card game after an ad: of three cards the player picks one, and what it shows is theirs.
#pragma once

#include "base/Task.h"
#include "game/records/Ads.h"
#include "presentation/models/DialogViewModels.h"
#include "presentation/models/MiniGameViewModel.h"
#include "presentation/presenters/Presenter.h"

namespace Tavrinomek::Common {

class IAdGameModel;
class IAdsModel;
class IBalanceRepository;
class IPlayersRepository;

struct AdGameCardViewModel {
    bool IsSelected = false;
    int PrizeAmount = 0;
};

class IAdMiniGameView : public IView {
public:
    virtual void SetBalance(int64_t chipsBalance) = 0;
    virtual void SetAvatar(const std::string& avatar) = 0;
    virtual void SetLostServerConnectionWarningVisible(bool isVisible) = 0;

    virtual void SetWaitingAdState() = 0;
    virtual void SetCardChoiceState() = 0;                                           // all cards lie face down
    virtual void SetResultState(const std::vector<AdGameCardViewModel>& cards) = 0;  // turns them over
    virtual void ShowBtnWatchAgain() = 0;                                            // once they have been turned over

    virtual void OpenRewardedAd(const std::string& placement) = 0;
    virtual void OpenInterstitialAd(const std::string& placement) = 0;
    virtual void OpenMessageBox(const MessageBoxDialogViewModel& messageBox) = 0;
    virtual void Close() = 0;
};

class AdMiniGamePresenter final : public Presenter<IAdMiniGameView> {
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
    Task<> OnViewReady();

    void OnWatchInterAd() { OnWatchedAd(AdType::Interstitial); }
    void OnWatchRewardedAd(bool success);
    void OnCardClick(int card);
    void OnBtnWatchAgainClick();
    void OnBtnCloseClick() { Tell(&IAdMiniGameView::Close); }
    void OnMessageBoxDialogResult(const MessageBoxDialogResult& result);

private:
    static constexpr int RetryServerRequestRequestCode = 1;

    void OnAttachView() override;
    Task<> LoadAvatar();
    Task<bool> InitializeGame();
    Task<> WaitForAd();
    Task<> RequestAd();
    void OnWatchedAd(AdType adType);
    Task<> SendPlayRequest();

    const Models _models;
    MiniGameState _state = MiniGameState::None;  // completed: the prize has been paid
    AdType _watchedAd = AdType::None;
};

}  // namespace Tavrinomek::Common
