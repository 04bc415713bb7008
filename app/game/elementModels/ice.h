// Ice lies below a piece. One layer breaks each time a jewel or a bomb is cleared right above it.
#pragma once

#include "app/game/elementModels/baseElement.h"

class Ice final : public BaseElement {
public:
    using BaseElement::BaseElement;
    ElementPtr clone() const override { return std::make_shared<Ice>(*this); }

    void onAdd(ElementGrid& grid) override;
    void onRemove(ElementGrid& grid) override;
    ElementPtr onGridClear(ElementGrid& grid, const BaseElement& cleared, ElementColor color) override;
};
