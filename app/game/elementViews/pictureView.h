// One picture that no hit changes: a peapod on its way down, a key and a lock with their number, a gun and a
// cannon.
#pragma once

#include "app/game/elementViews/entityView.h"

class PictureView final : public EntityView {
public:
    PictureView(LevelView& board, const EntityPtr& shown);
};
