// A list that is copied by sharing: a copy costs one pointer, and whoever changes a list first gets a copy of
// its items. So a game can hand out a snapshot of itself after every step.
#pragma once

#include <initializer_list>
#include <memory>
#include <vector>

namespace Tavrinomek::Common {

template <class T>
class SharedList {
public:
    using value_type = T;
    using const_iterator = typename std::vector<T>::const_iterator;

    SharedList() = default;
    SharedList(std::initializer_list<T> items) : SharedList(std::vector<T>(items)) {}
    SharedList(std::vector<T> items) : _items(std::make_shared<std::vector<T>>(std::move(items))) {}

    const std::vector<T>& Items() const {
        static const std::vector<T> none;
        return _items ? *_items : none;
    }
    operator const std::vector<T>&() const { return Items(); }

    const_iterator begin() const { return Items().begin(); }
    const_iterator end() const { return Items().end(); }
    size_t size() const { return Items().size(); }
    bool empty() const { return Items().empty(); }
    const T& operator[](size_t index) const { return Items()[index]; }
    const T& front() const { return Items().front(); }
    const T& back() const { return Items().back(); }

    // The items for changing. The reference is good until this list is copied.
    std::vector<T>& Edit() {
        const bool isMine = _items.use_count() == 1;
        if (isMine) return *_items;
        auto copy = std::make_shared<std::vector<T>>();
        copy->reserve(size() + 1);  // most lists grow by one item at a time
        copy->assign(begin(), end());
        _items = std::move(copy);
        return *_items;
    }

private:
    std::shared_ptr<std::vector<T>> _items;
};

}  // namespace Tavrinomek::Common
