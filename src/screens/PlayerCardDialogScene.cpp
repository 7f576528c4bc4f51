#include "screens/PlayerCardDialogScene.h"

#include "platform/scene/Fields.h"
#include "ui/buttons/Buttons.h"
#include "ui/views/PlayerCards.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(PlayerCardDialogScene)

void PlayerCardDialogScene::OnCreateScene() {
    DialogScene::OnCreateScene();
    Presenter().AttachView(this);
    Presenter().Initialize(Argument("", true));
    Presenter().TrackProfileCardOpen();
}

void PlayerCardDialogScene::BindView() {
    _btnMute->OnClickListener = [this] { Presenter().OnBtnMuteClick(); };
}

void PlayerCardDialogScene::SetPlayerProfile(const DominoesPlayerViewModel& player) {
    _playerPreviewCardView->SetModel(player);
    _indicatorLoading->SetActive(player.IsNone());
    if (!player.IsNone()) _registrationDate->SetText(player.RegistrationDate);
}

void PlayerCardDialogScene::SetGameStatistics(const Figures& figures) {
    _statistics->SetActive(!figures.empty());
    _noGamesView->SetActive(figures.empty());
    for (size_t i = 0; i < figures.size(); ++i)
        _statisticsItems.at(i)->SetKeyAndValue(figures[i].first, figures[i].second);
}

void PlayerCardDialogScene::SetMuted(bool isMuted) { _btnMute->SetSelected(isMuted); }
void PlayerCardDialogScene::SetMuteBtnVisible(bool isVisible) { _btnMute->Object().SetActive(isVisible); }

}  // namespace Tavrinomek::Common
