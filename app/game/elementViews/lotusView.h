// A lotus bud. It opens with many petals, and a jewel appears in its place.
#pragma once

#include "app/game/elementViews/entityView.h"

class LotusView final : public EntityView {
public:
    LotusView(LevelView& board, const EntityPtr& shown);

    void clear(Callback done) override;
};
