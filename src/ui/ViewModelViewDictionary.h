// Keeps one view for each item of a list, and in step with it: new items get a view, those that look different are
// drawn anew, the views of items that are gone are given back.
//
// Items are the same by ==; they look the same by IsViewStateEquals.
#pragma once

#include <algorithm>
#include <functional>
#include <vector>

#include "base/Handle.h"

namespace Tavrinomek::Common {

template <class Model, class ItemView>
class ViewModelViewDictionary {
public:
    struct Entry {
        Model Created;  // the item when it got its view
        Model Shown;    // as it is now
        Handle<ItemView> View;
    };
    using CreateView = std::function<Handle<ItemView>(const Model&)>;
    using UseView = std::function<void(const Model&, ItemView&)>;

    ViewModelViewDictionary() = default;
    ViewModelViewDictionary(CreateView create, UseView refresh, UseView remove)
        : _create(std::move(create)), _refresh(std::move(refresh)), _remove(std::move(remove)) {}

    const std::vector<Entry>& Entries() const { return _entries; }  // in the order of the list

    // Returns whether there are other items than before, or in another order.
    bool Invalidate(const std::vector<Model>& items) {
        const bool isChanged = !std::ranges::equal(_entries, items, {}, &Entry::Shown);
        std::vector<Entry> entries;
        for (const Model& item : items) {
            const auto known = std::ranges::find(_entries, item, &Entry::Shown);
            if (known == _entries.end()) {
                entries.push_back({item, item, _create(item)});
                continue;
            }
            if (!known->Shown.IsViewStateEquals(item)) _refresh(item, *known->View);
            entries.push_back({known->Created, item, known->View});
        }
        std::swap(_entries, entries);
        for (const Entry& old : entries)
            if (std::ranges::find(items, old.Shown) == items.end()) _remove(old.Shown, *old.View);
        return isChanged;
    }

    void Clear() { Invalidate({}); }

private:
    CreateView _create;
    UseView _refresh;
    UseView _remove;
    std::vector<Entry> _entries;
};

}  // namespace Tavrinomek::Common
