// When a lotus dies, it becomes a jewel with the colour of the group that cleared it.
#pragma once

#include "app/game/elementModels/baseElement.h"

#include <utility>

class Lotus final : public BaseElement {
public:
    using BaseElement::BaseElement;
    ElementPtr clone() const override { return std::make_shared<Lotus>(*this); }

    void setConvertedElement(ElementPtr jewel) { convertedElement = std::move(jewel); }
    const ElementPtr& getConvertedElement() const { return convertedElement; }

private:
    ElementPtr convertedElement;
};
