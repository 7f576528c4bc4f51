/*
 * Flags a graphic's mesh, or only its colours, as new and tells SceneChanges that something looks
 * different.
 */
#include "platform/canvas/Graphic.h"

#include "platform/scene/SceneChanges.h"

namespace Engine {

void Graphic::MarkChanged() {
    _hasNewMesh = true;
    SceneChanges::Instance().HasNewLook = true;
}

void Graphic::MarkRecolored() {
    _hasNewColors = true;
    SceneChanges::Instance().HasNewLook = true;
}

}  // namespace Engine
