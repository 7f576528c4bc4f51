// The places of a screen where ads stay while it is open: a strip below the table, a rectangle below a dialog.
#pragma once

#include "platform/scene/Fields.h"

namespace Tavrinomek::Common {

class IAdsRepository;

// The strip lies along the lower edge of the screen. When the first one comes, the element around this object draws
// back by the height of this object. It stays so between ads, so that the table doesn't move with every dialog.
class BannerAdWidget : public Component {
public:
    std::shared_ptr<IAdsRepository> Ads;  // the usual ones unless somebody sets others

    void ShowBanner(const std::string& placement);
    void CloseBanner();
    void DestroyBanner();  // for good

protected:
    void OnCreate() override;

private:
    void MakeRoom();

    bool _isDestroyed = false;

    BOOST_DESCRIBE_CLASS(BannerAdWidget, (Component), (), (), ())
};

// The rectangle hangs from the position of this object.
class MrecAdWidget : public Component {
public:
    std::shared_ptr<IAdsRepository> Ads;

    void ShowMrec(const std::string& placement);
    void CloseMrec();

protected:
    void OnCreate() override;

private:
    OptionalHandle<SceneObject> _content;  // is seen there while no ad is

    BOOST_DESCRIBE_CLASS(MrecAdWidget, (Component), (), (), (_content))
};

}  // namespace Tavrinomek::Common
