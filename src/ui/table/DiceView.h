// A tile as it is seen on the table: two halves with their pips, or its back, and the shadow below it. The same graphic
// goes with its tile from the boneyard to the hand and on to the board, see DiceViewPoolManager.
#pragma once

#include "platform/canvas/Canvas.h"
#include "platform/canvas/Image.h"
#include "ui/View.h"
#include "ui/table/DiceOrientation.h"

namespace Tavrinomek::Common {

// One half of a tile.
class DiceDotsGroup : public Component {
public:
    void SetNumber(int number);  // 0 to 6; throws std::invalid_argument for others
    void SetDotSprite(const Picture& sprite);
    void SetLightDirection(float degrees);  // keeps the light on the pips where it is while the tile turns

private:
    Handle<Image> _leftTop;
    Handle<Image> _leftMiddle;
    Handle<Image> _leftBottom;
    Handle<Image> _center;
    Handle<Image> _rightTop;
    Handle<Image> _rightMiddle;
    Handle<Image> _rightBottom;

    std::array<Image*, 7> Dots() const;

    BOOST_DESCRIBE_CLASS(DiceDotsGroup, (Component), (), (),
                         (_leftTop, _leftMiddle, _leftBottom, _center, _rightTop, _rightMiddle, _rightBottom))
};

enum class DiceSide {
    Foreground = 0,  // the pips are seen
    Background = 1
};
BOOST_DESCRIBE_ENUM(DiceSide, Foreground, Background)

class DiceView : public Themed<StyleGroupId::DiceView> {
public:
    static constexpr float TurnDuration = 0.2f;  // in seconds
    static constexpr float TurnOverDuration = 0.24f;

    void SetDice(int sideA, int sideB);
    int DiceSideA() const { return _diceSideA; }
    int DiceSideB() const { return _diceSideB; }

    DiceSide Side() const { return _side; }
    void SetSide(DiceSide side);     // at once
    void TurnToSide(DiceSide side);  // as one sees it
    bool IsTurningOver() const { return _turningOver.IsRunning(); }

    DiceOrientation Orientation() const { return _diceOrientation; }
    void SetOrientation(DiceOrientation orientation);     // at once
    void TurnToOrientation(DiceOrientation orientation);  // as one sees it

    // The shadow falls on the table only, not on the tiles beside this one.
    bool IsCastsGlobalShadow() const { return _castGlobalShadow; }
    void SetIsCastsGlobalShadow(bool isGlobal);

    // How far it is lifted from the table, in its own pixels: its shadow falls further away.
    float Height() const { return _height; }
    void SetHeight(float height);

private:
    void OnCreateView() override;
    void OnStartView() override { SetIsCastsGlobalShadow(_castGlobalShadow); }
    void Invalidate() override;
    void InvalidateDotsSprites();
    const Picture& GetDotSprite(int number) const;
    void ShowTurned(float degrees);
    void ShowSide(DiceSide side, float width);  // of a whole tile: 1

    int _diceSideA = 0;
    int _diceSideB = 0;
    DiceSide _side = DiceSide::Foreground;
    Handle<DiceDotsGroup> _sideA;  // the upper half of a standing tile
    Handle<DiceDotsGroup> _sideB;
    Handle<SceneObject> _content;  // what turns
    DiceOrientation _diceOrientation = DiceOrientation::Vertical;
    Handle<Canvas> _shadow;
    Handle<Graphic> _shadowImage;
    Handle<Image> _edge;  // the thickness of the tile, which is always seen below it
    bool _castGlobalShadow = false;
    Handle<Image> _foregroundImage;
    Handle<Image> _backgroundImage;

    float _shadowOffset = 0;
    float _height = 0;
    float _turned = 0;  // as it is seen now, in degrees
    Picture _dotsSprite;
    std::vector<Picture> _dotsOverrideSprites;  // one for each number of pips, or none
    RoutineHandle _settingOrientationAnimation;
    RoutineHandle _turningOver;

    BOOST_DESCRIBE_CLASS(DiceView, (Themed), (), (),
                         (_diceSideA, _diceSideB, _side, _sideA, _sideB, _content, _diceOrientation, _shadow,
                          _shadowImage, _edge, _castGlobalShadow, _foregroundImage, _backgroundImage))
};

}  // namespace Tavrinomek::Common
