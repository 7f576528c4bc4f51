// The question whether the player wants to rate the game, and the unseen screen behind it, which thanks them.
#pragma once

#include "presentation/presenters/RateAppPresenters.h"
#include "ui/scenes/DialogScene.h"

namespace Tavrinomek::Common {

class AbstractButton;
class ConsoleMessageView;

// Lets every touch through to what lies below.
class RateAppScene final : public DominoesScene<RateAppPresenter>, public IRateAppView {
    void OnCreateScene() override;
    void OnEnteredScene() override { Presenter().OnViewReady(); }
    void OnDestroyScene() override { Presenter().DetachView(); }
    void OnBackButtonPressed() override { CloseScene(); }  // no need to wait for the end of the thanks
    void OnDialogResult(SceneController& dialog) override;

    void OpenRateAppDialog() override;
    void ShowThanks() override;
    void Close() override;

    Handle<ConsoleMessageView> _thanks;

    BOOST_DESCRIBE_CLASS(RateAppScene, (DominoesScene), (), (), (_thanks))
};

class RateAppDialogScene final : public DialogScene<RateAppDialogPresenter>, public IRateAppDialogView {
public:
    RateAppDialogResultVariant Result() const { return GetSceneResult(RateAppDialogResultVariant::Later); }

private:
    void BindView() override;
    void OnCreateScene() override;
    void OnExitScene() override { Presenter().DetachView(); }

    void OnCloseDialog() override { Presenter().OnBtnLaterClick(); }
    void OnBackButtonPressed() override {}  // it comes by itself, perhaps just before the key was pressed

    void Close(RateAppDialogResultVariant result) override { CloseWith(result); }

    Handle<AbstractButton> _btnRate;
    Handle<AbstractButton> _btnLater;

    BOOST_DESCRIBE_CLASS(RateAppDialogScene, (DialogScene), (), (), (_btnRate, _btnLater))
};

}  // namespace Tavrinomek::Common
