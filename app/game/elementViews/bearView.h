// A bear, drawn as a whale: it lies below the pieces, and swims off when nothing covers it any more.
#pragma once

#include "app/game/elementViews/entityView.h"

class Sprite;

class BearView final : public EntityView {
public:
    BearView(LevelView& board, const EntityPtr& shown);

    void clear(Callback done) override;

private:
    void blow();
    Action flyToTargetAction() override;

    Sprite* bear;
};
