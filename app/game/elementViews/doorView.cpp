/*
 * Shows a door as a frame with two colour signs and a glow, and plays the hits on it. The signs
 * are children of the frame, so turning the frame turns them with it, while the glow is turned by
 * itself. updateColor sets the colour for both, in the constructor and after each update.
 */
#include "app/game/elementViews/doorView.h"

#include "app/game/animationConfig.h"
#include "app/game/animationUtils.h"
#include "app/game/elementModels/door.h"
#include "app/game/levelView.h"
#include "app/sound/sound.h"
#include "engine/graphics/sprite.h"

#include <string>

DoorView::DoorView(LevelView& board, const EntityPtr& shown) : EntityView(board, shown) {
    clearTime = 0.15;
    const bool isUpright = static_cast<const Door&>(*shown).getHeading() == DoorHeading::PORTRAIT;
    const double angle = isUpright ? 270 : 0;

    Sprite* const frame = add(std::make_shared<Sprite>("icon/target/door_blank.png"));
    frame->setRotation(angle);
    for (const double side : {0, 1}) {
        Sprite* const sign = frame->add(std::make_shared<Sprite>());
        // In the frame's own axes the signs sit at 39 and at 39 plus two cell widths, turned
        // opposite ways, by 90 and 270 degrees.
        sign->setPosition({39 + side * 2 * LevelView::GRID_SIZE, 39});
        sign->setRotation(90 + side * 180);
        signs[static_cast<size_t>(side)] = sign;
    }
    glow = add(animationUtils().createAnimation(animationConfig().get("magicDoorEffect")), -1);
    glow->setRotation(angle);
    // Must follow the creation of the signs and the glow, because it uses them all.
    updateColor(shown->getColor());
}

void DoorView::updateColor(ElementColor newColor) {
    color = newColor;
    for (Sprite* sign : signs)
        sign->setPicture("icon/target/door_" + std::string(getColorString(newColor)) + ".png");
    glow->setVisible(newColor != ElementColor::NONE);
}

void DoorView::update(const EntityPtr& newEntity) {
    EntityView::update(newEntity);
    updateColor(newEntity->getColor());
}

// A door that has hit points left stays. Otherwise it breaks in its place, even when it counts for a goal.
void DoorView::clear(Callback done) {
    scheduleOnce(clearTime, std::move(done));
    if (entity->getLastStatus().isDead) {
        dying = true;
        run(sequence(delay(clearTime), call([this] { removeSelf(); })));
    }
    for (const GridPos post : entity->getGrids()) {
        sound().playElementClearEffect(entity->getType());
        // playClearAnimation adds the view's position again, so the effect lands on the centre of
        // the cell.
        playClearAnimation(&animationConfig().get("magicDoor_clear"),
                           levelView.getGridCenter(post) - position());
    }
}
