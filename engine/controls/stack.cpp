#include "engine/controls/stack.h"

#include <algorithm>

Size lineUp(const std::vector<NodePtr>& nodes, Axis axis, double margin, Size area) {
    double way = 0, across = 0;
    for (const NodePtr& node : nodes) {
        if (!node->isVisible())
            continue;
        if (way > 0)
            way += margin;
        const Rect box = node->boundingBox();
        const Vec2 corner = axis == Axis::VERTICAL
                                ? Vec2{(area.width - box.width) / 2, area.height - way - box.height}
                                : Vec2{way, (area.height - box.height) / 2};
        node->setPosition(node->position() + corner - Vec2{box.x, box.y});
        way += axis == Axis::VERTICAL ? box.height : box.width;
        across = std::max(across, axis == Axis::VERTICAL ? box.width : box.height);
    }
    return axis == Axis::VERTICAL ? Size{across, way} : Size{way, across};
}

Stack::Stack(const Stack& other) : Node(other), axis(other.axis), margin(other.margin), room(other.room) {}

NodePtr Stack::copy() const {
    return std::shared_ptr<Node>(new Stack(*this));
}

void Stack::arrange() {
    if (room > 0) {
        const Size needed = lineUp(children(), axis, margin, {});
        setSize(needed);
        setScale(std::min(1.0, room / (axis == Axis::VERTICAL ? needed.height : needed.width)));
    }
    lineUp(children(), axis, margin, size());
}

void Stack::onEnter() {
    arrange();
    if (room > 0)
        following = every(0, [this](double) { arrange(); });
}
