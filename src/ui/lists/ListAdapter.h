// What a list shows: its items, and how one of them is put into a view. The views come from the list's scene file.
//
//     _players = std::make_shared<TournamentPlayersAdapter>();
//     _players->OnClickListener = [this](const auto& player) { Presenter().OnPlayerClick(player); };
//     _playersList->SetAdapter(_players);
//     _players->SetData(players);   // now, and whenever they have changed
#pragma once

#include <memory>
#include <vector>

#include "base/flow/DataSource.h"
#include "ui/buttons/AbstractButton.h"

namespace Tavrinomek::Common {

class IRecyclerViewAdapter {
public:
    virtual ~IRecyclerViewAdapter() = default;

    virtual int GetItemsCount() const = 0;
    virtual void BindView(SceneObject& view, int index) = 0;
    virtual const ISource<>& OnDataChanged() const = 0;
};

// What takes an adapter: lists that reuse their rows, albums, and containers that show everything at once.
class IRecyclerView {
public:
    virtual ~IRecyclerView() = default;
    virtual void SetAdapter(std::shared_ptr<IRecyclerViewAdapter> adapter) = 0;
};

// Where a view is a button, a tap on it tells the listener its item. Views with several buttons say in OnBindView what
// each of them stands for.
template <class ItemView, class Item, class Clicked = Item>
class ListAdapter : public IRecyclerViewAdapter {
public:
    Listener<const Clicked&> OnClickListener;

    const std::vector<Item>& GetData() const { return _data; }
    void SetData(std::vector<Item> data) {
        _data = std::move(data);
        NotifyDataSetChagned();
    }
    void NotifyDataSetChagned() { _onDataChanged.Accept(); }

    int GetItemsCount() const override { return int(_data.size()); }
    const ISource<>& OnDataChanged() const override { return _onDataChanged; }
    void BindView(SceneObject& object, int index) override {
        auto& view = *object.Find<ItemView>();
        const Item& item = _data.at(index);
        if constexpr (std::is_base_of_v<AbstractButton, ItemView> && std::is_same_v<Item, Clicked>)
            TellClicks(view, item);
        OnBindView(view, item, index);
    }

protected:
    virtual void OnBindView(ItemView& view, const Item& item, int index) = 0;

    void TellClicks(AbstractButton& button, const Clicked& item) {
        button.OnClickListener = [this, item] { OnClickListener(item); };
    }

private:
    std::vector<Item> _data;
    EventsSource<> _onDataChanged;
};

// For views that show an item by themselves.
template <class ItemView, class Item>
class ModelAdapter : public ListAdapter<ItemView, Item> {
    void OnBindView(ItemView& view, const Item& item, int) override { view.SetModel(item); }
};

}  // namespace Tavrinomek::Common
