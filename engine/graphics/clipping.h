// Nodes that show only a part of what lies below them.
#pragma once

#include "engine/graphics/picture.h"
#include "engine/stage/node.h"

#include <vector>

// Shows its children inside of some rectangles, or everywhere but there. What is cut away can't be touched
// either.
class ClipNode : public Node {
public:
    // Upright, in this node's space; they may overlap. Inverted they hide what lies inside, and none of them
    // hides nothing.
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

// Shows its children where a picture is opaque, or where it isn't. The picture fills the node's size.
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
