/*
 * Draws a tile from its two numbers, the side that is up, its angle and its height. The setters
 * store the state and pass it to two methods that do the drawing: ShowSide for width and visible
 * side, ShowTurned for the angle and all that depends on it. Animations call the same two methods
 * step by step, while Side and Orientation already tell the state at the end. The theme can change
 * at any time, so Invalidate draws again from the stored state.
 */
#include "ui/table/DiceView.h"

#include "base/EnumName.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(DiceDotsGroup)
ENGINE_COMPONENT(DiceView)

namespace {

constexpr int GlobalShadowOrder = -1;

}  // namespace

float DegreesOf(DiceOrientation orientation) {
    switch (orientation) {
        case DiceOrientation::Vertical: return 0;
        case DiceOrientation::Horizontal: return 90;
        case DiceOrientation::VerticalReversed: return 180;
        case DiceOrientation::HorizontalReversed: return 270;
        case DiceOrientation::None: break;
    }
    throw std::invalid_argument("Unknow orientation: " + EnumName(orientation));
}

void DiceDotsGroup::SetNumber(int number) {
    if (number < 0 || number > 6)
        throw std::invalid_argument(
            fmt::format("Dice side number must be between [0;6]; the argument value = {}", number));
    // Odd numbers have the center, and the pairs add up: 3 is the center and one diagonal, 5 the
    // center and both diagonals, 6 both diagonals and the middle pair.
    _center->SetEnabled(number % 2 == 1);
    for (const auto& dot : {_leftTop, _rightBottom}) dot->SetEnabled(number >= 2);
    for (const auto& dot : {_leftBottom, _rightTop}) dot->SetEnabled(number >= 4);
    for (const auto& dot : {_leftMiddle, _rightMiddle}) dot->SetEnabled(number == 6);
}

void DiceDotsGroup::SetDotSprite(const Picture& sprite) {
    for (Image* dot : Dots()) dot->SetPicture(sprite);
}

void DiceDotsGroup::SetLightDirection(float degrees) {
    for (Image* dot : Dots()) dot->Rect().SetLocalRotation({0, 0, degrees});
}

std::array<Image*, 7> DiceDotsGroup::Dots() const {
    return {&*_leftTop, &*_leftMiddle, &*_leftBottom, &*_center, &*_rightTop, &*_rightMiddle, &*_rightBottom};
}

void DiceView::OnCreateView() {
    SetDice(_diceSideA, _diceSideB);
    SetSide(_side);
    ShowTurned(DegreesOf(_diceOrientation));
}

void DiceView::Invalidate() {
    _foregroundImage->SetPicture(GetEnvironmentSprite(EnvironmentPropertyId::DiceForegroundSprite));
    _backgroundImage->SetPicture(GetEnvironmentSprite(EnvironmentPropertyId::DiceBackgroundSprite));
    _shadowImage->SetColor(GetEnvironmentColor(EnvironmentPropertyId::DiceShadowColor));
    _shadowOffset = GetEnvironmentFloat(EnvironmentPropertyId::DiceShadowOffset);
    _dotsSprite = GetEnvironmentSprite(EnvironmentPropertyId::DiceDotSprite);
    _dotsOverrideSprites = GetEnvironmentArray<Picture>(EnvironmentPropertyId::DiceDotOverrideSprites);
    InvalidateDotsSprites();
    // The edge shows a copy of the picture of the side that is up, so it needs the new one. This
    // also ends a running turn-over at its final side.
    SetSide(_side);
    // Takes the angle seen now, not that of the orientation, so that a running turn doesn't jump.
    ShowTurned(_turned);
}

void DiceView::SetDice(int sideA, int sideB) {
    _diceSideA = sideA;
    _diceSideB = sideB;
    _sideA->SetNumber(sideA);
    _sideB->SetNumber(sideB);
    InvalidateDotsSprites();
}

void DiceView::InvalidateDotsSprites() {
    _sideA->SetDotSprite(GetDotSprite(_diceSideA));
    _sideB->SetDotSprite(GetDotSprite(_diceSideB));
}

const Picture& DiceView::GetDotSprite(int number) const {
    // Number 1 takes entry 0 and number 6 entry 5. A blank half also gets entry 0, which doesn't
    // show, as all its pips are off. With any other count of sprites, all numbers share the common
    // one.
    const bool hasOneForEachNumber = _dotsOverrideSprites.size() == 6;
    return hasOneForEachNumber ? _dotsOverrideSprites[std::max(number - 1, 0)] : _dotsSprite;
}

void DiceView::SetSide(DiceSide side) {
    _side = side;
    _turningOver.Stop();
    ShowSide(side, 1);
}

// It gets narrow until only its edge is seen, and wide again with the other side up.
void DiceView::TurnToSide(DiceSide side) {
    const DiceSide before = std::exchange(_side, side);
    if (before == side) return;
    _turningOver.Stop();
    _turningOver = StartContinuesAction(TurnOverDuration, 0, [this, before](float progress) {
        // The width goes from 1 at the start through 0.5 at a quarter to 0 in the middle, where
        // the sides change, and back to 1.
        ShowSide(progress < 0.5f ? before : _side, std::abs(1 - 2 * progress));
    });
}

void DiceView::ShowSide(DiceSide side, float width) {
    constexpr float edge = 0.05f;
    _content->Rect().SetLocalScale({std::max(width, edge), 1, 1});
    const bool isFaceUp = side == DiceSide::Foreground;
    _foregroundImage->Object().SetActive(isFaceUp);
    _backgroundImage->Object().SetActive(!isFaceUp);
    _edge->SetPicture((isFaceUp ? _foregroundImage : _backgroundImage)->GetPicture());
}

void DiceView::SetIsCastsGlobalShadow(bool isGlobal) {
    _castGlobalShadow = isGlobal;
    _shadow->SetHasOwnOrder(isGlobal);
    _shadow->SetSortingOrder(GlobalShadowOrder);
}

void DiceView::SetHeight(float height) {
    _height = height;
    ShowTurned(_turned);
}

void DiceView::SetOrientation(DiceOrientation orientation) {
    // Comes first because it throws for none: the tile then keeps its orientation, and a running
    // turn goes on.
    const float degrees = DegreesOf(orientation);
    _diceOrientation = orientation;
    _settingOrientationAnimation.Stop();
    ShowTurned(degrees);
}

void DiceView::TurnToOrientation(DiceOrientation orientation) {
    if (orientation == _diceOrientation) return;
    const float start = _turned;
    // From 0 to 270 degrees the way is -90, so the turn ends at -90 rather than 270. The angle may
    // thus leave the range of DegreesOf; the remainder evens that out at the next turn, which
    // starts at the angle seen now even if the last one was interrupted.
    const float way = std::remainder(DegreesOf(orientation) - start, 360.0f);  // the shorter one
    _diceOrientation = orientation;
    _settingOrientationAnimation.Stop();
    _settingOrientationAnimation = StartContinuesAction(
        TurnDuration, 0, [this, start, way](float progress) { ShowTurned(start + way * progress); });
}

// Shadow and thickness lie below the tile as one sees it, wherever its own lower end is.
void DiceView::ShowTurned(float degrees) {
    _turned = degrees;
    _content->Rect().SetLocalRotation({0, 0, degrees});
    // The offsets are set within the turned content, so the direction is turned back: at 90
    // degrees it is (-1, 0), which the content's rotation makes (0, -1), straight down on the
    // screen.
    const Vector2 down{-std::sin(ToRadians(degrees)), -std::cos(ToRadians(degrees))};
    _edge->Rect().SetAnchoredPosition(down * _shadowOffset);
    _shadow->Rect().SetAnchoredPosition(down * (_shadowOffset + _height));
    _sideA->SetLightDirection(-degrees);
    _sideB->SetLightDirection(-degrees);
}

}  // namespace Tavrinomek::Common
