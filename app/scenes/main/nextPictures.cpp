/*
 * Starts loading picture sheets for a coming screen through the engine's loader and returns the
 * handle that callers keep. The two functions for the home screen share one list of sheets, to
 * which `loadHomePictures` adds those of a city, while the world map has a list of its own.
 */
#include "app/scenes/main/nextPictures.h"

#include "app/game/city.h"
#include "app/models/city/cityBuildInfoHelper.h"
#include "engine/engine.h"
#include "engine/graphics/loader.h"

#include <string>
#include <vector>

namespace {

// What the home screen needs in each city, also while none of it is shown: clouds close when the player
// leaves.
const std::vector<std::string> HOME{"ui/mainUi/newbkg.jpg",
                                    "ui/mainUi/res/res.plist",
                                    "cloud/cloud.plist",
                                    "ui/mainUi/mainUi_cityName_res/mainUi_cityName_res.plist",
                                    "ui/diaryUi/diaryUi.plist",
                                    "gameEffect/wuXianTiLi/wuXianTiLi.plist",
                                    "skeletons/building/building.plist",
                                    "ui/mainUi/cityBuild_progressbar.png",
                                    "ui/mainUi/cityBuild_progressingBg.png",
                                    "ui/mainUi/cityBuild_speedBtn.png",
                                    "ui/mainUi/mainUi_fiveLevel1Award_res/mainUi_fiveLevel1Award_icon.png"};

} // namespace

std::shared_ptr<void> keepHomePictures() {
    return engine().loader.load({.sheets = HOME});
}

std::shared_ptr<void> loadHomePictures(int cityId, std::function<void()> finished) {
    // The city's own sheets come first and those needed in every city follow. `HOME` is copied
    // into the new list, because later calls need it too.
    std::vector<std::string> sheets = City::pictures(cityBuildInfoHelper().onGetCityInfo(cityId));
    sheets.insert(sheets.end(), HOME.begin(), HOME.end());
    return engine().loader.load({.sheets = std::move(sheets), .finished = std::move(finished)});
}

std::shared_ptr<void> loadMapPictures(std::function<void()> finished) {
    // The cloud sheet is in this list as well as in `HOME`, since clouds are played on both
    // screens.
    return engine().loader.load(
        {.sheets = {"ui/newWorldMap/worldmap1.png", "ui/newWorldMap/worldmap2.png",
                    "ui/newWorldMap/worldmap3.png", "ui/newWorldMap/worldMapIconRes/worldMapIconRes.plist",
                    "world_map/world_map.plist", "cloud/cloud.plist"},
         .finished = std::move(finished)});
}
