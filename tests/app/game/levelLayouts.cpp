// Checks that the layouts of a level contain everything that the code looks up.
#include "engine/layout/clipPlayer.h"
#include "engine/layout/layouts.h"
#include "engine/layout/part.h"
#include "engine/stage/scene.h"
#include "tests/app/gameTest.h"

#include <gmock/gmock.h>

namespace {

// One row of the table below. Either list may be empty, and the layout is made and played all the
// same, so a row without names still shows whether its pictures can be loaded.
struct Lookup {
    const char* layout;
    std::vector<std::string> parts;
    std::vector<std::string> clips;
};

// Gives 3 + 4 * 4 = 19 names, from "returnButton" to "prop_4/cancelTip_night". Both level scenes
// ask for all of them, so a slot that is added here must be in both.
std::vector<std::string> itemSlots() {
    std::vector<std::string> parts{"returnButton", "captionForItemBtn", "world"};
    for (const std::string slot : {"prop_1", "prop_2", "prop_3", "prop_4"})
        for (const char* part : {"/count", "/add", "/sign", "/cancelTip_night"})
            parts.push_back(slot + part);
    return parts;
}

// The names are plain text that nothing ties to the code that looks them up, so a name that
// changes there has to be changed here by hand. A layout may stand in several rows; each row makes
// a tree of its own.
const std::vector<Lookup> LOOKUPS{
    {"ui/game/levelScene.csb", itemSlots(), {}},
    {"ui/game/levelScene.csb",
     {"starBar/starline", "starBar/stars", "stepNumber/count", "levelInfo/level", "levelInfo/levelName",
      "scoreInfo/count", "targetInfo", "template_score_target/icon", "template_score_target/count",
      "template_score_target/tick", "template_normal_target/icon", "template_normal_target/count",
      "template_normal_target/tick"},
     {"star1", "star2", "star3"}},
    {"ui/game/levelSceneInfinite.csb", itemSlots(), {}},
    {"ui/game/levelSceneInfinite.csb",
     {"rudder/Particle_1", "rudder/rudder/rudder", "rudder/rudder/count", "levelId", "top_bar/score",
      "top_bar/box", "top_bar/num_boxes", "heart/count", "octopus_01_13", "box_blue_14", "shuiBao0001_1"},
     {"ready", "box"}},
    {"ui/game/infinite/freeze.csb", {}, {"freeze", "thaws"}},
    {"ui/game/comboCount.csb", {"Node_1/count", "Node_1/Image_3"}, {"chuxian", "loop", "xiaoshi"}},
    {"ui/targetIn/targetIn.csb",
     {"background", "xiaoji", "panel/level", "panel/levelName", "panel/targets/scoreTarget/count",
      "panel/targets/target1/count", "panel/targets/target2/count", "panel/targets/target3/count",
      "panel/targets/target4/count"},
     {"in", "delay", "delayOut", "out"}},
    {"ui/loading/loadingLayer.csb", {"tips", "pictureOnly", "text", "loading"}, {}},
    {"ui/task/taskDoneTipUi.csb", {"layer/desc"}, {}},
    {"gameEffect/xinshou/tuzishibu.csb", {}, {}},
    {"gameEffect/xinshou/tuziwubu.csb", {}, {}},
    {"gameEffect/item/rock.csb", {}, {}},
    {"skeletons/jieshuye/jieshuye", {}, {"fail_kaishi", "fail_xunhuan", "xingxing4"}},
    {"armatures/xiaoji/xiaoji3.ExportJson",
     {},
     {"idle",  "idle_zuokan", "idle_xiakan", "idle_youkan", "idle_shangkan", "haixiu",
      "chuo1", "chuo2",       "zan",         "jiang1",      "jiang3",        "jiang4",
      "run",   "zuozou",      "youzou",      "zou",         "jingzhang1",    "jingzhang2",
      "dance", "jita1",       "jita2",       "jita3",       "jita4",         "ruchang",
      "love",  "cry"}},
};

using LevelLayoutsTest = GameTest;

// Each clip is played to its end, so that all of its pictures are needed once.
TEST_F(LevelLayoutsTest, HoldWhatTheLevelsCodeAsksFor) {
    const auto scene = std::make_shared<Scene>();
    machine.stage.replace(scene);
    // What was logged while the stage was set up would otherwise count against the first layout.
    logLines.clear();
    for (const auto& [layout, parts, clips] : LOOKUPS) {
        SCOPED_TRACE(layout);
        Node* const tree = scene->add(machine.layouts.make(layout));
        for (const std::string& name : parts)
            part(*tree, name); // a missing one is logged
        const TimelinePtr timeline = machine.layouts.timeline(layout);
        // EXPECT lets the loop go on, so that one run names every clip that is missing.
        for (const std::string& name : clips)
            EXPECT_NE(timeline->find(name), nullptr) << name;
        ClipPlayer(*tree, timeline).play();
        // The length counts frames, 60 to the second: 90 frames give 1.5 + 0.1 = 1.6 seconds. The
        // 0.1 carries the clip past its last frame, whose pictures are needed too.
        seconds(timeline->length() / 60.0 + 0.1);
        // The next layout must be alone in the scene, or lines from this one could be logged under
        // its name.
        tree->removeFromParent();
        EXPECT_THAT(logLines, testing::IsEmpty());
        // EXPECT doesn't stop the loop, so without this one bad layout would make each one after
        // it fail too.
        logLines.clear();
    }
}

} // namespace
