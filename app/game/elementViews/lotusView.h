// A lotus bud. It opens in a cloud of petals, and a jewel grows in its place.
#pragma once

#include "app/game/elementViews/entityView.h"

class LotusView final : public EntityView {
public:
    LotusView(LevelView& board, const EntityPtr& shown);

    void clear(Callback done) override;
};
