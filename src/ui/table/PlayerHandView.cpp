#include "ui/table/PlayerHandView.h"

#include "ui/CloneView.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(PlayerHandView)

namespace {

constexpr float AnimationDuration = 0.33f;
constexpr float DealInterval = 0.06f;     // between one tile that is dealt and the next, in the sound too
constexpr float DealFlight = 0.18f;       // until the first one is heard in the hand
constexpr float WorthASecondRow = 1.15f;  // so much larger the tiles are then
constexpr float RiseOfTwoRows = 14;       // in canvas pixels

}  // namespace

void PlayerHandView::OnCreateView() {
    _playerDices = {[this](const PlayerDiceViewModel& dice) { return CreatePlayerDiceView(dice); },
                    [](const PlayerDiceViewModel& dice, PlayerDiceView& view) { view.SetDice(dice); },
                    [this](const PlayerDiceViewModel&, PlayerDiceView& view) {
                        _diceViewPoolManager->KeepDiceView(view);
                        view.Object().Destroy();
                    }};
}

void PlayerHandView::SetPlayerHand(const PlayerHandViewModel& playerHand) {
    const bool isDealt = _playerDices.Entries().empty();
    if (isDealt) SetScale(ScaleFor(int(playerHand.PlayerDices.size())));
    _hasNewTiles = false;
    if (!_playerDices.Invalidate(playerHand.PlayerDices)) return;
    InvalidateLayout(isDealt);
    if (isDealt && _hasNewTiles) StartRoutine(SoundDeal());
}

Routine PlayerHandView::SoundDeal() {
    co_await Wait::Seconds(DealFlight);
    PlayAudio(AudioId::DealSfx);
}

Handle<PlayerDiceView> PlayerHandView::CreatePlayerDiceView(const PlayerDiceViewModel& dice) {
    PlayerDiceView& view = CloneView(_playerDiceViewRef, *_content);
    DiceView* diceView = _diceViewPoolManager->FindDiceView(dice.Dice);
    _hasNewTiles |= !diceView;
    view.Hold(diceView ? *diceView : _diceViewPoolManager->CreateDiceView(*_spawnPoint, PlayerDiceView::SideOf(dice)));
    view.SetDice(dice);
    view.Arrive();
    view.OnPickListener = [this, &view](bool isConfirmed) { OnSelectedDiceChanged(view.Dice(), isConfirmed); };
    view.OnPlayListener = [this, &view] { OnDropDice(view.Dice()); };
    // What counts is where the tile is seen, not where on it the finger lies.
    view.OnDragListener = [this, &view](DraggableView&, Vector3, Vector3, bool thresholdPassed) {
        if (const auto* tile = view.GetContent<DiceView>())
            OnDiceDrag(view.Dice(), tile->Rect().WorldPosition(), thresholdPassed);
    };
    return view;
}

float PlayerHandView::RowWidth(int count) const {
    return 2 * _spacing + _diceSize.X * float(count) + _spacing * float(std::max(count - 1, 0));
}

float PlayerHandView::ScaleFor(int count) const { return ScaleFor(count, RowsFor(count)); }

float PlayerHandView::ScaleFor(int count, int rows) const {
    const float width = RowWidth((count + rows - 1) / rows);
    const float scale = std::clamp(float(_sizeBoundaries) / std::max(width, 1.0f), 0.0f, _maxScale);
    return rows == 1 ? scale : std::min(scale, _roomForTwoRows / (2 * _diceSize.Y + _spacing));
}

int PlayerHandView::RowsFor(int count) const {
    const bool isMuchLargerInTwo = ScaleFor(count, 2) > ScaleFor(count, 1) * WorthASecondRow;
    return isMuchLargerInTwo ? 2 : 1;
}

void PlayerHandView::InvalidateLayout(bool isDealt) {
    const auto& dices = _playerDices.Entries();
    const int count = int(dices.size());
    const int rows = RowsFor(count);
    const int rowLength = std::max((count + rows - 1) / rows, 1);
    const float scale = ScaleFor(count);
    const Vector2 step = _diceSize + Vector2(_spacing, _spacing);
    // Smaller tiles and two rows stand around the middle of the place that a row of large ones takes. There is more
    // room above it than below.
    const float rise = rows == 1 ? 0 : RiseOfTwoRows / scale;
    const float firstRow = (_diceSize.Y * _maxScale / scale - step.Y * float(rows - 1)) / 2 - rise;

    for (int i = 0; i < count; ++i) {
        PlayerDiceView& view = *dices[i].View;
        const int row = i / rowLength;
        const int length = std::min(rowLength, count - row * rowLength);
        const float middle = _isFlushRight ? -_diceSize.X / 2 - step.X * float(length - 1) / 2 : 0;
        const float x = middle + step.X * (float(i % rowLength) - float(length - 1) / 2);
        const float y = firstRow + step.Y * float(row);
        view.SetAnchoredPosition({x, _aligment == DicesAligment::Bottom ? -y : y}, true);
        view.SetSiblingIndex(i, true);
        view.ResetContent(isDealt ? DealInterval * float(i) : 0);
    }
    if (!isDealt) Resize(scale);
}

void PlayerHandView::SetScale(float scale) {
    _resizeCoroutine.Stop();
    _content->Rect().SetLocalScale({scale, scale, 1});
}

void PlayerHandView::Resize(float scale) {
    UIRect& content = _content->Rect();
    const Vector3 start = content.LocalScale();
    _resizeCoroutine.Stop();
    _resizeCoroutine = StartContinuesAction(AnimationDuration, 0, [=, &content](float progress) {
        content.SetLocalScale(Lerp(start, Vector3(scale, scale, 1), progress));
    });
}

}  // namespace Tavrinomek::Common
