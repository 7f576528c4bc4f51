// Works out sizes and places that follow from content: rows and columns, grids, rectangles as large as their text.
//
// Widths are settled before heights, since the height of a text depends on its width. What has changed is laid out
// before the next picture is drawn, or at once when somebody asks for it.
#pragma once

#include <vector>

#include "base/Handle.h"

namespace Engine {

class Component;
class SceneObject;

enum class Axis { Horizontal, Vertical };

// What a component may add to the layout; Label, LayoutGroup and others are such parts.
class LayoutPart {
public:
    virtual ~LayoutPart() = default;

    // The least room its content needs, and the room it would like to have.
    virtual float MinSize(Axis /*axis*/) const { return 0; }
    virtual float PreferredSize(Axis axis) const { return MinSize(axis); }

    // Gives the own rectangle its size; those of the children are settled. Whoever does so says it with HasOwnSize.
    virtual bool HasOwnSize(Axis /*axis*/) const { return false; }
    virtual void Fit(Axis /*axis*/) {}

    // Places the children and gives them sizes; the own one is settled.
    virtual bool ArrangesChildren() const { return false; }
    virtual void Arrange(Axis /*axis*/) {}
};

class Layout {
public:
    static Layout& Instance();
    Layout();

    // The largest size that a component of the object asks for; a LayoutElement has the last word.
    static float MinSize(const SceneObject& object, Axis axis);
    static float PreferredSize(const SceneObject& object, Axis axis);

    // Something that the component tells the layout has changed.
    void Mark(const Component& component);

    // Lays out what is marked, without waiting for the next picture.
    void Finish();

private:
    std::vector<Handle<SceneObject>> _marked;
    bool _isRunning = false;
};

}  // namespace Engine
