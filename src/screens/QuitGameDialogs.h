// The dialogs over a running game: whether to leave it, and the short pause between rounds for an advertisement.
#pragma once

#include "platform/canvas/Label.h"
#include "presentation/presenters/QuitGamePresenters.h"
#include "ui/scenes/DominoesScene.h"

namespace Tavrinomek::Common {

class AbstractButton;
class MrecAdWidget;
class TouchView;

class QuitGameDialogScene final : public DominoesScene<QuitGameDialogPresenter>, public IQuitGameDialogView {
public:
    bool Result() const { return GetSceneResult(false); }  // the player leaves

private:
    void BindView() override;
    void OnCreateScene() override;
    void OnEnteredScene() override { Presenter().OnViewReady(); }
    void OnExitScene() override { Presenter().DetachView(); }
    void OnBackButtonPressed() override { Presenter().OnBtnStayClick(); }

    void SetQuitGameInfo(const QuitGameInfoViewModel& quitGameInfo) override;
    void CloseWithResult(bool leaveCurrentGame) override { CloseWith(leaveCurrentGame); }
    void ShowMrec(const std::string& placement) override;
    void HideMrec() override;

    Handle<SceneObject> _lostCurrencyAmountContent;
    Handle<Label> _lostCurrencyAmountValue;
    Handle<SceneObject> _freeToLeaveContent;
    Handle<SceneObject> _punishmentToLeaveContent;
    Handle<AbstractButton> _btnStay;
    Handle<AbstractButton> _btnLeave;
    Handle<AbstractButton> _btnClose;
    Handle<MrecAdWidget> _mrecAd;

    BOOST_DESCRIBE_CLASS(QuitGameDialogScene, (DominoesScene), (), (),
                         (_lostCurrencyAmountContent, _lostCurrencyAmountValue, _freeToLeaveContent,
                          _punishmentToLeaveContent, _btnStay, _btnLeave, _btnClose, _mrecAd))
};

class QuitSoloGameDialogScene final : public DominoesScene<QuitSoloGameDialogPresenter>,
                                      public IQuitSoloGameDialogView {
public:
    DialogResultVariant Result() const { return GetSceneResult(DialogResultVariant::None); }

private:
    void BindView() override;
    void OnCreateScene() override;
    void OnEnteredScene() override { Presenter().OnViewReady(); }
    void OnExitScene() override { Presenter().DetachView(); }
    void OnBackButtonPressed() override { Presenter().OnBtnCloseClick(); }

    void CloseWithResult(DialogResultVariant result) override { CloseWith(result); }
    void ShowMrec(const std::string& placement) override;
    void HideMrec() override;

    Handle<TouchView> _dim;
    Handle<AbstractButton> _btnRestartGame;
    Handle<AbstractButton> _btnMainMenu;
    Handle<AbstractButton> _btnClose;
    Handle<MrecAdWidget> _mrecAd;

    BOOST_DESCRIBE_CLASS(QuitSoloGameDialogScene, (DominoesScene), (), (),
                         (_dim, _btnRestartGame, _btnMainMenu, _btnClose, _mrecAd))
};

class AdBreakDialogScene final : public DominoesScene<AdBreakDialogPresenter>, public IAdBreakDialogView {
    void BindView() override {}
    void OnCreateScene() override;
    void OnEnteredScene() override { Presenter().OnViewReady(); }
    void OnExitScene() override { Presenter().DetachView(); }

    void ShowInterstitialAd(const std::string& placement, const std::vector<CustomAdEvent>& customEvents) override;
    void Close() override { CloseScene(); }

    BOOST_DESCRIBE_CLASS(AdBreakDialogScene, (DominoesScene), (), (), ())
};

}  // namespace Tavrinomek::Common
