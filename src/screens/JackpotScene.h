// The jackpot: a board on which a token falls into a prize. The camera goes along with it.
#pragma once

#include "platform/canvas/Curve.h"
#include "platform/canvas/Label.h"
#include "presentation/presenters/JackpotPresenter.h"
#include "ui/scenes/DominoesScene.h"

namespace Tavrinomek::Common {

class AbstractButton;
class AvatarView;
class BalanceView;
class HideableView;
class JackpotBoardView;

class JackpotScene final : public DominoesScene<JackpotPresenter>, public IJackpotView {
    void BindView() override;
    void OnCreateScene() override;
    void OnEnteredScene() override { Presenter().OnViewReady().Forget(); }
    void OnExitScene() override;
    void OnDialogResult(SceneController& dialog) override;
    void OnInvitation() override;

    void SetChipsBalance(int64_t balance) override;
    void SetTicketsBalance(int64_t balance) override;
    void SetAvatar(const std::string& avatar) override;
    void SetPrizes(const std::vector<JackpotPrizeViewModel>& prizes) override;
    void SetGamePrice(int64_t price) override;
    void SetLostServerConnectionWarningVisible(bool isVisible) override {
        _indicatorNoConnection->SetActive(isVisible);
    }

    Routine SetInitializationState() override;
    Routine SetReadyState() override;
    Routine Play() override;
    Routine SetCompletedState(JackpotPrizeViewModel resultPrize) override;
    Routine SetResultState(JackpotPrizeViewModel resultPrize) override;

    void OpenMessageBox(const MessageBoxDialogViewModel& messageBox) override;
    void OpenShopDialog(const ShopDialogViewModel& shopDialog) override;
    void Close() override;

    void SetJackpotVfxVisible(bool isVisible) const;

    void StartCamera(bool isBack, float speed = 1);
    void ResetCamera() { StartCamera(true, 12); }
    Routine CameraAction(bool isBack, float speed);

    Handle<AbstractButton> _btnClose;
    Handle<BalanceView> _ticketsBalance;

    // The layers, which come and go.
    Handle<HideableView> _loaderUI;
    Handle<HideableView> _boardUI;
    Handle<HideableView> _sheet;  // below the next two
    Handle<HideableView> _gameUI;
    Handle<HideableView> _prizeUI;

    Handle<SceneObject> _indicatorNoConnection;
    Handle<JackpotBoardView> _board;
    Handle<AbstractButton> _btnPlay;
    Handle<Label> _gamePrice;
    Handle<SceneObject> _howToGetTickets;
    Handle<Label> _prize;
    Handle<SceneObject> _prizeIcon;
    std::vector<Handle<SceneObject>> _jackpotVfx;
    Handle<AvatarView> _avatar;
    Handle<BalanceView> _chipsBalance;

    // What the camera sees, and how: its size is half the height of the picture, in units of the world.
    Handle<SceneObject> _cameraView;
    Vector3 _endCameraPosition;
    float _defaultCameraSize = 48;
    float _endCameraSize = 48;
    Curve _cameraEnterActionBehaviour;
    Curve _cameraExitActionBehaviour;
    RoutineHandle _cameraAction;

    BOOST_DESCRIBE_CLASS(JackpotScene, (DominoesScene), (), (),
                         (_btnClose, _ticketsBalance, _loaderUI, _boardUI, _sheet, _gameUI, _prizeUI,
                          _indicatorNoConnection, _board, _btnPlay, _gamePrice, _howToGetTickets, _prize, _prizeIcon,
                          _jackpotVfx, _avatar, _chipsBalance, _cameraView, _endCameraPosition, _defaultCameraSize,
                          _endCameraSize, _cameraEnterActionBehaviour, _cameraExitActionBehaviour))
};

}  // namespace Tavrinomek::Common
