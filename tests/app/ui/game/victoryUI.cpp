/*
 * Checks which word of praise a win gets and how the window after a win leads on. The words are
 * tested directly on the function that chooses them. For the window, win() opens a level, writes a
 * result into its arguments and pushes the window without playing. That the player is on his way
 * out shows in the current level being 0.
 */
#include "app/ui/game/victoryUI.h"

#include "app/attempt/gameArgs.h"
#include "app/config/levelConfig.h"
#include "app/config/victoryConfig.h"
#include "app/screens/uiManager.h"
#include "app/ui/game/enterLevelUI.h"
#include "tests/app/scenes/game/levelTest.h"

namespace {

// ---- The word of praise ----

TEST_F(GameTest, TheFirstWordThatFitsPraisesAWin) {
    const WinTextConfig config = readWinTextConfig();
    // Some rows fit several rules and show their order: being first among the friends beats the
    // last step, and that beats the failed tries. Rows that aren't about the last step set
    // remainStep to 1. A score of 250 is ahead of two among 100, 200 and 300, enough for the half,
    // while 150 against 100 and 200 gets no word.
    const struct {
        const char* what;
        Win win;
        const char* word;
    } cases[] = {
        {"level 2, whatever else", {.levelId = 2, .numLevelFail = 4}, "newPlayerWord2"},
        {"first, though on the last step",
         {.levelId = 4, .score = 300, .friendScores = {100, 300}},
         "win_wenZi_ExceedsFriends_first"},
        {"on the last step of the fifth try", {.levelId = 4, .numLevelFail = 4}, "win_wenZi_lastStep"},
        {"on the fifth try", {.levelId = 4, .remainStep = 1, .numLevelFail = 4}, "win_wenZi_default"},
        {"before half of the friends",
         {.levelId = 4, .score = 250, .remainStep = 1, .friendScores = {100, 200, 300}},
         "win_wenZi_ExceedsFriends_50"},
        {"before one alone", {.levelId = 4, .score = 250, .remainStep = 1, .friendScores = {100}}, ""},
        {"before the last alone",
         {.levelId = 4, .score = 150, .remainStep = 1, .friendScores = {100, 200}},
         ""},
        {"behind all", {.levelId = 4, .score = 50, .remainStep = 1, .friendScores = {100, 200}}, ""},
    };
    for (const auto& [what, win, word] : cases)
        EXPECT_EQ(chooseWinText(config, win), *word ? "gameEffect/win/" + std::string(word) + ".png" : "")
            << what;
}

// ---- The window ----

class VictoryTest : public LevelTest {
protected:
    void win(int levelId, int maxStar, const ExitArgs& exit) {
        lay(playerFolder / ("levels/" + std::to_string(levelConfig().getRow(levelId)->fileId) + ".json"),
            levelText(9, redGoal(900), R"("rrr", "bbb", "rrr")"));
        args = makeLevelArgs(levelId);
        open(args);
        // The result goes in after open() and before the window is pushed, so that the window is
        // built on it. The status comes last, because assigning `exit` overwrites it.
        args->enterArgs.maxStar = maxStar;
        args->exitArgs = exit;
        args->exitArgs.status = ExitStatus::VICTORY;
        uiManager().pushUi<VictoryUI>();
        step();
    }
    Node& inWindow(std::string_view path) { return part(uiManager().getTopUI().ui->view(), path); }
    bool isLeaving() const { return playerInfo().getCurrentLevelId() == 0; }

    GameArgsPtr args;
};

TEST_F(VictoryTest, EachWinHasItsWayOn) {
    const struct {
        const char* what;
        int levelId, maxStar;
        ExitArgs exit;
        const char* title;
        bool canClose;
    } cases[] = {
        {"a first win", 12, 0, {.star = 2, .isNextLevel = true}, "Next level", false},
        {"more stars to win", 12, 1, {.star = 2}, "Play again", true},
        {"all stars now", 12, 1, {.star = 3}, "Back", true},
        {"all stars before", 12, 3, {.star = 0}, "Back", true},
        {"the last level", 420, 0, {.star = 1, .isNextLevel = true}, "Back", false},
        {"a hidden level", 10000, 1, {.star = 1}, "Back", false},
    };
    for (const auto& [what, levelId, maxStar, exit, title, canClose] : cases) {
        SCOPED_TRACE(what);
        win(levelId, maxStar, exit);
        EXPECT_EQ(part<Label>(inWindow("panel/getReward"), "Text_9").text(), title);
        EXPECT_EQ(inWindow("panel/close").isVisible(), canClose);
    }
}

TEST_F(VictoryTest, TheFirstLevelsGoOnAloneAndATapGoesOnOnce) {
    win(2, 0, {.star = 0, .isNextLevel = true});
    // Nothing is touched here: the window must still wait after 6 seconds and have gone on by
    // itself after 7.
    pass(6);
    EXPECT_FALSE(isLeaving());
    pass(1);
    EXPECT_TRUE(isLeaving());
    EXPECT_TRUE(args->exitArgs.isNextLevel);

    win(12, 1, {.star = 3});
    pass(3);
    EXPECT_FALSE(isLeaving());
    const Node& close = inWindow("panel/close");
    touch(close.pointToWorld({close.size().width / 2, close.size().height / 2}));
    EXPECT_TRUE(isLeaving());
}

// After a few seconds, the first levels lead on to the next try, perhaps under his finger.
TEST_F(VictoryTest, WhoStillTapsPaysForNoOtherTry) {
    win(2, 1, {.star = 2});
    pass(10);
    // The first win only serves to measure the start button. In the second run the touch has to
    // come while the window is still new.
    const Vec2 start = inWindow("panel/startBtn").worldMiddle();
    win(2, 1, {.star = 2});
    // Taken after win() has opened the level, so only what follows is compared. The touch after
    // 0.4 seconds must cost nothing, the later one must start a try.
    const int energy = playerInfo().record.strength;
    waitFor([] { return uiManager().getTopUI().moduleName == EnterLevelUI::modulePath; });
    pass(0.4);
    touch(start);
    pass(2);
    EXPECT_EQ(playerInfo().record.strength, energy);
    touch(start);
    pass(2);
    EXPECT_LT(playerInfo().record.strength, energy);
}

TEST_F(VictoryTest, TheFirstLessonWaitsForWhoeverGoesOnAtOnce) {
    constexpr int LESSON = 13;
    win(1, 0, {.star = 1, .isNextLevel = true});
    playerInfo().record.shownGuides.erase(LESSON);
    // The button starts without any width, and the touch comes in the first step that gives it
    // some. So the player leaves as early as he can, and the lesson must not be marked as shown.
    while (inWindow("panel/getReward").scaleX() == 0)
        step();
    touchWindow("panel/getReward");
    EXPECT_TRUE(isLeaving());
    pass(0.5);
    EXPECT_FALSE(playerInfo().wasShowGuide(LESSON));
}

} // namespace
