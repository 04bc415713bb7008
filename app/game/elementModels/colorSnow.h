// Coloured snow melts only beside groups of its own colour.
#pragma once

#include "app/game/elementModels/baseElement.h"

// Takes a hit point for a direct clear of any level or colour, but for a clear beside it only when
// the colours match.
class ColorSnow final : public BaseElement {
public:
    using BaseElement::BaseElement;
    ElementPtr clone() const override { return std::make_shared<ColorSnow>(*this); }

    bool clear(int, ElementColor) override { return takeHit(); }
    bool collidedClear(const ElementGrid&, ElementColor color) override {
        // The colour is tested first, so a wrong one costs nothing.
        return isCanCollidedClear(color) && takeHit();
    }
    bool isCanCollidedClear(ElementColor color) const override { return color == getColor(); }
};
