// A player's hand: a row of tiles, made smaller until it fits, or two of them. The player plays from it by taps and
// drags.
#pragma once

#include "ui/ViewModelViewDictionary.h"
#include "ui/table/DiceViewPoolManager.h"
#include "ui/table/InteractableDiceView.h"

namespace Tavrinomek::Common {

class PlayerHandView : public View {
public:
    enum class DicesAligment { Top = 0, Bottom = 1 };  // on which side of the row's line the tiles stand
    BOOST_DESCRIBE_NESTED_ENUM(DicesAligment, Top, Bottom)

    Listener<const PlayerDiceViewModel&, bool /*isConfirmed*/> OnSelectedDiceChanged;
    Listener<const PlayerDiceViewModel&> OnDropDice;  // played by a tap or a drag
    Listener<const PlayerDiceViewModel&, Vector3 /*position*/, bool /*thresholdPassed*/> OnDiceDrag;

    void SetPlayerHand(const PlayerHandViewModel& playerHand);
    void Clear() { SetPlayerHand({}); }

private:
    void OnCreateView() override;
    Handle<PlayerDiceView> CreatePlayerDiceView(const PlayerDiceViewModel& dice);
    void InvalidateLayout(bool isDealt);
    Routine SoundDeal();
    float RowWidth(int count) const;
    int RowsFor(int count) const;
    float ScaleFor(int count) const;
    float ScaleFor(int count, int rows) const;
    void SetScale(float scale);
    void Resize(float scale);

    Handle<DiceViewPoolManager> _diceViewPoolManager;
    DicesAligment _aligment = DicesAligment::Bottom;
    Handle<SceneObject> _content;
    Handle<SceneObject> _spawnPoint;  // where tiles come from that weren't on the table before, out of sight
    Handle<PlayerDiceView> _playerDiceViewRef;
    int _sizeBoundaries = 0;     // the width that the row may take
    float _roomForTwoRows = 0;   // their height; without it there is only one
    bool _isFlushRight = false;  // the last tile stands at the middle, not the row's middle
    float _spacing = 0;
    float _maxScale = 1;
    Vector2 _diceSize{196, 392};

    ViewModelViewDictionary<PlayerDiceViewModel, PlayerDiceView> _playerDices;
    RoutineHandle _resizeCoroutine;
    bool _hasNewTiles = false;  // that weren't on the table before

    BOOST_DESCRIBE_CLASS(PlayerHandView, (View), (), (),
                         (_diceViewPoolManager, _aligment, _content, _spawnPoint, _playerDiceViewRef, _sizeBoundaries,
                          _roomForTwoRows, _isFlushRight, _spacing, _maxScale, _diceSize))
};

}  // namespace Tavrinomek::Common
