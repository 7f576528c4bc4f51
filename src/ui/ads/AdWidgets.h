// The places of a screen where ads stay while it is open: a strip below the table, a rectangle below a dialog.
#pragma once

#include "platform/scene/Fields.h"

namespace Tavrinomek::Common {

class IAdsRepository;

class BannerAdWidget : public Component {
public:
    std::shared_ptr<IAdsRepository> Ads;  // the usual ones unless somebody sets others

    void ShowBanner(const std::string& placement);
    void CloseBanner();
    void DestroyBanner();  // for good

protected:
    void OnCreate() override;

private:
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
