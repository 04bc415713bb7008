#include "engine/graphics/clipping.h"

#include "engine/graphics/clip.h"
#include "engine/stage/displayList.h"

#include <algorithm>

void ClipNode::list(DisplayList& displayList, const DrawState& inherited) const {
    const Transform world = inherited.world * toParent();
    std::vector<Rect> onStage;
    for (const Rect& rectangle : rectangles)
        onStage.push_back(world.bounds(rectangle));
    DrawState clipped = inherited;
    clipped.clip = isInverted ? clipAway(inherited.clip, onStage) : clipTo(inherited.clip, onStage);
    Node::list(displayList, clipped);
}

bool ClipNode::letsTouchThrough(Vec2 worldPoint) const {
    const Vec2 point = pointFromWorld(worldPoint);
    const bool isInside = std::any_of(rectangles.begin(), rectangles.end(),
                                      [point](const Rect& rectangle) { return rectangle.contains(point); });
    return isInside != isInverted;
}

void MaskNode::list(DisplayList& displayList, const DrawState& inherited) const {
    if (!isVisible())
        return;
    const DrawState own = stateBelow(inherited);
    displayList.add(*this, own);
    for (const NodePtr& masked : children())
        displayList.addTree(*masked, stateForChildren(own, inherited));
    displayList.addAfterChildren(*this, own);
}

void MaskNode::draw(Canvas& canvas) const {
    canvas.beginMasked();
}

void MaskNode::drawAfterChildren(Canvas& canvas) const {
    canvas.endMasked(*mask, {0, 0, size().width, size().height}, isInverted);
}
