// An advertisement on the way into a game or out of it. It opens the screen that the player is bound for, whatever
// becomes of the advertisement.
#pragma once

#include "ui/scenes/DominoesScene.h"

namespace Tavrinomek::Common {

class IAdsModel;

class InterstitialAdScene final : public DominoesScene<> {
public:
    InterstitialAdScene();

private:
    void OnEnteredScene() override;
    void OnSceneFocus(bool hasFocus) override;
    void OnExitScene() override;
    void ShowAd(const std::string& placement);
    void GoToFinalDestination();  // once

    const std::shared_ptr<IAdsModel> _adsModel;
    bool _goingToFinalDestination = false;

    BOOST_DESCRIBE_CLASS(InterstitialAdScene, (DominoesScene<>), (), (), ())
};

}  // namespace Tavrinomek::Common
