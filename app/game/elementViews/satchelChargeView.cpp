#include "app/game/elementViews/satchelChargeView.h"

#include "app/game/elementModels/baseElement.h"
#include "app/game/levelView.h"
#include "app/game/viewCommands/comet.h"
#include "app/sound/sound.h"
#include "engine/layout/skeleton.h"

namespace {

constexpr auto SKELETON = "gameEffect/newyuansu/bowmonster.csb";
constexpr int ASLEEP = 2;             // hit points
constexpr double FLIGHT_SPEED = 1000; // points a second
constexpr double THROW_SECONDS = 0.5; // from the hit until the bomb leaves

// The bomb's view already exists, hidden, in the cell where the bomb will land. The bomb may have gone off
// meanwhile.
void throwBomb(LevelView& levelView, Vec2 satchel, const ConvertInfo& info) {
    const GridPos grid{info.jewelRow, info.jewelColumn};
    const double seconds = launchComet(levelView, levelView.pointToWorld(satchel),
                                       levelView.pointToWorld(levelView.getGridCenter(grid)), FLIGHT_SPEED);
    levelView.scheduleOnce(seconds + COMET_BURST_SECONDS, [&levelView, info] {
        if (EntityView* jewel = levelView.getEntityViewById(info.jewelId))
            jewel->removeSelf();
        if (EntityView* landed = levelView.getEntityViewById(info.element->getId())) {
            landed->setVisible(true);
            landed->run(sequence(scaleTo(0.15, 1.2), scaleTo(0.15, 1)));
        }
    });
}

} // namespace

SatchelChargeView::SatchelChargeView(LevelView& board, const EntityPtr& shown)
    : EntityView(board, shown),
      satchelCharge(add(std::make_shared<Skeleton>(SKELETON))) {
    showAtRest(shown->getHp());
}

void SatchelChargeView::showAtRest(int hp) {
    satchelCharge->loop(hp >= ASLEEP ? "idle1" : "idle2");
}

void SatchelChargeView::clear(Callback done) {
    sound().playElementClearEffect(ElementType::BALL);
    const EntityStatus status = entity->getLastStatus();
    double seconds = clearTime;
    if (status.hp < ASLEEP) {
        satchelCharge->play("bianshen");
        satchelCharge->thenLoop("idle2");
    } else if (status.convertInfos.empty()) {
        showAtRest(status.hp); // there was no jewel left for a bomb
    } else {
        satchelCharge->play("magic");
        satchelCharge->thenLoop("idle1");
        const ConvertInfo& info = status.convertInfos.front();
        const Vec2 way = levelView.getGridCenter({info.jewelRow, info.jewelColumn}) - position();
        // The board must not drop before the bomb has landed.
        seconds = THROW_SECONDS + way.length() / FLIGHT_SPEED + COMET_BURST_SECONDS;
        scheduleOnce(THROW_SECONDS,
                     [&board = levelView, place = position(), info] { throwBomb(board, place, info); });
    }
    scheduleOnce(seconds, std::move(done));
}

void SatchelChargeView::update(const EntityPtr& newEntity) {
    EntityView::update(newEntity);
    showAtRest(newEntity->getHp());
}
