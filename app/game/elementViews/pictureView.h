// Elements that are a single picture and have no animation for hits: peapods, keys and locks with their
// number, guns and cannons.
#pragma once

#include "app/game/elementViews/entityView.h"

class PictureView final : public EntityView {
public:
    PictureView(LevelView& board, const EntityPtr& shown);
};
