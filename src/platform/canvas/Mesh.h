// What a graphic draws: triangles, each corner with a colour and a point of a picture.
//
// Everything is given in the coordinates of the graphic's rectangle. Smooth edges fade out over one pixel of the
// screen, which is why a mesh knows how large that is.
#pragma once

#include <cstdint>
#include <vector>

#include "platform/canvas/Corners.h"
#include "platform/canvas/Picture.h"
#include "platform/scene/UIRect.h"

namespace Engine {

struct MeshVertex {
    Vector2 Position;
    Color Tint;
    Vector2 PicturePoint;  // (0, 0) is the picture's upper left corner, (1, 1) the lower right one
};

struct CutCorner {
    Vector2 Position;
    bool IsHard = false;  // the edge to the next corner doesn't fade, since another area goes on from there
};

class Mesh {
public:
    // `canvasScale` is what a canvas pixel measures on the screen where nothing is scaled.
    Mesh(const Affine& toScreen, float canvasScale, bool isSharp)
        : _toScreen(toScreen), _canvasScale(canvasScale), _isSharp(isSharp) {}

    // How many pixels of the screen one unit covers, to the right and upwards.
    Vector2 Scale() const { return {_toScreen.XAxis.Length(), _toScreen.YAxis.Length()}; }
    float CanvasScale() const { return _canvasScale; }
    Vector2 Pixel() const;  // the size of a pixel of the screen

    // What stands still and upright may begin and end exactly with a pixel, which keeps lines and letters sharp. What
    // moves gently may not: it would tremble.
    bool IsSharp() const;
    Rect Sharpened(Rect place) const;

    // What is added from now on: in the colour of the graphic, or in the colours of its corners only, of which the
    // graphic merely takes the opacity. Emojis and shadows are of that kind.
    void UseOwnColors(bool usesOwnColors) { _usesOwnColors = usesOwnColors; }
    // Not even its opacity counts for what has own colours: a card may be clear and keep its shadow.
    void UseOwnOpacity(bool usesOwnOpacity) { _usesOwnOpacity = usesOwnOpacity; }

    void AddTriangles(const std::vector<MeshVertex>& vertices, const std::vector<uint32_t>& corners,
                      const Picture& picture = {});
    void AddRect(Rect place, const Picture& picture = {}, Rect part = {0, 0, 1, 1}, Color tint = {});

    // The area inside a convex outline.
    void AddArea(const std::vector<Vector2>& outline, Color tint);

    // What lies between two lines with as many points each.
    void AddStrip(const std::vector<MeshVertex>& from, const std::vector<MeshVertex>& to);

    // What lies between two outlines with as many corners each.
    void AddBand(const std::vector<Vector2>& from, Color fromTint, const std::vector<Vector2>& to, Color toTint);

    // A convex area with smooth edges, cut out of a picture that is laid over `place`; its corners clockwise.
    void AddCutout(const std::vector<CutCorner>& corners, Rect place, const Picture& picture = {},
                   Rect part = {0, 0, 1, 1}, Color tint = {});

    // A picture isn't ready yet. What was there before stays, and soon it is tried again.
    void MarkIncomplete() { _isIncomplete = true; }

    // It consists of small pieces all over the screen, with much that doesn't change in between.
    void MarkScattered() { _isScattered = true; }

    // Nothing can be seen through this place, provided that the colours are opaque.
    void MarkSolid(Rect place) { _solid = place; }

private:
    friend class DrawnGraphic;
    friend class Layer;

    struct Part {
        Picture Texture;
        bool UsesOwnColors;
        bool UsesOwnOpacity;
        uint32_t End;  // in _corners
    };
    Affine _toScreen;
    float _canvasScale;
    bool _isSharp;
    bool _isIncomplete = false;
    bool _isScattered = false;
    bool _usesOwnColors = false;
    bool _usesOwnOpacity = false;
    std::vector<MeshVertex> _vertices;
    std::vector<uint32_t> _corners;
    std::vector<Part> _parts;
    Rect _solid;
};

// Cuts triangles along a line, so that their colours may bend there. `sides` says how far each vertex lies on the one
// or the other side of it.
void CutTriangles(std::vector<MeshVertex>& vertices, std::vector<uint32_t>& corners, std::vector<float> sides);

// The outline of a rectangle with round corners, or of one so much larger all around: each with as many points, so that
// bands fit between them.
class RoundRect {
public:
    RoundRect(Rect place, const Corners& corners, const Mesh& mesh);

    std::vector<Vector2> Outline(Vector2 outwards = {}) const;
    float DistanceTo(Vector2 point) const;  // from its edge; less than 0 inside

    // Its outlines have as many points as those of the other one.
    void FitTo(const RoundRect& other) { _steps = other._steps; }

private:
    Rect _place;
    float _radii[4];  // from the top left one, clockwise
    int _steps;       // of a corner
};

}  // namespace Engine
