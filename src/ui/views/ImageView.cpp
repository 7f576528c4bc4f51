#include "ui/views/ImageView.h"

#include "app/images/DavinciJob.h"
#include "core/Log.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(ImageView)

void ImageView::OnCreateView() {
    AbstractButton::OnCreateView();
    if (!_image) _image = Object().Find<Image>();
    SetImageSprite(_image->GetPicture().IsNone() ? _emptySprite : _image->GetPicture());
}

void ImageView::SetImage(const std::string& path) {
    if (path == _path) return;
    _path = path;
    if (path.starts_with("http"))
        LoadRemoteImage(path).Forget();
    else
        ShowResource();
}

void ImageView::ShowResource() {
    const bool isMissing = !_path.empty() && !Picture::Exists(_path);
    if (isMissing) Log::Warning("no image at path: " + _path);
    SetImageSprite(_path.empty() || isMissing ? _emptySprite : Picture::Named(_path));
    if (isMissing) _path.clear();  // it may be there the next time
}

Task<> ImageView::LoadRemoteImage(std::string path) {
    SetImageSprite(_emptySprite);
    const auto isWanted = [view = Handle(this), path] { return view && view->_path == path; };
    const auto task = DavinciJob(path).Execute(isWanted);
    co_await task.Settled();
    if (!isWanted()) co_return;
    if (task.IsCompletedSuccessfully()) {
        SetImageSprite(task.Result());
    } else {
        Log::Warning(task.Failure());
        _path.clear();
    }
}

void ImageView::SetImageSprite(const Picture& picture) {
    _image->SetEnabled(!picture.IsNone());
    _image->SetPicture(picture);
}

}  // namespace Tavrinomek::Common
