// The egg and the satchel charge. They never die. When the last hit point is gone, they get all of them back,
// and the board turns jewels into something else.
#pragma once

#include "app/game/elementModels/baseElement.h"

class CycleElement final : public BaseElement {
public:
    CycleElement(const ElementSpec& spec, const ElementOrigin& origin) : BaseElement(spec, origin) {
        setHp(getCycleLength());
    }
    ElementPtr clone() const override { return std::make_shared<CycleElement>(*this); }

    bool clear(int, ElementColor) override { return takeCycleHit(); }
    bool collidedClear(const ElementGrid&, ElementColor) override { return takeCycleHit(); }
    bool forceClear() override { return takeCycleHit(); }
    bool isCanCollidedClear(ElementColor) const override { return true; }

private:
    int getCycleLength() const { return getType() == ElementType::EGG ? 3 : 2; }

    bool takeCycleHit() {
        setHp(getHp() - 1);
        const bool isCleared = isDead();
        if (isCleared)
            setHp(getCycleLength());
        markStatus();
        getStatusQueue().back().isCleared = isCleared;
        return true;
    }
};
