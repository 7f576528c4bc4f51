#include "platform/canvas/Layout.h"

#include "base/FrameLoop.h"
#include "base/Guard.h"
#include "base/Singletons.h"
#include "platform/canvas/LayoutGroups.h"
#include "platform/scene/SceneObject.h"

namespace Engine {

namespace {

std::vector<LayoutPart*> PartsOf(const SceneObject& object) {
    std::vector<LayoutPart*> parts;
    for (const auto& component : object.Components())
        if (auto* part = dynamic_cast<LayoutPart*>(component.get()); part && component->IsEnabled())
            parts.push_back(part);
    return parts;
}

bool ArrangesChildren(const SceneObject& object) {
    const auto parts = PartsOf(object);
    return std::any_of(parts.begin(), parts.end(), [](const auto* part) { return part->ArrangesChildren(); });
}

float LargestSize(const SceneObject& object, Axis axis, float (LayoutPart::*size)(Axis) const) {
    const auto* element = object.Find<LayoutElement>();
    const float told = element && element->IsEnabled() ? (element->*size)(axis) : -1;
    if (told >= 0) return told;
    float largest = 0;
    for (const auto* part : PartsOf(object)) largest = std::max(largest, (part->*size)(axis));
    return largest;
}

// The children first: what holds them is measured by them.
void FitTree(SceneObject& object, Axis axis) {
    for (const auto& child : std::vector(object.Children()))
        if (child->IsActive()) FitTree(*child, axis);
    for (auto* part : PartsOf(object)) part->Fit(axis);
}

void ArrangeTree(SceneObject& object, Axis axis) {
    for (auto* part : PartsOf(object))
        if (part->ArrangesChildren()) part->Arrange(axis);
    for (const auto& child : std::vector(object.Children()))
        if (child->IsActive()) ArrangeTree(*child, axis);
}

void LayOut(SceneObject& object) {
    Guarded("layout", [&] {
        for (const Axis axis : {Axis::Horizontal, Axis::Vertical}) {
            FitTree(object, axis);
            ArrangeTree(object, axis);
        }
    });
}

}  // namespace

Layout& Layout::Instance() { return Singletons::Get<Layout>(); }

Layout::Layout() {
    FrameLoop::Instance().AddStep(FramePhase::Layout, [this] { Finish(); });
}

float Layout::MinSize(const SceneObject& object, Axis axis) { return LargestSize(object, axis, &LayoutPart::MinSize); }

float Layout::PreferredSize(const SceneObject& object, Axis axis) {
    return std::max(MinSize(object, axis), LargestSize(object, axis, &LayoutPart::PreferredSize));
}

void Layout::Mark(const Component& component) {
    if (!component.IsOn()) return;
    SceneObject* top = &component.Object();
    while (top->Parent() && ArrangesChildren(*top->Parent())) top = top->Parent();
    const Handle<SceneObject> marked = top;
    if (std::find(_marked.begin(), _marked.end(), marked) == _marked.end()) _marked.push_back(marked);
}

void Layout::Finish() {
    if (_isRunning) return;
    _isRunning = true;
    // Whoever hears of a new size may change something in turn. What doesn't come to rest goes on in the next frame.
    for (int round = 0; round < 5 && !_marked.empty(); ++round)
        for (const auto& marked : std::exchange(_marked, {}))
            if (marked && marked->IsActiveInHierarchy()) LayOut(*marked);
    _isRunning = false;
}

}  // namespace Engine
