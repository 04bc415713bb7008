// A sack of apples. The first hit on a full one spills an apple; the last one bursts it.
#pragma once

#include "app/game/elementViews/entityView.h"
#include "engine/layout/clipPlayer.h"

class BallView final : public EntityView {
public:
    BallView(LevelView& board, const EntityPtr& shown);

    void clear(Callback done) override;
    void update(const EntityPtr& newEntity) override;

private:
    void showAtRest();

    Node* sack;
    ClipPlayer player;
};
