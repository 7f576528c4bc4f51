// What has something to release, and the bag in which an owner keeps its subscriptions.
#pragma once

#include <exception>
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
// end them for good; what is added later is neither held nor disposed.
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

// Lets several steps run to the end, whichever of them fail. The first failure then goes on to the caller; the log has
// the others.
class FirstFailure {
public:
    template <class Step>
    void Guard(Step&& step) {
        try {
            step();
        } catch (...) {
            Keep(std::current_exception());
        }
    }
    void Rethrow() const {
        if (_failure) std::rethrow_exception(_failure);
    }

private:
    void Keep(std::exception_ptr failure);

    std::exception_ptr _failure;
};

}  // namespace Engine
