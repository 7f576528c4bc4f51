// What has something to release, and the bag in which an owner keeps its subscriptions.
#pragma once

#include <memory>
#include <vector>

namespace Engine {

class IDisposable {
public:
    virtual ~IDisposable() = default;
    virtual void Dispose() = 0;
};

// The end of a subscription in the subscriber's hand. Dropping it does not unsubscribe, disposing it does.
using Subscription = std::shared_ptr<IDisposable>;

// The subscriptions of one owner. Clear ends them when the owner turns to something else, Dispose and the destructor
// end them for good; what is added later is neither held nor disposed. A member that fails is logged and holds up none.
class CompositeDisposable final : public IDisposable {
public:
    CompositeDisposable() = default;
    explicit CompositeDisposable(std::vector<Subscription> disposables);
    ~CompositeDisposable() override;
    CompositeDisposable(const CompositeDisposable&) = delete;
    CompositeDisposable& operator=(const CompositeDisposable&) = delete;

    // Takes any number; missing ones are skipped.
    template <class... Disposables>
    void Add(Disposables... disposables) {
        (AddOne(std::move(disposables)), ...);
    }

    void Clear();
    void Dispose() override;
    bool IsDisposed() const { return _isDisposed; }

    auto begin() const { return _disposables.begin(); }
    auto end() const { return _disposables.end(); }

private:
    void AddOne(Subscription disposable);

    std::vector<Subscription> _disposables;
    bool _isDisposed = false;
};

}  // namespace Engine
