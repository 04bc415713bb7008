#include "app/game/boardPreload.h"

#include "app/config/animationConfig.h"
#include "app/game/define/elementColor.h"
#include "app/game/levels/levelDesign.h"
#include "app/game/viewCommands/scorePopup.h"
#include "app/utils/animationUtils.h"
#include "app/utils/loadResourcesAsync.h"
#include "engine/engine.h"
#include "engine/files/files.h"

#include <algorithm>

namespace {

constexpr std::string_view SHEET_ENDING = ".sheet.json";
constexpr std::string_view LAYOUT_ENDING = ".layout.json";

std::string without(std::string_view ending, const std::string& file) {
    return file.substr(0, file.size() - ending.size());
}

} // namespace

void addBoardFiles(const LevelDesign& level, LoadResourcesAsync& loading) {
    loading.addPlists({"temp/terrain/terrain.plist", "gameEffect/light/light.plist"});
    loading.addPlists(animationUtils().getBasePlists(false));
    animationUtils().addFiles(level, false, loading);
    // The bombs that groups make, by colour.
    loading.addPlist("gameEffect/jewels/common/common.plist");
    for (const auto& color : enumKeys<ElementColor>) {
        if (std::ranges::find(level.colors, color.value) != level.colors.end()) {
            loading.addPlist(
                animationConfig().getBombAnimation(color.value, ElementType::ROW_BOMB).assetName);
        }
    }
    for (const std::string& folder : engine().files.list("skeletons")) {
        const std::string path = "skeletons/" + folder;
        for (const std::string& file : engine().files.list(path))
            if (file.ends_with(SHEET_ENDING))
                loading.addPlist(path + "/" + without(SHEET_ENDING, file));
            else if (file.ends_with(LAYOUT_ENDING))
                loading.addArmature(path + "/" + without(LAYOUT_ENDING, file));
    }
    for (const auto& color : enumKeys<ElementColor>)
        if (color.value != ElementColor::RANDOM)
            loading.addImage(scoreStrip(color.value));
}
