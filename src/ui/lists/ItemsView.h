// Fills its object with one view for each item. It reuses those that are there, also those of the scene file, and hides
// what is left over. For long lists there is ListView, which makes only as many views as are seen.
//
//     <HorizontalLayout spacing="16"><also><ItemsView id="_prizes" item="PrizeTile"/></also></HorizontalLayout>
#pragma once

#include "ui/lists/ListAdapter.h"

namespace Tavrinomek::Common {

class ItemsView : public Component, public IRecyclerView {
public:
    void SetAdapter(std::shared_ptr<IRecyclerViewAdapter> adapter) override;

    // Shows the item, if all this lies in a ScrollArea: the first at its beginning, the last at its end.
    void ScrollTo(int position);

private:
    void Refresh();

    std::string _item;  // the widget file of one view
    std::shared_ptr<IRecyclerViewAdapter> _adapter;
    Subscription _adapterSubscription;

    BOOST_DESCRIBE_CLASS(ItemsView, (Component), (), (), (_item))
};

}  // namespace Tavrinomek::Common
