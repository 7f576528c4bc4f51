// What every screen of the game stands on: it comes and goes with its two animations, hears when the look or the
// language changes, plays sounds, and has a presenter and the navigator.
//
//     class EditMyProfileScene : public DominoesScene<EditMyProfilePresenter>, public IEditMyProfileView {
//         void BindView() override { _btnSave->OnClickListener = [this] { Presenter().OnBtnSaveClick(); }; }
//         void OnCreateScene() override {
//             DominoesScene::OnCreateScene();  // makes the presenter, then calls BindView
//             Presenter().AttachView(this);
//         }
#pragma once

#include "app/animation/AbstractAnimation.h"
#include "app/audio/AudioId.h"
#include "app/scenes/SceneController.h"
#include "app/scenes/SceneTransition.h"
#include "core/Bundle.h"

namespace Tavrinomek::Core {
struct EnvironmentChangedEventArgs;
}

namespace Tavrinomek::Common {

class IDominoesNavigator;

class AppSceneController : public SceneController, public ISceneTransition {
public:
    TransitionOperation SceneIn(const std::string& fromScene) override;
    TransitionOperation SceneOut(const std::string& toScene) override;
    TransitionOperation SceneCovered(const std::string& byScene) override;

protected:
    void OnCreateScene() override;
    void OnDestroyScene() override {}
    virtual void OnEnvironmentChanged(const EnvironmentChangedEventArgs& /*change*/) {}
    virtual void OnLocalizationChanged() {}
    virtual void OnInvitation() {}  // the player has opened that of a friend, who waits at a table

    void PlayAudio(AudioId id) const;

private:
    Handle<AbstractAnimation> _sceneTransitionIn;
    Handle<AbstractAnimation> _sceneTransitionOut;

    BOOST_DESCRIBE_CLASS(AppSceneController, (SceneController), (), (), (_sceneTransitionIn, _sceneTransitionOut))
};

class DominoesSceneBase : public AppSceneController {
public:
    // Turns to a page or a tab of this scene. While another one is still coming or going, the latest choice waits.
    void ShowPage(const std::string& endpoint);

protected:
    IDominoesNavigator& Navigator() const;
    void GoBack() const;

    // While something is coming or going, nothing else can open. The second one opens the next screen as soon as it
    // can.
    bool CanLeaveFor(const std::string& endpoint) const;
    void LeaveFor(const std::string& endpoint, std::function<void()> open);
    void GoToFriend();  // whose invitation was opened last, or at whose table the player was

    // What the scene was opened with. Most are told one thing, which has no name.
    template <class T>
    T Argument(const std::string& name = "", T fallback = {}) const {
        const auto args = Args();
        return args ? args->Get<T>(name, std::move(fallback)) : std::move(fallback);
    }

    // Gives the answer of a dialog to the scene that opened it, and closes the dialog.
    template <class T>
    void CloseWith(T result) {
        SetSceneResult(std::move(result));
        CloseScene();
    }

    // The same, for an answer that may lead to another screen: the dialog then leaves together with the present one.
    template <class T>
    void LeaveWith(T result) {
        SetSceneResult(std::move(result));
        CloseWithScreen();
    }

private:
    RoutineHandle _awaitedPage;

    BOOST_DESCRIBE_CLASS(DominoesSceneBase, (AppSceneController), (), (), ())
};

// A screen, with a presenter or without one.
template <class PresenterClass = void>
class DominoesScene : public DominoesSceneBase {
protected:
    void OnCreateScene() override {
        DominoesSceneBase::OnCreateScene();
        _presenter = std::make_shared<PresenterClass>();
        BindView();
    }
    virtual void BindView() {}  // gives the widgets their listeners, and asks nothing of the presenter yet
    PresenterClass& Presenter() const { return *_presenter; }

private:
    std::shared_ptr<PresenterClass> _presenter;

    BOOST_DESCRIBE_CLASS(DominoesScene, (DominoesSceneBase), (), (), ())
};

template <>
class DominoesScene<void> : public DominoesSceneBase {
    BOOST_DESCRIBE_CLASS(DominoesScene, (DominoesSceneBase), (), (), ())
};

// A page of the menu or a tab: whoever opens it doesn't wait for its entry.
template <class PresenterClass>
class DominoesFragmentScene : public DominoesScene<PresenterClass> {
public:
    TransitionOperation SceneIn(const std::string& fromScene) override {
        DominoesScene<PresenterClass>::SceneIn(fromScene);
        return TransitionOperation::Completed();
    }

    BOOST_DESCRIBE_CLASS(DominoesFragmentScene, (DominoesScene<PresenterClass>), (), (), ())
};

}  // namespace Tavrinomek::Common
