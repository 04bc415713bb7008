// The plain coloured piece.
#pragma once

#include "app/game/elementModels/baseElement.h"

#include <optional>

class Jewel final : public BaseElement {
public:
    Jewel(const ElementSpec& spec, const ElementOrigin& origin)
        : BaseElement(spec, origin),
          changesColor(spec.random) {}
    ElementPtr clone() const override { return std::make_shared<Jewel>(*this); }

    // The bomb that the jewel's group would leave; the tips write it, and the group's clear goes by it.
    std::optional<ElementType> getGeneratedBombType() const { return generatedBombType; }
    void setGeneratedBombType(std::optional<ElementType> itsType) { generatedBombType = itsType; }

    // Takes a new colour at every round's end.
    bool isChangeColor() const { return changesColor; }

private:
    std::optional<ElementType> generatedBombType;
    bool changesColor;
};
