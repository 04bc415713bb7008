// Measures the cities: opening the home screen with a building site on each plot and a bubble over each roof,
// turning pages in the diary, and the memory after building a hundred stages. Ends with 1 when a limit is
// exceeded.
#include "app/config/cityConfig.h"
#include "app/config/levelConfig.h"
#include "app/models/city/cityBuildInfoHelper.h"
#include "app/models/levels/levelInfo.h"
#include "app/models/models.h"
#include "app/screens/uiManager.h"
#include "app/ui/city/diaryUI.h"
#include "bench/measuredGame.h"

#include <algorithm>
#include <cstdio>
#include <vector>

namespace {

constexpr double LONGEST = 16;     // milliseconds until the home screen is shown
constexpr double MOST_TURNING = 2; // how many times longer a frame may take while pages turn
constexpr int STAGES = 100;
constexpr double MOST_KEPT = 2; // megabytes that may be left after all stages

void reach(int city) {
    const int last = levelConfig().cities()[static_cast<size_t>(city) - 1].head + 1;
    for (int levelId = 1; levelId <= last; ++levelId)
        levelInfo().win(levelId, 3, 1000);
}

double timeOpening() {
    MeasuredGame game;
    models().initFromDisk("");
    reach(12);
    for (BuildingRecord& building : cityBuildInfoHelper().onGetCityInfo(12).buildings) {
        building.process = 2;
        building.buildStatus = true;
        building.startTime = game.machine.clock->now();
        building.bubble =
            BubbleRecord{.startTime = building.startTime, .config = {.type = BubbleAward::STORY}};
    }
    MeasuredGame::goHome();
    game.pass(2);
    std::vector<double> openings;
    for (int i = 0; i < 9; ++i)
        openings.push_back(game.timeOpening());
    std::printf("home with five building sites: opens in %.2f ms\n", middle(openings));
    return middle(openings);
}

// How long a frame takes while two pages turn, compared with one of the book at rest.
double timeTurning() {
    MeasuredGame game;
    models().initFromDisk("");
    reach(2);
    MeasuredGame::goHome();
    game.pass(1);
    uiManager().pushUi<DiaryUI>({.mapId = 1});
    game.pass(2);
    const auto swipe = [&] {
        game.machine.touches.begin(*game.machine.stage.running(), 1, {500, 640});
        game.machine.touches.end(1, {300, 640});
    };
    std::vector<double> atRest, turning;
    for (int i = 0; i < 60; ++i)
        atRest.push_back(game.frame());
    swipe();
    game.pass(0.25);
    swipe();
    for (int i = 0; i < 40; ++i)
        turning.push_back(game.frame());
    const double ratio = middle(turning) / middle(atRest);
    std::printf("the diary: %.2f ms a frame, %.2f times that with two pages in the air\n", middle(atRest),
                ratio);
    return ratio;
}

double megabytesKeptAfterStages() {
    MeasuredGame game(ScreenKind::NONE);
    models().initFromDisk("");
    reach(1);
    MeasuredGame::goHome();
    const auto buildStage = [&] {
        cityBuildInfoHelper().onGetBuildingInfo(1, 1).process = 0;
        cityBuildInfoHelper().onGetCityInfo(1).cityStars = 10;
        CityBuildInfoHelper::delayBuild(1, 1);
        game.pass(8);
    };
    for (int i = 0; i < STAGES / 5; ++i) // first creates whatever is created only once
        buildStage();
    const double before = allocatedMegabytes();
    for (int i = 0; i < STAGES; ++i)
        buildStage();
    const double kept = allocatedMegabytes() - before;
    std::printf("%d stages keep %.2f MB\n", STAGES, kept);
    return kept;
}

} // namespace

int main() {
    const bool isFast = timeOpening() < LONGEST;
    const bool isSmooth = timeTurning() < MOST_TURNING;
    return megabytesKeptAfterStages() < MOST_KEPT && isFast && isSmooth ? 0 : 1;
}
