/*
 * Gathers the tutorial's conditions from the level and city records, freshly at each call.
 */
#include "app/scenes/main/guideSituation.h"

#include "app/models/city/cityBuildInfoHelper.h"
#include "app/models/levels/levelInfo.h"

GuideCondition guideSituation(int mapId) {
    constexpr int CITY = 1, BUILDING = 1;
    CityBuildInfoHelper& cities = cityBuildInfoHelper();
    const bool canGrow = cities.ifCanStartBuild(CITY, BUILDING) == BuildAnswer::START_BUILDING;
    // The stage is the one after `process`: 2 gives 3. A 0 says that building 1 of city 1 can't be
    // started now.
    return {.maxPassedLevelId = levelInfo().getMaxPassedLevelId(),
            .isCanBuild = cities.isCanBuild(mapId),
            .stageToBuild = canGrow ? cities.onGetBuildingInfo(CITY, BUILDING).process + 1 : 0};
}
