// What lies in the way as one picture and breaks: ice and snow layer by layer, coloured snow, cages and
// poison at once.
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
