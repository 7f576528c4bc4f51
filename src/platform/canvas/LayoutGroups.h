// Components that line up their children: in a column, in a row, in rows that wrap, in a grid. Children that are
// switched off are left out.
#pragma once

#include "platform/canvas/Align.h"
#include "platform/canvas/Layout.h"
#include "platform/scene/Component.h"

namespace Engine {

class LayoutComponent : public Component, public LayoutPart {
protected:
    void MarkLayout() { Layout::Instance().Mark(*this); }

    // Gives a field its value, and has everything around laid out anew if that is another one.
    template <class T>
    void Change(T& field, std::type_identity_t<T> value) {
        if (field == value) return;
        field = std::move(value);
        MarkLayout();
    }

    void OnEnable() override { MarkLayout(); }

    BOOST_DESCRIBE_CLASS(LayoutComponent, (Component), (), (), ())
};

class LayoutGroup : public LayoutComponent {
public:
    bool ArrangesChildren() const override { return IsOn(); }

protected:
    std::vector<SceneObject*> Arranged() const;  // the children that take part

    void OnSizeChanged() override { MarkLayout(); }
    void OnChildrenChanged() override { MarkLayout(); }
    void OnChildResized() override { MarkLayout(); }

    Margins _padding;
    Align _align = Align::TopLeft;

    BOOST_DESCRIBE_CLASS(LayoutGroup, (LayoutComponent), (), (_padding, _align), ())
};

// One child after another. They keep their sizes, except where the group fills its width or height: across the line
// each child then takes all of it, along the line those without a size of their own share what the others leave.
class LinearLayout : public LayoutGroup {
public:
    float Spacing() const { return _spacing; }
    void SetSpacing(float spacing) { Change(_spacing, spacing); }
    void SetFills(bool width, bool height);

    float MinSize(Axis axis) const override;
    float PreferredSize(Axis axis) const override;
    void Arrange(Axis axis) override;

protected:
    explicit LinearLayout(Axis line) : _line(line) {}

private:
    bool Fills(Axis axis) const { return axis == Axis::Horizontal ? _fillsWidth : _fillsHeight; }
    float ContentSize(Axis axis, float (*wantedSize)(const SceneObject& child, Axis axis)) const;
    void ShareRoom(const std::vector<SceneObject*>& children);

    const Axis _line;
    float _spacing = 0;
    bool _fillsWidth = false;
    bool _fillsHeight = false;

    BOOST_DESCRIBE_CLASS(LinearLayout, (LayoutGroup), (), (), (_spacing, _fillsWidth, _fillsHeight))
};

class VerticalLayout : public LinearLayout {
public:
    VerticalLayout() : LinearLayout(Axis::Vertical) {}
    BOOST_DESCRIBE_CLASS(VerticalLayout, (LinearLayout), (), (), ())
};

class HorizontalLayout : public LinearLayout {
public:
    HorizontalLayout() : LinearLayout(Axis::Horizontal) {}
    BOOST_DESCRIBE_CLASS(HorizontalLayout, (LinearLayout), (), (), ())
};

// Like the words of a text: whoever doesn't fit into the row any more begins the next one. All keep their sizes.
class FlowLayout : public LayoutGroup {
public:
    float MinSize(Axis axis) const override;
    float PreferredSize(Axis axis) const override;  // all in one row, if nobody limits the width
    void Arrange(Axis axis) override;

private:
    using Row = std::vector<SceneObject*>;
    std::vector<Row> RowsWithin(float width) const;
    Vector2 SizeOf(const Row& row) const;

    Vector2 _spacing;

    BOOST_DESCRIBE_CLASS(FlowLayout, (LayoutGroup), (), (), (_spacing))
};

// Cells of one size, row by row from the top left. Where the grid fills its height, the rows share all of it.
class GridLayout : public LayoutGroup {
public:
    float MinSize(Axis axis) const override;
    void Arrange(Axis axis) override;

private:
    int Cells(Axis axis) const;  // in a row, or above each other

    Vector2 _cellSize{100, 100};
    Vector2 _spacing;
    int _columns = 0;  // 0: as many as fit into the width
    bool _fillsHeight = false;

    BOOST_DESCRIBE_CLASS(GridLayout, (LayoutGroup), (), (), (_cellSize, _spacing, _columns, _fillsHeight))
};

// What a layout has to know of an object that doesn't say it by its content.
class LayoutElement : public LayoutComponent {
public:
    void SetMinSize(Vector2 size) { Change(_minSize, size); }
    void SetPreferredSize(Vector2 size) { Change(_preferredSize, size); }
    bool IgnoresLayout() const { return _ignoresLayout; }  // groups leave it where it is

    float MinSize(Axis axis) const override;
    float PreferredSize(Axis axis) const override;
    bool HasOwnSize(Axis axis) const override;
    void Fit(Axis axis) override;

private:
    Vector2 _minSize{-1, -1};  // negative: as its content says
    Vector2 _preferredSize{-1, -1};
    bool _ignoresLayout = false;

    BOOST_DESCRIBE_CLASS(LayoutElement, (LayoutComponent), (), (), (_minSize, _preferredSize, _ignoresLayout))
};

enum class FitTo { Nothing, MinSize, PreferredSize };
BOOST_DESCRIBE_ENUM(FitTo, Nothing, MinSize, PreferredSize)

// Makes a rectangle as large as its content.
class SizeFitter : public LayoutComponent {
public:
    bool HasOwnSize(Axis axis) const override { return IsOn() && FitOf(axis) != FitTo::Nothing; }
    void Fit(Axis axis) override;

private:
    FitTo FitOf(Axis axis) const { return axis == Axis::Horizontal ? _width : _height; }

    FitTo _width = FitTo::Nothing;
    FitTo _height = FitTo::Nothing;
    Vector2 _leavesFree{-INFINITY, -INFINITY};  // so much of the scene, however large the content is
    bool _fillsParent = false;                  // it isn't smaller than that

    BOOST_DESCRIBE_CLASS(SizeFitter, (LayoutComponent), (), (), (_width, _height, _leavesFree, _fillsParent))
};

}  // namespace Engine
