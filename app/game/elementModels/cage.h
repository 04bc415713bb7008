// Holds the element below it, until a group of that element's colour is cleared beside the cell, or a blast
// comes.
#pragma once

#include "app/game/elementModels/baseElement.h"

class Cage final : public BaseElement {
public:
    using BaseElement::BaseElement;
    ElementPtr clone() const override { return std::make_shared<Cage>(*this); }

    bool clear(int level, ElementColor color) override;
    bool collidedClear(const ElementGrid& grid, ElementColor color) override;
};
