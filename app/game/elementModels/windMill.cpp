#include "app/game/elementModels/windMill.h"

#include <algorithm>

bool WindMill::hasTaken(ElementColor color) const {
    return std::ranges::find(clearedColors_, color) != clearedColors_.end();
}

bool WindMill::takeBlade(ElementColor color) {
    if (hasTaken(color))
        return false;
    clearedColors_.push_back(color);
    return takeHit();
}

bool WindMill::forceClear() {
    using enum ElementColor;
    std::vector<ElementColor> colors = levelColors_;
    colors.insert(colors.end(), {RED, GREEN, BLUE, YELLOW, PURPLE, PINK});
    return std::ranges::any_of(colors, [this](ElementColor color) { return takeBlade(color); });
}

EntityStatus WindMill::getStatus() const {
    EntityStatus status = BaseElement::getStatus();
    status.clearedColors = clearedColors_;
    return status;
}
