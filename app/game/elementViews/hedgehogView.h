// A hedgehog, which walks from cell to cell. It holds what it carries in its paws, and leaves it behind.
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
