// The node tags by which the tutorial finds what it lights up. Each screen sets them on its own nodes:
//
//     buildButton.tag = highLightTag::BUILD_BUTTON;
#pragma once

#include "base/enumKeys.h"

namespace highLightTag {

enum Tag : int {
    GAME_SCENE_TARGET_1 = 1'000'000'001, // the goals beside the board, in their order; far from the ids that
                                         // pieces carry as tags
    GAME_SCENE_TARGET_2,
    GAME_SCENE_TARGET_3,
    GAME_SCENE_TARGET_4,
    SCORETARGET,
    PROP_CHONGPAI, // the item slots of a level, in their order
    PROP_JIAOHUAN,
    PROP_MUCHUI,
    PROP_HUOJIAN,
    ENTER_LEVEL_PROP_1, // the item slots of the dialog before a level
    ENTER_LEVEL_PROP_2,
    ENTER_LEVEL_PROP_3,
    LEVEL_2_BUTTON,
    LEVEL_3_BUTTON,
    LEVEL_4_BUTTON,
    BUILD_BUTTON,
    XINSHOULIBAO,
    XINSHOUSHANGCHENG,
    BUILD_PANEL_ICON_1_1,
    BUILD_PANEL_ICON_1_2,
    BUILD_PANEL_ICON_1_3,
    BUILDING_1_1,
    BUILD_COMPLETE_BUTTON,
    GIFT_BUBBLE,
};

} // namespace highLightTag

template <>
inline constexpr auto enumKeys<highLightTag::Tag> = std::to_array<EnumKey<highLightTag::Tag>>({
    {highLightTag::GAME_SCENE_TARGET_1, "GAME_SCENE_TARGET_1"},
    {highLightTag::GAME_SCENE_TARGET_2, "GAME_SCENE_TARGET_2"},
    {highLightTag::GAME_SCENE_TARGET_3, "GAME_SCENE_TARGET_3"},
    {highLightTag::GAME_SCENE_TARGET_4, "GAME_SCENE_TARGET_4"},
    {highLightTag::SCORETARGET, "SCORETARGET"},
    {highLightTag::PROP_CHONGPAI, "PROP_CHONGPAI"},
    {highLightTag::PROP_JIAOHUAN, "PROP_JIAOHUAN"},
    {highLightTag::PROP_MUCHUI, "PROP_MUCHUI"},
    {highLightTag::PROP_HUOJIAN, "PROP_HUOJIAN"},
    {highLightTag::ENTER_LEVEL_PROP_1, "ENTER_LEVEL_PROP_1"},
    {highLightTag::ENTER_LEVEL_PROP_2, "ENTER_LEVEL_PROP_2"},
    {highLightTag::ENTER_LEVEL_PROP_3, "ENTER_LEVEL_PROP_3"},
    {highLightTag::LEVEL_2_BUTTON, "LEVEL_2_BUTTON"},
    {highLightTag::LEVEL_3_BUTTON, "LEVEL_3_BUTTON"},
    {highLightTag::LEVEL_4_BUTTON, "LEVEL_4_BUTTON"},
    {highLightTag::BUILD_BUTTON, "BUILD_BUTTON"},
    {highLightTag::XINSHOULIBAO, "XINSHOULIBAO"},
    {highLightTag::XINSHOUSHANGCHENG, "XINSHOUSHANGCHENG"},
    {highLightTag::BUILD_PANEL_ICON_1_1, "BUILD_PANEL_ICON_1_1"},
    {highLightTag::BUILD_PANEL_ICON_1_2, "BUILD_PANEL_ICON_1_2"},
    {highLightTag::BUILD_PANEL_ICON_1_3, "BUILD_PANEL_ICON_1_3"},
    {highLightTag::BUILDING_1_1, "BUILDING_1_1"},
    {highLightTag::BUILD_COMPLETE_BUTTON, "BUILD_COMPLETE_BUTTON"},
    {highLightTag::GIFT_BUBBLE, "GIFT_BUBBLE"},
});
