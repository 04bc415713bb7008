#include "app/game/model/goal.h"

#include "app/game/elementModels/jewel.h"

#include "app/game/define/elementType.h"

namespace {

std::string_view getJewelIcon(ElementColor color) {
    switch (color) {
    case ElementColor::RED:
        return "icon/target/yuansu_hong.png";
    case ElementColor::GREEN:
        return "icon/target/yuansu_lv.png";
    case ElementColor::BLUE:
        return "icon/target/yuansu_lan.png";
    case ElementColor::YELLOW:
        return "icon/target/yuansu_huang.png";
    case ElementColor::PURPLE:
        return "icon/target/yuansu_zhi.png";
    case ElementColor::PINK:
        return "icon/target/yuansu_fen.png";
    default:
        return {};
    }
}

std::string_view getWindMillIcon(int blades) {
    switch (blades) {
    case 5:
        return "icon/target/wuyefengche.png";
    case 4:
        return "icon/target/shiyefengche.png";
    case 3:
        return "icon/target/sanyefengche.png";
    default:
        return {};
    }
}

// Most goals ask for the element that is named like them.
std::optional<ElementType> getElementType(GoalType goal) {
    return goal == GoalType::RANDOM_JEWEL ? ElementType::JEWEL : fromKey<ElementType>(keyOf(goal));
}

} // namespace

Goal::Goal(const GoalSpec& spec) : spec_(spec), elementType_(getElementType(spec.type)) {}

std::string_view Goal::icon() const {
    switch (spec_.type) {
    case GoalType::JEWEL:
        return getJewelIcon(spec_.color);
    case GoalType::FENG_CHE:
        return getWindMillIcon(spec_.hp);
    case GoalType::PEAPOD:
        return "icon/target/peapod.png";
    case GoalType::ICE:
        return "icon/target/ercengbin.png";
    case GoalType::SNOW:
        return "icon/target/xuekuai1.png";
    case GoalType::ZHA_LAN:
        return "icon/target/zhaLan.png";
    case GoalType::POISON:
        return "icon/target/poison.png";
    case GoalType::PIG:
        return "icon/target/pig.png";
    case GoalType::BALL:
        return "icon/target/ball.png";
    case GoalType::ROW_COLUMN_BOMB:
        return "icon/target/zhadangoal.png";
    case GoalType::SURROUND_BOMB:
        return "icon/target/fwzhadangoal.png";
    case GoalType::GHOST_BOMB:
        return "icon/target/youlgoal.png";
    case GoalType::SCORE:
        return "icon/target/score.png";
    case GoalType::BOSS:
        return "icon/target/boss1.png";
    case GoalType::LOTUS:
        return "icon/target/lotus.png";
    case GoalType::DOOR:
        return "icon/target/door.png";
    case GoalType::HEDGEHOG:
        return "icon/target/hedgehog.png";
    case GoalType::COLOR_SNOW:
        return "icon/target/color_snow.png";
    case GoalType::SLIME:
        return "icon/target/slime.png";
    case GoalType::BEAR:
        return "icon/target/bear.png";
    case GoalType::RANDOM_JEWEL:
    case GoalType::INFINITE:
        return {};
    }
    return {};
}

bool Goal::hasClearElement(const BaseElement& element) const {
    switch (spec_.type) {
    case GoalType::JEWEL:
        return element.isJewelOrBomb() && element.getColor() == spec_.color;
    case GoalType::RANDOM_JEWEL:
        return element.getType() == elementType_ && static_cast<const Jewel&>(element).isChangeColor();
    case GoalType::ROW_COLUMN_BOMB:
        return element.getType() == ElementType::ROW_BOMB || element.getType() == ElementType::COLUMN_BOMB;
    default:
        return element.getType() == elementType_;
    }
}

bool Goal::hasElement(const BaseElement& element) const {
    if (!hasClearElement(element))
        return false;
    switch (spec_.type) {
    case GoalType::BOSS:
    case GoalType::BALL:
    case GoalType::SLIME:
        return element.isDead();
    case GoalType::FENG_CHE:
        return element.isDead() && element.getMaxHp() == spec_.hp;
    default:
        return true;
    }
}

bool Goal::handleClearElement(const BaseElement& element) {
    if (!hasElement(element))
        return false;
    ++clearNum_;
    return true;
}

bool Goal::handleScore(int score) {
    if (!isScoreType())
        return false;
    clearNum_ += score;
    return true;
}
