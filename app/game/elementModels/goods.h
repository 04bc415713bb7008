// Lies on a piece and falls with it. A hit sends it to the player's cart, which leaves when no goods fly any
// more.
#pragma once

#include "app/game/elementModels/baseElement.h"

class Goods final : public BaseElement {
public:
    Goods(const ElementSpec& spec, const ElementOrigin& origin)
        : BaseElement(spec, origin),
          goods(spec.goods),
          cdkey(spec.cdkey),
          count(spec.count),
          numFlying(origin.numFlyingGoods) {}
    ElementPtr clone() const override { return std::make_shared<Goods>(*this); }

    bool clear(int, ElementColor) override { return takeOff(); }
    bool collidedClear(const ElementGrid&, ElementColor) override { return takeOff(); }
    bool forceClear() override { return takeOff(); }
    bool isCanCollidedClear(ElementColor) const override { return true; }

    GoodsType getGoodsType() const { return goods; }
    int getCdkey() const { return cdkey; } // the one-time award that a gold leaf belongs to
    int getCount() const { return count; }

    // The view says that a flight has ended, once a hit.
    void decreaseClearCount();
    // No goods of the level fly.
    bool isClearFinish() const { return *numFlying == 0; }

private:
    bool takeOff() {
        setHp(getHp() - 1);
        ++*numFlying;
        return true;
    }

    GoodsType goods;
    int cdkey;
    int count;
    std::shared_ptr<int> numFlying;
};
