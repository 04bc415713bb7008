/*
 * Tells a loader which sheets, pictures and skeletons a level needs. Some are added for any level,
 * others depend on the element types and jewel colours found in its design. Names from the table
 * of pieces go through addPieceFile, which fills in colours and picks the loader's method by the
 * file's ending. The folders under skeletons are listed at run time, so a new skeleton there needs
 * no entry here.
 */
#include "app/game/boardPreload.h"

#include "app/game/animationConfig.h"
#include "app/game/animationUtils.h"
#include "app/game/define/elementColor.h"
#include "app/game/levels/boardCount.h"
#include "app/game/viewCommands/scorePopup.h"
#include "app/utils/loadResourcesAsync.h"
#include "engine/engine.h"
#include "engine/files/files.h"

namespace {

// Pictures that the pieces need beside the table's animations and the skeletons. COLOR stands for the name of
// each colour.
struct PieceFiles {
    ElementType type;
    std::vector<std::string> files;
};

// An ending other than .csb or .plist is taken as a single image. Several types may name the same
// sheet, as three do with newyuansu.plist, so that each works without the others.
const PieceFiles PIECE_FILES[] = {
    {ElementType::BEAR, {"temp/whale.png", "gameEffect/whale/side.png", "gameEffect/whale/whale.csb"}},
    {ElementType::BALL, {"gameEffect/newyuansu/applebag.csb"}},
    {ElementType::FENG_CHE,
     {"icon/target/fengcheyuan.png", "icon/target/fengcheyezihong.png", "icon/target/fengcheyezilv.png",
      "icon/target/fengcheyezilan.png", "icon/target/fengcheyezihuang.png", "icon/target/fengcheyezizhi.png",
      "icon/target/fengcheyezifen.png", "icon/target/fengcheyezibai.png"}},
    {ElementType::BOSS, {"ui/game/sudutiao2.png"}},
    {ElementType::DOOR,
     {"icon/target/door_COLOR.png", "icon/target/door_none.png", "icon/target/door_blank.png"}},
    {ElementType::BOX, {"icon/target/box_COLOR.png", "gameEffect/giftBox/openGiftBox.csb"}},
    {ElementType::PIRATE_BOX, {"ui/test/box.png"}},
    {ElementType::COLOR_SNOW, {"icon/target/color_snow_COLOR.png", "icon/target/door_none.png"}},
    {ElementType::SATCHEL_CHARGE,
     {"gameEffect/newyuansu/newyuansu.plist", "gameEffect/newyuansu/bowmonster.csb"}},
    {ElementType::EGG, {"gameEffect/newyuansu/newyuansu.plist", "gameEffect/newyuansu/maozi.csb"}},
    {ElementType::BUTTERFLY, {"gameEffect/newyuansu/newyuansu.plist", "gameEffect/newyuansu/hudie.csb"}},
    {ElementType::FIRECRACKER, {"gameEffect/baozhu/paozhu.png"}},
    {ElementType::KEY, {"ui/test/x1.png", "ui/test/x2.png", "ui/test/x3.png", "ui/test/x4.png"}},
    {ElementType::LOCK, {"ui/test/lock.png"}},
    {ElementType::GUN, {"ui/test/gun.png", "ui/test/gun2.png"}},
    {ElementType::WATER_GUN, {"ui/test/water_gun.png", "ui/test/water_gun2.png"}},
    {ElementType::GOODS, {"icon/item/item.plist", "ui/test/key.png"}},
    {ElementType::ROCK_DOOR,
     {"gameEffect/shibanmeng/shibanmeng.plist", "gameEffect/shibanmeng/shibanmeng.csb"}},
};

// If the name has the placeholder, this calls itself for each colour before NONE, and the finished
// name is then sorted by its ending. For door_COLOR.png, a colour whose string is red would give
// door_red.png, added as an image.
void addPieceFile(const std::string& file, LoadResourcesAsync& loading) {
    constexpr std::string_view word = "COLOR";
    // The search is case-sensitive, so color_snow_COLOR.png keeps its lower-case word.
    if (const size_t at = file.find(word); at != file.npos) {
        for (const auto& color : enumKeys<ElementColor>)
            if (color.value < ElementColor::NONE)
                addPieceFile(std::string(file).replace(at, word.size(), getColorString(color.value)),
                             loading);
    } else if (file.ends_with(".csb")) {
        loading.addArmature(file);
    } else if (file.ends_with(".plist")) {
        loading.addPlist(file);
    } else {
        loading.addImage(file);
    }
}

constexpr std::string_view SHEET_ENDING = ".sheet.json";
constexpr std::string_view LAYOUT_ENDING = ".layout.json";

// Cuts by length alone, so the caller must have checked the ending: hero.sheet.json has 15
// characters, the ending 11, which leaves hero.
std::string without(std::string_view ending, const std::string& file) {
    return file.substr(0, file.size() - ending.size());
}

} // namespace

void addBoardFiles(const LevelDesign& level, LoadResourcesAsync& loading) {
    loading.addPlists({"temp/terrain/terrain.plist", "gameEffect/light/light.plist"});
    loading.addPlists(animationUtils().getBasePlists(false));
    animationUtils().addFiles(level, false, loading);
    // The result is indexed by the number of an element type; a piece's files are skipped if its
    // type isn't set.
    const ElementTypes types = findTypes(level);
    for (const PieceFiles& piece : PIECE_FILES)
        if (types[static_cast<size_t>(piece.type)])
            for (const std::string& file : piece.files)
                addPieceFile(file, loading);
    // The bombs that groups make, by colour.
    loading.addPlist("gameEffect/jewels/common/common.plist");
    // Only the colours found for this level are added, by way of the row bomb's sheet.
    for (const ElementColor color : findJewelColors(level))
        loading.addPlist(animationConfig().getBombAnimation(color, ElementType::ROW_BOMB).assetName);
    // A folder may hold several skeletons. Sheets and layouts are added without their ending, and
    // files with other endings are ignored.
    for (const std::string& folder : engine().files.list("skeletons")) {
        const std::string path = "skeletons/" + folder;
        for (const std::string& file : engine().files.list(path))
            if (file.ends_with(SHEET_ENDING))
                loading.addPlist(path + "/" + without(SHEET_ENDING, file));
            else if (file.ends_with(LAYOUT_ENDING))
                loading.addArmature(path + "/" + without(LAYOUT_ENDING, file));
    }
    // Score strips don't depend on the level. Unlike for the piece files, colours from NONE on
    // aren't skipped here, just RANDOM is.
    for (const auto& color : enumKeys<ElementColor>)
        if (color.value != ElementColor::RANDOM)
            loading.addImage(scoreStrip(color.value));
}
