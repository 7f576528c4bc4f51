// The jackpot: a board on which a token falls into a prize.
#pragma once

#include "platform/canvas/Label.h"
#include "presentation/presenters/JackpotPresenter.h"
#include "ui/scenes/DominoesScene.h"

namespace Tavrinomek::Common {

class AbstractButton;
class AvatarView;
class BalanceView;
class JackpotBoardView;

class JackpotScene final : public DominoesScene<JackpotPresenter>, public IJackpotView {
    void BindView() override;
    void OnCreateScene() override;
    void OnEnteredScene() override { Presenter().OnViewReady().Forget(); }
    void OnExitScene() override { Presenter().DetachView(); }
    void OnDialogResult(SceneController& dialog) override;

    void SetChipsBalance(int64_t balance) override;
    void SetTicketsBalance(int64_t balance) override;
    void SetAvatar(const std::string& avatar) override;
    void SetPrizes(const std::vector<JackpotPrizeViewModel>& prizes) override;
    void SetGamePrice(int64_t price) override;
    void SetLostServerConnectionWarningVisible(bool isVisible) override {
        _indicatorNoConnection->SetActive(isVisible);
    }

    void SetReadyState() override;
    void Play() override;
    void SetCompletedState(const JackpotPrizeViewModel& resultPrize) override;
    void SetResultState(const JackpotPrizeViewModel& resultPrize) override;

    void OpenMessageBox(const MessageBoxDialogViewModel& messageBox) override;
    void OpenShopDialog(const ShopDialogViewModel& shopDialog) override;
    void Close() override;

    Handle<AbstractButton> _btnClose;
    Handle<AbstractButton> _btnPlay;
    Handle<BalanceView> _ticketsBalance;
    Handle<Label> _gamePrice;
    Handle<AvatarView> _avatar;
    Handle<Label> _chipsBalance;
    Handle<JackpotBoardView> _board;
    Handle<SceneObject> _loader;
    Handle<SceneObject> _prizeUI;
    Handle<Label> _prize;
    Handle<SceneObject> _indicatorNoConnection;

    BOOST_DESCRIBE_CLASS(JackpotScene, (DominoesScene), (), (),
                         (_btnClose, _btnPlay, _ticketsBalance, _gamePrice, _avatar, _chipsBalance, _board, _loader,
                          _prizeUI, _prize, _indicatorNoConnection))
};

}  // namespace Tavrinomek::Common
