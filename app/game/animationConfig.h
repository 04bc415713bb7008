// The table of the board's animations: what each is called, and what it is made of.
//
// The records stand in res/config/animations.json, one a line. A record is a run of pictures from a sheet, or
// the clips of a layout. The getters know which record belongs to an element in a given state.
#pragma once

#include "app/boot/bootloader.h"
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

    std::string name; // records of one name share their frames
    Type type = Type::SPRITE_FRAME;
    std::string assetName; // the sheet, or the layout
    Vec2 offset;           // from where it is played

    std::vector<std::string> frameNames;
    double delayPerUnit = 1.0 / 15; // seconds a frame
    double speed = 1;               // of a loop

    std::string timelineName; // empty: all clips
    std::optional<double> timeSpeed;
    std::string plist; // the sheet that the layout draws from
};

// What an element looks like beside its type; each type reads what matters to it.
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
    // A record that is missing is logged, and has no frames.
    const AnimationRecord& get(std::string_view name) const;

    // Null when there is no such animation.
    const AnimationRecord* find(std::string_view name) const;
    const AnimationRecord* getNormalAnimationConfig(ElementType type, const ElementLook& look = {}) const;
    const AnimationRecord* getClearAnimationConfig(ElementType type, int hp = 0) const;
    const AnimationRecord* getEndRoundAnimationConfig(ElementType type) const;
    const AnimationRecord& getBombBlendAnimationConfig() const { return get("bomb_blend_common"); }
    const AnimationRecord& getLineBombClearAnimationConfig() const { return get("LineBombClear"); }

    // No colour stands for blue.
    const AnimationRecord& getAngryAnimationConfig(ElementColor color) const;
    const AnimationRecord& getGhostJumpAnimationConfig(ElementColor color) const;
    const AnimationRecord& getBombCrazyAnimationConfig(ElementColor color) const;

    // The glow of a coming bomb, and the bomb itself.
    const AnimationRecord& getBombShadowEffect(ElementColor color, ElementType bombType) const;
    const AnimationRecord& getBombAnimation(ElementColor color, ElementType bombType) const;

private:
    void read();
    void addJewelLooks();

    mutable std::map<std::string, AnimationRecord, std::less<>> records; // grows by those that are missing
    Connection reading = bootloader().readAssets([this] { read(); });
};
inline AnimationConfig& animationConfig() {
    return AnimationConfig::alive();
}
