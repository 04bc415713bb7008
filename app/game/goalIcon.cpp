/*
 * Chooses the picture for a goal from its type alone, except that jewels are also told apart by
 * colour and windmills by their hit points. A goal without a fitting picture gives an empty view,
 * so callers have to expect one. The paths are string literals, and so the returned views stay
 * valid for as long as the program runs.
 */
#include "app/game/goalIcon.h"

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
        // Colours without a picture of their own end here, and goalIcon passes the empty view on.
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

} // namespace

std::string_view goalIcon(const GoalSpec& goal) {
    switch (goal.type) {
    case GoalType::JEWEL:
        return getJewelIcon(goal.color);
    case GoalType::FENG_CHE:
        // The goal's hit points serve as the number of blades: 4 gives the second picture, while 2
        // or 6 gives none.
        return getWindMillIcon(goal.hp);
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
    // Named here instead of under a default label, so that a compiler can warn about a goal type
    // that has no case.
    case GoalType::RANDOM_JEWEL:
    case GoalType::INFINITE:
        return {};
    }
    return {};
}
