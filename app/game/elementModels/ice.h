// Ice below a piece. One layer cracks each time that a jewel or a bomb dies right on top of it.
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
