// A full-screen card that takes the place of a video: one of several pages to read, a ring that runs out, and a way to
// leave early. Once the ring has closed, the reward is earned, and a tap anywhere goes on: nobody is hurried. When
// another screen wants to open, such as that of a friend who waits, the card makes room for it. It runs on real time,
// since the game stands still below it.
#pragma once

#include "platform/canvas/Canvas.h"
#include "platform/canvas/Image.h"
#include "platform/canvas/Label.h"
#include "platform/input/Button.h"

namespace Engine {

class AdCard : public Component, public UpdateHandler {
public:
    std::function<void(bool isFinished)> OnClosed;  // called once, however the card ends

    void CloseWhenFinished() { _closesWhenFinished = true; }  // nobody has asked for it, so nobody has to read it

protected:
    void OnCreate() override;
    void OnUpdate() override;
    void OnDestroy() override { Close(false); }

private:
    bool IsFinished() const { return _age >= _duration; }
    static int NewestScene();
    void GoOn();
    void Close(bool isFinished);

    float _duration = 5;  // in seconds
    Handle<CanvasGroup> _group;
    Handle<Image> _ring;
    Handle<Label> _secondsLeft;
    Handle<Button> _btnSkip;
    std::vector<Handle<Button>> _btnsContinue;
    std::vector<Handle<SceneObject>> _whileItRuns;
    std::vector<Handle<SceneObject>> _onceFinished;
    std::vector<Handle<SceneObject>> _pages;  // any one of them is shown

    int _newestSceneBelow = 0;
    float _age = 0;
    float _opacity = 0;
    bool _closesWhenFinished = false;
    bool _isClosed = false;

    BOOST_DESCRIBE_CLASS(AdCard, (Component), (), (),
                         (_duration, _group, _ring, _secondsLeft, _btnSkip, _btnsContinue, _whileItRuns, _onceFinished,
                          _pages))
};

}  // namespace Engine
