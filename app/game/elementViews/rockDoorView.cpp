#include "app/game/elementViews/rockDoorView.h"

#include "app/game/define/commands/elementCommands.h"
#include "app/game/elementModels/rockDoor.h"
#include "app/game/levelView.h"
#include "engine/engine.h"
#include "engine/graphics/sprite.h"
#include "engine/layout/clipPlayer.h"
#include "engine/layout/layouts.h"

#include <string>

namespace {

constexpr auto LAYOUT = "gameEffect/shibanmeng/shibanmeng.csb";
constexpr int JUST_OPENED = 1;
constexpr int JUST_CLOSED = RockDoor::NUM_SWITCH_ROUNDS + 1;
// An open door is drawn below everything else in its cell, a closed one above it.
constexpr int OPEN_ORDER = BoardOrder::ELEMENTS + 1;

const RockDoor& doorOf(const EntityPtr& entity) {
    return static_cast<const RockDoor&>(*entity);
}

// The states begin with the open door, but the pictures with the closed one.
std::string pictureOf(int state) {
    const int number = state > RockDoor::NUM_SWITCH_ROUNDS ? state - RockDoor::NUM_SWITCH_ROUNDS
                                                           : state + RockDoor::NUM_SWITCH_ROUNDS;
    return "gameEffect/shibanmeng/shiban_0" + std::to_string(number) + ".png";
}

} // namespace

RockDoorView::RockDoorView(LevelView& board, const EntityPtr& shown) : EntityView(board, shown) {
    showState();
}

void RockDoorView::showState() {
    removeChildren();
    picture = add(std::make_shared<Sprite>(pictureOf(doorOf(entity).getStateCount())));
    setOriginLocalZOrder(doorOf(entity).isOpen() ? OPEN_ORDER : BoardOrder::ELEMENT_MAX);
}

void RockDoorView::update(const EntityPtr& newEntity) {
    EntityView::update(newEntity);
    showState();
}

void RockDoorView::playChange(const UpdateEntity& change, Callback done) {
    constexpr double openSeconds = 1.0 / 6; // the next move needn't wait for the whole animation
    update(change.entity);
    const int state = doorOf(entity).getStateCount();
    if (state == JUST_OPENED) {
        open(*change.otherElements);
        scheduleOnce(openSeconds, std::move(done));
    } else if (state == JUST_CLOSED) {
        scheduleOnce(close(*change.otherElements), std::move(done));
    } else {
        done();
    }
}

// Hides the picture, and plays the moving slabs in its place.
double RockDoorView::slide(std::string_view clip) {
    picture->setVisible(false);
    Node* const slabs = add(engine().layouts.make(LAYOUT));
    ClipPlayer player(*slabs, LAYOUT);
    player.play(clip, [this, slabs] {
        picture->setVisible(true);
        slabs->removeFromParent();
    });
    return player.seconds(clip);
}

void RockDoorView::open(const ElementList& elements) {
    slide("open");
    for (const ElementPtr& element : elements) {
        if (EntityView* view = levelView.getEntityViewById(element->getId())) {
            view->setScale(0);
            view->run(sequence(delay(0.25), scaleTo(1.0 / 24, 0.5), scaleTo(1.0 / 12, 1.1),
                               scaleTo(1.0 / 12, 0.98), scaleTo(1.0 / 12, 1.02), scaleTo(1.0 / 12, 1)));
        }
    }
}

double RockDoorView::close(const ElementList& elements) {
    const double seconds = slide("close");
    // The slabs are drawn above the elements, but the open doorway is still behind them.
    Sprite* const doorway = levelView.getElementClippingLayer().add(
        std::make_shared<Sprite>(pictureOf(JUST_CLOSED - 1)), OPEN_ORDER);
    doorway->setPosition(position());
    doorway->run(sequence(delay(seconds), ::removeSelf()));
    for (const ElementPtr& element : elements) {
        if (EntityView* view = levelView.getEntityViewById(element->getId())) {
            view->setScale(1);
            view->run(sequence(scaleTo(0.125, 1.1, 0.1), scaleTo(1.0 / 24, 1)));
        }
    }
    return seconds;
}
