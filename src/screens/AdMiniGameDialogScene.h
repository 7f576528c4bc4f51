// The card game that players get for an ad.
#pragma once

#include "presentation/presenters/AdMiniGamePresenter.h"
#include "ui/scenes/DominoesScene.h"

namespace Tavrinomek::Common {

class AbstractButton;
class AdPrizeCardView;
class AvatarView;
class BalanceView;
class HideableView;

class AdMiniGameDialogScene final : public DominoesScene<AdMiniGamePresenter>, public IAdMiniGameView {
    void BindView() override;
    void OnCreateScene() override;
    void OnEnteredScene() override { Presenter().OnViewReady().Forget(); }
    void OnExitScene() override;
    void OnDialogResult(SceneController& dialog) override;

    void SetBalance(int64_t chipsBalance) override;
    void SetAvatar(const std::string& avatar) override;
    void SetLostServerConnectionWarningVisible(bool isVisible) override {
        _indicatorNoConnection->SetActive(isVisible);
    }

    void SetWaitingAdState() override { ShowCards(false); }
    void SetCardChoiceState() override { ShowCards(true); }
    void SetResultState(const std::vector<AdGameCardViewModel>& cards) override;
    void OnPrizePaid() override { StartRoutine(PayOut()); }

    void OpenRewardedAd(const std::string& placement) override;
    void OpenInterstitialAd(const std::string& placement) override;
    void OpenMessageBox(const MessageBoxDialogViewModel& messageBox) override;
    void Close() override { CloseScene(); }

    void ShowCards(bool isVisible);
    Routine TurnCardsOver();
    Routine GatherCards();
    Routine PayOut();
    void MakeRoomForAd();

    Handle<AbstractButton> _btnClose;
    Handle<HideableView> _waysOn;  // once all cards lie open and the prize is paid
    Handle<AbstractButton> _btnContinue;
    Handle<AbstractButton> _btnWatchAgain;
    Handle<HideableView> _topBar;
    Handle<AvatarView> _avatar;
    Handle<BalanceView> _balance;
    Handle<HideableView> _content;
    Handle<HideableView> _invitation;  // to pick a card
    Handle<HideableView> _congratulation;
    std::vector<Handle<AdPrizeCardView>> _cards;
    Handle<SceneObject> _wonPlace;  // where the cards go once one is picked
    std::vector<Handle<SceneObject>> _otherPlaces;
    Handle<SceneObject> _wonLight;
    Handle<HideableView> _loader;
    Handle<SceneObject> _indicatorNoConnection;

    Handle<AdPrizeCardView> _picked;
    int _prize = 0;
    RoutineHandle _reveal;
    RoutineHandle _gathering;
    CompositeDisposable _ads;

    BOOST_DESCRIBE_CLASS(AdMiniGameDialogScene, (DominoesScene), (), (),
                         (_btnClose, _waysOn, _btnContinue, _btnWatchAgain, _topBar, _avatar, _balance, _content,
                          _invitation, _congratulation, _cards, _wonPlace, _otherPlaces, _wonLight, _loader,
                          _indicatorNoConnection))
};

}  // namespace Tavrinomek::Common
