#include "app/game/animationConfig.h"

#include "app/config/dataTable.h"
#include "app/game/elementModels/elementTraits.h"
#include "base/log.h"

#include <algorithm>
#include <array>
#include <charconv>
#include <utility>

namespace {

constexpr std::array COLORS{ElementColor::RED,    ElementColor::GREEN,  ElementColor::BLUE,
                            ElementColor::YELLOW, ElementColor::PURPLE, ElementColor::PINK};

ElementColor orBlue(ElementColor color) {
    return color == ElementColor::NONE || color == ElementColor::RANDOM ? ElementColor::BLUE : color;
}

std::string colored(std::string_view name, ElementColor color) {
    return std::string(name).append(getColorString(orBlue(color)));
}

// "a_{08..10}.png" stands for a_08.png, a_09.png and a_10.png.
void addFrames(std::vector<std::string>& frames, const std::string& pattern) {
    const size_t open = pattern.find('{'), dots = pattern.find(".."), close = pattern.find('}');
    if (open == pattern.npos || dots < open || close < dots || close == pattern.npos) {
        frames.push_back(pattern);
        return;
    }
    const size_t width = dots - open - 1;
    int first = 0, last = -1;
    std::from_chars(&pattern[open + 1], &pattern[dots], first);
    std::from_chars(&pattern[dots + 2], &pattern[close], last);
    for (int number = first; number <= last; ++number) {
        std::string digits = std::to_string(number);
        digits.insert(0, width - std::min(width, digits.size()), '0');
        frames.push_back(pattern.substr(0, open) + digits + pattern.substr(close + 1));
    }
}

AnimationRecord readRecord(const SourceValue& value, Faults& faults) {
    Properties row(value, faults);
    AnimationRecord record{.name = value.key, .assetName = row.text("assetName")};
    if (const SourceValue* place = row.find("offset")) {
        Properties offset(*place, faults);
        record.offset = {offset.number("x", 0), offset.number("y", 0)};
    }
    const SourceValue* frames = row.find("frameNames");
    if (!frames) {
        record.type = AnimationRecord::Type::TIMELINE;
        record.timelineName = row.text("timelineName");
        record.plist = row.text("plist");
        if (row.has("timeSpeed"))
            record.timeSpeed = row.number("timeSpeed", 1);
        return record;
    }
    if (frames->isText())
        addFrames(record.frameNames, frames->text);
    for (const SourceValue& part : frames->items)
        addFrames(record.frameNames, part.text);
    const double fps = row.number("fps", 15);
    record.delayPerUnit = row.number("delayPerUnit", fps > 0 ? 1 / fps : record.delayPerUnit);
    record.speed = row.number("speed", 1);
    return record;
}

// The part of a jewel picture's name that stands for its colour.
std::string_view jewelSyllable(ElementColor color) {
    constexpr std::array<std::string_view, 7> syllables{"", "hong", "lv", "lan", "huang", "zhi", "fen"};
    return syllables[static_cast<size_t>(color)];
}

std::string jewelLook(ElementColor color, bool random, std::optional<ElementType> bomb) {
    std::string_view kind = "yuansu_";
    if (bomb) {
        kind = *bomb == ElementType::ROW_BOMB        ? "hengzadan"
               : *bomb == ElementType::COLUMN_BOMB   ? "suzadan"
               : *bomb == ElementType::SURROUND_BOMB ? "fanwei"
                                                     : "zadan";
    }
    return std::string(random ? "bian" : "").append(kind).append(jewelSyllable(color));
}

std::string bombWord(ElementType type) {
    std::string word(keyOf(type));
    std::ranges::transform(word, word.begin(),
                           [](char c) { return c == '_' ? c : static_cast<char>(c | 0x20); });
    return word;
}

} // namespace

void AnimationConfig::read() {
    records.clear();
    readTable("config/animations.json", [this](const SourceValue& table, Faults& faults) {
        for (const SourceValue& row : table.items)
            records.emplace(row.key, readRecord(row, faults));
    });
    addJewelLooks();
}

// The sixty looks of the jewels aren't in the table, since their names follow one rule.
void AnimationConfig::addJewelLooks() {
    constexpr std::array<std::optional<ElementType>, 5> bombs{
        std::nullopt, ElementType::ROW_BOMB, ElementType::COLUMN_BOMB, ElementType::SURROUND_BOMB,
        ElementType::GHOST_BOMB};
    for (const ElementColor color : COLORS) {
        for (const auto& bomb : bombs) {
            for (const bool random : {false, true}) {
                const std::string name = jewelLook(color, random, bomb);
                records.emplace(name, AnimationRecord{.name = name,
                                                      .assetName = "gameEffect/element/element.plist",
                                                      .frameNames = {"gameEffect/element/" + name + ".png"}});
            }
        }
    }
}

const AnimationRecord* AnimationConfig::find(std::string_view name) const {
    const auto found = records.find(name);
    return found == records.end() ? nullptr : &found->second;
}

const AnimationRecord& AnimationConfig::get(std::string_view name) const {
    if (const AnimationRecord* record = find(name))
        return *record;
    logLine(std::string("config/animations.json") + " has no animation \"" + std::string(name) + "\"");
    return records.emplace(name, AnimationRecord{.name = std::string(name)}).first->second;
}

const AnimationRecord* AnimationConfig::getNormalAnimationConfig(ElementType type,
                                                                 const ElementLook& look) const {
    switch (type) {
    case ElementType::JEWEL:
        return find(jewelLook(orBlue(look.color), look.random, look.generateAfterClear));
    case ElementType::BOSS: {
        constexpr std::array<std::string_view, 5> states{"", "boss_idle", "boss_ready1", "boss_ready2",
                                                         "boss_yun"};
        return look.state > 0 && look.state < static_cast<int>(states.size()) ? find(states[look.state])
                                                                              : nullptr;
    }
    case ElementType::ICE: {
        constexpr std::array<std::string_view, 4> layers{"", "yicengbin", "ercengbin", "sancengbin"};
        return look.hp > 0 && look.hp < static_cast<int>(layers.size()) ? find(layers[look.hp]) : nullptr;
    }
    case ElementType::SNOW:
        return find("snow_normal_" + std::to_string(look.hp));
    case ElementType::GOODS:
        return look.goods == GoodsType::NONE ? nullptr : find(keyOf(look.goods));
    case ElementType::BALL:
        return find("ball_normal");
    case ElementType::PEAPOD:
        return find("peapod_normal");
    case ElementType::PIG:
        return find("pig_normal");
    case ElementType::POISON:
        return find("poison_normal");
    case ElementType::ZHA_LAN:
        return find("zhaLan_normal");
    case ElementType::LOTUS:
        return find("lotus_normal");
    default:
        return nullptr;
    }
}

const AnimationRecord* AnimationConfig::getClearAnimationConfig(ElementType type, int hp) const {
    constexpr auto names = std::to_array<std::pair<ElementType, std::string_view>>({
        {ElementType::BALL, "ball_clear"},
        {ElementType::HEDGEHOG, "hedgehog_clear"},
        {ElementType::BOSS, "bossDie"},
        {ElementType::COLUMN_BOMB, "column_bomb_clear"},
        {ElementType::ROW_BOMB, "column_bomb_clear"},
        {ElementType::FENG_CHE, "fengChe_clear"},
        {ElementType::ICE, "ice_clear"},
        {ElementType::PIG, "pig_clear"},
        {ElementType::POISON, "poison_clear"},
        {ElementType::SURROUND_BOMB, "surroundBomb"},
        {ElementType::ZHA_LAN, "zhaLan_clear"},
        {ElementType::LOTUS, "lotus_transform"},
        {ElementType::DOOR, "magicDoor_clear"},
    });
    if (type == ElementType::SNOW)
        return find(hp == 2 ? "snow_clear_1" : "snow_clear_2");
    const auto found = std::ranges::find(names, type, &std::pair<ElementType, std::string_view>::first);
    return found == names.end() ? nullptr : find(found->second);
}

const AnimationRecord* AnimationConfig::getEndRoundAnimationConfig(ElementType type) const {
    return type == ElementType::POISON  ? find("poison_endRound")
           : type == ElementType::JEWEL ? find("jewel_endRound")
                                        : nullptr;
}

const AnimationRecord& AnimationConfig::getAngryAnimationConfig(ElementColor color) const {
    return get(colored("angry_bomb_", color));
}

const AnimationRecord& AnimationConfig::getGhostJumpAnimationConfig(ElementColor color) const {
    return get(colored("ghost_jump_", color));
}

const AnimationRecord& AnimationConfig::getBombCrazyAnimationConfig(ElementColor color) const {
    return get(colored("bomb_crazy_", color));
}

const AnimationRecord& AnimationConfig::getBombShadowEffect(ElementColor color, ElementType bombType) const {
    return get(colored("bomb_shadow_effect_", color) + bombWord(bombType));
}

const AnimationRecord& AnimationConfig::getBombAnimation(ElementColor color, ElementType bombType) const {
    return get(colored("bomb_animation_", color) + bombWord(bombType));
}
