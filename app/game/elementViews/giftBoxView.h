// A box with a gift: steps or an item, which fly to their place on the display, or a bomb, which stays on the
// board.
#pragma once

#include "app/game/elementViews/entityView.h"

class GiftBoxView final : public EntityView {
public:
    GiftBoxView(LevelView& board, const EntityPtr& shown);

    void clear(Callback done) override;

private:
    void open();
    void giveGift();
};
