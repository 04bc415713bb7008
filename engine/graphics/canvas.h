// What nodes draw on. A node draws in its own space, in points from its lower left corner. Before that, the
// stage sets the transform, the tint, the opacity and the clip.
//
// Drawing is collected in batches of triangles with the same texture and blend, which are sent to the screen
// at the end of the frame. So a texture must exist until then. Clipping cuts the triangles themselves, and a
// picture that doesn't cover anything newer joins an earlier batch. So neither of these needs more batches.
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

// How a picture is combined with what is already drawn: its colours times `source`, plus the colours there
// times `destination`.
struct Blend {
    BlendFactor source = BlendFactor::SOURCE_ALPHA;
    BlendFactor destination = BlendFactor::ONE_MINUS_SOURCE_ALPHA;

    bool operator==(const Blend&) const = default;
};

inline constexpr Blend BLEND_NORMAL{};
inline constexpr Blend BLEND_ADD{BlendFactor::SOURCE_ALPHA, BlendFactor::ONE};

// The part of the stage that can be drawn on: upright rectangles in the world that don't overlap. Null means
// the whole stage.
using Clip = std::shared_ptr<const std::vector<Rect>>;

// Two heights of the stage towards which pictures fade out, and over how many points they do so. 0 is a hard
// edge.
struct FadingEdges {
    double bottom = 0, top = 0;
    double aboveBottom = 0, belowTop = 0;
};

// One corner of a triangle: its place in the node's space, and its place in the texture. That goes from 0 to
// 1, with y downwards.
struct Vertex {
    Vec2 position;
    Vec2 texture;
    Color color = WHITE;
    double opacity = 1;
};

// What the stage has computed for a node before it is drawn.
struct DrawState {
    Transform world;
    Color tint = WHITE;
    double opacity = 1; // 0 to 1
    Clip clip;
    FadingEdges fading; // only where there is a clip
};

class Canvas {
public:
    virtual ~Canvas() = default;

    virtual void setState(const DrawState& state) = 0;

    // For things that are drawn differently at each size, such as text: how the current node's space is
    // mapped to pixels (with y downwards), and how many pixels a point of the stage has in each direction.
    virtual Transform pixelTransform() const = 0;
    virtual Vec2 pixelsPerPoint() const = 0;

    // The whole picture, stretched to the rectangle.
    virtual void picture(const Picture& picture, const Rect& target, Blend blend = BLEND_NORMAL) = 0;
    virtual void rectangle(const Rect& target, Color color, double opacity = 1,
                           Blend blend = BLEND_NORMAL) = 0;
    // Three corners for each triangle. Without a texture, they are drawn in plain colours.
    virtual void triangles(const Texture* texture, const std::vector<Vertex>& corners,
                           Blend blend = BLEND_NORMAL) = 0;

    // Everything that is drawn between these two calls is only shown where the mask is opaque; when inverted,
    // only where it is transparent.
    virtual void beginMasked() = 0;
    virtual void endMasked(const Picture& mask, const Rect& target, bool inverted) = 0;
    // Ends `beginMasked` in another way: what was drawn since isn't shown, but becomes a texture as large as
    // the whole screen.
    virtual std::shared_ptr<Texture> endKept() = 0;
};
