#include "app/config/itemConfig.h"
#include "app/config/levelConfig.h"
#include "app/event/eventBus.h"
#include "app/models/bag/strengthHelper.h"
#include "app/models/levels/levelInfo.h"
#include "app/scenes/main/mainScene.h"
#include "app/ui/game/enterLevelUI.h"
#include "app/ui/game/loseUI.h"
#include "app/ui/game/victoryUI.h"
#include "app/ui/mainEvents.h"
#include "tests/app/scenes/game/levelTest.h"

namespace {

TEST_F(LevelTest, FromTheGateThroughALossAndAWinBackHomeAndOn) {
    constexpr Vec2 FRONT{360, 300}; // the front button of the ring
    const auto waitForWindow = [this](std::string_view window) {
        waitFor([=] { return uiManager().getTopUI().moduleName == window; });
        pass(1);
    };
    const auto start = [this] {
        touchWindow("panel/startBtn");
        pass(1);
        waitForRound();
        pass(3); // the goals have flown to their places
    };
    EventBindings events{eventBus()};
    events.bind(eventType::add_star_to_build_button, [this] { notes.emplace_back("star"); });
    events.bind(eventType::enter_level, [this](const EnteredLevel& entered) {
        notes.push_back((entered.isAuto ? "on to " : "tapped ") + std::to_string(entered.levelId));
    });
    for (int levelId = 1; levelId <= 11; ++levelId)
        levelInfo().win(levelId, 1, 1000);
    constexpr int price = StrengthHelper::CONSUME_STENGTH_FOR_LEVEL;
    playerInfo().record.strength = 2 * price + 2;
    receiveItems(newBagItem({{.itemId = itemConfig().idEnum("jia3Bu")}}, ItemEvent::LEVEL_SUCCESS));
    // The level has a single step, with which it can be won or lost. Its stars depend on the steps that are
    // left.
    lay(playerFolder / ("levels/" + std::to_string(levelConfig().getRow(12)->fileId) + ".json"),
        levelText(1, redGoal(3), R"("rrr", "bbb", "bbb")"));

    sceneManager().openScene<MainScene>({});
    pass(1);
    touch(FRONT);
    waitForWindow(EnterLevelUI::modulePath);
    start();
    EXPECT_EQ(playerInfo().record.strength, price + 2);
    const GameArgsPtr args = scene().args;
    tap(2, 2);
    waitForWindow(LoseUI::modulePath);
    touchWindow("panel/top/closeBtn");

    waitForWindow(EnterLevelUI::modulePath); // the window opens again for the next attempt
    EXPECT_EQ(levelInfo().getLevelDetail(12).failNumBeforeWin, 1);
    touchWindow("panel/item1/icon");
    start();
    EXPECT_EQ(playerInfo().record.strength, 2);
    EXPECT_EQ(scene().args, args);
    EXPECT_EQ(scene().attempt->remainRound(), 4);
    tap(1, 1);
    waitForWindow(VictoryUI::modulePath);
    const ExitArgs& exit = args->exitArgs;
    ASSERT_GT(exit.star, 0);
    EXPECT_EQ(playerInfo().record.strength, 2 + 2 * exit.star - 1);

    pass(4); // the stars have landed
    touchWindow("panel/getReward");
    waitFor([] { return sceneManager().currentModulePath() == MainScene::modulePath; });
    EXPECT_EQ(exit.status, ExitStatus::VICTORY);
    EXPECT_EQ(exit.score, levelInfo().getLevelDetail(12).score);
    EXPECT_EQ(exit.numLevelFail, 1);
    EXPECT_TRUE(exit.isNextLevel);
    waitForWindow(EnterLevelUI::modulePath);
    std::vector<std::string> expected(static_cast<size_t>(exit.star), "star");
    expected.insert(expected.begin(), "tapped 12");
    expected.emplace_back("on to 13");
    EXPECT_EQ(notes, expected);
}

} // namespace
