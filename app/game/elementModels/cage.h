// A cage locks in the element below it. It opens when a group with that element's colour is cleared beside
// it, or when it is hit by a blast.
#pragma once

#include "app/game/elementModels/baseElement.h"

class Cage final : public BaseElement {
public:
    using BaseElement::BaseElement;
    ElementPtr clone() const override { return std::make_shared<Cage>(*this); }

    bool clear(int level, ElementColor color) override;
    bool collidedClear(const ElementGrid& grid, ElementColor color) override;
};
