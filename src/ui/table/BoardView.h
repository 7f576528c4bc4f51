// The board: it lays out the tiles of the round, keeps all of them in view, and finds the tile at which the player
// points with the one that they drag.
#pragma once

#include "ui/HideableView.h"
#include "ui/ViewModelViewDictionary.h"
#include "ui/table/BoardDiceView.h"
#include "ui/table/BoardGeometry.h"
#include "ui/table/DiceViewPoolManager.h"

namespace Tavrinomek::Common {

class BoardView : public HideableView {
public:
    Listener<const std::optional<BoardDiceViewModel>&> OnBoardConnectionDiceChanged;
    Listener<const BoardDiceViewModel&> OnBoardDiceClickListener;

    // In the order in which they were laid.
    void SetBoardDices(const std::vector<BoardDiceViewModel>& dices);
    void Clear();

    void Appear();

    // The round is over, but its line can still be read for a moment: the other tiles fade first, then the last one.
    void TakeLeave();

    // While something lies over its lower part, the tiles move into what can still be seen.
    void SetIsCovered(bool isCovered);

    // Where the player drags a tile; as long as it hasn't left the hand, it points at nothing.
    void SetCursorPosition(Vector3 dragPosition, bool thresholdPassed);

    void PlayScoreAnimation() const;

    // The tile that was laid last, and a place in the world where something of that size can be read beside it. Areas
    // and sizes are in canvas pixels.
    Engine::Rect LatestDiceArea() const;
    Vector3 FindPlaceBesideLatest(Vector2 size) const;

private:
    using BoardDices = ViewModelViewDictionary<BoardDiceViewModel, BoardDiceView>;

    void OnCreateView() override;
    void OnSizeChanged() override;
    void OnViewportChanged();
    Handle<BoardDiceView> CreateBoardDiceView(const BoardDiceViewModel& boardDice);
    void OnRemoveBoardDice(BoardDiceView& view);
    void FadeLeaving(float time);
    void RemoveLeaving();

    std::vector<BoardDice> Dices() const;
    Vector2 OnCanvas(BoardCell cell) const;
    void InvalidateDicesPlacements();
    void MarkNextPlaces();
    void FitBoardToViewport(const BoardRect& boardRect);
    void Resize(float scale, Vector2 position);
    std::optional<BoardDiceViewModel> FindConnectionDice(Vector3 dragPosition) const;

    Handle<DiceViewPoolManager> _diceViewPoolManager;
    float _maxScale = 1;
    Handle<SceneObject> _viewport;
    OptionalHandle<SceneObject> _uncoveredViewport;  // lies in the viewport
    Handle<SceneObject> _content;
    int _cellSize = 98;  // in pixels
    Handle<BoardDiceView> _boardDiceViewRef;
    OptionalHandle<HideableView> _firstPlace;  // marks where the first tile goes

    BoardDices _boardDices;
    std::vector<BoardDicePlacement> _placements;        // of the tiles
    Engine::Rect _inView;                               // what the viewport shows, in pixels of the content
    std::optional<BoardDiceViewModel> _connectionDice;  // at which the drag points
    bool _isCovered = false;
    RoutineHandle _resizeTask;
    std::vector<Handle<BoardDiceView>> _leaving;  // in the order in which they were laid
    RoutineHandle _leave;

    BOOST_DESCRIBE_CLASS(BoardView, (HideableView), (), (),
                         (_diceViewPoolManager, _maxScale, _viewport, _uncoveredViewport, _content, _cellSize,
                          _boardDiceViewRef, _firstPlace))
};

}  // namespace Tavrinomek::Common
