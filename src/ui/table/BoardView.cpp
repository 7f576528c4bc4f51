#include "ui/table/BoardView.h"

#include "ui/CloneView.h"
#include "ui/table/BoardLayout.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(BoardView)

namespace {

constexpr float ResizeDuration = 0.33f;
constexpr float PointingDistance = 5;  // in units of the world

}  // namespace

void BoardView::OnCreateView() {
    _boardDices = BoardDices([this](const BoardDiceViewModel& dice) { return CreateBoardDiceView(dice); },
                             [](const BoardDiceViewModel& dice, BoardDiceView& view) { view.SetBoardDice(dice); },
                             [this](const BoardDiceViewModel&, BoardDiceView& view) { OnRemoveBoardDice(view); });
}

void BoardView::SetBoardDices(const std::vector<BoardDiceViewModel>& dices) {
    const bool isChanged = _boardDices.Invalidate(dices);
    if (isChanged) InvalidateDicesPlacements();

    const auto isStillPointedAt = [&](const auto& dice) { return dice.IsConnectable && dice == _connectionDice; };
    if (std::ranges::none_of(dices, isStillPointedAt)) _connectionDice.reset();
}

void BoardView::Clear() { SetBoardDices({}); }

Handle<BoardDiceView> BoardView::CreateBoardDiceView(const BoardDiceViewModel& boardDice) {
    BoardDiceView& view = CloneView(_boardDiceViewRef, *_content);
    DiceView* diceView = _diceViewPoolManager->FindDiceView(boardDice.Dice);
    view.Hold(diceView ? *diceView : _diceViewPoolManager->CreateDiceView(*_content));
    view.SetBoardDice(boardDice);
    view.Land();
    view.OnClickListener = [this](const BoardDiceViewModel& dice) { OnBoardDiceClickListener(dice); };
    return view;
}

void BoardView::OnRemoveBoardDice(BoardDiceView& view) {
    _diceViewPoolManager->KeepDiceView(view);
    view.Object().Destroy();
}

void BoardView::InvalidateDicesPlacements() {
    std::vector<BoardDice> dices;
    for (const auto& entry : _boardDices.Entries()) dices.push_back(entry.Shown.Dice);
    const auto placements = LayOutBoard(dices);
    if (_firstPlace) _firstPlace->SetActive(dices.empty());

    for (size_t i = 0; i < placements.size(); ++i) {
        BoardDiceView& view = *_boardDices.Entries()[i].View;
        const BoardCell cell = placements[i].CellPosition;
        view.SetAnchoredPosition(Vector2(float(cell.X), float(cell.Y)) * float(_cellSize), true);
        view.SetOrientation(placements[i].Orientation);
        view.SetIsLatest(i + 1 == placements.size());
        view.ResetContent();
    }
    FitBoardToViewport(MeasureBoard(placements, _cellSize));
}

void BoardView::FitBoardToViewport(const BoardRect& boardRect) {
    float scale = _maxScale;
    if (boardRect.IsEmpty()) {
        _resizeTask.Stop();
        _content->Rect().SetAnchoredPosition({});
        _content->Rect().SetLocalScale({scale, scale, 1});
    } else {
        const Vector2 room = _viewport->Rect().Size();
        scale = std::min({_maxScale, room.X / boardRect.Width, room.Y / boardRect.Height});
        Resize(scale, -boardRect.Center() * scale);
    }
    for (const auto& entry : _boardDices.Entries()) entry.View->OnInvalidateScale(scale);
}

void BoardView::Resize(float scale, Vector2 position) {
    UIRect& content = _content->Rect();
    const Vector2 startPosition = content.AnchoredPosition();
    const Vector3 startScale = content.LocalScale();
    _resizeTask.Stop();
    _resizeTask = StartContinuesAction(ResizeDuration, 0, [=, &content](float progress) {
        content.SetAnchoredPosition(Lerp(startPosition, position, progress));
        content.SetLocalScale(Lerp(startScale, Vector3(scale, scale, 1), progress));
    });
}

void BoardView::SetCursorPosition(Vector3 dragPosition, bool thresholdPassed) {
    const auto target = thresholdPassed ? FindConnectionDice(dragPosition) : std::nullopt;
    if (target == _connectionDice) return;
    _connectionDice = target;
    OnBoardConnectionDiceChanged(target);
}

std::optional<BoardDiceViewModel> BoardView::FindConnectionDice(Vector3 dragPosition) const {
    std::optional<BoardDiceViewModel> nearest;
    float shortest = PointingDistance;
    int connectable = 0;
    std::optional<BoardDiceViewModel> last;
    for (const auto& [created, dice, view] : _boardDices.Entries()) {
        if (!dice.IsConnectable) continue;
        ++connectable;
        last = dice;
        const float distance = (view->Rect().WorldPosition() - dragPosition).Flat().Length();
        if (distance >= shortest) continue;
        shortest = distance;
        nearest = dice;
    }
    return connectable == 1 ? last : nearest;
}

void BoardView::PlayScoreAnimation() const {
    for (const auto& entry : _boardDices.Entries())
        if (entry.Created.HasEmptySlot) entry.View->PlayOnScoreAnimation();
}

Vector3 BoardView::LatestDicePosition() const {
    const auto& entries = _boardDices.Entries();
    return (entries.empty() ? _viewport->Rect() : entries.back().View->Rect()).WorldPosition();
}

}  // namespace Tavrinomek::Common
