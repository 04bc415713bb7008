// A rope between two cells.
#pragma once

#include "app/game/elementViews/entityView.h"

class Sprite;

class RopeView final : public EntityView {
public:
    RopeView(LevelView& board, const EntityPtr& shown);

    void clear(Callback done) override;

private:
    Sprite* rope;
};
