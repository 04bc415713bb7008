/*
 * Draws an entity as a sprite named after its type's key.
 */
#include "app/game/elementViews/plainView.h"

#include "engine/graphics/sprite.h"

PlainView::PlainView(LevelView& board, const EntityPtr& shown) : EntityView(board, shown) {
    add(std::make_shared<Sprite>(keyOf(shown->getType())));
}
