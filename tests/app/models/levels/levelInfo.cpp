#include "app/models/levels/levelInfo.h"

#include "app/boot/bootloader.h"
#include "app/config/levelConfig.h"
#include "app/models/account/playerInfo.h"
#include "app/models/city/cityBuildInfoHelper.h"
#include "app/models/levels/difficultyConfig.h"
#include "app/models/models.h"
#include "engine/files/files.h"
#include "engine/files/json.h"
#include "tests/app/gameTest.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class LevelInfoTest : public GameTest {
protected:
    LevelInfoTest() { models().initFromDisk(""); }

    static LevelDetail& detail(int levelId) { return levelInfo().getLevelDetail(levelId); }
};

TEST_F(LevelInfoTest, ANewPlayerStandsInLevel1) {
    EXPECT_EQ(levelInfo().getMaxPassedLevelId(), 0);
    EXPECT_EQ(levelInfo().getChallengeLevelId(), 1);
    EXPECT_EQ(levelInfo().getMaxPlayableLevelId(), 1);
    EXPECT_THAT(levelInfo().getAllLevelDetail(), ElementsAre(testing::Pair(1, LevelDetail{.levelId = 1})));
}

TEST_F(LevelInfoTest, AWinCountsWhatIsBetterThanBefore) {
    const int64_t now = clock->seconds();
    struct {
        int stars, score;
        int bestStars, bestScore;
        size_t records;
    } const cases[] = {
        {2, 1500, 2, 1500, 1},
        {1, 900, 2, 1500, 1},
        {1, 2000, 2, 2000, 2},
        {3, 100, 3, 2000, 3},
    };
    for (const auto& [stars, score, bestStars, bestScore, records] : cases) {
        levelInfo().lose(1);
        levelInfo().win(1, stars, score);
        EXPECT_EQ(detail(1).star, bestStars);
        EXPECT_EQ(detail(1).score, bestScore);
        EXPECT_EQ(detail(1).failNumBeforeWin, 0);
        EXPECT_EQ(levelInfo().getTotalStar(), bestStars);
        EXPECT_EQ(cityBuildInfoHelper().getCityStarsNum(1), bestStars);
        EXPECT_EQ(levelInfo().getProgress().wins.size(), records);
    }
    EXPECT_EQ(levelInfo().getProgress().wins[0], (WinRecord{1, 0, 2, 1500, now}));
    EXPECT_EQ(levelInfo().getProgress().wins[2], (WinRecord{1, 2, 3, 2000, now}));
    EXPECT_EQ(levelInfo().getChallengeLevelId(), 2);
}

TEST_F(LevelInfoTest, LossesAndEscapesCountUntilTheNextWinAlsoOverARestart) {
    levelInfo().win(1, 1, 1000);
    levelInfo().lose(1);
    levelInfo().lose(1);
    levelInfo().escape(1);
    for (const bool isRestarted : {false, true}) {
        if (isRestarted)
            models().initFromDisk("");
        EXPECT_EQ(detail(1).failNumBeforeWin, 2);
        EXPECT_EQ(detail(1).failAndEscapeNumBeforeWin, 3);
        EXPECT_EQ(detail(1).difficulty, 3);
        EXPECT_EQ(levelInfo().getTotalFailNum(), 2);
        EXPECT_EQ(levelInfo().getProgress().fails.size(), 1u);
        EXPECT_TRUE(playerInfo().isRecommendProp(1));
    }
    levelInfo().win(1, 1, 1000);
    models().initFromDisk("");
    EXPECT_EQ(detail(1).failAndEscapeNumBeforeWin, 0)
        << "the restart brought the failures before the win back";
    EXPECT_EQ(levelInfo().getTotalFailNum(), 2);
}

TEST_F(LevelInfoTest, AWinAlsoEndsTheFailuresThatTheServerKnows) {
    levelInfo().lose(1);
    levelInfo().setSyncResponse({}, SyncResult::MERGE_OK, levelInfo().snapshot());
    levelInfo().win(1, 1, 1000);
    models().initFromDisk("");
    EXPECT_EQ(detail(1).failAndEscapeNumBeforeWin, 0);
}

TEST_F(LevelInfoTest, HiddenLevelsOpenOnTheWayAndTheLastLevelIsTheLast) {
    const HideLevel hidden = levelConfig().cities()[0].hideLevels[0];
    levelInfo().win(hidden.limitLevelId - 1, 1, 1);
    EXPECT_FALSE(levelInfo().getAllLevelDetail().contains(hidden.levelId));
    levelInfo().win(hidden.limitLevelId, 1, 1);
    EXPECT_TRUE(levelInfo().getAllLevelDetail().contains(hidden.levelId));
    levelInfo().win(hidden.levelId, 3, 1);
    EXPECT_EQ(levelInfo().getMaxPassedLevelId(), hidden.limitLevelId);
    EXPECT_EQ(cityBuildInfoHelper().getCityStarsNum(1), 5);

    levelInfo().win(420, 1, 1);
    EXPECT_EQ(levelInfo().getChallengeLevelId(), 0);
    EXPECT_EQ(levelInfo().getMaxPlayableLevelId(), 420);
}

TEST_F(LevelInfoTest, TheServersAnswerSettlesWhatIsAgreed) {
    const auto play = [] {
        levelInfo().win(1, 2, 1000);
        levelInfo().win(2, 3, 1000);
        levelInfo().lose(2);
    };
    const ServerLevels servers{
        .based = {{1, {.levelId = 1, .star = 1, .score = 10}}, {7, {.levelId = 7, .star = 3, .score = 20}}},
        .lastStarAwardNum = 20,
        .totalFailNum = 9};
    struct {
        SyncResult result;
        int stars, maxPassed, failures;
        bool isSettled;
    } const cases[] = {
        {SyncResult::MERGE_OK, 5, 2, 1, true},
        {SyncResult::OVERRIDE, 4, 7, 0, true},
        {SyncResult::MERGE_FAIL, 5, 2, 1, false},
    };
    for (const auto& [result, stars, maxPassed, failures, isSettled] : cases) {
        SCOPED_TRACE(static_cast<int>(result));
        machine.files.remove(machine.files.writable / "usr");
        models().initFromDisk("player " + std::to_string(static_cast<int>(result)));
        play();
        levelInfo().setSyncResponse(servers, result, levelInfo().snapshot());
        models().initFromDisk("player " + std::to_string(static_cast<int>(result)));
        EXPECT_EQ(levelInfo().getTotalStar(), stars);
        EXPECT_EQ(levelInfo().getMaxPassedLevelId(), maxPassed);
        EXPECT_EQ(detail(2).failNumBeforeWin, failures);
        EXPECT_EQ(levelInfo().getTotalFailNum(), 9);
        EXPECT_EQ(levelInfo().getLastStarAwardNum(), 20);
        EXPECT_EQ(levelInfo().getProgress().wins.empty(), isSettled);
        EXPECT_EQ(levelInfo().getProgress().fails.empty(), isSettled);
    }
}

// ---- Difficulty ----

class DifficultyTest : public LevelInfoTest {
protected:
    // Makes levels with the ids from 1 on, and from 10000 on. Each number is how many failures are expected;
    // -1 is for a level that doesn't adapt.
    void makeLevels(const std::vector<int>& expected) {
        const Files::Path folder = machine.files.writable / "levels of the test";
        Json::List designs;
        for (const int failures : expected) {
            designs.push_back(designs.size() + 1);
            const Json design =
                failures < 0 ? Json{{"id", 1}} : Json{{"difficulty", Json{{"expectedFailures", failures}}}};
            machine.files.write(folder / "levels" / (std::to_string(designs.size()) + ".json"),
                                writeJson(design));
        }
        machine.files.write(folder / "config/levelConfig.json",
                            writeJson(Json{{"levels", designs}, {"hideLevels", designs}}));
        machine.files.searchFirst(folder);
        bootloader().rereadAssets();
    }
};

TEST_F(DifficultyTest, FollowsHowThePlayerFaredInTheFiveLevelsBefore) {
    struct {
        const char* what;
        std::vector<int> expected;
        int factFail; // failures in each of the levels before
        int levelId;
        double skill;
        int difficulty;
    } const cases[] = {
        {"as expected", {0, 0, 0, 0, 0, 2}, 0, 6, 1, 0},
        {"twice as many failures", {1, 1, 1, 1, 1, 2}, 3, 6, 2, 3},
        {"better", {3, 3, 3, 3, 3, 2}, 1, 6, 0.5, 0},
        {"much worse", {0, 0, 0, 0, 0, 2}, 9, 6, 10, 20},
        {"the first level", {4}, 9, 1, 1, 0},
        {"only two before it", {1, 1, 2}, 3, 3, 2, 3},
        {"only the five before it", {99, 1, 1, 1, 1, 1, 2}, 3, 7, 2, 3},
        {"a hidden one", {1, 1, 2}, 3, 10002, 2, 3},
        {"the same for everyone", {0, 0, -1}, 9, 3, 1, 0},
        {"after such a level", {-1, -1, 2}, 1, 3, 2, 3},
    };
    for (const auto& [what, expected, factFail, levelId, skill, difficulty] : cases) {
        SCOPED_TRACE(what);
        machine.files.remove(machine.files.writable / "usr");
        models().initFromDisk(what);
        makeLevels(expected);
        for (int level = levelId < 10000 ? 1 : 10000; level < levelId; ++level)
            detail(level).factFail = factFail;
        EXPECT_DOUBLE_EQ(getSkillValue(levelId), skill);
        EXPECT_EQ(getInitialDifficulty(levelId), difficulty);
        EXPECT_EQ(getDifficulty(levelId), difficulty);
        levelInfo().lose(levelId);
        EXPECT_EQ(getDifficulty(levelId), expected.back() < 0 ? 0 : difficulty + 1);
    }
}

TEST_F(DifficultyTest, AWinPassesTheFailuresOn) {
    makeLevels({0, 1});
    levelInfo().lose(1);
    levelInfo().lose(1);
    levelInfo().win(1, 1, 100);
    EXPECT_EQ(detail(1).factFail, 2);
    EXPECT_DOUBLE_EQ(getSkillValue(2), 3);
}

} // namespace
