/*
 * Shows the boss with two nodes that take turns: `body` loops the picture of his state, and
 * `actionNode` plays a single action while `body` is hidden. clear() works with the status right
 * after the hit, while update() shows the current one. Both pass through showHp(), and showState()
 * remembers what is shown, so that a state isn't started twice.
 */
#include "app/game/elementViews/bossView.h"

#include "app/game/animationConfig.h"
#include "app/game/animationUtils.h"
#include "app/game/elementModels/boss.h"
#include "app/game/levelView.h"
#include "app/sound/sound.h"
#include "engine/controls/percentBar.h"
#include "engine/graphics/sprite.h"
#include "engine/text/label.h"

#include <array>
#include <string>

namespace {

constexpr int STUN = static_cast<int>(Boss::State::STUN);

// Its outline keeps it readable above the edge of the bar.
const TextStyle LIVES{.size = 20, .outline = 2, .outlineColor = {0x6B, 0x14, 0x20}};

// The sound for each state that the boss gets into.
constexpr std::array<std::string_view, 5> SOUNDS{"", "", "bossCast1", "bossCast2", "bossDizzy"};

} // namespace

BossView::BossView(LevelView& board, const EntityPtr& shown)
    : EntityView(board, shown),
      body(add(std::make_shared<Node>())),
      actionNode(add(std::make_shared<Node>())),
      hpBar(add(std::make_shared<PercentBar>("ui/game/sudutiao2.png"), 2)),
      hpText(hpBar->add(std::make_shared<Label>("", LIVES))) {
    hpBar->setPosition({0, 8 - LevelView::GRID_SIZE});
    hpBar->add(std::make_shared<Sprite>("gameEffect/boss/hpTrack.png"), -1)->setPosition({78, 6});
    hpText->setPosition({78, 12});
    // The first picture and hit points are set in the same way as all later ones.
    update(shown);
}

void BossView::showState(int newState) {
    // Without this, every update would restart the loop and repeat the sound.
    if (newState == state)
        return;
    state = newState;
    body->removeChildren();
    if (const AnimationRecord* look =
            animationConfig().getNormalAnimationConfig(ElementType::BOSS, {.state = state}))
        body->add(animationUtils().createAnimation(*look));
    // at() throws for a state beyond the table, so a new state needs an entry in SOUNDS, even if
    // it is silent.
    if (const std::string_view name = SOUNDS.at(state); !name.empty())
        sound().playElementClearEffect(ElementType::BOSS, name);
}

void BossView::showHp(const EntityStatus& status) {
    hpText->setText(std::to_string(status.hp) + "/" + std::to_string(status.maxHp));
    // With 3 of 12 hit points left, the bar shows 25 percent. The check avoids a division by zero.
    hpBar->setPercent(status.maxHp > 0 ? 100.0 * status.hp / status.maxHp : 0);
    hpBar->setVisible(!status.isDead);
}

// Replaces the animation that is playing.
void BossView::act(std::string_view animation, Callback then) {
    // Only hidden, not emptied: showState() may put a new picture into it during the action, which
    // then appears at the end.
    body->setVisible(false);
    actionNode->removeChildren();
    animationUtils().playAnimation(animationConfig().get(animation), {.parent = actionNode}, 1,
                                   [this, then = std::move(then)] {
                                       // `then` must come last, because after a death it removes
                                       // this view.
                                       body->setVisible(true);
                                       if (then)
                                           then();
                                   });
}

void BossView::clear(Callback done) {
    const EntityStatus status = entity->getLastStatus();
    showHp(status);
    if (status.isDead) {
        dying = true;
        // Pieces already fall into his cells, and must be drawn below him.
        setOrder(BoardOrder::JUMPING);
        sound().playElementClearEffect(ElementType::BOSS, "bossDie");
        // The rules go on after half a second, even if the animation of his death takes longer.
        scheduleOnce(0.5, std::move(done));
        act("bossDie", [this] { removeSelf(); });
        return;
    }
    // After a late hit of the same move, the rules may already have woken him up.
    if (status.state == STUN && state != STUN && entity->getStatus().state == STUN) {
        // Being stunned replaces the reaction to the hit, and showState() plays its own sound.
        showState(STUN);
    } else {
        sound().playElementClearEffect(ElementType::BOSS, "bossHit");
        act("bossHit");
    }
    scheduleOnce(0.1, std::move(done));
}

void BossView::update(const EntityPtr& newEntity) {
    EntityView::update(newEntity);
    const EntityStatus status = newEntity->getStatus();
    showState(status.state);
    showHp(status);
}

void BossView::cast() {
    act("bossAttack");
}
