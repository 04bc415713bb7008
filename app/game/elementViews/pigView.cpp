/*
 * Draws the pig as one sprite, added once at construction.
 */
#include "app/game/elementViews/pigView.h"

#include "engine/graphics/sprite.h"

PigView::PigView(LevelView& board, const EntityPtr& shown) : EntityView(board, shown) {
    add(std::make_shared<Sprite>("gameEffect/element/pig.png"));
}
