#include "ui/lists/AlbumView.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(AlbumView)

void AlbumView::OnStart() {
    ScrollRecyclerView::OnStart();
    SetInertia(false);
}

float AlbumView::PagesScrolled() const {
    const float page = Along(WindowSize());
    return page > 0 ? ScrollPosition() / page : 0;
}

int AlbumView::FirstVisibleAdapterItemIndex() const { return std::max(0, int(PagesScrolled()) - _offscreenPagesCount); }

int AlbumView::CurrentPage() const {
    return std::clamp(PageAt(PagesScrolled()), std::min(0, ItemsCount() - 1), std::max(ItemsCount() - 1, -1));
}

void AlbumView::Invalidate(bool forceUpdate) {
    ScrollRecyclerView::Invalidate(forceUpdate);
    const int page = CurrentPage();
    const int previous = std::exchange(_lastActivePageIndex, page);
    if (page != previous || forceUpdate) OnActivePageChangedListener({*this, page, previous});
    for (const auto& holder : ViewHolders())
        if (holder.AdapterPosition >= 0) OnPageTransitionListener(holder, Transition(holder.AdapterPosition));
}

float AlbumView::Transition(int page) const {
    const float passed = PagesScrolled() - float(page);
    const bool isComing = page > _lastActivePageIndex || (page == _lastActivePageIndex && passed <= 0);
    return isComing ? Clamp01(passed + 1) : std::clamp(-passed, -1.0f, 0.0f);
}

void AlbumView::OnDragBegin(Touch& touch) {
    ScrollRecyclerView::OnDragBegin(touch);
    _dragStartPage = CurrentPage();
}

void AlbumView::OnDragEnd(const Touch& touch) {
    ScrollRecyclerView::OnDragEnd(touch);
    if (_dragStartPage < 0 || ItemsCount() == 0) return;
    const Vector2 moved = touch.Position - touch.PressPosition;
    const float forwards = IsHorizontal() ? -moved.X / UIRect::CanvasSize.X : moved.Y / UIRect::CanvasSize.Y;
    SmoothScrollTo(std::clamp(_dragStartPage + PagesTurned(forwards), 0, ItemsCount() - 1));
}

bool AlbumView::OnWheel(Vector2 notches) {
    NoteTouch();
    const float way = IsHorizontal() ? notches.X : -notches.Y;
    const int page = CurrentPage() + (way > 0 ? 1 : -1);
    if (way == 0 || page < 0 || page >= ItemsCount()) return false;
    if (!IsSmoothScrolling()) SmoothScrollTo(page);
    return true;
}

int AlbumView::PagesTurned(float swipe) const {
    if (std::abs(swipe) <= _swipePageThreshold) return 0;
    return swipe > 0 ? 1 : -1;
}

void AlbumView::OnSizeChanged() {
    const int page = _lastActivePageIndex;
    ScrollRecyclerView::OnSizeChanged();
    if (page >= 0 && page < ItemsCount()) ScrollTo(page);
}

}  // namespace Tavrinomek::Common
