/*
 * Pauses a level of nine moves and checks what each button of the pause window changes and what it
 * leaves alone. The remaining moves serve as witness: they tell whether a tap reached the board,
 * and whether the old attempt goes on or a new one began. The fixture keeps the arguments of the
 * level, so the exit status can still be read once the main scene has taken over.
 */
#include "app/ui/game/pauseInGameUI.h"

#include "app/attempt/gameArgs.h"
#include "app/config/levelConfig.h"
#include "app/models/levels/levelInfo.h"
#include "app/scenes/main/mainScene.h"
#include "app/screens/uiManager.h"
#include "app/ui/strength/buyStrengthUI.h"
#include "tests/app/scenes/game/levelTest.h"

namespace {

class PauseTest : public LevelTest {
protected:
    PauseTest() {
        lay(playerFolder / ("levels/" + std::to_string(levelConfig().getRow(1)->fileId) + ".json"),
            levelText(9, redGoal(900), R"("rrr", "bbb", "rrr")"));
        open(makeLevelArgs(1));
        args = scene().args;
    }
    bool isPaused() const { return uiManager().getTopUI().moduleName == PauseInGameUI::modulePath; }
    void pause() {
        press("returnButton");
        pass(1);
        ASSERT_TRUE(isPaused());
    }
    // Looks in whichever window is on top, so choose() also works in the windows that "replay"
    // leads to, for instance with "startBtn".
    Node& inPause(std::string_view path) {
        return part(uiManager().getTopUI().ui->view(), "panel/" + std::string(path));
    }
    Vec2 placeOfButton(std::string_view button) {
        const Node& node = inPause(button);
        return node.pointToWorld({node.size().width / 2, node.size().height / 2});
    }
    void choose(std::string_view button) { touch(placeOfButton(button)); }

    GameArgsPtr args;
};

TEST_F(PauseTest, SwitchesAnswerAtOnceAndTheLevelGoesOn) {
    pause();
    const struct {
        const char* button;
        const char* onSign;
        std::function<bool()> isOn;
    } switches[] = {{"sound", "sound1", [] { return playerInfo().getEffectState(); }},
                    {"music", "music1", [] { return playerInfo().getMusicState(); }}};
    // Both switches have to be on at the start, since the first touch is expected to turn them
    // off. The second turns them on again.
    for (const auto& [button, onSign, isOn] : switches)
        for (const bool on : {false, true}) {
            choose(button);
            EXPECT_EQ(isOn(), on) << button;
            EXPECT_EQ(inPause(std::string(button) + "/" + onSign).isVisible(), on);
            EXPECT_EQ(inPause(std::string(button) + "/ban").isVisible(), !on);
        }
    press("returnButton"); // this button is below the window
    // Had that press opened a second pause window, closing one would leave the other on top, and
    // isPaused() would stay true.
    for (const auto* goOn : {"continue", "close"}) {
        choose(goOn);
        pass(1);
        EXPECT_FALSE(isPaused());
        EXPECT_TRUE(scene().onBackKey());
        pass(1);
        EXPECT_TRUE(isPaused()) << "the back key pauses, too";
    }
    choose("continue");
    pass(1);
    tap(3, 1);
    EXPECT_EQ(scene().attempt->remainRound(), 8);
}

TEST_F(PauseTest, ADoubleTapOnTheWayBackCostsNoMove) {
    for (const auto* goOn : {"continue", "close"})
        for (const double wait : {0.08, 0.25}) {
            pause();
            // The button is laid over the cell (3, 1), so the second tap of a double tap falls on
            // a jewel that would make a move. After all four rounds, the nine moves must still be
            // there.
            Node& button = inPause(goOn);
            button.setOrder(100);
            button.setPosition(button.parent()->pointFromWorld(placeOf({3, 1})));
            choose(goOn);
            pass(wait);
            tap(3, 1);
            pass(1);
            EXPECT_FALSE(isPaused());
            EXPECT_EQ(scene().attempt->remainRound(), 9) << goOn << " " << wait;
        }
    tap(3, 1);
    EXPECT_EQ(scene().attempt->remainRound(), 8);
}

TEST_F(PauseTest, ALevelStartsAgainAndIsLeftForTheMainScene) {
    tap(3, 1);
    waitForRound();
    pause();
    EXPECT_EQ(args->exitArgs.remainStep, 8);
    const Vec2 quit = placeOfButton("quit");
    choose("replay");
    touch(quit); // comes too late
    pass(1);
    // The window before the level opens first, so that the player can still change his mind.
    choose("closeBtn");
    pass(1);
    EXPECT_EQ(scene().attempt->remainRound(), 8);
    pause();
    choose("replay");
    pass(1);
    choose("startBtn");
    pass(2);
    waitForRound();
    EXPECT_EQ(scene().attempt->remainRound(), 9);
    // The new attempt goes on with the same arguments, and a replay doesn't count as an escape.
    // Only "quit" below raises that count to 1, while the losses stay at 0.
    EXPECT_EQ(scene().args, args);
    EXPECT_EQ(levelInfo().getLevelDetail(1).failAndEscapeNumBeforeWin, 0);

    pass(3);
    pause();
    choose("quit");
    waitFor([] { return sceneManager().currentModulePath() == MainScene::modulePath; });
    EXPECT_EQ(args->exitArgs.status, ExitStatus::ESCAPE);
    EXPECT_EQ(levelInfo().getLevelDetail(1).failAndEscapeNumBeforeWin, 1);
    EXPECT_EQ(levelInfo().getLevelDetail(1).failNumBeforeWin, 0);
}

TEST_F(PauseTest, WithoutEnergyForANewStartTheAttemptGoesOn) {
    tap(3, 1);
    waitForRound();
    playerInfo().record.strength = 0;
    pause();
    choose("replay");
    pass(1);
    ASSERT_EQ(uiManager().getTopUI().moduleName, BuyStrengthUI::modulePath);
    choose("close");
    pass(2);
    // This is the second move of the old attempt, so 7 of 9 are left. In a new attempt it would be
    // 8.
    tap(3, 1);
    EXPECT_EQ(scene().attempt->remainRound(), 7);
}

} // namespace
