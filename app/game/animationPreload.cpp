// Finds out which animations a level may play.
#include "app/game/animationUtils.h"

#include "app/game/animationConfig.h"
#include "app/game/levels/boardCount.h"
#include "app/utils/loadResourcesAsync.h"

#include <algorithm>
#include <array>

namespace {

using Records = std::vector<const AnimationRecord*>;

// NONE is left out: getGhostJumpAnimationConfig would only return the blue record for it, which
// BLUE already brings.
constexpr std::array COLORS{ElementColor::RED,    ElementColor::GREEN,  ElementColor::BLUE,
                            ElementColor::YELLOW, ElementColor::PURPLE, ElementColor::PINK};

// A type's enum value is its position in the set. The loop in listRecords relies on this to turn a
// position back into a type.
void mark(ElementTypes& types, ElementType type) {
    types.set(static_cast<size_t>(type));
}

// Appends the records of one type: its looks while it stands, then those for its clearing and for
// the end of a round. The getters return null for a type without such an animation, and the nulls
// are pushed all the same; listRecords takes them out.
void addLooks(Records& records, ElementType type) {
    const AnimationConfig& config = animationConfig();
    const auto add = [&](const ElementLook& look = {}) {
        records.push_back(config.getNormalAnimationConfig(type, look));
    };
    switch (type) {
    case ElementType::JEWEL:
        // Each jewel is looked up with each bomb that its group could leave, and once without: 2
        // kinds x 6 colours x (4 bombs + 1) = 60 lookups.
        for (const bool random : {true, false}) {
            for (const ElementColor color : COLORS) {
                for (const auto bomb : {ElementType::ROW_BOMB, ElementType::COLUMN_BOMB,
                                        ElementType::SURROUND_BOMB, ElementType::GHOST_BOMB})
                    add({.color = color, .random = random, .generateAfterClear = bomb});
                add({.color = color, .random = random});
            }
        }
        break;
    case ElementType::ICE:
    case ElementType::SNOW:
        for (int hp = 1; hp <= 5; ++hp)
            add({.hp = hp});
        break;
    case ElementType::BOSS:
        // `get` returns a reference even for a missing name, so pointers taken this way are never
        // null, unlike those that `add` pushes.
        records.push_back(&config.get("bossAttack"));
        records.push_back(&config.get("bossHit"));
        for (int state = 1; state <= 4; ++state)
            add({.state = state});
        break;
    case ElementType::COLOR_SNOW:
        for (const ElementColor color : COLORS)
            records.push_back(&config.get("color_snow_clear" + std::string(getColorString(color))));
        break;
    case ElementType::HEDGEHOG:
        for (const std::string_view name :
             {"hedgehogStandBody", "hedgehogStandHand", "hedgehogWalkBody", "hedgehogWalkHand"})
            records.push_back(&config.get(name));
        break;
    case ElementType::SLIME:
        for (const std::string_view name : {"vertiginous", "maoqiu_move", "maoqiu_clear"})
            records.push_back(&config.get(name));
        break;
    case ElementType::ROPE:
        records.push_back(&config.get("gunzi_clear"));
        break;
    case ElementType::GOODS:
        for (const GoodsType goods : {GoodsType::LOTTERY_KEY, GoodsType::GREEN_LEAF, GoodsType::GOLDEN_LEAF})
            add({.goods = goods});
        break;
    default:
        // Looks up the type with colour NONE, hp 0 and state 0. A type whose look depends on one
        // of these needs its own case above; otherwise its other records aren't prepared, and
        // their frames are made only when they are first played.
        add();
    }
    // Where both values lead to the same record, the list holds it twice. sheetsOf drops the
    // repeated sheet, and getAnimationFromCache answers the second request from the frames it has
    // kept.
    for (const int hp : {1, 2}) // snow breaks in two ways, all else in one
        records.push_back(config.getClearAnimationConfig(type, hp));
    records.push_back(config.getEndRoundAnimationConfig(type));
}

// Takes the set by value, because more types are marked in it below and the caller goes on using
// its own. An empty set gives the records that are needed whatever the level holds.
Records listRecords(ElementTypes types, bool isInfiniteMode) {
    const AnimationConfig& config = animationConfig();
    Records records;
    const auto add = [&](std::initializer_list<std::string_view> names) {
        for (const std::string_view name : names)
            records.push_back(&config.get(name));
    };
    if (isInfiniteMode)
        add({"liuShuiHeng", "liuShuiXie"});
    else
        add({"starEffect"});
    add({"hammer", "rearrange", "switch", "upGate", "downGate", "diaoLuoDian", "souJiDian", "pingJiaWenZi1",
         "pingJiaWenZi2", "pingJiaWenZi3", "pingJiaWenZi4", "buShuJiangLiWenZi", "magicDoorEffect",
         "environmentRipple", "maChe_Run", "maChe_pushHead", "maChe_idleHead", "maChe_popHead",
         "ylxzdZJBao"});
    for (const ElementColor color : COLORS)
        records.push_back(&config.getGhostJumpAnimationConfig(color));
    // These are prepared even if the level's design has none of them. Bombs, for example, come
    // from groups of jewels during play.
    for (const ElementType type : {ElementType::JEWEL, ElementType::ROW_BOMB, ElementType::COLUMN_BOMB,
                                   ElementType::SURROUND_BOMB, ElementType::GHOST_BOMB, ElementType::LOTUS})
        mark(types, type);
    for (int type = 0; type < ELEMENT_TYPE_COUNT; ++type)
        if (types[type])
            addLooks(records, static_cast<ElementType>(type));
    // The callers read through each pointer without a check, so no null may leave this function.
    std::erase(records, nullptr);
    return records;
}

// Animations of things beside the cells, and of the machines that the water starts.
Records listMachineRecords(const LevelDesign& level, ElementTypes types) {
    Records records;
    // The names are looked up only when the condition holds. Asking for all of them and filtering
    // later would log missing records that the level doesn't need.
    const auto addIf = [&records](bool isNeeded, std::initializer_list<std::string_view> names) {
        if (isNeeded)
            for (const std::string_view name : names)
                records.push_back(&animationConfig().get(name));
    };
    const auto stands = [types](ElementType type) { return types[static_cast<size_t>(type)]; };
    addIf(!level.belts.empty(), {"conveyor_line", "conveyor_angular", "conveyor_angular_anti"});
    addIf(!level.vines.empty() || !level.newVines.empty(),
          {"vinesRoot", "vinesStem", "vinesStemHalf", "evilVinesRoot", "evilVinesStem", "evilVinesStemHalf",
           "evilVinesAppear", "evilVinesIdle"});
    addIf(level.stream.has_value(), {"liuShuiHeng", "liuShuiXie", "jinShui", "chuShui"});
    addIf(stands(ElementType::KEY), {"activateKey", "activateLock"});
    addIf(stands(ElementType::GUN),
          {"xiaoShuiQiangBao", "xiaoShuiQiangBaoShu", "xiaoShuiDan", "shuiDanBaoHeng", "shuiDanBaoShu"});
    addIf(stands(ElementType::WATER_GUN),
          {"chuFaHeng", "chuFaShu", "penShuiHeng", "penShuiShu", "jianShuiHeng", "jianShuiShu", "shuiZhu"});
    return records;
}

// Both addFiles and loadAnimation start from this list, so the files loaded in advance and the
// frames prepared from them belong to the same records. Something new that a level can play has to
// be added to one of the two lists joined here.
Records listLevelRecords(const LevelDesign& level, bool isInfiniteMode) {
    const ElementTypes types = findTypes(level);
    Records records = listRecords(types, isInfiniteMode);
    const Records machines = listMachineRecords(level, types);
    records.insert(records.end(), machines.begin(), machines.end());
    return records;
}

// Lists each sheet once, in the order of first use: records with the sheets A, B, A give A, B.
std::vector<std::string> sheetsOf(const Records& records) {
    std::vector<std::string> sheets;
    for (const AnimationRecord* record : records) {
        // For a layout, assetName is the layout itself, and its pictures are in the sheet named by
        // plist.
        const std::string& sheet =
            record->type == AnimationRecord::Type::SPRITE_FRAME ? record->assetName : record->plist;
        // A record may name no sheet, such as a layout without a plist; an empty name must not be
        // passed on as a file to load.
        if (!sheet.empty() && std::ranges::find(sheets, sheet) == sheets.end())
            sheets.push_back(sheet);
    }
    return sheets;
}

} // namespace

// No level is known here, so belts, vines, the stream and the other machines are left out;
// addFiles brings them in with the level.
std::vector<std::string> AnimationUtils::getBasePlists(bool isInfiniteMode) const {
    return sheetsOf(listRecords({}, isInfiniteMode));
}

void AnimationUtils::addFiles(const LevelDesign& level, bool isInfiniteMode,
                              LoadResourcesAsync& loading) const {
    const Records records = listLevelRecords(level, isInfiniteMode);
    loading.addPlists(sheetsOf(records));
    // A layout needs two files: its sheet was added above with the others, and the layout itself
    // is added here.
    for (const AnimationRecord* record : records)
        if (record->type == AnimationRecord::Type::TIMELINE)
            loading.addArmature(record->assetName);
}

void AnimationUtils::loadAnimation(const LevelDesign& level, bool isInfiniteMode) {
    // Only runs of pictures have frames to keep. playAnimation and createAnimation build a layout
    // anew each time, so there is nothing to prepare for it here.
    for (const AnimationRecord* record : listLevelRecords(level, isInfiniteMode))
        if (record->type == AnimationRecord::Type::SPRITE_FRAME)
            getAnimationFromCache(*record);
}
