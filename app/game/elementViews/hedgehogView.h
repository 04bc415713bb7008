// A hedgehog that walks from cell to cell. It may carry something in its paws, which it leaves behind when it
// dies.
#pragma once

#include "app/game/elementViews/entityView.h"

class Sprite;

class HedgehogView final : public EntityView {
public:
    HedgehogView(LevelView& board, const EntityPtr& shown);

    void clear(Callback done) override;
    void walk() override;
    void stand() override;

private:
    void pose(std::string_view bodyAnimation, std::string_view handAnimation);

    Sprite* body;
    Sprite* hand;
    Node* drop = nullptr;
};
