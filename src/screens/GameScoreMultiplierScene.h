// The wheel before an online game: what it stops at multiplies the score of a win.
#pragma once

#include "platform/canvas/Label.h"
#include "presentation/presenters/GameScoreMultiplierPresenter.h"
#include "ui/scenes/DominoesScene.h"

namespace Tavrinomek::Common {

class AbstractButton;
class AvatarView;
class BalanceView;
class ConsoleMessageView;
class HideableView;
class RouletteView;

class GameScoreMultiplierScene final : public DominoesScene<GameScoreMultiplierPresenter>,
                                       public IGameScoreMultiplierView {
    void BindView() override;
    void OnCreateScene() override;
    void OnExitScene() override;
    void OnInvitation() override;

    void ShowControls(SpinType nextSpin) override;
    void ShowRouletteInfo(const std::vector<RoulettePrizeViewModel>& prizes) override;
    void SetPlayerAvatar(const std::string& avatar) override;
    void SetPlayerChipsBalance(int64_t chipsBalance) override;
    void SetSpinPrice(int64_t price) override;
    void SetAdLoaderVisible(bool isVisible) override;

    void StartRouletteSpin() override;
    Task<> EndRouletteSpin(int prizeId) override;
    Task<> CancelRouletteSpin() override;

    Task<> EmptyFooter();
    Routine HideFooter(TaskCompletionSource<> isEmpty);
    void ShowPrize(const RoulettePrizeViewModel& prize);
    void ShowWon(bool isWon);

    void OpenInterstitialAd(const std::string& placement) override;
    void OpenRewardedAd(const std::string& placement) override;
    void OpenErrorDialog(const MessageBoxDialogViewModel& messageBox) override;
    void OpenShopDialog(const ShopDialogViewModel& shopDialog) override;
    void OpenGameMatchmaking(const DominoesGameViewModel& game) override;

    Handle<HideableView> _wayOut;  // before the first spin, and while the wheel turns
    Handle<AbstractButton> _btnClose;
    Handle<AbstractButton> _btnSkip;
    Handle<AbstractButton> _btnStartGame;
    Handle<AbstractButton> _btnFreeSpin;
    Handle<AbstractButton> _btnPaidSpin;
    Handle<AbstractButton> _btnAdSpin;
    Handle<Label> _spinPriceText;
    Handle<HideableView> _offer;  // what can be done next
    Handle<HideableView> _spinningHint;
    Handle<HideableView> _wonHint;  // while the wheel celebrates
    Handle<HideableView> _intro;
    Handle<HideableView> _won;  // what the wheel has stopped at, in place of the intro
    Handle<Label> _wonMultiplier;
    Handle<Label> _wonText;
    Handle<HideableView> _footer;
    Handle<SceneObject> _loader;
    Handle<AvatarView> _avatarView;
    Handle<BalanceView> _balanceView;
    Handle<RouletteView> _rouletteView;
    Handle<ConsoleMessageView> _notice;
    bool _hasWon = false;
    CompositeDisposable _ads;

    BOOST_DESCRIBE_CLASS(GameScoreMultiplierScene, (DominoesScene), (), (),
                         (_wayOut, _btnClose, _btnSkip, _btnStartGame, _btnFreeSpin, _btnPaidSpin, _btnAdSpin,
                          _spinPriceText, _offer, _spinningHint, _wonHint, _intro, _won, _wonMultiplier, _wonText,
                          _footer, _loader, _avatarView, _balanceView, _rouletteView, _notice))
};

}  // namespace Tavrinomek::Common
