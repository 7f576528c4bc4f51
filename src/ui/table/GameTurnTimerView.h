// The ring around a player whose turn it is. It runs out with the time, changes its colour and flashes the faster the
// less is left.
#pragma once

#include "platform/canvas/Image.h"
#include "ui/HideableView.h"

namespace Tavrinomek::Common {

class GameTurnTimerView : public View {
public:
    void SetActive(bool isActive) { _content->SetVisible(isActive); }
    void SetProgress(float progress);  // what is left of the time, from 1 to 0

private:
    Color GetColor(float progress) const;
    void Notify();

    Handle<Image> _indicator;
    Handle<Image> _notifyer;  // flashes
    Handle<HideableView> _content;
    Color _maxColor;
    Color _midColor;
    Color _minColor;

    int _lastNotify = 0;
    RoutineHandle _notifyCoroutine;

    BOOST_DESCRIBE_CLASS(GameTurnTimerView, (View), (), (),
                         (_indicator, _notifyer, _content, _maxColor, _midColor, _minColor))
};

}  // namespace Tavrinomek::Common
