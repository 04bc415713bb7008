/*
 * Shows a jewel as a skeleton chosen by colour, with a cap on those that change colour. makeJewel
 * and makeCap replace the old parts and read the shown colour afresh. When the colour changes,
 * update hides the parts behind a sparkle, whose end callback builds the new ones. Hints for bombs
 * change the skeleton's animation, and clear starts the burst before the view leaves.
 */
#include "app/game/elementViews/jewelView.h"

#include "app/game/animationConfig.h"
#include "app/game/animationUtils.h"
#include "app/game/elementModels/jewel.h"
#include "app/game/levelView.h"
#include "base/errors.h"
#include "engine/graphics/sprite.h"
#include "engine/layout/skeleton.h"

#include <array>
#include <cmath>

namespace {

struct JewelLook {
    std::string_view skeleton;
    std::string_view burst;
    std::string_view cap;
    Vec2 capPosition;
};

// By colour.
constexpr std::array<JewelLook, 7> LOOKS{{
    {},
    {"skeletons/yuansu_huli/yuansu_huli",
     "skeletons/dianxiaoorange/dianxiaoorange",
     "temp/caps/red.png",
     {23.59, 21.07}},
    {"skeletons/yuansu_qingwa/yuansu_qingwa",
     "skeletons/dianxiaogreen/dianxiaogreen",
     "temp/caps/green.png",
     {23, 21.33}},
    {"skeletons/yuansu_hema/yuansu_hema",
     "skeletons/dianxiaoblue/dianxiaoblue",
     "temp/caps/blue.png",
     {22.79, 18.05}},
    {"skeletons/yuansu_xiaoji/yuansu_xiaoji",
     "skeletons/dianxiaoyellow/dianxiaoyellow",
     "temp/caps/yellow.png",
     {23.73, 19.24}},
    {"skeletons/yuansu_xiaoxiong/yuansu_xiaoxiong",
     "skeletons/dianxiaopurple/dianxiaopurple",
     "temp/caps/purple.png",
     {24.25, 19.39}},
    {"skeletons/yuansu_tuzi/yuansu_tuzi",
     "skeletons/dianxiaopink/dianxiaopink",
     "temp/caps/pink.png",
     {22, 21.66}},
}};
constexpr auto RAINBOW_BURST = "skeletons/dianxiaocaihong/dianxiaocaihong";

const JewelLook& lookOf(ElementColor color) {
    const auto index = static_cast<size_t>(color);
    // Entry 0 is empty, so only the indexes 1 to 6 pass; 0 or 7 fails the check.
    require(index > 0 && index < LOOKS.size(), "A jewel has a colour");
    return LOOKS[index];
}

std::string_view tipAnimation(std::optional<ElementType> bombType) {
    if (!bombType)
        return "idle";
    return *bombType == ElementType::ROW_BOMB        ? "tishi_heng"
           : *bombType == ElementType::COLUMN_BOMB   ? "tishi_shu"
           : *bombType == ElementType::SURROUND_BOMB ? "tishi_fanwei"
                                                     : "tishi_gantanhao";
}

constexpr int CAP_ORDER = 1;
constexpr int SPARKLE_ORDER = 4;

} // namespace

std::string_view getJewelSkeleton(ElementColor color) {
    return lookOf(color).skeleton;
}

JewelView::JewelView(LevelView& board, const EntityPtr& shown) : EntityView(board, shown) {
    makeJewel();
    if (changesColor())
        makeCap();
}

bool JewelView::changesColor() const {
    return static_cast<const Jewel&>(*entity).isChangeColor();
}

void JewelView::makeJewel() {
    if (jewel)
        jewel->removeFromParent();
    jewel = add(std::make_shared<Skeleton>(lookOf(color).skeleton));
    // A rebuilt skeleton takes up the present hint again, because bombTipsType is kept in the
    // view.
    playRest();
}

void JewelView::playRest() {
    jewel->loop(tipAnimation(bombTipsType));
    if (bombTipsType)
        return;
    // The jewels must not breathe and blink at the same time. This factor spreads their starts evenly,
    // however many there are.
    constexpr double goldenSection = 0.618034;
    // Ids 1, 2 and 3 give about 0.618, 0.236 and 0.854. A jewel with a hint has returned above, so
    // its animation isn't shifted.
    jewel->seek(std::fmod(entity->getId() * goldenSection, 1));
}

void JewelView::makeCap() {
    if (diamond)
        diamond->removeFromParent();
    diamond = add(std::make_shared<Sprite>(lookOf(color).cap), CAP_ORDER);
    diamond->setPosition(lookOf(color).capPosition);
}

void JewelView::updateBombTips(std::optional<ElementType> bombType) {
    // Without this check, a repeated call with the same hint would start the animation over.
    if (bombType != bombTipsType) {
        bombTipsType = bombType;
        playRest();
    }
}

void JewelView::addShadow(ElementColor bombColor, ElementType bombType) {
    const AnimationRecord& record = animationConfig().getBombShadowEffect(bombColor, bombType);
    add(animationUtils().createAnimation(record), -1)->setPosition({2, -3});
}

void JewelView::clear(Callback done) {
    levelView.playSparks(isSingleGhostClear ? RAINBOW_BURST : lookOf(entity->getColor()).burst, position());
    // Comes before the calls that use clearTime: the callback, and the fade of a jewel that isn't
    // a goal, both take 0.05 seconds longer.
    if (isSingleGhostClear)
        clearTime += 0.05;
    scheduleOnce(clearTime, std::move(done));
    checkFlyToTarget();
}

void JewelView::update(const EntityPtr& newEntity) {
    EntityView::update(newEntity);
    // Asks the new entity, so the base class must have stored it before. A jewel of fixed colour
    // keeps its parts.
    if (!changesColor())
        return;
    // A change that comes during the last one's sparkle takes its place, so the two aren't shown
    // on top of each other.
    if (sparkle)
        sparkle->removeFromParent();
    jewel->setVisible(false);
    diamond->setVisible(false);
    // Set before the sparkle starts, because its callback builds the jewel and the cap from this
    // field.
    color = entity->getColor();
    sparkle = animationUtils().playAnimation(animationConfig().get("jewel_change"),
                                             {.parent = this, .localZOrder = SPARKLE_ORDER}, 1, [this] {
                                                 // The animation is over, so the next update must not
                                                 // try to remove its node again.
                                                 sparkle = nullptr;
                                                 makeJewel();
                                                 makeCap();
                                             });
}
