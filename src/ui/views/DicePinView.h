// The sign over a place on the board where the picked tile may go: it asks, confirms or declines, and tells what the
// tile would score there.
#pragma once

#include "platform/canvas/Label.h"
#include "platform/input/Button.h"
#include "ui/HideableView.h"

namespace Tavrinomek::Common {

class DicePinView : public HideableView {
public:
    enum class PinState { None = 0, Question = 1, Rejected = 2, Selected = 3 };

    const ISource<>& OnClick() const { return _selfButton->OnClick; }

    void SetState(PinState state);
    void SetScore(int score);
    void SetScoringEnabled(bool isEnabled) { _scoreText->Object().SetActive(isEnabled); }

private:
    Handle<SceneObject> _selected;
    Handle<SceneObject> _rejected;
    Handle<SceneObject> _question;
    Handle<Button> _selfButton;
    Handle<Label> _scoreText;
    OptionalHandle<AbstractAnimation> _onScoreChangedAnimation;
    int _lastScore = 0;

    BOOST_DESCRIBE_CLASS(DicePinView, (HideableView), (), (),
                         (_selected, _rejected, _question, _selfButton, _scoreText, _onScoreChangedAnimation))
};

}  // namespace Tavrinomek::Common
