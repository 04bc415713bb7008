/*
 * Shows a box and hands out what is in it. clear chooses between two ways: the box opens on the
 * board and gives its gift there, or the display collects a picture of it. In both cases
 * checkFlyToTarget then ends the view; it comes last, because the effects before it start from the
 * view's place on the board.
 */
#include "app/game/elementViews/giftBoxView.h"

#include "app/game/animationConfig.h"
#include "app/game/animationUtils.h"
#include "app/game/elementModels/giftBox.h"
#include "app/game/elementViews/growIn.h"
#include "app/game/levelView.h"
#include "app/sound/sound.h"
#include "engine/graphics/sprite.h"

#include <string>

namespace {

std::string pictureOf(const BaseEntity& box) {
    return box.getType() == ElementType::PIRATE_BOX
               ? "ui/test/box.png"
               : "icon/target/box_" + std::string(getColorString(box.getColor())) + ".png";
}

} // namespace

GiftBoxView::GiftBoxView(LevelView& board, const EntityPtr& shown) : EntityView(board, shown) {
    add(std::make_shared<Sprite>(pictureOf(*shown)));
}

void GiftBoxView::clear(Callback done) {
    const auto& box = static_cast<const GiftBox&>(*entity);
    const bool isPirateBox = box.getType() == ElementType::PIRATE_BOX; // pirate boxes always open at once
    if (box.isOpenInstantly() || box.isGeneratebomb() || isPirateBox) {
        open();
        giveGift();
    } else {
        // The display gets a new sprite, because this view leaves separately through
        // checkFlyToTarget.
        levelView.getHud().collecteGiftBox(std::make_shared<Sprite>(pictureOf(box)), worldPosition());
    }
    scheduleOnce(clearTime, std::move(done));
    checkFlyToTarget();
}

void GiftBoxView::open() {
    const bool isPirateBox = entity->getType() == ElementType::PIRATE_BOX;
    const Node* const opening = animationUtils().playAnimation(
        animationConfig().get(isPirateBox ? "openPirateBox" : "openGiftBox"),
        {.parent = &levelView, .position = position(), .localZOrder = BoardOrder::HIGH_EFFECT});
    // Gift boxes of different colours share one animation, so the box in it gets the picture of
    // this one. An animation without such a sprite is left as it is.
    if (auto* box = dynamic_cast<Sprite*>(opening->child("box_blue_1")))
        box->setPicture(pictureOf(*entity));
    sound().playEffect(isPirateBox ? "S_PireteBox" : "S_giftbox");
}

void GiftBoxView::giveGift() {
    constexpr double growSeconds = 0.2;
    const auto& box = static_cast<const GiftBox&>(*entity);
    // The first match wins, so a box with a bomb gives nothing else. A box with none of the three
    // gives nothing.
    if (box.isGeneratebomb())
        growIn(levelView, box.getGeneratedBomb(), growSeconds);
    else if (box.isAddSteps())
        levelView.getHud().addSteps(box.getNumSteps(), worldPosition());
    else if (box.isPropGift())
        levelView.getHud().playAddTempItemAnimation(box.getGiftType(), worldPosition());
}
