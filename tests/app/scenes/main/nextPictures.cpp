/*
 * Checks that the home screen and the world map find their pictures already loaded when they open.
 * For a city, the test builds a player who has reached it, runs the loader that belongs to a
 * screen, opens the screen and expects no further picture to be read. The map comes after the home
 * screen, so pictures left over from there count as loaded.
 */
#include "app/scenes/main/nextPictures.h"

#include "app/config/levelConfig.h"
#include "app/models/city/cityBuildInfoHelper.h"
#include "app/models/city/journey.h"
#include "app/models/levels/levelInfo.h"
#include "app/models/models.h"
#include "app/scenes/main/mainScene.h"
#include "app/scenes/main/worldMapScene.h"
#include "app/screens/sceneManager.h"
#include "bench/loadPictures.h"
#include "tests/app/gameTest.h"
#include "tests/app/loadedPictures.h"
#include "tests/engine/waitUntil.h"

#include <gmock/gmock.h>

namespace {

class NextPicturesTest : public GameTest {
protected:
    // Loads pictures, opens a screen, and returns the pictures that were only read then.
    template <typename Load, typename Open>
    std::set<std::string> loadedLate(Load load, Open open) {
        bool isLoaded = false;
        // Held until the function returns, so the handle is still alive while open() runs.
        const std::shared_ptr<void> loading = load([&] { isLoaded = true; });
        EXPECT_TRUE(waitUntil([&] { return isLoaded; }, [this] { frames(1); }));
        // Taken between loading and opening, so only what open() itself reads can appear in the
        // result.
        const std::set<std::string> before = loadedPictures();
        open();
        return loadedSince(before);
    }
};

// A picture that is read only when the screen opens makes that frame longer.
TEST_F(NextPicturesTest, TheHomeScreenAndTheMapOpenWithWhatWasLoadedOnTheWay) {
    loadCommonPictures();
    for (const int city : {1, 12}) {
        SCOPED_TRACE(city);
        models().initFromDisk("");
        // The list counts from 0, so city 12 is at index 11.
        const CityLevels& levels = levelConfig().cities()[static_cast<size_t>(city) - 1];
        for (int levelId = 1; levelId <= levels.head; ++levelId)
            levelInfo().win(levelId, 3, 1000);
        enterCity(city);
        for (BuildingRecord& building : cityBuildInfoHelper().onGetCityInfo(city).buildings)
            building.process = 2;

        const auto openHome = [&] { sceneManager().openScene<MainScene>({.specifiedMapId = city}); };
        const auto loadHome = [&](auto finished) { return loadHomePictures(city, finished); };
        EXPECT_THAT(loadedLate(loadHome, openHome), testing::IsEmpty());
        const auto openMap = [&] { sceneManager().openScene<WorldMapScene>({.enterMapId = city}); };
        EXPECT_THAT(loadedLate(loadMapPictures, openMap), testing::IsEmpty());
    }
}

} // namespace
