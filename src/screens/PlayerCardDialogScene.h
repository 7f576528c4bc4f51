// The card of one of the two players at a table.
#pragma once

#include "platform/canvas/Label.h"
#include "session/PlayerCardDialogPresenter.h"
#include "ui/scenes/DialogScene.h"

namespace Tavrinomek::Common {

class AbstractButton;
class GameStatisticItemView;
class PlayerPreviewCardView;
class SettingsCheckBoxItemView;

class PlayerCardDialogScene final : public DialogScene<PlayerCardDialogPresenter>, public IPlayerCardDialogView {
    void BindView() override;
    void OnCreateScene() override;
    void OnExitScene() override { Presenter().DetachView(); }

    void SetPlayerProfile(const DominoesPlayerViewModel& player) override;
    void SetGameStatistics(const Figures& figures) override;
    void SetMuted(bool isMuted) override;
    void SetMuteBtnVisible(bool isVisible) override;
    void Close() override { CloseScene(); }

    Handle<SettingsCheckBoxItemView> _btnMute;
    Handle<PlayerPreviewCardView> _playerPreviewCardView;
    Handle<SceneObject> _statistics;
    std::vector<Handle<GameStatisticItemView>> _statisticsItems;
    Handle<SceneObject> _noGamesView;  // in place of the statistics
    Handle<Label> _registrationDate;
    Handle<SceneObject> _indicatorLoading;

    BOOST_DESCRIBE_CLASS(PlayerCardDialogScene, (DialogScene), (), (),
                         (_btnMute, _playerPreviewCardView, _statistics, _statisticsItems, _noGamesView,
                          _registrationDate, _indicatorLoading))
};

}  // namespace Tavrinomek::Common
