// A row, column, surround or ghost bomb: the creature of its colour, ready to burst.
#pragma once

#include "app/game/elementViews/entityView.h"

class Skeleton;

class BombView final : public EntityView {
public:
    BombView(LevelView& board, const EntityPtr& shown);

    // Lets the bomb go off. The view still exists when this returns, and is removed in the next frame.
    void ignite();
    void crazy() override;
    void update(const EntityPtr& newEntity) override;
    void onAppeared() override;

private:
    Skeleton* bomb;
};
