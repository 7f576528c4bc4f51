// The base of long lists and albums. It makes only as many views as fit into its window, and gives those that have left
// it to the items that come in at the other end.
#pragma once

#include "platform/input/ScrollArea.h"
#include "ui/lists/ListAdapter.h"

namespace Tavrinomek::Common {

// A view of the list, and the item that it shows: −1 for one that is hidden.
struct ViewHolder {
    Handle<SceneObject> View;
    int AdapterPosition = -1;
};

// "Along the list" means to the right or downwards, from the beginning of the content.
class ScrollRecyclerView : public ScrollArea, public IRecyclerView {
public:
    void SetAdapter(std::shared_ptr<IRecyclerViewAdapter> adapter) override;

    // An empty list ignores them; an item that isn't there throws std::out_of_range. A finger ends a smooth one.
    void ScrollTo(int position);
    void SmoothScrollTo(int position, float duration);
    void StopSmoothScroll() { _smoothScroll.Stop(); }
    bool IsSmoothScrolling() const { return _smoothScroll.IsRunning(); }

    // Who has touched it looks around by themselves, and is led nowhere any more.
    bool HasBeenTouched() const { return _hasBeenTouched; }

    bool CatchesFinger(const Touch& touch) override;
    void OnDragBegin(Touch& touch) override;
    bool OnWheel(Vector2 notches) override;

protected:
    virtual int VisibleItemsCount() const = 0;             // how many views it takes to fill the window anywhere
    virtual int FirstVisibleAdapterItemIndex() const = 0;  // at this moment
    virtual Vector2 ItemSize() const = 0;
    virtual float GetPositionForItem(int at) const = 0;  // along the list
    virtual float ContentLength() const = 0;             // along the list
    virtual void Invalidate(bool forceUpdate);           // after every change; forced, when the items are others

    // Where the list has to be to show the item: from 0 at its beginning to 1 at its end.
    virtual float ScrolledShareFor(int position) const;

    void OnStart() override;
    void OnSizeChanged() override;

    int ItemsCount() const { return _adapter ? _adapter->GetItemsCount() : 0; }
    const std::vector<ViewHolder>& ViewHolders() const { return _viewHolders; }
    float ScrollPosition() const;  // how far the window has moved along the list
    float Along(Vector2 size) const { return IsHorizontal() ? size.X : size.Y; }
    Vector2 WindowSize() const { return Viewport()->Rect().Size(); }

    void NoteTouch();

private:
    void Initialize();
    void OnDataChanged();
    void OnScroll() { Invalidate(false); }
    void CreateViews(int count);
    void ShowItem(ViewHolder& holder, int position);
    void HideItem(ViewHolder& holder);
    bool CanScrollTo(int position) const;
    float ScrolledShare() const;
    void SetScrolledShare(float share);
    Routine Glide(float target, float duration);

    std::string _item;                   // the widget file of one view
    bool _updateSiblingIndexes = false;  // later items lie on earlier ones

    std::vector<ViewHolder> _viewHolders;
    std::shared_ptr<IRecyclerViewAdapter> _adapter;
    Subscription _adapterSubscription;
    int _lastVisibleAdapterItemIndex = -1;
    RoutineHandle _smoothScroll;
    bool _hasBeenTouched = false;

    BOOST_DESCRIBE_CLASS(ScrollRecyclerView, (ScrollArea), (), (), (_item, _updateSiblingIndexes))
};

}  // namespace Tavrinomek::Common
