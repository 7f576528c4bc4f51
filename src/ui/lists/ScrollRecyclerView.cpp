#include "ui/lists/ScrollRecyclerView.h"

#include <deque>

#include "app/animation/AnimationsCouroutineHandler.h"
#include "base/Clock.h"
#include "core/Log.h"
#include "platform/canvas/Layout.h"
#include "platform/scene/SceneFile.h"

namespace Tavrinomek::Common {

void ScrollRecyclerView::SetAdapter(std::shared_ptr<IRecyclerViewAdapter> adapter) {
    if (_adapterSubscription) _adapterSubscription->Dispose();
    _adapter = std::move(adapter);
    _adapterSubscription = _adapter->OnDataChanged().Subscribe(Bind(this, &ScrollRecyclerView::OnDataChanged));
    Initialize();
    OnDataChanged();
}

void ScrollRecyclerView::Initialize() {
    if (IsHorizontal() && IsVertical())
        throw std::invalid_argument(
            "ScrollRecyclerView: invalid scroll direction - vertical & horizontal! Pick one of them to solve the "
            "issue.");
    if (!Content()) SetContent(&Viewport()->AddChild("Content"));
    auto& content = Content()->Rect();
    content.SetAnchors({0, IsHorizontal() ? 0.0f : 1.0f}, {IsHorizontal() ? 0.0f : 1.0f, 1});
    content.SetPivot(IsHorizontal() ? Vector2{0, 0.5f} : Vector2{0.5f, 1});
}

void ScrollRecyclerView::OnStart() {
    Subscriptions().Add(OnValueChanged.Subscribe(Bind(this, &ScrollRecyclerView::OnScroll)));
}

void ScrollRecyclerView::OnSizeChanged() {
    if (_adapter) OnDataChanged();
}

void ScrollRecyclerView::OnDataChanged() {
    const float length = ContentLength();
    Content()->Rect().SetSizeDelta(IsHorizontal() ? Vector2{length, 0} : Vector2{0, length});
    Layout::Instance().Mark(*this);
    Invalidate(true);
}

float ScrollRecyclerView::ScrollPosition() const {
    const Vector2 moved = Content()->Rect().AnchoredPosition();
    return IsHorizontal() ? -moved.X : moved.Y;
}

void ScrollRecyclerView::Invalidate(bool forceUpdate) {
    const int first = FirstVisibleAdapterItemIndex();
    const bool isNew = std::exchange(_lastVisibleAdapterItemIndex, first) != first;
    if (!isNew && !forceUpdate) return;

    const int end = std::min(first + VisibleItemsCount(), ItemsCount());
    CreateViews(end - first);
    std::deque<int> free;  // items in the window that no view shows
    for (int position = first; position < end; ++position)
        if (std::ranges::find(_viewHolders, position, &ViewHolder::AdapterPosition) == _viewHolders.end())
            free.push_back(position);

    for (auto& holder : _viewHolders) {
        const bool isInWindow = holder.AdapterPosition >= first && holder.AdapterPosition < end;
        if (isInWindow) {
            if (forceUpdate) ShowItem(holder, holder.AdapterPosition);
        } else if (free.empty()) {
            if (forceUpdate) HideItem(holder);
        } else if (holder.AdapterPosition < first) {
            ShowItem(holder, free.front());
            free.pop_front();
            if (_updateSiblingIndexes) holder.View->SetAsLastSibling();
        } else {
            ShowItem(holder, free.back());
            free.pop_back();
            if (_updateSiblingIndexes) holder.View->SetAsFirstSibling();
        }
    }
}

void ScrollRecyclerView::CreateViews(int count) {
    while (int(_viewHolders.size()) < count) {
        const auto& present = Content()->Children();
        const bool isInFile = _viewHolders.size() < present.size();
        auto& view = isInFile ? *present[_viewHolders.size()] : SceneFile::CreateWidget(_item, *Content());
        const Vector2 start = IsHorizontal() ? Vector2{0, 0.5f} : Vector2{0.5f, 1};
        view.Rect().SetAnchors(start, start);
        view.Rect().SetPivot(start);
        _viewHolders.push_back({view});
    }
}

void ScrollRecyclerView::ShowItem(ViewHolder& holder, int position) {
    holder.AdapterPosition = position;
    const float along = GetPositionForItem(position);
    holder.View->Rect().SetSizeDelta(ItemSize());
    holder.View->Rect().SetAnchoredPosition(IsHorizontal() ? Vector2{along, 0} : Vector2{0, -along});
    _adapter->BindView(*holder.View, position);
    holder.View->SetActive(true);
}

void ScrollRecyclerView::HideItem(ViewHolder& holder) {
    holder.AdapterPosition = -1;
    holder.View->SetActive(false);
}

// Scrolling to an item

bool ScrollRecyclerView::CanScrollTo(int position) const {
    if (ItemsCount() == 0) {
        Log::Message("ScrollRecyclerView.ScrollTo: ignore call - adapter is null or empty");
        return false;
    }
    if (position < 0 || position >= ItemsCount())
        throw std::out_of_range(
            fmt::format("ScrollRecyclerView.ScrollTo: position must be in range [0,{}]; position was {}",
                        ItemsCount() - 1, position));
    return true;
}

// The first item is at the beginning of the window when the list is, the last one at its end, and so on between them.
float ScrollRecyclerView::ScrolledShareFor(int position) const {
    return ItemsCount() > 1 ? float(position) / float(ItemsCount() - 1) : 0;
}

float ScrollRecyclerView::ScrolledShare() const {
    return IsHorizontal() ? HorizontalNormalizedPosition() : 1 - VerticalNormalizedPosition();
}

void ScrollRecyclerView::SetScrolledShare(float share) {
    if (IsHorizontal())
        SetHorizontalNormalizedPosition(share);
    else
        SetVerticalNormalizedPosition(1 - share);
    Invalidate(false);
}

void ScrollRecyclerView::ScrollTo(int position) {
    if (!CanScrollTo(position)) return;
    StopSmoothScroll();
    SetScrolledShare(ScrolledShareFor(position));
}

void ScrollRecyclerView::SmoothScrollTo(int position, float duration) {
    if (!CanScrollTo(position)) return;
    StopSmoothScroll();
    const float target = ScrolledShareFor(position);
    const float way = (target - ScrolledShare()) * (ContentLength() - Along(WindowSize()));
    if (std::abs(way) < 1) return ScrollTo(position);
    _smoothScroll = AnimationsCouroutineHandler::StartAnimationCoroutine(*this, Glide(target, duration));
}

Routine ScrollRecyclerView::Glide(float target, float duration) {
    const float start = ScrolledShare();
    for (float elapsed = 0, progress = 0; progress < 1; elapsed += Clock::Instance().DeltaTime()) {
        progress = Clamp01(ShareOf(elapsed, duration));
        const float eased = (1 - std::cos(progress * std::numbers::pi_v<float>)) / 2;
        SetScrolledShare(Lerp(start, target, eased));
        co_await Wait::Frame();
    }
}

// Nobody looks around in what fits into the window.
void ScrollRecyclerView::NoteTouch() { _hasBeenTouched |= ContentLength() > Along(WindowSize()); }

bool ScrollRecyclerView::CatchesFinger(const Touch& touch) {
    NoteTouch();
    return ScrollArea::CatchesFinger(touch);
}

void ScrollRecyclerView::OnDragBegin(Touch& touch) {
    StopSmoothScroll();
    ScrollArea::OnDragBegin(touch);
}

bool ScrollRecyclerView::OnWheel(Vector2 notches) {
    NoteTouch();
    StopSmoothScroll();
    return ScrollArea::OnWheel(notches);
}

}  // namespace Tavrinomek::Common
