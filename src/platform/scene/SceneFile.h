// Makes scene objects from scene files (assets/scenes) and widget files (assets/widgets).
//
// An element is a widget by its file name, or a component by its class name, on an object of its own. A widget file may
// be named after the class of its first element. Attributes:
//   id        fills the field of that name in the nearest class around the element, also beyond its widget file;
//             repeated ids fill a list, and "_title, _texts" fills two fields.
//   name, active                                          of the object
//   anchor    "x, y" or "x1, y1, x2, y2", or a place: top-left, top, top-right, left, center, right, bottom-left,
//             bottom, bottom-right, or stretch, stretch-top, stretch-bottom, stretch-left, stretch-right
//   pivot, size, at (anchored position), scale
//   rotation  degrees about z, or "x, y, z": about y a card turns over
//   margins   "left, top, right, bottom" from the anchors, in place of size and at
//   unset     on the root, which fills its scene unless it has an anchor: fields that no element fills on purpose
//   theme, artwork                                        colours and drawings, see app/themes/ThemedGraphic.h
//   others    fields of the component, see Fields.h
// An element <also> holds further components for the same object, which may have ids too. In a widget file, "{title}"
// stands for the attribute `title` of the element that uses the widget, "{title|text}" gives a default, and <content/>
// marks where the children of that element go.
#pragma once

#include <map>
#include <string>
#include <vector>

namespace Engine {

class SceneObject;
enum class ResourceKind;

class SceneFile {
public:
    // Fills the root object of a scene. Throws ResourceError when there is no such file or it can't be read; single
    // faults inside are logged with file, line and element, and the rest goes on.
    static void BuildScene(const std::string& name, SceneObject& root);

    // Makes a widget under `parent`; created when the call returns. `values` stand for its attributes.
    static SceneObject& CreateWidget(const std::string& name, SceneObject& parent,
                                     const std::map<std::string, std::string>& values = {});

    // Every fault of a scene or widget file: unknown elements, attributes and resources, fields left without an
    // element, ids that nobody takes.
    static std::vector<std::string> Check(ResourceKind kind, const std::string& name);
};

}  // namespace Engine
