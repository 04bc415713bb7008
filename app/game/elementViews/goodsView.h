// Leaves and keys that the player's horse takes along.
#pragma once

#include "app/game/elementViews/entityView.h"

class GoodsView final : public EntityView {
public:
    GoodsView(LevelView& board, const EntityPtr& shown);

    // Flies to the horse, which waits until the last goods have come.
    void clear(Callback done) override;
};
