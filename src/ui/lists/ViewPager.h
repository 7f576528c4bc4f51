// An album of pages that the scene file puts side by side into its content, instead of an adapter.
#pragma once

#include "ui/lists/AlbumView.h"

namespace Tavrinomek::Common {

class ViewPager : public AlbumView {
public:
    int PagesCount() const { return ItemsCount(); }

private:
    void OnStart() override;
    int VisibleItemsCount() const override { return PagesCount(); }
    int FirstVisibleAdapterItemIndex() const override { return 0; }

    // A page counts until the window has left it, and a long swipe turns several.
    int PageAt(float pagesScrolled) const override { return int(pagesScrolled); }
    int PagesTurned(float swipe) const override { return int(swipe) + AlbumView::PagesTurned(swipe); }

    BOOST_DESCRIBE_CLASS(ViewPager, (AlbumView), (), (), ())
};

}  // namespace Tavrinomek::Common
