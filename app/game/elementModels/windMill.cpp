/*
 * Keeps the list of colours that have hit the windmill, so that a colour can't take a second
 * blade.
 */
#include "app/game/elementModels/windMill.h"

#include <algorithm>

bool WindMill::hasTaken(ElementColor hitColor) const {
    return std::ranges::find(clearedColors, hitColor) != clearedColors.end();
}

bool WindMill::takeBlade(ElementColor hitColor) {
    if (hasTaken(hitColor))
        return false;
    clearedColors.push_back(hitColor);
    return takeHit();
}

bool WindMill::forceClear() {
    using enum ElementColor;
    std::vector<ElementColor> colors = levelColors;
    colors.insert(colors.end(), {RED, GREEN, BLUE, YELLOW, PURPLE, PINK});
    // any_of stops at the first colour that takes a blade. A colour that is in the list twice does
    // no harm, since hasTaken() refuses it.
    return std::ranges::any_of(colors, [this](ElementColor hitColor) { return takeBlade(hitColor); });
}

EntityStatus WindMill::getStatus() const {
    EntityStatus status = BaseElement::getStatus();
    status.clearedColors = clearedColors;
    return status;
}
