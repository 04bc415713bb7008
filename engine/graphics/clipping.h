// Nodes that show only a part of their children.
#pragma once

#include "engine/graphics/picture.h"
#include "engine/stage/node.h"

#include <vector>

// Shows its children only inside of some rectangles, or only outside of them. Hidden parts can't be touched
// either.
class ClipNode : public Node {
public:
    // The rectangles are upright in this node's space, and may overlap. If inverted, they hide what is inside
    // of them; without any rectangle, everything is then shown.
    explicit ClipNode(std::vector<Rect> clipRectangles, bool invert = false)
        : rectangles(std::move(clipRectangles)),
          isInverted(invert) {}

    NodePtr copy() const override { return std::shared_ptr<ClipNode>(new ClipNode(*this)); }

protected:
    ClipNode(const ClipNode& other) = default;
    void list(DisplayList& displayList, const DrawState& inherited) const override;
    bool letsTouchThrough(Vec2 worldPoint) const override;

private:
    std::vector<Rect> rectangles;
    bool isInverted;
};

// Shows its children only where a picture is opaque, or only where it is transparent. The picture is
// stretched to the node's size.
class MaskNode : public Node {
public:
    explicit MaskNode(PicturePtr maskPicture, bool invert = false)
        : Node(maskPicture->size),
          mask(std::move(maskPicture)),
          isInverted(invert) {}

    NodePtr copy() const override { return std::shared_ptr<MaskNode>(new MaskNode(*this)); }

protected:
    MaskNode(const MaskNode& other) = default;
    void list(DisplayList& displayList, const DrawState& inherited) const override;
    void draw(Canvas& canvas) const override;
    void drawAfterChildren(Canvas& canvas) const override;

private:
    PicturePtr mask;
    bool isInverted;
};
