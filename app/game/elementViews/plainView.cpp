#include "app/game/elementViews/plainView.h"

#include "app/config/animationConfig.h"
#include "app/game/elementModels/butterfly.h"
#include "app/game/elementModels/firecracker.h"
#include "app/game/elementModels/giftBox.h"
#include "app/game/elementModels/hedgehog.h"
#include "app/game/elementModels/lotus.h"
#include "app/game/levelView.h"
#include "app/game/model/instantPlayers.h"
#include "app/utils/animationUtils.h"
#include "engine/graphics/sprite.h"

namespace {

// What the rules have put in the place of a dead entity. It waits, hidden, until that has gone.
ElementPtr successorOf(const BaseEntity& entity) {
    switch (entity.getType()) {
    case ElementType::LOTUS:
        return static_cast<const Lotus&>(entity).getConvertedElement();
    case ElementType::BOX:
    case ElementType::PIRATE_BOX:
        return static_cast<const GiftBox&>(entity).getGeneratedBomb();
    case ElementType::HEDGEHOG:
        return static_cast<const Hedgehog&>(entity).getDropElement();
    default:
        return nullptr;
    }
}

const std::vector<ClearInfo>* targetsOf(const BaseEntity& entity) {
    switch (entity.getType()) {
    case ElementType::BUTTERFLY:
        return &static_cast<const Butterfly&>(entity).getClearInfos();
    case ElementType::FIRECRACKER:
        return &static_cast<const Firecracker&>(entity).getClearInfos();
    default:
        return nullptr;
    }
}

void clearTargets(LevelView& levelView, const std::vector<ClearInfo>& infos) {
    for (const ClearInfo& info : infos) {
        for (const ElementPtr& element : info.clearedElements) {
            EntityView* const view = levelView.getEntityViewById(element->getId());
            if (view && !element->isBomb())
                view->clear({});
        }
        if (info.igniteCommand)
            info.igniteCommand->finish();
    }
}

} // namespace

PlainView::PlainView(LevelView& board, const EntityPtr& shown)
    : EntityView(board, shown),
      picture(add(std::make_shared<Sprite>())) {
    show(shown->getHp());
}

void PlainView::clear(Callback done) {
    if (const auto* targets = targetsOf(*entity); targets && entity->isDead())
        clearTargets(levelView, *targets);
    else
        playInstantClear(*entity);
    scheduleOnce(clearTime, std::move(done));
    if (entity->isDead()) {
        playClearAnimation(animationConfig().getClearAnimationConfig(entity->getType()));
        const ElementPtr successor = successorOf(*entity);
        if (EntityView* view = successor ? levelView.getEntityViewById(successor->getId()) : nullptr)
            view->setVisible(true);
        checkFlyToTarget();
    } else {
        show(entity->getHp());
        levelView.onClearElement(entity);
    }
}

void PlainView::update(const EntityPtr& newEntity) {
    EntityView::update(newEntity);
    show(newEntity->getHp());
}

void PlainView::show(int hp) {
    const AnimationRecord* record =
        animationConfig().getNormalAnimationConfig(entity->getType(), {.color = color, .hp = hp});
    if (record && !record->frameNames.empty())
        picture->setPicture(record->frameNames.front());
    else
        picture->setPicture(keyOf(entity->getType()));
}
