// The egg and the satchel charge. They never die: when their last hit point goes they get all back, and the
// board turns jewels into something else for it.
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
