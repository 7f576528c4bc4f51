// The jackpot: a ticket buys a token, and the slot into which it falls is the player's prize.
#pragma once

#include "app/animation/ActionThread.h"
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

    // Its states, one after another.
    virtual Routine SetInitializationState() = 0;                              // until the game is there
    virtual Routine SetReadyState() = 0;                                       // the token waits above the pins
    virtual Routine Play() = 0;                                                // and falls
    virtual Routine SetCompletedState(JackpotPrizeViewModel resultPrize) = 0;  // its slot shines
    virtual Routine SetResultState(JackpotPrizeViewModel resultPrize) = 0;     // the prize has been paid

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
    JackpotPresenter(Models models, Handle<Component> owner);  // of the routines in which the view shows its states

    void TrackJackpotOpen();

    void OnBtnPlayClick();
    void OnTokenDrop(int slot);
    void OnBtnContinueClick();  // the prize has been seen
    void OnBtnBalanceClick();
    bool MayLeave() const;  // no prize is on its way

private:
    void OnAttachView() override;
    void OnDetachView() override;
    void ShowBalance(const PlayerBalance& balance);
    Task<bool> InitializeGame() override;
    void OnGameReady() override;
    Task<bool> ClaimPrize() override;
    void OnPrizePaid() override;

    template <class... Params, class... Args>
    void Post(Routine (IJackpotView::*state)(Params...), Args... arguments);

    const Models _models;
    const std::shared_ptr<ActionThread> _actionThread;
    JackpotPrizeViewModel _resultPrize;
};

}  // namespace Tavrinomek::Common
