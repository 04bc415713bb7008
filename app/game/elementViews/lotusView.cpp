#include "app/game/elementViews/lotusView.h"

#include "app/game/animationUtils.h"
#include "app/game/elementModels/lotus.h"
#include "app/game/elementViews/growIn.h"
#include "app/game/levelView.h"
#include "app/sound/sound.h"
#include "engine/layout/skeleton.h"

namespace {
constexpr auto SKELETON = "skeletons/xiangzi/xiangzi";
}

LotusView::LotusView(LevelView& board, const EntityPtr& shown) : EntityView(board, shown) {
    add(std::make_shared<Skeleton>(SKELETON))->play("xiangzi");
}

void LotusView::clear(Callback done) {
    playSkeleton(levelView, SKELETON, "baokai", position(), BoardOrder::HIGH_EFFECT);
    sound().playElementClearEffect(entity->getType());
    scheduleOnce(clearTime, std::move(done));
    checkFlyToTarget();
    growIn(levelView, static_cast<const Lotus&>(*entity).getConvertedElement(), 0.1);
}
