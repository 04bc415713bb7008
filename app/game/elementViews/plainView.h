// One picture, which goes with the last hit.
#pragma once

#include "app/game/elementViews/entityView.h"

class Sprite;

class PlainView final : public EntityView {
public:
    PlainView(LevelView& board, const EntityPtr& shown);

    void clear(Callback done) override;
    void update(const EntityPtr& newEntity) override;

private:
    void show(int hp);

    Sprite* picture;
};
