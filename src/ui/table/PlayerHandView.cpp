#include "ui/table/PlayerHandView.h"

#include "ui/CloneView.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(PlayerHandView)

namespace {

constexpr float AnimationDuration = 0.33f;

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
    if (_playerDices.Invalidate(playerHand.PlayerDices)) InvalidateLayout();
}

Handle<PlayerDiceView> PlayerHandView::CreatePlayerDiceView(const PlayerDiceViewModel& dice) {
    PlayerDiceView& view = CloneView(_playerDiceViewRef, *_content);
    DiceView* diceView = _diceViewPoolManager->FindDiceView(dice.Dice);
    view.Hold(diceView ? *diceView : _diceViewPoolManager->CreateDiceView(*_spawnPoint));
    view.SetDice(dice);
    view.Arrive();
    view.OnPickListener = [this, &view](bool isConfirmed) { OnSelectedDiceChanged(view.Dice(), isConfirmed); };
    view.OnPlayListener = [this, &view] { OnDropDice(view.Dice()); };
    view.OnDragListener = [this, &view](DraggableView&, Vector3, Vector3 position, bool thresholdPassed) {
        OnDiceDrag(view.Dice(), position, thresholdPassed);
    };
    return view;
}

void PlayerHandView::InvalidateLayout() {
    const auto& dices = _playerDices.Entries();
    const auto count = float(dices.size());
    const float width = 2 * _spacing + _diceSize.X * count + _spacing * std::max(count - 1, 0.0f);
    const float y = _aligment == DicesAligment::Bottom ? -_diceSize.Y / 2 : _diceSize.Y / 2;

    for (int i = 0; i < int(dices.size()); ++i) {
        PlayerDiceView& view = *dices[i].View;
        view.SetAnchoredPosition({_diceSize.X / 2 + _spacing - width / 2 + (_spacing + _diceSize.X) * float(i), y},
                                 true);
        view.SetSiblingIndex(i, true);
        // The tiles settle one after another; who plays only one doesn't wait for it.
        const float share = Clamp01(float(i + 1) / count);
        view.ResetContent(AnimationDuration * (share + (1 - 2 * share) * share));
    }
    Resize(std::clamp(float(_sizeBoundaries) / std::max(width, 1.0f), 0.0f, _maxScale));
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
