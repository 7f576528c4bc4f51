// Every screen is a pair: a view, which is its scene, and a presenter, which owns what the screen shows and does. The
// presenter knows the view only by an interface, and keeps its state in sources that it binds to the view in
// OnAttachView; so a view that has just come is filled at once. Once the view is detached, nobody is told anything and
// the state stays.
//
//     class LobbySettingsDialogPresenter final : public Presenter<ILobbySettingsDialogView> {
//     public:
//         void OnBtnCloseClick() { Tell(&ILobbySettingsDialogView::Close); }
//
//     private:
//         void OnAttachView() override { Show(_score, &ILobbySettingsDialogView::SetScore); }
//
//         BehaviorProperty<int> _score{100};
//     };
#pragma once

#include "base/Handle.h"
#include "base/flow/Property.h"

namespace Tavrinomek::Common {

class IView {
public:
    virtual ~IView() = default;
};

template <class View>
class Presenter : public std::enable_shared_from_this<Presenter<View>> {
public:
    virtual ~Presenter() = default;

    void AttachView(Handle<View> view) {
        _disposables.Clear();
        _view = std::move(view);
        OnAttachView();
    }
    void DetachView() {
        OnDetachView();
        _disposables.Clear();
        _view = nullptr;
    }

protected:
    virtual void OnAttachView() {}
    virtual void OnDetachView() {}  // the view is still there

    // Calls an operation of the view, if there is one.
    template <class Owner, class... Params, class... Args>
    void Tell(void (Owner::*operation)(Params...), Args&&... arguments) {
        if (View* view = _view.Get()) (view->*operation)(std::forward<Args>(arguments)...);
    }

    // Until the view is detached, it or somebody else hears what the source says, beginning with its present value.
    template <class T, class Operation>
    void Show(const ISource<T>& source, Operation operation) {
        _disposables.Add(source.Subscribe(Bind(_view, operation)));
    }
    template <class T, class Receiver>
    void Listen(const ISource<T>& source, Receiver receiver) {
        _disposables.Add(source.Subscribe(std::move(receiver)));
    }

    const Handle<View>& AttachedView() const { return _view; }

private:
    Handle<View> _view;
    CompositeDisposable _disposables;
};

}  // namespace Tavrinomek::Common
