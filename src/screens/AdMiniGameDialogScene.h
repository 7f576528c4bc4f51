// The card game that players get for an ad.
#pragma once

#include "platform/canvas/Label.h"
#include "presentation/presenters/AdMiniGamePresenter.h"
#include "ui/scenes/DominoesScene.h"

namespace Tavrinomek::Common {

class AbstractButton;
class AdPrizeCardView;
class AvatarView;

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
    void ShowBtnWatchAgain() override { StartRoutine(OfferAnotherGame()); }

    void OpenRewardedAd(const std::string& placement) override;
    void OpenInterstitialAd(const std::string& placement) override;
    void OpenMessageBox(const MessageBoxDialogViewModel& messageBox) override;
    void Close() override { CloseScene(); }

    void ShowCards(bool isVisible);
    Routine TurnCardsOver(std::vector<AdGameCardViewModel> cards);
    Routine OfferAnotherGame();

    Handle<AbstractButton> _btnClose;
    Handle<AbstractButton> _btnWatchAgain;
    Handle<AvatarView> _avatar;
    Handle<Label> _balance;
    std::vector<Handle<AdPrizeCardView>> _cards;
    Handle<SceneObject> _content;
    Handle<SceneObject> _loader;
    Handle<SceneObject> _indicatorNoConnection;
    RoutineHandle _reveal;
    CompositeDisposable _ads;

    BOOST_DESCRIBE_CLASS(AdMiniGameDialogScene, (DominoesScene), (), (),
                         (_btnClose, _btnWatchAgain, _avatar, _balance, _cards, _content, _loader,
                          _indicatorNoConnection))
};

}  // namespace Tavrinomek::Common
