// A pig. It disappears with one hit.
#pragma once

#include "app/game/elementViews/entityView.h"

class PigView final : public EntityView {
public:
    PigView(LevelView& board, const EntityPtr& shown);

    void clear(Callback done) override { die("pig_clear", std::move(done)); }
};
