// The board of the jackpot: a token falls through pins into one of seven slots. A slot is one unit wide; y is measured
// from their floor, x from the middle one.
#pragma once

#include <vector>

#include "platform/physics/FallingBall.h"

namespace Tavrinomek::Common {

class JackpotBoard {
public:
    static constexpr int Slots = 7;
    static constexpr float PinRadius = 0.09f;
    static constexpr float TokenRadius = 0.26f;
    static constexpr Vector2 DropPosition{0, 6.73f};

    JackpotBoard();

    static std::vector<Vector2> Pins();

    std::function<void(int slot)> OnTokenDrop;  // once for each drop
    std::function<void()> OnHit;

    void Drop();
    void Freeze();  // above the pins
    void Advance(float seconds);

    Vector2 TokenPosition() const { return _token.Position(); }
    float TokenAngle() const { return _token.Angle(); }

private:
    void Report(int slot);

    FallingBall _token;
    bool _isFalling = false;
    float _fallTime = 0;
};

}  // namespace Tavrinomek::Common
