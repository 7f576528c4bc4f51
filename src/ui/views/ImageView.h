// A picture by its name among the game's pictures, or by its address in the web, from where it comes a moment later.
// It can be tapped like a button.
//
//     _avatar->SetImage(player.Avatar);
#pragma once

#include "base/Task.h"
#include "platform/canvas/Image.h"
#include "ui/buttons/AbstractButton.h"

namespace Tavrinomek::Common {

class ImageView : public AbstractButton {
public:
    // Shows nothing of the former picture meanwhile. The picture that is there already isn't loaded again.
    void SetImage(const std::string& path);
    const std::string& Path() const { return _path; }

protected:
    void OnCreateView() override;

private:
    Task<> LoadRemoteImage(std::string path);
    void ShowResource();
    void SetImageSprite(const Picture& picture);

    OptionalHandle<Image> _image;  // that of its own object, unless the file names another one
    Picture _emptySprite;          // stands in while there is none; without one, nothing is drawn
    std::string _path;

    BOOST_DESCRIBE_CLASS(ImageView, (AbstractButton), (), (), (_image, _emptySprite))
};

}  // namespace Tavrinomek::Common
