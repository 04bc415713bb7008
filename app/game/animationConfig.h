// The table of the board's animations.
//
// The records are in res/config/animations.json, one on each line. A record is either a run of pictures from
// a sheet, or the clips of a layout. The getters below say which records an element may need, so that they
// are loaded before the level; most views name what they play themselves.
#pragma once

#include "app/boot/readAssets.h"
#include "app/game/define/elementColor.h"
#include "app/game/define/elementType.h"
#include "app/game/define/goodsType.h"
#include "base/current.h"
#include "base/geometry.h"

#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

struct AnimationRecord {
    enum class Type { SPRITE_FRAME, TIMELINE };

    std::string name; // records with the same name share their frames
    Type type = Type::SPRITE_FRAME;
    std::string assetName; // the sheet, or the layout
    Vec2 offset;           // from where it is played

    std::vector<std::string> frameNames;
    double delayPerUnit = 1.0 / 15; // seconds for each frame
    double speed = 1;               // factor for the speed of a loop

    std::string timelineName; // the clip to play; empty for all clips of the layout
    std::optional<double> timeSpeed;
    std::string plist; // the sheet that the layout draws from
};

// What an element's look depends on beside its type. Each type uses only some of these.
struct ElementLook {
    ElementColor color = ElementColor::NONE;
    bool random = false;                                          // a jewel that changes its colour
    std::optional<ElementType> generateAfterClear = std::nullopt; // the bomb that a jewel's group would leave
    int hp = 0;
    int state = 0; // of a boss
    GoodsType goods = GoodsType::NONE;
};

class AnimationConfig final : public Current<AnimationConfig> {
public:
    // Returns the record. A missing one is logged, and replaced by a record without frames.
    const AnimationRecord& get(std::string_view name) const;

    // Null for what has no such animation.
    const AnimationRecord* getNormalAnimationConfig(ElementType type, const ElementLook& look = {}) const;
    const AnimationRecord* getClearAnimationConfig(ElementType type, int hp = 0) const;
    const AnimationRecord* getEndRoundAnimationConfig(ElementType type) const;
    const AnimationRecord& getBombBlendAnimationConfig() const { return get("bomb_blend_common"); }
    const AnimationRecord& getLineBombClearAnimationConfig() const { return get("LineBombClear"); }

    // When the colour is NONE, these return the blue ones.
    const AnimationRecord& getAngryAnimationConfig(ElementColor color) const;
    const AnimationRecord& getGhostJumpAnimationConfig(ElementColor color) const;
    const AnimationRecord& getBombCrazyAnimationConfig(ElementColor color) const;

    // The glow that shows which bomb is being made, and the bomb itself.
    const AnimationRecord& getBombShadowEffect(ElementColor color, ElementType bombType) const;
    const AnimationRecord& getBombAnimation(ElementColor color, ElementType bombType) const;

private:
    void read();
    void addJewelLooks();
    const AnimationRecord* find(std::string_view name) const;

    // Also keeps a record without frames for each missing name.
    mutable std::map<std::string, AnimationRecord, std::less<>> records;
    Connection reading = readAssets([this] { read(); });
};
inline AnimationConfig& animationConfig() {
    return AnimationConfig::alive();
}
