// A long list in one column or one row, whose items are all of one size.
//
//     <ListView id="_players" item="RankRow" itemSize="0, 128" spacing="14" padding="48, 28" anchor="stretch"/>
#pragma once

#include "platform/canvas/Layout.h"
#include "ui/lists/ScrollRecyclerView.h"

namespace Tavrinomek::Common {

class ListView : public ScrollRecyclerView, public LayoutPart {
public:
    using ScrollRecyclerView::SmoothScrollTo;
    void SmoothScrollTo(int position);  // a longer way takes longer, but of a very long one only the end is seen

    bool CatchesFinger(const Touch& touch) override;
    float PreferredSize(Axis axis) const override;

private:
    int VisibleItemsCount() const override;
    int FirstVisibleAdapterItemIndex() const override;
    Vector2 ItemSize() const override;
    float GetPositionForItem(int at) const override;
    float ContentLength() const override;
    float ScrolledShareFor(int position) const override;

    float Step() const { return Along(ItemSize()) + _spacing; }  // from one item to the next
    float StartPadding() const { return IsHorizontal() ? _padding.Left : _padding.Top; }

    Vector2 _itemSize;  // 0: as large as the list
    float _spacing = 0;
    Margins _padding;

    BOOST_DESCRIBE_CLASS(ListView, (ScrollRecyclerView), (), (), (_itemSize, _spacing, _padding))
};

}  // namespace Tavrinomek::Common
