/*
 * Shows an egg whose look follows its hit points, and lets foxes jump out on the hit that clears
 * it. A hit plays the animation towards the new look and then loops that look. On the clearing
 * hit, clear waits for the egg's rise, jumpOut sends each fox's view to its cell, and land removes
 * the jewel there when the jump is over. The jumps and landings work with copied data, so they
 * don't depend on the egg's view.
 */
#include "app/game/elementViews/eggView.h"

#include "app/game/elementModels/baseElement.h"
#include "app/game/levelView.h"
#include "app/sound/sound.h"
#include "engine/engine.h"
#include "engine/layout/layouts.h"
#include "engine/layout/particles.h"
#include "engine/layout/skeleton.h"

#include <array>

namespace {

constexpr auto SKELETON = "gameEffect/newyuansu/maozi.csb";
constexpr double HATCH_SECONDS = 43.0 / 60; // until the last fox has landed
constexpr double JUMP_SECONDS = 0.3;

struct Look {
    std::string_view change; // the animation that leads to this look
    std::string_view rest;
};
// Index: the hit points that are left.
constexpr std::array<Look, 4> LOOKS{
    {{}, {"qilai2", "maozi2idle"}, {"qilai1", "maozi1idle"}, {"jump", "whole"}}};

// Keeps the index within 1 to 3, so the empty entry 0 is not returned: 0 hit points give entry 1,
// and 5 give entry 3.
const Look& lookOf(int hp) {
    return LOOKS.at(std::clamp<size_t>(hp, 1, LOOKS.size() - 1));
}

void removeJewel(LevelView& levelView, int id) {
    if (EntityView* view = levelView.getEntityViewById(id))
        view->removeSelf();
}

void land(LevelView& levelView, const ConvertInfo& info) {
    Node* const stars = levelView.add(std::make_shared<Particles>("particles/particle_baohuli.plist"),
                                      BoardOrder::HIGH_EFFECT);
    stars->setPosition(levelView.getGridCenter({info.jewelRow, info.jewelColumn}));
    removeJewel(levelView, info.jewelId);
}

// The fox's view already exists, hidden, in the cell where the fox will land. A butterfly may already have
// cleared it.
void jumpOut(LevelView& levelView, Vec2 egg, const ConvertInfo& info) {
    EntityView* const fox = levelView.getEntityViewById(info.element->getId());
    if (!fox || fox->isLeaving()) {
        // No fox will land here, so the jewel's view has to go now; otherwise it would stay on the
        // board.
        removeJewel(levelView, info.jewelId);
        return;
    }
    fox->stopActions(); // a blast may be moving it
    fox->setPosition(egg + Vec2{1, 66});
    fox->setScale(0.75);
    fox->raise(JUMP_SECONDS, BoardOrder::ELEMENT_MAX);
    fox->setVisible(true);
    const Vec2 cell = levelView.getGridCenter({info.jewelRow, info.jewelColumn});
    fox->raiseLids(JUMP_SECONDS, cell);
    fox->run(together(jumpTo(JUMP_SECONDS, cell, 50, 1), scaleTo(0.1, 1)));
    // The delay equals the jump's length, so the jewel stays until the fox reaches it. info is
    // copied, because the list it comes from may be gone by then.
    levelView.scheduleOnce(JUMP_SECONDS, [&levelView, info] { land(levelView, info); });
}

} // namespace

EggView::EggView(LevelView& board, const EntityPtr& shown)
    : EntityView(board, shown),
      egg(add(std::make_shared<Skeleton>(SKELETON))) {
    showAtRest();
}

void EggView::showAtRest() {
    egg->loop(lookOf(entity->getHp()).rest);
}

void EggView::clear(Callback done) {
    sound().playElementClearEffect(ElementType::BALL);
    const EntityStatus status = entity->getLastStatus();
    const Look& look = lookOf(status.hp);
    egg->play(look.change);
    egg->thenLoop(look.rest);
    if (status.isCleared) {
        // The clip's length is turned into seconds at 60 frames a second: 30 frames make 0.5. If
        // there is no such clip, the foxes jump without this wait.
        const TimelineClip* const rise = engine().layouts.timeline(SKELETON)->find("jumpHightest");
        scheduleOnce(rise ? rise->length / 60.0 : 0,
                     [&board = levelView, place = position(), foxes = status.convertInfos] {
                         for (const ConvertInfo& fox : foxes)
                             jumpOut(board, place, fox);
                     });
    }
    scheduleOnce(status.isCleared ? HATCH_SECONDS : clearTime, std::move(done));
}

void EggView::update(const EntityPtr& newEntity) {
    // The base class stores the new entity first, since showAtRest reads its hit points.
    EntityView::update(newEntity);
    showAtRest();
}
