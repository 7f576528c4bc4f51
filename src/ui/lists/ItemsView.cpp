#include "ui/lists/ItemsView.h"

#include "platform/input/ScrollArea.h"
#include "platform/scene/SceneFile.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(ItemsView)

void ItemsView::SetAdapter(std::shared_ptr<IRecyclerViewAdapter> adapter) {
    if (_adapterSubscription) _adapterSubscription->Dispose();
    _adapter = std::move(adapter);
    _adapterSubscription = _adapter->OnDataChanged().Subscribe(Bind(this, &ItemsView::Refresh));
    Refresh();
}

void ItemsView::ScrollTo(int position) {
    auto* scroll = Object().FindInParents<ScrollArea>();
    if (!scroll || !_adapter) return;
    const float way = Clamp01(float(position) / float(std::max(_adapter->GetItemsCount() - 1, 1)));
    if (scroll->IsVertical())
        scroll->SetVerticalNormalizedPosition(1 - way);
    else
        scroll->SetHorizontalNormalizedPosition(way);
}

void ItemsView::Refresh() {
    const int count = _adapter->GetItemsCount();
    const auto& views = Object().Children();
    while (int(views.size()) < count) SceneFile::CreateWidget(_item, Object());
    for (int i = 0; i < int(views.size()); ++i) {
        if (i < count) _adapter->BindView(*views[i], i);
        views[i]->SetActive(i < count);
    }
}

}  // namespace Tavrinomek::Common
