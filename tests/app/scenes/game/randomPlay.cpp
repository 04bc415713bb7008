// Whatever a player does at any moment, a level must never get stuck, and its numbers must be right.
#include "app/attempt/gameArgs.h"
#include "app/config/itemConfig.h"
#include "app/game/model/repeatableEnvironment.h"
#include "app/screens/uiManager.h"
#include "app/ui/game/loseUI.h"
#include "engine/engine.h"
#include "tests/app/scenes/game/levelTest.h"

namespace {

class RandomPlayTest : public LevelTest {
protected:
    // Waits until the player can do something again. Fails when that never happens.
    void rest(GameScene* level) {
        waitFor([&] {
            closeOtherWindows(); // such as the prompt for gold above the window of a loss
            if (isLossShown())
                touchWindow("panel/top/closeBtn");
            return GameScene::running() != level ||
                   (state() == "waitInputAtBeginGround" && inputState() != "disableInput");
        });
    }
    static bool isLossShown() { return uiManager().getTopUI().moduleName == LoseUI::modulePath; }
    // Closes all windows but that of a loss, whose own button is pressed. Other buttons of the pause would
    // end the level.
    static void closeOtherWindows() {
        if (!isLossShown() && uiManager().hasUIShow())
            uiManager().close(*uiManager().getTopUI().ui);
    }
    int units() {
        int count = 0;
        for (const auto& rule : itemSlotRules())
            count += getItemCount(itemConfig().idEnum(rule.item));
        return count;
    }
    int uses() {
        const PropUseNum& used = scene().attempt->propUseNum();
        return used.hammer + used.huoJian + used.rearrange + used.switchPos;
    }

    void play(const GameArgsPtr& args, int touches) {
        open(args);
        GameScene* const level = &scene();
        const int owned = units();
        for (int i = 0; i < touches && !HasFailure() && GameScene::running() == level; ++i) {
            closeOtherWindows();
            const int action = chance.random(0, 19);
            if (action == 0)
                machine.notices.backKey();
            else if (action <= 4)
                press(itemSlotRules()[chance.random(0, NUM_ITEM_SLOTS - 1)].button);
            else
                touch({static_cast<double>(chance.random(0, 720)),
                       static_cast<double>(chance.random(0, 1280))});
            for (int frames = chance.random(0, 3) == 0 ? chance.random(0, 120) : chance.random(0, 4);
                 frames > 0; --frames)
                step();
            if (i % 50 != 49)
                continue;
            rest(level);
            if (GameScene::running() != level)
                break;
            EXPECT_EQ(owned - units(), uses());
            if (scene().isInfiniteMode)
                continue;
            EXPECT_EQ(scene().attempt->stats().totalScore,
                      scene().attempt->level().getModel().getTotalScore());
            EXPECT_EQ(shown("stepNumber/count"), std::to_string(scene().attempt->remainRound()));
        }
        rest(level);
    }

    RepeatableEnvironment chance{3};
};

TEST_F(RandomPlayTest, ALevelNeverGetsStuck) {
    for (const ItemSlotRule& rule : itemSlotRules())
        receiveItems(
            newBagItem({{.itemId = itemConfig().idEnum(rule.item), .count = 9}}, ItemEvent::LEVEL_SUCCESS));
    for (const int design : {111, 104})
        play(makeDesignArgs(design), 1000);
    play(makeInfiniteArgs(), 500);
}

} // namespace
