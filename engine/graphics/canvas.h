// What nodes draw on. A node draws in its own space, in points from its bottom left corner; the stage sets
// the transform, the tint, the opacity and the clip before it asks the node.
//
// Drawing is gathered into batches of triangles that share a texture and a blend, and sent to the screen at
// the end of the frame, so a texture must live until then. Clipping cuts the triangles themselves, and a
// picture that lies over nothing newer joins an earlier batch: neither needs more of them.
#pragma once

#include "base/color.h"
#include "base/geometry.h"

#include <memory>
#include <vector>

class Picture;
class Texture;

enum class BlendFactor {
    ZERO,
    ONE,
    SOURCE_COLOR,
    ONE_MINUS_SOURCE_COLOR,
    SOURCE_ALPHA,
    ONE_MINUS_SOURCE_ALPHA,
    DESTINATION_COLOR,
    ONE_MINUS_DESTINATION_COLOR,
    DESTINATION_ALPHA,
    ONE_MINUS_DESTINATION_ALPHA
};

// How a picture meets what is already there: source times its factor plus destination times its own.
struct Blend {
    BlendFactor source = BlendFactor::SOURCE_ALPHA;
    BlendFactor destination = BlendFactor::ONE_MINUS_SOURCE_ALPHA;

    bool operator==(const Blend&) const = default;
};

inline constexpr Blend BLEND_NORMAL{};
inline constexpr Blend BLEND_ADD{BlendFactor::SOURCE_ALPHA, BlendFactor::ONE};

// The part of the stage that may be drawn on: upright rectangles in world space that don't overlap. Nothing
// given means everywhere.
using Clip = std::shared_ptr<const std::vector<Rect>>;

// One corner of a triangle: a place in the node's space, and one in the texture from 0 to 1, y downwards.
struct Vertex {
    Vec2 position;
    Vec2 texture;
    Color color = WHITE;
    double opacity = 1;
};

// All that the stage has worked out for a node before it draws.
struct DrawState {
    Transform world;
    Color tint = WHITE;
    double opacity = 1; // 0 to 1
    Clip clip;
};

class Canvas {
public:
    virtual ~Canvas() = default;

    virtual void setState(const DrawState& state) = 0;

    // For what is drawn anew at each size, such as text: how the space of the node that is being drawn
    // becomes pixels (y downwards), and how many pixels a point of the stage takes each way.
    virtual Transform pixelTransform() const = 0;
    virtual Vec2 pixelsPerPoint() const = 0;

    // The whole picture, stretched to the rectangle.
    virtual void picture(const Picture& picture, const Rect& target, Blend blend = BLEND_NORMAL) = 0;
    virtual void rectangle(const Rect& target, Color color, double opacity = 1,
                           Blend blend = BLEND_NORMAL) = 0;
    // Triangles, three vertices each; without a texture they are plain colour.
    virtual void triangles(const Texture* texture, const std::vector<Vertex>& corners,
                           Blend blend = BLEND_NORMAL) = 0;

    // Everything drawn between the two calls is kept apart, and then shown only where the mask's picture is
    // opaque (inverted: only where it isn't).
    virtual void beginMasked() = 0;
    virtual void endMasked(const Picture& mask, const Rect& target, bool inverted) = 0;
    // Another end: what was kept apart isn't shown, but becomes a texture as large as all that is drawn on.
    virtual std::shared_ptr<Texture> endKept() = 0;
};
