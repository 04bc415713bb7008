// A slime on a jewel. After a hit, it is dizzy until it has healed.
#pragma once

#include "app/game/elementViews/entityView.h"

class Sprite;

class SlimeView final : public EntityView {
public:
    SlimeView(LevelView& board, const EntityPtr& shown);

    void clear(Callback done) override;
    void update(const EntityPtr& newEntity) override;
    void walk() override;
    void stand() override;

private:
    void show(int hp);

    Sprite* slime;
    Node* vertiginous = nullptr;
};
