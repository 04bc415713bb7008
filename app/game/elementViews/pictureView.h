// One picture that no hit changes: a peapod on its way down, a key, a lock with its number.
#pragma once

#include "app/game/elementViews/entityView.h"

class PictureView final : public EntityView {
public:
    PictureView(LevelView& board, const EntityPtr& shown);
};
