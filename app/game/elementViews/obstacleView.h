// Obstacles that are a single picture: ice and snow, which break layer by layer, and coloured snow, cages and
// poison, which disappear with one hit.
#pragma once

#include "app/game/elementViews/entityView.h"

class Sprite;

class ObstacleView final : public EntityView {
public:
    ObstacleView(LevelView& board, const EntityPtr& shown);

    void clear(Callback done) override;
    void update(const EntityPtr& newEntity) override;

    // Poison grows out of the ground.
    void appear();

private:
    void show(int hp);

    Sprite* picture;
};
