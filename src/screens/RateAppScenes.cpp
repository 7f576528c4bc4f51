#include "screens/RateAppScenes.h"

#include "core/text/Localization.h"
#include "core/text/StringIds.h"
#include "platform/scene/Fields.h"
#include "presentation/IDominoesNavigator.h"
#include "ui/table/GameConsoleMessenger.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(RateAppScene)
ENGINE_COMPONENT(RateAppDialogScene)

void RateAppScene::OnCreateScene() {
    DominoesScene::OnCreateScene();
    Presenter().AttachView(this);
}

void RateAppScene::OnDialogResult(SceneController& dialog) {
    if (const auto* rateApp = dynamic_cast<RateAppDialogScene*>(&dialog))
        Presenter().OnRateAppDialogResult(rateApp->Result());
}

void RateAppScene::OpenRateAppDialog() { Navigator().OpenRateAppDialog(*this); }

void RateAppScene::ShowThanks() {
    constexpr float untilItIsRead = 2.5f;
    _thanks->SetMessage(ToText(StringId::App_RateApp_Thanks));
    _thanks->Show();
    PostDelay([this] { CloseScene(); }, untilItIsRead);
}

void RateAppScene::Close() {
    Post([this] { CloseScene(); });
}

void RateAppDialogScene::OnCreateScene() {
    DialogScene::OnCreateScene();
    Presenter().AttachView(this);
}

void RateAppDialogScene::BindView() {
    _btnRate->OnClickListener = [this] { Presenter().OnBtnRateClick(); };
    _btnLater->OnClickListener = [this] { Presenter().OnBtnLaterClick(); };
}

}  // namespace Tavrinomek::Common
