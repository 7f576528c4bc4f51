// The jackpot: a ticket buys a token, and the slot into which it falls is the player's prize.
#pragma once

#include "game/records/PlayerBalance.h"
#include "presentation/presenters/PrizeGamePresenter.h"

namespace Tavrinomek::Common {

class IBalanceRepository;
class IJackpotGameModel;
class IPlayersRepository;

struct JackpotPrizeViewModel {
    int Index = 0;  // of the slot
    bool IsJackpot = false;
    int Amount = 0;
};

class IJackpotView : public IPrizeGameView {
public:
    virtual void SetChipsBalance(int64_t balance) = 0;
    virtual void SetTicketsBalance(int64_t balance) = 0;
    virtual void SetPrizes(const std::vector<JackpotPrizeViewModel>& prizes) = 0;
    virtual void SetGamePrice(int64_t price) = 0;

    virtual void SetReadyState() = 0;                                              // the token waits above the pins
    virtual void Play() = 0;                                                       // and falls
    virtual void SetCompletedState(const JackpotPrizeViewModel& resultPrize) = 0;  // its slot shines
    virtual void SetResultState(const JackpotPrizeViewModel& resultPrize) = 0;     // the prize is paid

    virtual void OpenShopDialog(const ShopDialogViewModel& shopDialog) = 0;
};

class JackpotPresenter final : public PrizeGamePresenter<IJackpotView> {
public:
    struct Models {
        std::shared_ptr<IJackpotGameModel> Jackpot;
        std::shared_ptr<IBalanceRepository> Balance;
        std::shared_ptr<IPlayersRepository> Players;
    };
    JackpotPresenter();
    explicit JackpotPresenter(Models models) : _models(std::move(models)) {}

    void TrackJackpotOpen();

    void OnBtnPlayClick();
    void OnTokenDrop(int slot);
    void OnBtnContinueClick();  // the prize has been seen
    void OnBtnBalanceClick();

private:
    void OnAttachView() override;
    void ShowBalance(const PlayerBalance& balance);
    Task<bool> InitializeGame() override;
    void OnGameReady() override;
    Task<bool> ClaimPrize() override;
    void OnPrizePaid() override;

    const Models _models;
    JackpotPrizeViewModel _resultPrize;
};

}  // namespace Tavrinomek::Common
