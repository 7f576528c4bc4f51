// Every screen is a pair: a view, which is its scene, and a presenter, which owns what the screen shows and does. They
// know each other only by two interfaces, nested in a contract that is named after the screen:
//
//     struct ILobbySettingsDialogContract {
//         class ILobbySettingsDialogView : public IView { … };
//         class ILobbySettingsDialogPresenter : public IPresenter<ILobbySettingsDialogView> { … };
//     };
//
// A presenter keeps its state in sources and binds them to the view in AttachView, so that a view that has just come is
// filled at once. DetachView unbinds the view and keeps the state.
#pragma once

#include "base/Handle.h"

namespace Tavrinomek::Common {

class IView {
public:
    virtual ~IView() = default;
};

template <class View>
class IPresenter {
public:
    virtual ~IPresenter() = default;

    virtual void AttachView(Handle<View> view) = 0;
    virtual void DetachView() = 0;
};

}  // namespace Tavrinomek::Common
