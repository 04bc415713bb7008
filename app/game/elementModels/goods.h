// Goods lie on a piece and fall with it. After a hit, they fly to the player's cart. The cart leaves when no
// goods are flying any more.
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
    int getCdkey() const { return cdkey; } // the one-time key of a gold leaf
    int getCount() const { return count; }

    // Called by the view once for each hit, when the flight has ended.
    void decreaseClearCount();
    // Whether no goods of the level are flying.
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
