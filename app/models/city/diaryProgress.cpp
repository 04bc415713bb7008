/*
 * Compares diary records with the player's levels and finished building stages, and keeps a saved
 * flag for each stage that has already announced its branch record.
 */
#include "app/models/city/diaryProgress.h"

#include "app/boot/gameMode.h"
#include "app/config/diaryConfig.h"
#include "app/models/account/userDefault.h"
#include "app/models/city/cityBuildInfoHelper.h"
#include "app/models/levels/levelInfo.h"

#include <fmt/format.h>

#include <algorithm>

bool isRecordOpen(int cityId, const DiaryRecord& record) {
    // Building 0 stands for no building: such a record depends on the passed levels alone, and no
    // building is looked up.
    return levelInfo().getMaxPassedLevelId() >= record.maxPassedLevelId &&
           (record.buildingId == 0 ||
            cityBuildInfoHelper().onGetBuildingInfo(cityId, record.buildingId).process >=
                record.buildingLevel);
}

bool checkNewBranchRecord(int cityId, int buildingId, int buildingLevel) {
    const CityDiary* const city = diaryConfig().getCity(cityId);
    if (!city || std::ranges::none_of(city->records, [&](const DiaryRecord& record) {
            return record.isBranch() && record.buildingId == buildingId &&
                   record.buildingLevel == buildingLevel;
        }))
        return false;
    const std::string key = fmt::format("show_branch_record_{}_{}_{}", cityId, buildingId, buildingLevel);
    // A stage announced before counts as new again only in debug mode.
    if (userDefault()[key].boolean())
        return gameMode().debug;
    userDefault().set(key, true);
    return true;
}
