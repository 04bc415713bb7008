// Tests the guides that explain building, from the won level to the finished stage.
#include "app/attempt/gameArgs.h"
#include "app/models/city/cityBuildInfoHelper.h"
#include "app/models/levels/levelInfo.h"
#include "app/scenes/main/mainScene.h"
#include "app/ui/city/diaryUI.h"
#include "app/ui/city/plotsUI.h"
#include "tests/app/scenes/game/levelTest.h"
#include "tools/guidePlayer/guidePlayer.h"

namespace {

// Each test marks one guide as unseen, wins a level in the models alone and opens the home screen
// as if that game had just ended. Then it either plays the guide that must follow or checks that
// none comes. The building record of one house links the parts: a test sets its stage in advance,
// playGuide notes it during the steps, and the test compares it afterwards. The guide must be made
// unseen before win, as the home screen decides what to show.
class CityGuideTest : public LevelTest {
protected:
    // Returns to the home screen after this level was won for the first time.
    void win(int levelId) {
        // Skipped levels are won first, so the progress has no gap. With 3 as the highest level
        // passed, win(6) wins 4 and 5 here and 6 below.
        for (int level = levelInfo().getMaxPassedLevelId() + 1; level < levelId; ++level)
            levelInfo().win(level, 3, 20000);
        const GameArgsPtr args = makeLevelArgs(levelId);
        levelInfo().win(levelId, 3, 20000);
        args->exitArgs = {.status = ExitStatus::VICTORY, .star = 3, .score = 20000, .isNextLevel = true};
        sceneManager().openScene<MainScene>({.cmd = MainCommand::EXIT_GAME, .gameArgs = args});
    }
    void playGuide(int number) {
        // While the plots window shows, each check taps the screen, so a guide that follows this
        // window isn't waited for in vain.
        waitFor([this] {
            if (plotsUI::isShowing())
                touch({360, 640});
            return isGuiding();
        });
        ASSERT_EQ(GuideLayer::playing()->number, number);
        GuidePlayer([this] { step(); }).play([this](const GuideLayer& guide) {
            const auto& lit = guide.step().highLights;
            // Overwritten at each step, so the stage seen at the last one remains.
            lastStage = house().process;
            if (!lit.empty())
                EXPECT_GT(guide.children().size(), 3u) << "nothing is lit for " << keyOf(lit.front().tag);
        });
    }
    static BuildingRecord& house() { return cityBuildInfoHelper().onGetBuildingInfo(1, 1); }

    int lastStage = 0; // after the last step of the guide was tapped
};

TEST_F(CityGuideTest, TheFirstHouseStandsBeforeTheNextLevel) {
    playerInfo().record.shownGuides.erase(3);
    win(3);
    playGuide(3);
    EXPECT_EQ(lastStage, 1);
    waitFor([] { return GameScene::running() || uiManager().hasUIShow(); });
}

// The stage must still be 1 at the last step and 2 once the diary is on top, so the growth belongs
// to the guide's final tap.
TEST_F(CityGuideTest, TheHouseGrowsAndItsRecordOpens) {
    playerInfo().record.shownGuides.erase(31);
    house().process = 1;
    // Another house is finished, too, and waits for its tap.
    for (int other = 2; other <= 5; ++other)
        cityBuildInfoHelper().onGetBuildingInfo(1,
                                                other) = {.process = 1, .buildStatus = true, .startTime = 1};
    win(6);
    playGuide(31);
    EXPECT_EQ(lastStage, 1) << "it waits for the tap";
    waitFor([] { return uiManager().getTopUI().moduleName == DiaryUI::modulePath; });
    EXPECT_EQ(house().process, 2);
}

TEST_F(CityGuideTest, WhoHasBuiltAloneNeedsNoGuide) {
    playerInfo().record.shownGuides.erase(3);
    house().process = 1;
    win(3);
    pass(8);
    EXPECT_FALSE(isGuiding());
    EXPECT_FALSE(playerInfo().wasShowGuide(3));
}

} // namespace
