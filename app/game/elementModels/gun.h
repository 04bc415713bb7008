// A gun (GUN) or a cannon (WATER_GUN). Water that reaches it makes it shoot: a gun shoots a bullet, a cannon
// shoots the water further.
#pragma once

#include "app/game/elementModels/baseElement.h"

class Gun final : public BaseElement {
public:
    Gun(const ElementSpec& spec, const ElementOrigin& origin)
        : BaseElement(spec, origin),
          heading(spec.heading),
          distance(spec.distance) {}
    ElementPtr clone() const override { return std::make_shared<Gun>(*this); }

    HeadingType getHeading() const { return heading; }
    int getDistance() const { return distance; } // in cells

private:
    HeadingType heading;
    int distance;
};
