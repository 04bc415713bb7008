/*
 * Works out where the player stands from one saved number, the highest city entered, and from the
 * levels. `pendingCity` and the two functions after it compare this number with the last unlocked
 * city.
 */
#include "app/models/city/journey.h"

#include "app/config/levelConfig.h"
#include "app/models/account/userDefault.h"
#include "app/models/levels/levelInfo.h"

#include <algorithm>

namespace {

constexpr auto KEY = "highestCityEntered";

int lastUnlockedCity() {
    return levelConfig().getMapIdByLevelId(levelInfo().getMaxPlayableLevelId());
}

} // namespace

int highestCityEntered() {
    // Levels won on another phone may lie in cities that this phone never saw the player enter.
    return std::max(userDefault()[KEY].integer(1),
                    levelConfig().getMapIdByLevelId(levelInfo().getMaxPassedLevelId()));
}

void enterCity(int cityId) {
    if (cityId <= highestCityEntered())
        return;
    userDefault().set(KEY, cityId);
    userDefault().save();
}

int pendingCity() {
    const int city = lastUnlockedCity();
    return city > highestCityEntered() ? city : 0;
}

int lastOpenCity() {
    // With city 3 unlocked but only 2 entered, this gives 2, while `pendingCity` gives 3.
    return std::min(lastUnlockedCity(), highestCityEntered());
}

int lastOpenLevel() {
    // Cities count from 1, the list from 0.
    const CityLevels& city = levelConfig().cities()[static_cast<size_t>(lastOpenCity()) - 1];
    return std::min(levelInfo().getMaxPlayableLevelId(), city.tail);
}
