#include "platform/canvas/LayoutGroups.h"

#include "platform/canvas/Canvas.h"
#include "platform/scene/Fields.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/Scenes.h"

namespace Engine {

ENGINE_COMPONENT(VerticalLayout)
ENGINE_COMPONENT(HorizontalLayout)
ENGINE_COMPONENT(FlowLayout)
ENGINE_COMPONENT(GridLayout)
ENGINE_COMPONENT(LayoutElement)
ENGINE_COMPONENT(SizeFitter)

namespace {

float Along(Vector2 vector, Axis axis) { return axis == Axis::Horizontal ? vector.X : vector.Y; }

void SetSize(SceneObject& object, Axis axis, float size) {
    const Vector2 old = object.Rect().Size();
    object.Rect().SetSize(axis == Axis::Horizontal ? Vector2{size, old.Y} : Vector2{old.X, size});
}

// Puts a child so far from its parent's left or upper side.
void Place(SceneObject& child, Axis axis, float distance) {
    const UIRect& parent = child.Parent()->Rect();
    UIRect& rect = child.Rect();
    const Rect inside = parent.LocalRect();
    Vector3 position = rect.LocalPosition();
    if (axis == Axis::Horizontal)
        position.X = inside.X + distance + rect.Pivot().X * rect.Size().X;
    else
        position.Y = inside.Top() - distance - (1 - rect.Pivot().Y) * rect.Size().Y;
    if (position != rect.LocalPosition()) rect.SetLocalPosition(position);
}

float SpaceBefore(const Margins& padding, Axis axis) { return axis == Axis::Horizontal ? padding.Left : padding.Top; }

// How much of the free room lies left of the content or above it.
float FreeShareBefore(Align align, Axis axis) {
    return axis == Axis::Horizontal ? FreeRoomBefore(align).X : 1 - FreeRoomBefore(align).Y;
}

bool KnowsItsSize(const SceneObject& object, Axis axis) {
    for (const auto& component : object.Components())
        if (const auto* part = dynamic_cast<const LayoutPart*>(component.get()); part && part->HasOwnSize(axis))
            return true;
    return false;
}

}  // namespace

std::vector<SceneObject*> LayoutGroup::Arranged() const {
    std::vector<SceneObject*> arranged;
    for (const auto& child : Object().Children()) {
        const auto* element = child->Find<LayoutElement>();
        if (child->IsActive() && !(element && element->IgnoresLayout())) arranged.push_back(child.get());
    }
    return arranged;
}

void LinearLayout::SetFills(bool width, bool height) {
    Change(_fillsWidth, width);
    Change(_fillsHeight, height);
}

float LinearLayout::MinSize(Axis axis) const { return ContentSize(axis, Layout::MinSize); }
float LinearLayout::PreferredSize(Axis axis) const { return ContentSize(axis, Layout::PreferredSize); }

float LinearLayout::ContentSize(Axis axis, float (*wantedSize)(const SceneObject& child, Axis axis)) const {
    float sum = 0;
    float largest = 0;
    const auto children = Arranged();
    for (const SceneObject* child : children) {
        const bool keepsSize = !Fills(axis) || KnowsItsSize(*child, axis);
        const float size = keepsSize ? Along(child->Rect().Size(), axis) : wantedSize(*child, axis);
        sum += size;
        largest = std::max(largest, size);
    }
    const float gaps = _spacing * float(std::max(0, int(children.size()) - 1));
    return Along(_padding.Size(), axis) + (axis == _line ? sum + gaps : largest);
}

void LinearLayout::Arrange(Axis axis) {
    const auto children = Arranged();
    const float room = Along(Rect().Size() - _padding.Size(), axis);
    const float before = SpaceBefore(_padding, axis);
    const float freeShareBefore = FreeShareBefore(_align, axis);
    if (axis == _line) {
        if (Fills(axis)) ShareRoom(children);
        float free = room + _spacing;
        for (const SceneObject* child : children) free -= Along(child->Rect().Size(), axis) + _spacing;
        float place = before + free * freeShareBefore;
        for (SceneObject* child : children) {
            const bool isScrolled = child->Find<ScrolledContent>();  // and stays where it was moved to
            if (!isScrolled) Place(*child, axis, place);
            place += Along(child->Rect().Size(), axis) + _spacing;
        }
    } else {
        for (SceneObject* child : children) {
            if (Fills(axis)) SetSize(*child, axis, room);
            Place(*child, axis, before + (room - Along(child->Rect().Size(), axis)) * freeShareBefore);
        }
    }
}

void LinearLayout::ShareRoom(const std::vector<SceneObject*>& children) {
    float rest = Along(Rect().Size() - _padding.Size(), _line) - _spacing * (float(children.size()) - 1);
    std::vector<SceneObject*> sharing;
    for (SceneObject* child : children) {
        if (KnowsItsSize(*child, _line))
            rest -= Along(child->Rect().Size(), _line);
        else
            sharing.push_back(child);
    }
    // Whoever needs most takes a share first, and the others divide what is left.
    const auto needsMore = [&](const SceneObject* a, const SceneObject* b) {
        return Layout::MinSize(*a, _line) > Layout::MinSize(*b, _line);
    };
    std::stable_sort(sharing.begin(), sharing.end(), needsMore);
    for (size_t i = 0; i < sharing.size(); ++i) {
        const float size = std::max({0.0f, Layout::MinSize(*sharing[i], _line), rest / float(sharing.size() - i)});
        SetSize(*sharing[i], _line, size);
        rest -= size;
    }
}

std::vector<FlowLayout::Row> FlowLayout::RowsWithin(float width) const {
    constexpr float Tolerance = 0.5f;
    std::vector<Row> rows(1);
    for (SceneObject* child : Arranged()) {
        rows.back().push_back(child);
        const bool isTooLong = rows.back().size() > 1 && SizeOf(rows.back()).X > width + Tolerance;
        if (!isTooLong) continue;
        rows.back().pop_back();
        rows.push_back({child});
    }
    return rows;
}

Vector2 FlowLayout::SizeOf(const Row& row) const {
    Vector2 size{-_spacing.X, 0};
    for (const SceneObject* child : row) {
        const Vector2 childSize = child->Rect().Size();
        size = {size.X + childSize.X + _spacing.X, std::max(size.Y, childSize.Y)};
    }
    return size;
}

float FlowLayout::MinSize(Axis axis) const {
    float size = Along(_padding.Size(), axis);
    if (axis == Axis::Horizontal) {
        float widest = 0;
        for (const SceneObject* child : Arranged()) widest = std::max(widest, child->Rect().Size().X);
        return size + widest;
    }
    for (const Row& row : RowsWithin(Rect().Size().X - _padding.Size().X)) size += SizeOf(row).Y + _spacing.Y;
    return size - _spacing.Y;
}

float FlowLayout::PreferredSize(Axis axis) const {
    return axis == Axis::Horizontal ? _padding.Size().X + SizeOf(Arranged()).X : MinSize(axis);
}

void FlowLayout::Arrange(Axis axis) {
    const float room = Rect().Size().X - _padding.Size().X;
    const float freeShareBefore = FreeShareBefore(_align, axis);
    float top = _padding.Top + (Rect().Size().Y - MinSize(Axis::Vertical)) * freeShareBefore;
    for (const Row& row : RowsWithin(room)) {
        const Vector2 size = SizeOf(row);
        float left = _padding.Left + (room - size.X) * freeShareBefore;
        for (SceneObject* child : row) {
            const Vector2 childSize = child->Rect().Size();
            Place(*child, axis, axis == Axis::Horizontal ? left : top + (size.Y - childSize.Y) * freeShareBefore);
            left += childSize.X + _spacing.X;
        }
        top += size.Y + _spacing.Y;
    }
}

int GridLayout::Cells(Axis axis) const {
    const int children = int(Arranged().size());
    const float room = Rect().Size().X - _padding.Size().X + _spacing.X;
    const int fitting = int(room / std::max(1.0f, _cellSize.X + _spacing.X) + 0.001f);
    const int columns = std::clamp(_columns > 0 ? _columns : fitting, 1, std::max(1, children));
    return axis == Axis::Horizontal ? columns : (children + columns - 1) / columns;
}

float GridLayout::MinSize(Axis axis) const {
    const int cells = Cells(axis);
    const float gaps = Along(_spacing, axis) * float(std::max(0, cells - 1));
    return Along(_padding.Size(), axis) + Along(_cellSize, axis) * float(cells) + gaps;
}

void GridLayout::Arrange(Axis axis) {
    const auto children = Arranged();
    if (children.empty()) return;
    const int columns = Cells(Axis::Horizontal);
    const bool fills = _fillsHeight && axis == Axis::Vertical;
    const float free = Along(Rect().Size(), axis) - MinSize(axis);
    const float cell = Along(_cellSize, axis) + (fills ? free / float(Cells(axis)) : 0);
    const float before = SpaceBefore(_padding, axis) + (fills ? 0 : free * FreeShareBefore(_align, axis));
    const float step = cell + Along(_spacing, axis);
    for (int i = 0; i < int(children.size()); ++i) {
        SetSize(*children[i], axis, cell);
        Place(*children[i], axis, before + step * float(axis == Axis::Horizontal ? i % columns : i / columns));
    }
}

float LayoutElement::MinSize(Axis axis) const { return Along(_minSize, axis); }
float LayoutElement::PreferredSize(Axis axis) const { return Along(_preferredSize, axis); }
bool LayoutElement::HasOwnSize(Axis axis) const { return PreferredSize(axis) >= 0; }

void LayoutElement::Fit(Axis axis) {
    if (HasOwnSize(axis)) SetSize(Object(), axis, PreferredSize(axis));
}

void SizeFitter::Fit(Axis axis) {
    if (!HasOwnSize(axis)) return;
    const bool toMinSize = FitOf(axis) == FitTo::MinSize;
    const float room = Along(Scenes::Instance().SceneSize() - _leavesFree, axis);
    const float size =
        toMinSize ? Layout::MinSize(Object(), axis) : std::min(Layout::PreferredSize(Object(), axis), room);
    const float least = _fillsParent ? Along(Object().Parent()->Rect().Size(), axis) : 0;
    SetSize(Object(), axis, std::max(size, least));
}

}  // namespace Engine
