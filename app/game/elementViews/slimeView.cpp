/*
 * Switches between a normal sprite and a dizzy animation according to the hit points. Walking and
 * standing change only the normal sprite, while clear either shows the new state or lets the slime
 * die.
 */
#include "app/game/elementViews/slimeView.h"

#include "app/game/animationConfig.h"
#include "app/game/animationUtils.h"
#include "app/game/elementModels/slime.h"
#include "app/sound/sound.h"
#include "engine/graphics/sprite.h"

namespace {
constexpr auto AT_REST = "gameEffect/maoqiu/slime_normal.png";
}

SlimeView::SlimeView(LevelView& board, const EntityPtr& shown)
    : EntityView(board, shown),
      slime(add(std::make_shared<Sprite>(AT_REST))) {
    show(shown->getHp());
}

void SlimeView::show(int hp) {
    const bool isWhole = hp >= Slime::WHOLE_HP;
    // The dizzy animation is created the first time it is needed, then kept and merely hidden or
    // shown.
    if (!isWhole && !vertiginous)
        vertiginous = add(animationUtils().createAnimation(animationConfig().get("vertiginous")));
    slime->setVisible(isWhole);
    if (vertiginous)
        vertiginous->setVisible(!isWhole);
}

void SlimeView::clear(Callback done) {
    const EntityStatus status = entity->getLastStatus();
    if (status.isDead) {
        die("maoqiu_clear", std::move(done), "slimeDie");
        return;
    }
    sound().playElementClearEffect(entity->getType());
    scheduleOnce(clearTime, std::move(done));
    show(status.hp);
}

void SlimeView::update(const EntityPtr& newEntity) {
    EntityView::update(newEntity);
    show(entity->getLastStatus().hp);
}

void SlimeView::walk() {
    // Without this stop, a second call would add another endless walk beside the first.
    slime->stopActions();
    slime->run(
        repeatForever(animate(animationUtils().getAnimationFromCache(animationConfig().get("maoqiu_move")))));
}

void SlimeView::stand() {
    slime->stopActions();
    // Stopping the walk can leave the sprite on any of its frames, so the resting picture is set
    // again.
    slime->setPicture(AT_REST);
}
