#include "ui/lists/ListView.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(ListView)

void ListView::SmoothScrollTo(int position) {
    constexpr int LongestWay = 15;  // nobody wants to wait until a thousand rows have passed
    const int items = position - FirstVisibleAdapterItemIndex();
    const int way = std::clamp(items, -LongestWay, LongestWay);
    if (way != items) ScrollTo(std::min(position - way, std::max(ItemsCount() - 1, 0)));
    SmoothScrollTo(position, std::max(float(std::abs(way)) * 0.04f, 0.36f));
}

// It stops under a finger also when it leads somewhere.
bool ListView::CatchesFinger(const Touch& touch) {
    const bool isLeading = IsSmoothScrolling();
    StopSmoothScroll();
    return ScrollRecyclerView::CatchesFinger(touch) || isLeading;
}

// One more than fits, since the first and the last one are seen in part, and one beyond each end.
int ListView::VisibleItemsCount() const { return Step() > 0 ? int(std::ceil(Along(WindowSize()) / Step())) + 3 : 1; }

int ListView::FirstVisibleAdapterItemIndex() const {
    return Step() > 0 ? std::max(0, int((ScrollPosition() - StartPadding()) / Step()) - 1) : 0;
}

Vector2 ListView::ItemSize() const {
    const Vector2 room = WindowSize() - _padding.Size();
    return {_itemSize.X > 0 ? _itemSize.X : room.X, _itemSize.Y > 0 ? _itemSize.Y : room.Y};
}

float ListView::GetPositionForItem(int at) const { return StartPadding() + float(at) * Step(); }

float ListView::ContentLength() const {
    const float items = float(ItemsCount()) * Step() - (ItemsCount() > 0 ? _spacing : 0);
    return Along(_padding.Size()) + items;
}

// The first items are seen from the beginning of the list. Others come to the middle of the window, as far as that
// goes.
float ListView::ScrolledShareFor(int position) const {
    const float window = Along(WindowSize());
    const float hidden = ContentLength() - window;
    const float middleOfItem = GetPositionForItem(position) + Along(ItemSize()) / 2;
    const bool isSeenFromTheBeginning = middleOfItem + Step() < window;
    return hidden > 0 && !isSeenFromTheBeginning ? Clamp01((middleOfItem - window / 2) / hidden) : 0;
}

float ListView::PreferredSize(Axis axis) const {
    const bool isAlongTheList = (axis == Axis::Horizontal) == IsHorizontal();
    return isAlongTheList ? ContentLength() : 0;
}

}  // namespace Tavrinomek::Common
