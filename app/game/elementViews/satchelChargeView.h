// A satchel that throws bombs. The first hit wakes it up. After the second one, it throws a bomb at a jewel.
#pragma once

#include "app/game/elementViews/entityView.h"

class Skeleton;

class SatchelChargeView final : public EntityView {
public:
    SatchelChargeView(LevelView& board, const EntityPtr& shown);

    void clear(Callback done) override;
    void update(const EntityPtr& newEntity) override;

private:
    void showAtRest(int hp);

    Skeleton* satchelCharge;
};
