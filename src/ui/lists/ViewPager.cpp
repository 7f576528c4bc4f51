#include "ui/lists/ViewPager.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(ViewPager)

namespace {

// The pages are what they are.
class PagesAdapter : public IRecyclerViewAdapter {
public:
    explicit PagesAdapter(int count) : _count(count) {}

    int GetItemsCount() const override { return _count; }
    void BindView(SceneObject&, int) override {}
    const ISource<>& OnDataChanged() const override { return _onDataChanged; }

private:
    const int _count;
    EventsSource<> _onDataChanged;
};

}  // namespace

void ViewPager::OnStart() {
    AlbumView::OnStart();
    SetAdapter(std::make_shared<PagesAdapter>(Content() ? int(Content()->Children().size()) : 0));
}

}  // namespace Tavrinomek::Common
