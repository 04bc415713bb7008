// The usual coloured piece.
#pragma once

#include "app/game/elementModels/baseElement.h"

#include <optional>

class Jewel final : public BaseElement {
public:
    Jewel(const ElementSpec& spec, const ElementOrigin& origin)
        : BaseElement(spec, origin),
          changesColor(spec.random) {}
    ElementPtr clone() const override { return std::make_shared<Jewel>(*this); }

    // The bomb that the jewel's group would leave. It is set when the tips are updated, and used when the
    // group is cleared.
    std::optional<ElementType> getGeneratedBombType() const { return generatedBombType; }
    void setGeneratedBombType(std::optional<ElementType> itsType) { generatedBombType = itsType; }

    // Whether the jewel gets a new colour after every round.
    bool isChangeColor() const { return changesColor; }

private:
    std::optional<ElementType> generatedBombType;
    bool changesColor;
};
