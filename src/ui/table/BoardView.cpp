#include "ui/table/BoardView.h"

#include "ui/CloneView.h"
#include "ui/table/BoardLayout.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(BoardView)

namespace {

constexpr float ResizeDuration = 0.33f;
constexpr float LeaveDuration = 1.1f;
constexpr float PointingDistance = 5;  // in units of the world

bool IsWithin(const Engine::Rect& inner, const Engine::Rect& outer) {
    constexpr float pixel = 1;
    return inner.X > outer.X - pixel && inner.Y > outer.Y - pixel && inner.Right() < outer.Right() + pixel &&
           inner.Top() < outer.Top() + pixel;
}

// Where the next tile will lie against a double, which may be open at several edges.
BoardCell EdgeTowards(const BoardDicePlacement& dice, const BoardDicePlacement& next) {
    const BoardCell way = next.CellPosition - dice.CellPosition;
    const BoardCell edge{dice.Size().X / 2, dice.Size().Y / 2};
    if (std::abs(way.X) > std::abs(way.Y)) return {way.X > 0 ? edge.X : -edge.X, 0};
    return {0, way.Y > 0 ? edge.Y : -edge.Y};
}

}  // namespace

void BoardView::OnCreateView() {
    _boardDices = BoardDices([this](const BoardDiceViewModel& dice) { return CreateBoardDiceView(dice); },
                             [](const BoardDiceViewModel& dice, BoardDiceView& view) { view.SetBoardDice(dice); },
                             [this](const BoardDiceViewModel&, BoardDiceView& view) { OnRemoveBoardDice(view); });
}

void BoardView::OnSizeChanged() {
    if (!_placements.empty()) OnViewportChanged();
}

void BoardView::SetBoardDices(const std::vector<BoardDiceViewModel>& dices) {
    const bool isChanged = _boardDices.Invalidate(dices);
    if (isChanged) InvalidateDicesPlacements();
    MarkNextPlaces();

    const auto isStillPointedAt = [&](const auto& dice) { return dice.IsConnectable && dice == _connectionDice; };
    if (std::ranges::none_of(dices, isStillPointedAt)) _connectionDice.reset();
}

void BoardView::Clear() {
    SetBoardDices({});
    RemoveLeaving();
}

void BoardView::Appear() {
    Show();
    InvalidateDicesPlacements();
}

void BoardView::TakeLeave() {
    if (!_leaving.empty()) return;
    for (const auto& entry : _boardDices.Entries()) _leaving.push_back(entry.View);
    if (_leaving.empty()) return Hide();
    _leave = StartContinuesAction(
        LeaveDuration, 0, [this](float progress) { FadeLeaving(progress * LeaveDuration); }, [this] { Clear(); });
}

void BoardView::FadeLeaving(float time) {
    constexpr float dimming = 0.4f;
    constexpr float dimmed = 0.35f;
    constexpr float untilTheLastGoes = 0.7f;
    const float left = 1 - Clamp01((time - untilTheLastGoes) / (LeaveDuration - untilTheLastGoes));
    for (const auto& view : _leaving)
        view->SetOpacity(left * (view == _leaving.back() ? 1 : Lerp(1.0f, dimmed, Clamp01(time / dimming))));
}

void BoardView::RemoveLeaving() {
    if (_leaving.empty()) return;
    _leave.Stop();
    for (const auto& view : std::exchange(_leaving, {})) {
        _diceViewPoolManager->ReserveDiceView(*view);
        view->Object().Destroy();
    }
    Hide();
    InvalidateDicesPlacements();
}

void BoardView::SetIsCovered(bool isCovered) {
    if (std::exchange(_isCovered, isCovered) != isCovered) OnViewportChanged();
}

void BoardView::OnViewportChanged() {
    FitBoardToViewport(MeasureBoard(_placements, _cellSize));
    MarkNextPlaces();
}

Handle<BoardDiceView> BoardView::CreateBoardDiceView(const BoardDiceViewModel& boardDice) {
    BoardDiceView& view = CloneView(_boardDiceViewRef, *_content);
    DiceView* diceView = _diceViewPoolManager->FindDiceView(boardDice.Dice);
    view.Hold(diceView ? *diceView : _diceViewPoolManager->CreateDiceView(*_content, DiceSide::Foreground));
    view.SetBoardDice(boardDice);
    view.Land();
    view.OnClickListener = [this](const BoardDiceViewModel& dice) { OnBoardDiceClickListener(dice); };
    return view;
}

void BoardView::OnRemoveBoardDice(BoardDiceView& view) {
    if (!_leaving.empty()) return;  // it still has to fade
    _diceViewPoolManager->KeepDiceView(view);
    view.Object().Destroy();
}

std::vector<BoardDice> BoardView::Dices() const {
    std::vector<BoardDice> dices;
    for (const auto& entry : _boardDices.Entries()) dices.push_back(entry.Shown.Dice);
    return dices;
}

void BoardView::InvalidateDicesPlacements() {
    if (!_leaving.empty()) return;  // the line stays where it is
    _placements = LayOutBoard(Dices());
    if (_firstPlace) _firstPlace->SetVisible(_placements.empty() && IsVisible());

    for (size_t i = 0; i < _placements.size(); ++i) {
        BoardDiceView& view = *_boardDices.Entries()[i].View;
        const BoardCell cell = _placements[i].CellPosition;
        view.SetAnchoredPosition(Vector2(float(cell.X), float(cell.Y)) * float(_cellSize), true);
        view.SetOrientation(_placements[i].Orientation);
        view.SetIsLatest(i + 1 == _placements.size());
        view.ResetContent();
    }
    FitBoardToViewport(MeasureBoard(_placements, _cellSize));
}

// Where the picked tile may go. The board has made room for such places since the player's turn began, so that they
// don't slip away from a finger.
void BoardView::MarkNextPlaces() {
    const auto dices = Dices();
    const auto inPixels = [this](BoardCell way) { return Vector2(float(way.X), float(way.Y)) * float(_cellSize); };
    auto all = _placements;
    std::vector<std::optional<BoardDicePlacement>> places;
    std::vector<Square> open;
    for (const auto& [created, dice, view] : _boardDices.Entries()) {
        auto& place = places.emplace_back();
        if (!dice.NextDice.IsNone()) place = FindNextPlacement(dices, dice.NextDice, dice.Dice);
        if (!place) continue;
        all.push_back(*place);
        if (dice.SelectionState != BoardDiceSelectionState::None) open.push_back(place->DiceRect());
    }
    // Two places that cross can't be told apart, but the ends that lead there can.
    const auto isCrossed = [&](const BoardDicePlacement& place) {
        const auto meets = [&](const Square& other) { return other.Intersects(place.DiceRect()); };
        return std::ranges::count_if(open, meets) > 1;  // one of them is the place itself
    };
    for (size_t i = 0; i < dices.size(); ++i) {
        const auto& [created, dice, view] = _boardDices.Entries()[i];
        const auto& place = places[i];
        if (dice.SelectionState == BoardDiceSelectionState::None)
            view->HideNextPlace();
        else if (place && !isCrossed(*place))
            view->ShowNextPlace(inPixels(place->CellPosition - _placements[i].CellPosition), place->Orientation);
        else if (place && dice.Dice.IsDouble())
            view->ShowOpenEnd(inPixels(EdgeTowards(_placements[i], *place)));
        else
            view->ShowOpenEnd(inPixels(FindOpenEnd(dices, _placements, int(i), dice.NextDice)));
    }
    const BoardRect wanted = MeasureBoard(all, _cellSize);
    if (!IsWithin(wanted, _inView)) FitBoardToViewport(wanted);
}

void BoardView::FitBoardToViewport(const BoardRect& boardRect) {
    const UIRect& viewport = _isCovered ? _uncoveredViewport->Rect() : _viewport->Rect();
    const Vector2 middle = _isCovered ? viewport.AnchoredPosition() : Vector2();
    const Vector2 room = viewport.Size();
    float scale = _maxScale;
    if (boardRect.IsEmpty()) {
        _resizeTask.Stop();
        _content->Rect().SetAnchoredPosition({});
        _content->Rect().SetLocalScale({scale, scale, 1});
    } else {
        scale = std::min({_maxScale, room.X / boardRect.Width, room.Y / boardRect.Height});
        Resize(scale, middle - boardRect.Center() * scale);
    }
    const Vector2 size = room / scale;
    const Vector2 corner = boardRect.Center() - size / 2;
    _inView = {corner.X, corner.Y, size.X, size.Y};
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
        const float distance = view->DistanceTo(dragPosition);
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

Vector2 BoardView::OnCanvas(BoardCell cell) const {
    return _content->Rect().ToCanvas().Apply(Vector2(float(cell.X), float(cell.Y)) * float(_cellSize));
}

Engine::Rect BoardView::LatestDiceArea() const {
    if (_placements.empty()) return {};
    const Square dice = _placements.back().DiceRect();
    const Vector2 corner = OnCanvas({dice.Left, dice.Bottom});
    const Vector2 size = OnCanvas({dice.Right, dice.Top}) - corner;
    return {corner.X, corner.Y, size.X, size.Y};
}

Vector3 BoardView::FindPlaceBesideLatest(Vector2 size) const {
    if (_placements.empty()) return _viewport->Rect().WorldPosition();
    const auto cells = [this](float pixels) { return int(std::ceil(pixels / float(_cellSize))); };
    const Square room{cells(_inView.X), cells(_inView.Y), cells(_inView.Right()), cells(_inView.Top())};
    const Vector2 own = size / _content->Rect().LocalScale().X;
    return OnCanvas(FindFreePlace(_placements, {cells(own.X), cells(own.Y)}, room)) / UIRect::PixelsPerUnit;
}

}  // namespace Tavrinomek::Common
