// The dialogs over a running game: whether to leave it, and the short pause between rounds for an advertisement.
#pragma once

#include "platform/canvas/Label.h"
#include "presentation/presenters/QuitGamePresenters.h"
#include "ui/scenes/DialogScene.h"

namespace Tavrinomek::Common {

class AbstractButton;
class MrecAdWidget;

class QuitGameDialogScene final : public DialogScene<QuitGameDialogPresenter>, public IQuitGameDialogView {
    void BindView() override;
    void OnCreateScene() override;
    void OnEnteredScene() override { Presenter().OnViewReady(); }
    void OnExitScene() override { Presenter().DetachView(); }
    void OnCloseDialog() override { Presenter().OnBtnStayClick(); }

    void SetQuitGameInfo(const QuitGameInfoViewModel& quitGameInfo) override;
    void CloseWithResult(bool leaveCurrentGame) override { LeaveWith(leaveCurrentGame); }
    void ShowMrec(const std::string& placement) override;
    void HideMrec() override;

    Handle<SceneObject> _lostCurrencyAmountContent;
    Handle<Label> _lostCurrencyAmountValue;
    Handle<Label> _freeToLeaveContent;
    Handle<SceneObject> _punishmentToLeaveContent;
    Handle<AbstractButton> _btnStay;
    Handle<AbstractButton> _btnLeave;
    Handle<MrecAdWidget> _mrecAd;

    BOOST_DESCRIBE_CLASS(QuitGameDialogScene, (DialogScene), (), (),
                         (_lostCurrencyAmountContent, _lostCurrencyAmountValue, _freeToLeaveContent,
                          _punishmentToLeaveContent, _btnStay, _btnLeave, _mrecAd))
};

class QuitSoloGameDialogScene final : public DialogScene<QuitSoloGameDialogPresenter>, public IQuitSoloGameDialogView {
    void BindView() override;
    void OnCreateScene() override;
    void OnEnteredScene() override { Presenter().OnViewReady(); }
    void OnExitScene() override { Presenter().DetachView(); }

    void CloseWithResult(DialogResultVariant result) override { LeaveWith(result); }
    void ShowMrec(const std::string& placement) override;
    void HideMrec() override;

    Handle<AbstractButton> _btnRestartGame;
    Handle<AbstractButton> _btnMainMenu;
    Handle<MrecAdWidget> _mrecAd;

    BOOST_DESCRIBE_CLASS(QuitSoloGameDialogScene, (DialogScene), (), (), (_btnRestartGame, _btnMainMenu, _mrecAd))
};

class AdBreakDialogScene final : public DominoesScene<AdBreakDialogPresenter>, public IAdBreakDialogView {
    void OnCreateScene() override;
    void OnEnteredScene() override { Presenter().OnViewReady(); }
    void OnExitScene() override { Presenter().DetachView(); }

    void ShowInterstitialAd(const std::string& placement, const std::vector<CustomAdEvent>& customEvents) override;
    void Close() override { CloseScene(); }

    BOOST_DESCRIBE_CLASS(AdBreakDialogScene, (DominoesScene), (), (), ())
};

}  // namespace Tavrinomek::Common
