// A butterfly. When it is hit, it flies to something that the goals need, and clears it.
#pragma once

#include "app/game/elementViews/entityView.h"

class ButterflyView final : public EntityView {
public:
    ButterflyView(LevelView& board, const EntityPtr& shown);

    void clear(Callback done) override;
};
