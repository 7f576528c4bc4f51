/*
 * Turns a picture and its settings into mesh pieces. Draw first fits the picture, which yields two
 * rectangles: the place on the screen and the part of the picture shown there, from 0 to 1. Both
 * are then cut alike for a straight gauge and handed to one of four ways of drawing: borders, pie,
 * rounded cutout or plain rectangle. The helpers for the pie work on convex outlines that run
 * counterclockwise.
 */
#include "platform/canvas/Image.h"

#include "platform/canvas/Bitmap.h"
#include "platform/canvas/Mesh.h"
#include "platform/canvas/Shape.h"

namespace Engine {

ENGINE_COMPONENT(Image)

namespace {

using Outline = std::vector<Vector2>;

float Cross(Vector2 a, Vector2 b) { return a.X * b.Y - a.Y * b.X; }

Vector2 Direction(float degrees) {
    const float angle = ToRadians(degrees);
    return {std::cos(angle), std::sin(angle)};
}

// How many pixels a picture of that size is given: as many as it covers, or, while it zooms and turns, as it will cover
// at rest, where that is about the same.
Vector2 SizeOnScreen(const Mesh& mesh, Vector2 size) {
    // A zooming picture gets sizes in steps of two, so that it isn't asked for anew at each small
    // change. A zoom from about 0.62 to 1.23 gives the size at rest, as 1.2 has a logarithm of
    // 0.26, less 0.3 is below 0, rounded up is 0. At 1.3 it is already twice the size. The lower
    // bound of 0.01 keeps the logarithm finite.
    const float atRest = mesh.CanvasScale();
    const Vector2 scale = mesh.Scale();
    if (mesh.IsSharp()) return size * scale;
    const float zoom = std::max({scale.X, scale.Y, 0.01f}) / atRest;
    return size * (atRest * std::exp2(std::ceil(std::log2(zoom) - 0.3f)));
}

// What of a convex outline lies to the left of a line.
Outline LeftPart(const Outline& outline, Vector2 origin, Vector2 direction) {
    // Walks along the edges, keeps the corners on the left and adds a point where an edge crosses
    // the line. With sides 3 and -1 that point lies at 3 / 4 of the edge. A corner exactly on the
    // line is kept as a corner, and the strict comparisons see to it that it isn't added a second
    // time as a crossing.
    Outline part;
    for (size_t i = 0; i < outline.size(); ++i) {
        const Vector2 from = outline[i];
        const Vector2 to = outline[(i + 1) % outline.size()];
        const float fromSide = Cross(direction, from - origin);
        const float toSide = Cross(direction, to - origin);
        if (fromSide >= 0) part.push_back(from);
        if ((fromSide > 0 && toSide < 0) || (fromSide < 0 && toSide > 0))
            part.push_back(Lerp(from, to, fromSide / (fromSide - toSide)));
    }
    return part;
}

// The corners of a slice whose edge along that line another slice goes on from.
std::vector<CutCorner> WithHardEdge(const Outline& outline, Vector2 origin, Vector2 direction) {
    // The direction has length 1, so the cross product is the distance from the line. The
    // tolerance is for corners that LeftPart has calculated, which lie on the line only up to
    // rounding.
    const auto isOnLine = [&](Vector2 point) { return std::abs(Cross(direction, point - origin)) < 1e-3f; };
    std::vector<CutCorner> corners;
    for (size_t i = 0; i < outline.size(); ++i)
        corners.push_back({outline[i], isOnLine(outline[i]) && isOnLine(outline[(i + 1) % outline.size()])});
    return corners;
}

std::vector<CutCorner> WithSoftEdges(const Outline& outline) {
    std::vector<CutCorner> corners;
    for (const Vector2 point : outline) corners.push_back({point});
    return corners;
}

// The part that is seen of a place or of a picture, with one end cut off.
void Cut(float& start, float& length, float amount, bool keepsStart) {
    // The start has to move before the length shrinks, as it needs the full one. Of 0 to 100 with
    // an amount of 0.25, the far end is left: start 75, length 25.
    if (!keepsStart) start += length * (1 - amount);
    length *= amount;
}

}  // namespace

void Image::Draw(Mesh& mesh) const {
    const float amount = _fillMethod == FillMethod::None ? 1 : Clamp01(_fillAmount);
    Engine::Rect place = Rect().LocalRect();
    // Beyond saving work, this keeps the divisions by the sides of the place, here and in
    // FitPicture, away from zero.
    if (amount <= 0 || place.Width <= 0 || place.Height <= 0) return;
    Engine::Rect part{0, 0, 1, 1};
    // Fitting comes before the gauge is cut, because it goes by the proportions of the full place.
    // Cut first, a half full gauge would squeeze its picture into half the room.
    FitPicture(place, part);
    const bool isRound = _cornerRadius * 2 >= std::max(place.Width, place.Height);
    if (!isRound) place = mesh.Sharpened(place);
    const bool hasBorders = _borders != Margins();
    // The size the entire picture would have if nothing of it were cut off. A picture of 200 by
    // 100 that covers a square of 100 shows half its width, so it is 100 / 0.5 = 200 wide here.
    const Vector2 whole{place.Width / part.Width, place.Height / part.Height};
    Picture picture = _picture.ForDrawing(SizeOnScreen(mesh, hasBorders ? _picture.Size() : whole), true);
    if (picture.IsNone() && !_picture.IsNone()) {
        mesh.MarkIncomplete();
        picture = Picture(_picture.Points()->StandIn());
        if (picture.IsNone()) return;
    }
    if (_flat) picture = picture.Flat();
    if (_fillMethod == FillMethod::Horizontal) {
        Cut(place.X, place.Width, amount, _fillClockwise);
        Cut(part.X, part.Width, amount, _fillClockwise);
    } else if (_fillMethod == FillMethod::Vertical) {
        // On the screen Y grows upwards, in the picture downwards from its top. The same end is
        // therefore the start of one and the end of the other, which is why the last argument is
        // turned round.
        Cut(place.Y, place.Height, amount, _fillClockwise);
        Cut(part.Y, part.Height, amount, !_fillClockwise);
    }

    const bool isPie = _fillMethod == FillMethod::Radial && amount < 1;
    // Borders go before everything else: with them neither the pie nor the corner radius has a
    // say.
    if (hasBorders)
        DrawWithBorders(mesh, place, picture);
    else if (isPie)
        DrawPie(mesh, place, part, picture, amount);
    else if (_cornerRadius > 0 || !mesh.IsSharp())
        mesh.AddCutout(WithSoftEdges(RoundRect(place, Corners(_cornerRadius), mesh).Outline()), place, picture, part);
    else
        mesh.AddRect(place, picture, part);
    // Only what went through AddRect in the last branch fills its place to the edges. Whoever adds
    // another way of drawing has to exclude it here if it leaves gaps or soft edges.
    const bool isSolid = !isPie && _cornerRadius <= 0 && mesh.IsSharp() && !hasBorders;
    if (isSolid && (picture.IsNone() || picture.Points()->IsOpaque())) mesh.MarkSolid(place);
}

void Image::FitPicture(Engine::Rect& place, Engine::Rect& part) const {
    const Vector2 size = _picture.Size();
    if (_fit == PictureFit::Stretch || size.X <= 0 || size.Y <= 0) return;
    // Above 1 the picture is wider than the place. One of 200 by 100 in a square of 100 gives 2:
    // Inside makes the place 50 high and moves it up by 25, Cover takes the part from 0.25 to 0.75
    // of the width.
    const float proportion = (size.X / size.Y) / (place.Width / place.Height);
    const auto center = [](float& start, float& length, float share) {
        start += length * (1 - share) / 2;
        length *= share;
    };
    const bool isTooWide = proportion > 1;
    if (_fit == PictureFit::Inside)
        isTooWide ? center(place.Y, place.Height, 1 / proportion) : center(place.X, place.Width, proportion);
    else
        isTooWide ? center(part.X, part.Width, 1 / proportion) : center(part.Y, part.Height, proportion);
}

// Corners keep their size, sides stretch one way, the middle both ways.
void Image::DrawWithBorders(Mesh& mesh, Engine::Rect place, const Picture& picture) const {
    const Vector2 size = _picture.IsNone() ? Vector2{1, 1} : _picture.Size();
    // Borders that need more than the place has are all made smaller by the same factor, so
    // corners keep their proportions: 60 needed in a width of 30 gives 0.5. The picture
    // coordinates below don't follow, so the same pixels are squeezed.
    const float narrow = std::min(
        {1.0f, place.Width / std::max(1.0f, _borders.Size().X), place.Height / std::max(1.0f, _borders.Size().Y)});
    const float x[] = {place.X, place.X + _borders.Left * narrow, place.Right() - _borders.Right * narrow,
                       place.Right()};
    // Runs from the top down like v, so that row 0 is the upper one in both.
    const float y[] = {place.Top(), place.Top() - _borders.Top * narrow, place.Y + _borders.Bottom * narrow, place.Y};
    const float u[] = {0, _borders.Left / size.X, 1 - _borders.Right / size.X, 1};
    const float v[] = {0, _borders.Top / size.Y, 1 - _borders.Bottom / size.Y, 1};
    for (int row = 0; row < 3; ++row)
        for (int column = 0; column < 3; ++column)
            mesh.AddRect({x[column], y[row + 1], x[column + 1] - x[column], y[row] - y[row + 1]}, picture,
                         {u[column], v[row], u[column + 1] - u[column], v[row + 1] - v[row]});
}

void Image::DrawPie(Mesh& mesh, Engine::Rect place, Engine::Rect part, const Picture& picture, float amount) const {
    const Vector2 middle = place.Center();
    const auto outline = RoundRect(place, Corners(_cornerRadius), mesh).Outline();
    // Angles grow counterclockwise from the right, and 90 is the top. A clockwise quarter runs
    // from 90 to 0, the upper right one; three quarters are two pieces, from 90 to -45 and from
    // there to -180.
    const float degrees = 360 * amount * (_fillClockwise ? -1 : 1);
    const float start = 90 + _fillStart;
    // More than half a pie isn't convex and is drawn as two pieces.
    const int pieces = amount > 0.5f ? 2 : 1;
    for (int piece = 0; piece < pieces; ++piece) {
        Vector2 from = Direction(start + degrees * float(piece) / float(pieces));
        Vector2 to = Direction(start + degrees * float(piece + 1) / float(pieces));
        // The direction both pieces share, chosen before the swap below exchanges the two ends.
        // Its edge is hard, as two soft edges would let a thin line show through the pie.
        const Vector2 seam = piece == 0 ? to : from;
        if (_fillClockwise) std::swap(from, to);
        // Left of the first direction and right of the second is the wedge between them. That
        // holds only up to 180 degrees, and only with both in counterclockwise order, hence the
        // swap.
        const auto slice = LeftPart(LeftPart(outline, middle, from), middle, -to);
        mesh.AddCutout(pieces > 1 ? WithHardEdge(slice, middle, seam) : WithSoftEdges(slice), place, picture, part);
    }
}

}  // namespace Engine
