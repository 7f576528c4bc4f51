#include "ui/views/RouletteView.h"

#include "base/Clock.h"
#include "platform/scene/Fields.h"
#include "platform/scene/SceneFile.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(RouletteSectorView)
ENGINE_COMPONENT(RouletteView)

namespace {

constexpr float FullSpeed = 720;  // in degrees a second
constexpr float SpeedUpTime = 0.6f;
constexpr float ResizeTime = 0.64f;
constexpr float PinReach = 4;  // in degrees before 12 o'clock, where a pin meets the pointer; it lets go as far behind

// From 0 to 360.
float WithinCircle(float degrees) { return degrees - 360 * std::floor(degrees / 360); }

}  // namespace

void RouletteSectorView::SetShare(float share) {
    _face->SetFillAmount(share);
    const float half = share * 180;
    _face->Rect().SetLocalRotation({0, 0, half});
    _edges.front()->Rect().SetLocalRotation({0, 0, half});
    _edges.back()->Rect().SetLocalRotation({0, 0, -half});
}

void RouletteSectorView::Appear(float degrees, float share) {
    Rect().SetLocalRotation({0, 0, degrees});
    SetShare(share);
}

void RouletteSectorView::GlideTo(float degrees, float share) {
    StopContinuesAction(_motion);
    const float startAngle = Rect().LocalRotation().Z;
    const float startShare = _face->FillAmount();
    _motion = StartContinuesAction(ResizeTime, 0, [=, this](float progress) {
        Rect().SetLocalRotation({0, 0, Lerp(startAngle, degrees, progress)});
        SetShare(Lerp(startShare, share, progress));
    });
}

void RouletteSectorView::SetColors(Color sector, Color text) {
    constexpr float fadeTime = 0.24f;
    StopContinuesAction(_fade);
    const Color startSector = _face->GetColor();
    const Color startText = _label->GetColor();
    _fade = StartContinuesAction(fadeTime, 0, [=, this](float progress) {
        _face->SetColor(Lerp(startSector, sector, progress));
        _label->SetColor(Lerp(startText, text, progress));
    });
}

// It spreads below the others, so that there are no gaps while they move.
void RouletteSectorView::Leave() {
    _label->Object().SetActive(false);
    for (const auto& edge : _edges) edge->SetActive(false);
    Object().SetAsFirstSibling();
    GlideTo(Rect().LocalRotation().Z, 0.5f);
    Object().DestroyAfter(ResizeTime + 0.1f);
}

// What can be won is ivory and the deep colour in turn; what is won is brass.
void RouletteView::Invalidate() {
    _darkSector = GetEnvironmentGradient(EnvironmentPropertyId::PositiveButtonBackgroundGradient).At(0);
    _lightText = GetEnvironmentColor(EnvironmentPropertyId::PositiveButtonContentColor);
}

void RouletteView::OnStartView() {
    _hub->OnClickListener = [this] { TryRequestSpin(); };
}

void RouletteView::OnDragBegin(Touch& touch) {
    touch.IsDragWanted = false;  // one push is one wish
    TryRequestSpin();
}

void RouletteView::SetInteractable(bool isInteractable) {
    _isInteractable = isInteractable;
    _hub->SetInteractable(_isInteractable && !_isSpinning);
}

void RouletteView::SetSpinning(bool isSpinning) {
    _isSpinning = isSpinning;
    SetInteractable(_isInteractable);
}

void RouletteView::TryRequestSpin() {
    if (_isInteractable && !_isSpinning) OnRequestSpin();
}

// Sectors whose prize is still there stay and find their new places.
void RouletteView::SetRoulette(const std::vector<RoulettePrizeViewModel>& prizes) {
    auto former = std::exchange(_sectorViews, {});
    _prizes = prizes;
    for (size_t i = 0; i < prizes.size(); ++i) {
        const float angle = -SectorAngle() * float(i);
        const float share = 1 / float(prizes.size());
        auto& sector = _sectorViews[prizes[i].Id];
        if (const auto known = former.extract(prizes[i].Id)) {
            sector = known.mapped();
            sector->GlideTo(angle, share);
        } else {
            sector = SceneFile::CreateWidget("RouletteSector", *_sectors).Find<RouletteSectorView>();
            sector->Appear(angle, share);
        }
        sector->SetText(prizes[i].Text());
        sector->Object().SetAsLastSibling();
    }
    for (const auto& [id, sector] : former) sector->Leave();
    PaintSectors(true);
    SettleAt(std::max(ActivePosition(), 0), ResizeTime);
}

// Turns the middle of a sector to the pointer, the shorter way round.
void RouletteView::SettleAt(int position, float duration, float delay) {
    const float start = _angle;
    float way = WithinCircle(SectorAngle() * float(position) - start);
    if (way > 180) way -= 360;
    _settling = StartContinuesAction(duration, delay, [=, this](float progress) { SetAngle(start + way * progress); });
}

int RouletteView::ActivePosition() const {
    const auto active = std::ranges::find(_prizes, true, &RoulettePrizeViewModel::IsActive);
    return active == _prizes.end() ? -1 : int(active - _prizes.begin());
}

void RouletteView::PaintSectors(bool showsActive) {
    for (size_t i = 0; i < _prizes.size(); ++i) {
        const bool isLight = i % 2 == 0;
        auto& sector = *_sectorViews.at(_prizes[i].Id);
        if (showsActive && _prizes[i].IsActive)
            sector.SetColors(_activeSector, _darkText);
        else
            sector.SetColors(isLight ? _lightSector : _darkSector, isLight ? _darkText : _lightText);
    }
}

void RouletteView::StartSpin() {
    if (_isSpinning) return;
    SetSpinning(true);
    StopContinuesAction(_settling);
    PlayAudio(AudioId::RouletteStartSpin);
    PaintSectors(false);
    _speed = 0;
    _turning = StartRoutine(Turn());
}

Routine RouletteView::Turn() {
    while (true) {
        co_await Wait::Frame();
        const float time = Clock::Instance().DeltaTime();
        _speed = std::min(_speed + FullSpeed / SpeedUpTime * time, FullSpeed);
        TurnBy(_speed * time);
    }
}

Task<> RouletteView::EndSpin(int prizeId) {
    for (auto& prize : _prizes) prize.IsActive = prize.Id == prizeId;
    const TaskCompletionSource<> stopped;
    StartRoutine(StopAt(std::max(ActivePosition(), 0), true, stopped));
    return stopped.GetTask();
}

Task<> RouletteView::CancelSpin() {
    const TaskCompletionSource<> stopped;
    StartRoutine(StopAt(std::max(ActivePosition(), 0), false, stopped));
    return stopped.GetTask();
}

Routine RouletteView::StopAt(int position, bool isWon, TaskCompletionSource<> stopped) {
    co_await Wait::Until([this] { return _speed >= FullSpeed; });
    if (isWon) co_await Wait::Seconds(1);
    _turning.Stop();
    co_await GlideTo(position, isWon ? 2 : 1);
    if (isWon) {
        OnStop(_prizes.at(position));
        co_await Celebrate(position);
    }
    SetSpinning(false);
    PaintSectors(true);
    stopped.TrySetResult();
}

// Loses its speed evenly at first, then ever more slowly, and comes to rest somewhere in the sector.
Routine RouletteView::GlideTo(int position, int turns) {
    const float place = SectorAngle() * (float(position) + Random::Instance().Range(-0.35f, 0.35f));
    const float way = 360 * float(turns) + WithinCircle(_angle - place);
    constexpr float slowing = 2.5f;
    const float duration = slowing * way / FullSpeed;
    float gone = 0;
    for (float time = 0; time < duration;) {
        co_await Wait::Frame();
        time = std::min(time + Clock::Instance().DeltaTime(), duration);
        const float now = way * (1 - std::pow(1 - time / duration, slowing));
        TurnBy(now - std::exchange(gone, now));
    }
}

Routine RouletteView::Celebrate(int position) {
    constexpr int blinks = 6;
    constexpr float blinkTime = 0.3f;
    co_await Wait::Seconds(0.34f);
    PlayAudio(AudioId::RouletteResultSpin);
    const auto& prize = _prizes.at(position);
    if (_bigWinVfx) _bigWinVfx->SetActive(prize.IsBigWin);

    SettleAt(position, 1, 0.33f);

    auto& sector = *_sectorViews.at(prize.Id);
    for (int i = 0; i < blinks; ++i) {
        sector.SetColors(i % 2 == 0 ? _activeSector : _lightSector, _darkText);
        co_await Wait::Seconds(blinkTime);
    }
}

void RouletteView::SetAngle(float degrees) {
    constexpr float untilLightsChange = 90;
    constexpr float toTheNextLight = 18;
    _angle = degrees;
    _sectors->Rect().SetLocalRotation({0, 0, degrees});
    _lights->Rect().SetLocalRotation({0, 0, toTheNextLight * std::floor(degrees / untilLightsChange)});
}

// A pin pushes the pointer aside on its way past, and the pointer snaps back with a click.
void RouletteView::TurnBy(float degrees) {
    constexpr float greatestPush = 24;
    constexpr float snapsBackIn = 0.1f;
    const auto pinsToCome = [this] { return (_angle + PinReach) / SectorAngle() + 0.5f; };
    const float before = std::floor(pinsToCome());
    SetAngle(_angle - degrees);

    const float untilNextLetsGo = (pinsToCome() - std::floor(pinsToCome())) * SectorAngle();
    const float pushOfNext = Clamp01(1 - untilNextLetsGo / (2 * PinReach));
    _pointerPush = std::max(_pointerPush - Clock::Instance().DeltaTime() / snapsBackIn, pushOfNext);
    if (std::floor(pinsToCome()) != before) {
        PlayAudio(AudioId::RouletteTick);
        _pointerPush = 1;
    }
    _pointer->Rect().SetLocalRotation({0, 0, greatestPush * _pointerPush});
}

}  // namespace Tavrinomek::Common
