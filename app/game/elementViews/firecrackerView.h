// A firecracker. It bursts to two sides, and hits its neighbours there.
#pragma once

#include "app/game/elementViews/entityView.h"

class Sprite;

class FirecrackerView final : public EntityView {
public:
    FirecrackerView(LevelView& board, const EntityPtr& shown);

    void clear(Callback done) override;

private:
    void burst();

    Sprite* firecracker;
};
