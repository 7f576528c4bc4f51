#include "ui/views/JackpotBoard.h"

#include "base/Random.h"

namespace Tavrinomek::Common {

namespace {

constexpr Vector2 Gravity{0, -9};
constexpr float LongestFall = 10;  // in seconds

}  // namespace

JackpotBoard::JackpotBoard() : _token(Gravity, {.Radius = TokenRadius, .Bounce = 0.35f, .Friction = 0.1f}) {
    constexpr float halfWidth = Slots / 2.0f;
    constexpr float height = 12;
    _token.AddBox({0, -0.5f}, {Slots + 2, 1});
    for (const float side : {-1.0f, 1.0f}) _token.AddBox({side * (halfWidth + 0.5f), height / 2}, {1, height});
    for (int i = 1; i < Slots; ++i) {  // round at the top, so that nothing can lie there
        const float between = float(i) - halfWidth;
        _token.AddBox({between, 0.42f}, {0.1f, 0.84f});
        _token.AddPin({between, 0.84f}, 0.06f);
    }
    for (const Vector2 pin : Pins()) _token.AddPin(pin, PinRadius);
    for (int slot = 0; slot < Slots; ++slot)
        _token.AddTrigger({float(slot) - Slots / 2, 0.2f}, {0.84f, 0.3f}, [this, slot] { Report(slot); });
    _token.OnHit = [this] {
        if (_isFalling && OnHit) OnHit();
    };
    Freeze();
}

// Six rows, by turns above the slots and above the walls between them.
std::vector<Vector2> JackpotBoard::Pins() {
    std::vector<Vector2> pins;
    for (int row = 0; row < 6; ++row) {
        const float shift = row % 2 == 0 ? 0 : 0.5f;
        for (float x = -2 - shift; x <= 2.6f; ++x) pins.emplace_back(x, 1.7f + 0.8f * float(row));
    }
    return pins;
}

void JackpotBoard::Drop() {
    _isFalling = true;
    _fallTime = 0;
    const float offset = Random::Instance().Range(-0.4f, 0.4f);
    _token.Drop(DropPosition + Vector2(offset, 0));
}

void JackpotBoard::Freeze() {
    _isFalling = false;
    _token.Hold(DropPosition);
}

// A token that lies on a pin is dropped again.
void JackpotBoard::Advance(float seconds) {
    _token.Advance(seconds);
    _fallTime += seconds;
    if (_isFalling && _fallTime > LongestFall) Drop();
}

void JackpotBoard::Report(int slot) {
    if (std::exchange(_isFalling, false) && OnTokenDrop) OnTokenDrop(slot);
}

}  // namespace Tavrinomek::Common
