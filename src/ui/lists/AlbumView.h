// Pages as large as the album's window. A swipe turns one page, however long it is; a short one turns none.
#pragma once

#include "ui/lists/ScrollRecyclerView.h"

namespace Tavrinomek::Common {

class AlbumView;

struct AlbumPageChangedEventArgs {
    AlbumView& Instigator;
    int ActivePageIndex;
    int PrevPageIndex;
};

class AlbumView : public ScrollRecyclerView {
public:
    // Also called with the same page twice, when the album shows other data.
    Listener<const AlbumPageChangedEventArgs&> OnActivePageChangedListener;

    // Told of every page whenever the album has moved: 0 to 1 for one that comes, 1 for the one that is there, and 0 to
    // −1 for one that goes.
    Listener<const ViewHolder&, float> OnPageTransitionListener;

    int ActivePageIndex() const { return _lastActivePageIndex; }

    using ScrollRecyclerView::SmoothScrollTo;
    void SmoothScrollTo(int position) { SmoothScrollTo(position, _smoothScrollDuration); }

    void OnDragBegin(Touch& touch) override;
    void OnDragEnd(const Touch& touch) override;
    bool OnWheel(Vector2 notches) override;  // a notch turns a page

protected:
    void OnStart() override;
    int VisibleItemsCount() const override { return 2 * _offscreenPagesCount + 1; }
    int FirstVisibleAdapterItemIndex() const override;
    Vector2 ItemSize() const override { return WindowSize(); }
    float GetPositionForItem(int at) const override { return float(at) * Along(WindowSize()); }
    float ContentLength() const override { return GetPositionForItem(ItemsCount()); }
    void Invalidate(bool forceUpdate) override;
    void OnSizeChanged() override;

    virtual int PageAt(float pagesScrolled) const { return int(std::round(pagesScrolled)); }
    virtual int PagesTurned(float swipe) const;  // by a swipe over that share of the canvas
    float PagesScrolled() const;                 // with the fraction of the page that is on its way
    int CurrentPage() const;
    float Transition(int page) const;

    int _offscreenPagesCount = 1;       // so many are there on each side
    float _swipePageThreshold = 0.15f;  // a share of the canvas
    float _smoothScrollDuration = 0.33f;

    int _lastActivePageIndex = -1;
    int _dragStartPage = -1;

    BOOST_DESCRIBE_CLASS(AlbumView, (ScrollRecyclerView), (), (),
                         (_offscreenPagesCount, _swipePageThreshold, _smoothScrollDuration))
};

}  // namespace Tavrinomek::Common
