// After each round, a hedgehog changes places with a neighbouring jewel. It may carry something, which stays
// in its place when the hedgehog dies.
#pragma once

#include "app/game/elementModels/baseElement.h"

class Hedgehog final : public BaseElement {
public:
    Hedgehog(const ElementSpec& spec, const ElementOrigin& origin)
        : BaseElement(spec, origin),
          dropElement(spec.drop ? newElement(*spec.drop, origin) : nullptr) {}
    Hedgehog(const Hedgehog& other)
        : BaseElement(other),
          dropElement(other.dropElement ? other.dropElement->clone() : nullptr) {}
    ElementPtr clone() const override { return std::make_shared<Hedgehog>(*this); }

    const ElementPtr& getDropElement() const { return dropElement; }

private:
    ElementPtr dropElement;
};
