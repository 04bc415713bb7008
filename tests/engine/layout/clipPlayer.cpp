#include "engine/layout/clipPlayer.h"

#include "tests/engine/layout/layoutTest.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

// "open" has the frames 0 to 19, "close" 20 to 29, and "spin" 30 to 89.
constexpr auto WINDOW = R"({
    "parts": {"panel": {"at": [100, 50], "parts": {"ok": {"rotation": 10}}}, "star": {}},
    "clips": {
        "open": {"panel": {"at": [[0, 100, 0], [20, 100, 200, "linear"]], "opacity": [[10, 55, "linear"]]}},
        "close": {"length": 10, "ok": {"visible": [[5, false]]}},
        "spin": {"ok": {"turn": [[60, 360, "linear"]]}}}})";

class ClipPlayerTest : public LayoutTest {
protected:
    ClipPlayerTest() {
        write("window.layout.json", WINDOW);
        window = show("window.csb");
        panel = window->child("panel");
        ok = panel->child("ok");
        player = ClipPlayer(*window, "window.csb");
    }

    Node* window;
    Node* panel;
    Node* ok;
    ClipPlayer player;
};

TEST_F(ClipPlayerTest, KnowsItsLengths) {
    EXPECT_EQ(player.frames(), 90);
    EXPECT_EQ(player.frames("close"), 10);
    EXPECT_DOUBLE_EQ(player.seconds("spin"), 1);
    player.setSpeed(2);
    EXPECT_DOUBLE_EQ(player.seconds("spin"), 0.5);
}

TEST_F(ClipPlayerTest, PlaysOnceFromTheFirstFrameToTheLastLook) {
    player.play("open", note("end"));
    EXPECT_EQ(panel->position().y, 0) << "the first frame shows at once";
    EXPECT_EQ(panel->opacity(), 255) << "what isn't said for the start is as in the layout";
    frames(10);
    EXPECT_NEAR(panel->position().y, 100, 1e-6);
    EXPECT_NEAR(panel->opacity(), 55, 1e-6);
    frames(9);
    EXPECT_THAT(notes, ElementsAre());
    EXPECT_EQ(window->runningActions(), 1);
    frames(1);
    EXPECT_THAT(notes, ElementsAre("end"));
    EXPECT_NEAR(panel->position().y, 200, 1e-6);
    EXPECT_FALSE(player.isPlaying());
    EXPECT_EQ(window->runningActions(), 0);
}

TEST_F(ClipPlayerTest, LoopsWithoutASeam) {
    player.loop("spin");
    for (const double expected : {10 + 90.0, 10 + 180.0, 10 + 270.0, 10.0, 10 + 90.0}) {
        frames(15);
        EXPECT_NEAR(ok->rotation(), expected, 1e-3);
    }
    player.setSpeed(2);
    frames(15);
    EXPECT_NEAR(ok->rotation(), 10 + 270, 1e-3);
}

TEST_F(ClipPlayerTest, PlaysFramesAndStandsAtOne) {
    player.playFrames(5, 14, note("end")); // ten frames, of which 14 is the last
    EXPECT_NEAR(panel->position().y, 50, 1e-6);
    frames(9);
    EXPECT_THAT(notes, ElementsAre());
    frames(1);
    EXPECT_THAT(notes, ElementsAre("end"));
    EXPECT_NEAR(panel->position().y, 140, 1e-6);

    player.playFrames(10, 29);
    frames(15);
    EXPECT_NEAR(panel->position().y, 200, 1e-6) << "a clip that ends on the way leaves its last look";
    EXPECT_FALSE(ok->isVisible());

    player.loop();
    player.showFrame(2);
    frames(5);
    EXPECT_NEAR(panel->position().y, 20, 1e-6);
    EXPECT_FALSE(player.isPlaying());
}

TEST_F(ClipPlayerTest, SeveralWorkOnOneTreeAndStopAsActions) {
    write("other.layout.json", R"({"parts": {"star": {}, "moon": {}},
        "clips": {"shine": {"star": {"opacity": [[0, 0], [30, 255]]}, "moon": {"opacity": [[30, 0]]}}}})");
    ClipPlayer other(*window, "other.csb");
    EXPECT_THAT(log, ElementsAre(testing::HasSubstr("\"moon\"")));
    other.play("shine", note("shine"));
    player.play("open", note("open"));
    EXPECT_EQ(window->runningActions(), 2);
    frames(15);
    EXPECT_NEAR(panel->position().y, 150, 1e-6);
    EXPECT_NEAR(window->child("star")->opacity(), 127.5, 1e-6);
    frames(5);
    EXPECT_THAT(notes, ElementsAre("open"));
    window->stopActions();
    frames(20);
    EXPECT_THAT(notes, ElementsAre("open"));
    EXPECT_FALSE(other.isPlaying());
}

TEST_F(ClipPlayerTest, ANoticeMayPlayTheNextAndAMissingClipEndsAtOnce) {
    player.play("open", [this] {
        notes.push_back("open");
        player.play("nothing", [this] {
            notes.push_back("nothing");
            window->removeFromParent();
        });
    });
    frames(20);
    EXPECT_THAT(notes, ElementsAre("open"));
    frames(1);
    EXPECT_THAT(notes, ElementsAre("open", "nothing"));
    EXPECT_THAT(log, ElementsAre("window.layout.json: there is no clip \"nothing\""));
}

TEST_F(ClipPlayerTest, PartsMayGoWhileTheyMove) {
    player.loop("spin");
    panel->removeFromParent();
    frames(5);
    EXPECT_TRUE(player.isPlaying());
}

} // namespace
