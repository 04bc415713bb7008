// A windmill has one blade for each hit point. Each blade must be taken by a different colour.
#pragma once

#include "app/game/elementModels/baseElement.h"

#include <vector>

class WindMill final : public BaseElement {
public:
    WindMill(const ElementSpec& spec, const ElementOrigin& origin)
        : BaseElement(spec, origin),
          levelColors(origin.jewelColors) {}
    ElementPtr clone() const override { return std::make_shared<WindMill>(*this); }

    bool clear(int level, ElementColor hitColor) override {
        return level == BLAST_CLEAR && takeBlade(hitColor);
    }
    bool collidedClear(const ElementGrid&, ElementColor hitColor) override { return takeBlade(hitColor); }
    // Takes a blade in the first colour that hasn't taken one yet. The level's own colours come first.
    bool forceClear() override;
    bool isCanCollidedClear(ElementColor hitColor) const override { return !hasTaken(hitColor); }

    // In the order in which they took their blades.
    const std::vector<ElementColor>& getClearedColors() const { return clearedColors; }
    EntityStatus getStatus() const override;

private:
    bool hasTaken(ElementColor color) const;
    bool takeBlade(ElementColor color);

    std::vector<ElementColor> levelColors;
    std::vector<ElementColor> clearedColors;
};
