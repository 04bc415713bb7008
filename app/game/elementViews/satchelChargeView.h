// A satchel that throws bombs: the first hit wakes it, the second lets a bomb fly to a jewel.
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
