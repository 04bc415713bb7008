// Stands in for a machine whose look is still to be drawn. No hit changes it.
#pragma once

#include "app/game/elementViews/entityView.h"

class PlainView final : public EntityView {
public:
    PlainView(LevelView& board, const EntityPtr& shown);
};
