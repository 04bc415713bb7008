// Leaves and keys that the player's horse collects.
#pragma once

#include "app/game/elementViews/entityView.h"

class GoodsView final : public EntityView {
public:
    GoodsView(LevelView& board, const EntityPtr& shown);

    // Flies to the horse, which stays until the last goods have arrived.
    void clear(Callback done) override;
};
