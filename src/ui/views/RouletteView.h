// The wheel before an online game: a sector for each prize, clockwise, and a pointer at 12 o'clock that clicks on every
// pin. A tap on the hub or a push at the rim asks for a spin.
//
//     _rouletteView->StartSpin();                   turns until it is told where to stop
//     co_await _rouletteView->EndSpin(prize.Id);
#pragma once

#include <map>

#include "base/Task.h"
#include "platform/canvas/Image.h"
#include "platform/canvas/Label.h"
#include "platform/input/Pointer.h"
#include "presentation/models/RouletteViewModel.h"
#include "ui/buttons/AbstractButton.h"

namespace Tavrinomek::Common {

class RouletteSectorView : public View {
public:
    void SetText(const std::string& text) { _label->SetText(text); }
    // The share is that of the whole wheel.
    void Appear(float degrees, float share);
    void GlideTo(float degrees, float share);
    void SetColors(Color sector, Color text);  // fades to them
    void Leave();                              // lets the others cover it

private:
    void SetShare(float share);

    Handle<Image> _face;
    Handle<Label> _label;
    std::vector<Handle<SceneObject>> _edges;  // that where it begins, then the other one
    RoutineHandle _motion;
    RoutineHandle _fade;

    BOOST_DESCRIBE_CLASS(RouletteSectorView, (View), (), (), (_face, _label, _edges))
};

class RouletteView : public View, public DragHandler {
public:
    Listener<> OnRequestSpin;
    Listener<const RoulettePrizeViewModel&> OnStop;  // the wheel rests at what was won, still to be celebrated

    void SetRoulette(const std::vector<RoulettePrizeViewModel>& prizes);
    void SetInteractable(bool isInteractable);

    void StartSpin();
    Task<> EndSpin(int prizeId);  // until the prize has been celebrated
    Task<> CancelSpin();

private:
    void Invalidate() override;
    void OnStartView() override;
    void OnDragBegin(Touch& touch) override;
    void OnDrag(const Touch&) override {}
    void TryRequestSpin();
    void SetSpinning(bool isSpinning);

    void PaintSectors(bool showsActive);
    float SectorAngle() const { return 360.0f / float(std::max<size_t>(_prizes.size(), 1)); }
    int ActivePosition() const;

    Routine Turn();
    Routine StopAt(int position, bool isWon, TaskCompletionSource<> stopped);
    Routine GlideTo(int position, int turns);  // and a part of one
    Routine Celebrate(int position);
    void SettleAt(int position, float duration, float delay = 0);
    void SetAngle(float degrees);
    void TurnBy(float degrees);

    Handle<SceneObject> _lights;
    Handle<SceneObject> _sectors;
    Handle<AbstractButton> _hub;
    Handle<SceneObject> _pointer;
    OptionalHandle<SceneObject> _bigWinVfx;
    Color _lightSector, _activeSector, _darkText;
    Color _darkSector, _lightText;  // of the theme

    std::vector<RoulettePrizeViewModel> _prizes;
    std::map<int, Handle<RouletteSectorView>> _sectorViews;  // by the prize
    float _angle = 0;                                        // of the disc, counterclockwise
    float _speed = 0;                                        // in degrees a second
    float _pointerPush = 0;                                  // from 0 to 1
    bool _isInteractable = false;
    bool _isSpinning = false;
    RoutineHandle _turning;
    RoutineHandle _settling;

    BOOST_DESCRIBE_CLASS(RouletteView, (View), (), (),
                         (_lights, _sectors, _hub, _pointer, _bigWinVfx, _lightSector, _activeSector, _darkText))
};

}  // namespace Tavrinomek::Common
