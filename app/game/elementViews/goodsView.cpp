#include "app/game/elementViews/goodsView.h"

#include "app/game/elementModels/goods.h"
#include "app/game/levelView.h"
#include "app/sound/sound.h"
#include "engine/graphics/sprite.h"

namespace {

std::string_view pictureOf(GoodsType type) {
    switch (type) {
    case GoodsType::GOLDEN_LEAF:
        return "icon/item/jinyezi.png";
    case GoodsType::GREEN_LEAF:
        return "icon/item/lvyezi.png";
    case GoodsType::LOTTERY_KEY:
        return "ui/test/key.png";
    default:
        return {};
    }
}

constexpr double FLIGHT_SPEED = 600; // points a second
constexpr double SWALLOW_SECONDS = 0.25;

} // namespace

GoodsView::GoodsView(LevelView& board, const EntityPtr& shown) : EntityView(board, shown) {
    if (const auto picture = pictureOf(static_cast<const Goods&>(*shown).getGoodsType()); !picture.empty()) {
        // Small and in a corner, so that the jewel below can be seen.
        Sprite* const thing = add(std::make_shared<Sprite>(picture));
        thing->setScale(0.6);
        thing->setPosition({13, -13});
    }
}

void GoodsView::clear(Callback done) {
    constexpr double callbackSeconds = 0.2; // the board doesn't wait until they arrive
    levelView.horse.pushHorse();
    const Vec2 mouth = levelView.horse.getHorsePosition() + Vec2{86, -45};
    const double flight = (mouth - position()).length() / FLIGHT_SPEED;
    sound().playElementClearEffect(entity->getType());
    dying = true;
    changeParent(levelView, BoardOrder::HORSE + 1);
    run(sequence(moveTo(flight, mouth), scaleTo(SWALLOW_SECONDS, 0), call([this] { removeSelf(); })));
    // A step back may remove the view before it arrives. This still runs, so that the horse doesn't wait for
    // ever.
    scheduleOnce(flight + SWALLOW_SECONDS, [&board = levelView, flown = entity] {
        auto& goods = static_cast<Goods&>(*flown);
        goods.decreaseClearCount();
        if (goods.isClearFinish())
            board.horse.popHorse();
    });
    scheduleOnce(callbackSeconds, std::move(done));
}
