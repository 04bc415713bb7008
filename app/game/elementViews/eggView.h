// An egg with foxes in it. The third hit lets them out, and the egg is whole again. Each fox jumps onto a
// jewel and takes its place.
#pragma once

#include "app/game/elementViews/entityView.h"

class Skeleton;

class EggView final : public EntityView {
public:
    EggView(LevelView& board, const EntityPtr& shown);

    void clear(Callback done) override;
    void update(const EntityPtr& newEntity) override;

private:
    void showAtRest();

    Skeleton* egg;
};
